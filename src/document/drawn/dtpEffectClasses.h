#pragma once

#include <QString>

#include <memory>

class TdtpEffect;

using TdtpEffectFactory = std::unique_ptr<TdtpEffect> (*)();

/// The effects that documents name. Each room has one plain function that registers its own. The first
/// registration of a name stays.
void RegisterEffectClass(const QString& name, TdtpEffectFactory factory);
template <class T>
void RegisterEffectClass(const QString& name) {
  RegisterEffectClass(name, [] { return std::unique_ptr<TdtpEffect>(std::make_unique<T>()); });
}

/// An effect of that class. For an unknown name one that paints nothing and keeps what it reads, so that
/// saving a document loses no setting.
std::unique_ptr<TdtpEffect> CreateEffect(const QString& name);

#pragma once

#include <QString>
#include <QStringList>

#include <memory>

class TdtpEffect;

using TdtpEffectFactory = std::unique_ptr<TdtpEffect> (*)();

/// The effects that documents name; published ones are offered to users. Each room has one plain function
/// that registers its own. The first registration of a name stays.
void RegisterEffectClass(const QString& name, TdtpEffectFactory factory, bool isPublished);
template <class T>
void RegisterEffectClass(const QString& name, bool isPublished = true) {
  RegisterEffectClass(
      name, [] { return std::unique_ptr<TdtpEffect>(std::make_unique<T>()); }, isPublished);
}

/// An effect of that class. For an unknown name one that paints nothing and keeps what it reads, so that
/// saving a document loses no setting.
std::unique_ptr<TdtpEffect> CreateEffect(const QString& name);
QStringList PublishedEffectClasses();

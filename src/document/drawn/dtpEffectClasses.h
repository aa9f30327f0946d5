#pragma once

#include "document/storage/dtpClassRegistry.h"

class TdtpEffect;

/// The effects that documents name. Each room has one plain function that registers its own.
TdtpClassRegistry<TdtpEffect>& EffectClasses();

template <class T>
void RegisterEffectClass(const QString& name, bool isPublished = true) {
  EffectClasses().Register(name, TdtpClassRegistry<TdtpEffect>::Make<T>, isPublished);
}

/// An effect of that class. For an unknown name one that paints nothing and keeps what it reads, so that
/// saving a document loses no setting.
std::unique_ptr<TdtpEffect> CreateEffect(const QString& name);

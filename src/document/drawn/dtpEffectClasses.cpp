#include "document/drawn/dtpEffectClasses.h"

#include "document/drawn/dtpClassRegistry.h"
#include "document/drawn/dtpEffect.h"

namespace {

TdtpClassRegistry<TdtpEffect>& Classes() {
  static TdtpClassRegistry<TdtpEffect> classes = [] {
    TdtpClassRegistry<TdtpEffect> first;
    first.Register(
        "TdtpEffect", [] { return std::make_unique<TdtpEffect>(); }, false);
    return first;
  }();
  return classes;
}

}  // namespace

void RegisterEffectClass(const QString& name, TdtpEffectFactory factory, bool isPublished) {
  Classes().Register(name, factory, isPublished);
}

std::unique_ptr<TdtpEffect> CreateEffect(const QString& name) {
  auto effect = Classes().Create(name);
  return effect ? std::move(effect) : std::make_unique<TdtpUnknown<TdtpEffect>>(name);
}

QStringList PublishedEffectClasses() { return Classes().Published(); }

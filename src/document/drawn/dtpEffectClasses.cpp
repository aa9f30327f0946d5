#include "document/drawn/dtpEffectClasses.h"

#include "document/drawn/dtpClassRegistry.h"
#include "document/drawn/dtpEffect.h"

namespace {

TdtpClassRegistry<TdtpEffect>& Classes() {
  static TdtpClassRegistry<TdtpEffect> classes = [] {
    TdtpClassRegistry<TdtpEffect> first;
    first.Register("TdtpEffect", [] { return std::make_unique<TdtpEffect>(); });
    return first;
  }();
  return classes;
}

}  // namespace

void RegisterEffectClass(const QString& name, TdtpEffectFactory factory) {
  Classes().Register(name, factory);
}

std::unique_ptr<TdtpEffect> CreateEffect(const QString& name) {
  auto effect = Classes().Create(name);
  return effect ? std::move(effect) : std::make_unique<TdtpUnknown<TdtpEffect>>(name);
}

/*
 * Keeps the single registry of effect classes and turns a stored class name into an effect, even
 * for an unregistered name.
 */
#include "document/drawn/dtpEffectClasses.h"

#include "document/drawn/dtpEffect.h"
#include "document/drawn/dtpUnknown.h"

TdtpClassRegistry<TdtpEffect>& EffectClasses() {
  static TdtpClassRegistry<TdtpEffect> classes;
  return classes;
}

std::unique_ptr<TdtpEffect> CreateEffect(const QString& name) {
  const auto create = EffectClasses().Retrieve(name);
  return create ? create() : std::make_unique<TdtpUnknown<TdtpEffect>>(name);
}

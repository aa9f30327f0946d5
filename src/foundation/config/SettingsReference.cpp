#include "foundation/config/SettingsReference.h"

#include "foundation/core/Exceptions.h"

TSettings& TSettingsReference::GetReference() const {
  if (!FReference) Raise(EObjectMissing("Instance of TSettings not availiable", TSource(ClassName())));
  return *FReference;
}

void TSettingsReference::SetReference(TSettings* settings) {
  FReference = settings;
  FEnd = settings ? settings->OnDelete().Add([this](TEntity&) { FReference = nullptr; }) : TSubscription();
  if (FOnChange) FOnChange();
}

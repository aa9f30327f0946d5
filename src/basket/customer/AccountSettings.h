#pragma once

#include "foundation/config/PortalXmlHelper.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Exceptions.h"
#include "shell/state/Variables.h"

/// An item of what "Portal.xml" says about customer accounts. Raises EKeyNotFoundException without it.
inline QString AccountSetting(const TSettings& settings, const QString& key) {
  const auto items = TPortalXmlHelper(settings, Variables::xmlPortal).GetCustomerAccountInfo();
  if (!items) Raise(EKeyNotFoundException("The portal has no customer accounts", TKeyName(key)));
  return items->GetItem(key);
}

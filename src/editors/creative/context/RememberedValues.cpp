#include "editors/creative/context/RememberedValues.h"

#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"
#include "shell/state/Variables.h"

TXmlNode RememberedValues(const QString& entry) {
  if (!Variables::xmlDefaults) return {};
  if (!Variables::xmlDefaults->Root()) Variables::xmlDefaults->SetRoot("defaults");
  return Variables::xmlDefaults->Root().FindOrAppend(entry);
}

void SaveRememberedValues() {
  try {
    if (Variables::xmlDefaults) Variables::xmlDefaults->SaveToFile(ResourcesFolder() + "Defaults.xml");
  } catch (const std::exception& error) {
    LogExceptAction("RememberedValues", "SaveRememberedValues", error, eaRemoved, {}, llWarn);
  }
}

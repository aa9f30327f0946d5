#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "platform/xml/Xml.h"

/// Compares the additives of a project's file with those that the catalogue lists for its article, and logs a
/// warning when they differ.
class TProjectChecker : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectChecker)
 public:
  /// Without a catalogue of its own it asks that of the data container.
  explicit TProjectChecker(std::shared_ptr<TMasterdataTools> masterdataTools = nullptr)
      : FMasterdataTools(std::move(masterdataTools)) {}

  /// `module` names the caller in the log. Raises for an article that the catalogue does not have: those who
  /// are about to save call LogProjectAdditives instead.
  void CheckProjectAdditives(const TXmlDocument& project, const QString& module);

 private:
  TMasterdataTools& MasterdataTools();
  std::shared_ptr<TMasterdataTools> FMasterdataTools;
};

/// Before a project's file is saved: the check must not keep the customer's work from the disk, so what it
/// raises goes to the log.
void LogProjectAdditives(TProjectChecker& checker, const TXmlDocument& project, const QString& module);

namespace PortalTools {
/// False, and a warning in the log, for a project file that is empty.
bool CheckPrjFileSize(const QString& projectFile);
}  // namespace PortalTools

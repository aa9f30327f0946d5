#pragma once

#include <QString>

class IUpgradeDisplay;

/// Brings projects from before version 2 to that version; the last step is TProjectConverterManager's. Each
/// is upgraded whole or left as it was, with a line in the log. The open project and the customer's choice
/// stay.
namespace PortalTools {

/// For the start, and after an import or the choice of another projects folder. Newer projects only have
/// their list of photos and their page count checked.
void UpdateProjectsToCurrentVersion(const QString& projectsFolder, IUpgradeDisplay& display);

/// One that is older than version 2; a book that is split is gone afterwards. Raises what goes wrong, also
/// while its pages are away.
void UpgradeOldProject(const QString& projectFile, IUpgradeDisplay& display);

}  // namespace PortalTools

#pragma once

#include "document/tools/RepairImageServer.h"

#include <optional>

/// Where the pictures of a project's pages lie. A customer's photo has two copies in the project, the full
/// one in "Images" and the one that pages show in "Thumbnails"; designs stay in the program's "Resources".
/// Both may have moved since the document was written, perhaps on another computer.
class TProjectPictures {
 public:
  /// Photos are printed from their full copies, and are not found without them in other projects.
  enum class TUse { Photo, Other };

  TProjectPictures(const QString& projectsFolder, const QString& projectId);

  /// The file is gone or still empty, lies outside the project, or is one of "Resources", whose place is
  /// always renewed.
  bool MustMend(const QString& file) const;
  bool LiesInProject(const QString& file) const;
  /// The place where the picture is now, also when a copy had to be made or fetched first. Empty when it is
  /// lost or not whole yet; nothing when the server is out of reach, or the disk is full.
  std::optional<QString> FindPicture(const QString& file, TUse use = TUse::Other);
  /// Whether it is a picture of this program: of "Resources", or of any project in the folder.
  bool IsOfProgram(const QString& file) const;
  /// Where it may lie if its name cannot be trusted: in "Resources" when it names that, else in the project.
  QString ConfinedPlace(const QString& file) const;
  /// The project's copy of a mask or clipart that the program ships in a folder of "Resources"; empty when it
  /// does not.
  QString CopyShipped(const QString& folder, const QString& file) const;

  /// Without a slash at its end.
  const QString& ProjectFolder() const { return FProjectFolder; }

 private:
  QString WorkingCopy(const QString& name) const { return FProjectFolder + "/Thumbnails/" + name; }
  QString FullCopy(const QString& name) const { return FProjectFolder + "/Images/" + name; }
  bool MakeWorkingCopy(const QString& name) const;
  bool CopyIntoProject(const QString& picture, const QString& fullPicture) const;
  bool LoadFromServer(const QString& name);

  const QString FProjectsFolder, FProjectFolder;
  TRepairImageServer FServer;
};

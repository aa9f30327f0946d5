#pragma once

#include "operations/pool/FileErrors.h"
#include "operations/pool/OutsideConverter.h"
#include "projects/model/NonPrintProject.h"

#include <stop_token>

/// The files of one designed project: its folders, and the photos in "Images" and "Thumbnails".
class TProjectFiles : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectFiles)
 public:
  /// Gives the project an id when it has none. The project must outlive it.
  TProjectFiles(const QString& programPath, TNonPrintProject& project, const QString& projectsPath);

  // Creating and deleting folders and files raises EFileSystemException.
  void CreateProjectPath() const;
  void CreateTempPath() const;
  void DeleteProjectDirAndFile() const;
  void DeleteImage(const QString& imageId, const QString& fileExtension) const;

  /// With new names for its copy and its thumbnail; it belongs to no project yet.
  std::shared_ptr<TProjectImage> CreateProjectImage(const QString& filename) const;
  const TProjectImages::TEntities& GetProjectImages() const { return FProject.GetAllImages(); }

  // The steps of a photo's import, in their order; several photos may take them at once, on any thread. What
  // fails gives false, and its reason under the name of the customer's file. Only EDiskFullError and
  // EImportStopped are raised.
  bool IsValidImageFile(const QString& filename, TFileErrors& errors) const;
  /// The corrected copy, in "Temp". Sets the image's size, and the extension of what becomes a JPEG.
  bool CreateTempFile(TProjectImage& projectImage, bool imageRotate, TFileErrors& errors,
                      const std::stop_token& stop = {});
  bool MoveTempFile(const TProjectImage& projectImage, TFileErrors& errors) const;
  bool CreateThumbnail(const TProjectImage& projectImage, TFileErrors& errors) const;
  /// Takes away what these steps have left of a photo that does not enter.
  void DiscardImage(const TProjectImage& projectImage) const;

 private:
  QString GetUniqueName() const;
  QString TempFileOf(const TProjectImage& projectImage) const;
  QString ImagesPath() const { return FProjectPath + "Images/"; }
  QString ThumbnailsPath() const { return FProjectPath + "Thumbnails/"; }

  TNonPrintProject& FProject;
  QString FTempPath, FProjectsRoot, FProjectId, FProjectPath;
  TOutsideConverter FConverter;
};

#pragma once

#include "operations/pool/ChosenFiles.h"
#include "operations/pool/ProjectFiles.h"
#include "projects/model/ImageCollection.h"

#include <QHash>

class IUIServices;
class TSettings;

/// The pool of a project that is being edited as a copy. Added photos are written into the project's folder
/// at once, marked ones keep their files; it ends with RemoveMarkedImages, or RestoreImagesToInitialState to
/// undo everything. It saves neither project, and both must outlive it.
class TProjectImagePool : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectImagePool)
 public:
  using TImage = TImageCollection::TImage;

  explicit TProjectImagePool(const TSettings& settings);

  /// The added ones first, then the project's.
  QList<TImage> GetAllImages() const;
  TChosenFiles GetChosenFiles() const;
  const TImageCollection& GetAddedImages() const { return FAddedImages; }
  const TImageCollection& GetProjectImages() const { return FProjectImages; }
  /// By the extension of the project's copy.
  QList<TImage> GetPngImages() const;
  QList<TImage> GetJpgImages() const;
  /// The places in GetJpgImages, by the images' ids.
  QHash<QString, int> GetJpgImagesDictionary() const;
  TImage ImageById(const QString& id) const;  ///< null when there is none
  QList<TImage> GetImagesToBeDeleted() const { return FImagesToBeDeleted.GetAll(); }

  /// The project as it is saved. Comes first: makes its folders and takes over its images.
  void SetSourceProject(TNonPrintProject* value);
  TNonPrintProject* GetSourceProject() const { return FSourceProject; }
  /// The working copy, whose images follow the pool's from now on.
  void SetDesignProject(TNonPrintProject* value);
  TNonPrintProject* GetDesignProject() const { return FDesignProject; }

  /// Imports those that the pool lacks, under a progress window, and gives how many entered. Each refused
  /// photo gets one reason, under the path that was given. A full disk ends it with a warning of its own.
  int AddNewImages(const QStringList& files, IUIServices& uiServices, TFileErrors& errors);
  /// Raises EParamNotAssignedException for an id that names no image.
  void MarkImagesToBeDeleted(const QStringList& fileIds);
  /// Gives them back to the design project, not to the pool's own lists.
  void UnmarkImagesToBeDeleted(const QStringList& fileIds);
  /// Deletes the files of the marked ones, which stay marked. Failures stand under the images' ids.
  void RemoveMarkedImages(TFileErrors& errors);
  void RestoreImagesToInitialState(TFileErrors& errors);

 private:
  TProjectFiles& Files() const;
  QStringList FilterOutExistingFiles(const QStringList& files) const;
  void RemoveWithFiles(const QList<TImage>& images, const QString& method, TFileErrors& errors);
  void LogErrors(const TFileErrors& errors) const;

  TImageCollection FAddedImages, FProjectImages, FImagesToBeDeleted;
  TNonPrintProject *FSourceProject = nullptr, *FDesignProject = nullptr;
  std::unique_ptr<TProjectFiles> FProjectFiles;
  QString FProjectsRoot, FProgramPath;
  bool FImageRotate;
};

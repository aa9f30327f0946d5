/*
 * Tracks which photos a project gains and loses while it is edited, in three collections: added,
 * taken over from the source project, and marked for deletion. Marking moves an image out of the
 * first two into the third, and the design project, if set, is changed along with it.
 * SetSourceProject has to come before imports and file deletions, since these go through the
 * TProjectFiles that it creates. Failures on single photos are gathered in a TFileErrors and
 * logged.
 */
#include "operations/pool/ProjectImagePool.h"

#include "foundation/config/Settings.h"
#include "foundation/imaging/ImagingTypes.h"
#include "operations/pool/AddImagesJob.h"
#include "operations/pool/ShowFileErrors.h"
#include "platform/files/Paths.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"

#include <QScopeGuard>

namespace {
// The list is taken by value, so filtering leaves the caller's list as it was.
QList<TProjectImagePool::TImage> OfType(QList<TProjectImagePool::TImage> images, TInputImageType type) {
  images.removeIf([type](const TProjectImagePool::TImage& image) {
    return ExtensionToInputImageType(ExtensionOf(image->GetDuplicateFilename())) != type;
  });
  return images;
}
}  // namespace

TProjectImagePool::TProjectImagePool(const TSettings& settings)
    : FProjectsRoot(settings.GetProjectsPath()),
      FProgramPath(settings.GetPrgDirectory()),
      FImageRotate(settings.GetPoolImageAutoRotate()) {}

QList<TProjectImagePool::TImage> TProjectImagePool::GetAllImages() const {
  return FAddedImages.GetAll() + FProjectImages.GetAll();
}

QList<TProjectImagePool::TImage> TProjectImagePool::GetPngImages() const {
  return OfType(GetAllImages(), iitPng);
}

QList<TProjectImagePool::TImage> TProjectImagePool::GetJpgImages() const {
  return OfType(GetAllImages(), iitJpg);
}

// Only JPEGs are counted: for a JPEG "a", a PNG "b" and a JPEG "c" it gives a = 0 and c = 1. The
// places hold until the pool's images change.
QHash<QString, int> TProjectImagePool::GetJpgImagesDictionary() const {
  QHash<QString, int> places;
  for (int place = 0; const TImage& image : GetJpgImages()) places.insert(image->GetId(), place++);
  return places;
}

TProjectImagePool::TImage TProjectImagePool::ImageById(const QString& id) const {
  const TImage added = FAddedImages.GetById(id);
  return added ? added : FProjectImages.GetById(id);
}

void TProjectImagePool::SetSourceProject(TNonPrintProject* value) {
  // Setting the same project again keeps the lists as they are. Null raises only once a project
  // has been set; before that it equals the initial value and returns here.
  if (value == FSourceProject) return;
  if (!value) Raise(EParamNotAssignedException("Project"));
  FProjectFiles = std::make_unique<TProjectFiles>(FProgramPath, *value, FProjectsRoot);
  FSourceProject = value;
  FProjectFiles->CreateProjectPath();
  FProjectImages.Clear();
  // The pool keeps copies of its own, and of several images with one id the first is taken.
  for (const auto& image : FProjectFiles->GetProjectImages())
    if (!FProjectImages.GetById(image->GetId())) FProjectImages.AddCopy(*image);
}

void TProjectImagePool::SetDesignProject(TNonPrintProject* value) {
  FDesignProject = value;
  if (!value) return;
  // Emptied first, so that the project ends up with exactly the pool's images, in the order of
  // GetAllImages.
  value->SetImages({});
  for (const TImage& image : GetAllImages()) value->AddImage(*image);
}

TProjectFiles& TProjectImagePool::Files() const {
  if (!FProjectFiles) Raise(EInitializationMissing("The pool has no source project", TSource(ClassName())));
  return *FProjectFiles;
}

TChosenFiles TProjectImagePool::GetChosenFiles() const {
  TChosenFiles files;
  for (const TImage& image : GetAllImages())
    files.Insert(image->GetOriginalFilename(), image->GetDuplicateFilename());
  return files;
}

// Drops the files that the pool has already and repeats within the list, and keeps the order of
// the rest. A photo entered during the check if it has more copies now than before: with one in
// known and two in now, it is skipped.
QStringList TProjectImagePool::FilterOutExistingFiles(const QStringList& files) const {
  const TChosenFiles known = GetChosenFiles();
  const auto isKnown = LookAtFiles(files, [&known](const QString& file) { return known.HasPhoto(file); });
  // A second drop of the same photos may have brought them in meanwhile.
  const TChosenFiles now = GetChosenFiles();
  TChosenFiles taken;
  QStringList remaining;
  for (qsizetype index = 0; const QString& file : files) {
    const bool hasEntered = now.CopiesOf(file).size() > known.CopiesOf(file).size();
    // isKnown comes first in the condition so that index advances for every file, including the
    // skipped ones; otherwise the answers would shift against the files.
    if (isKnown[index++] || hasEntered || taken.Contains(file)) continue;
    taken.Insert(file);
    remaining << file;
  }
  return remaining;
}

int TProjectImagePool::AddNewImages(const QStringList& files, IUIServices& uiServices, TFileErrors& errors) {
  const QStringList remaining = FilterOutExistingFiles(files);
  if (remaining.isEmpty()) return 0;
  int count = 0;
  // The job calls back for each image that enters. The pool's list, the design project and the
  // count change together there, so photos that entered before an abort or a full disk stay and
  // are counted.
  TAddImagesJob job(Files(), FImageRotate, errors, [&](const TImage& image) {
    FAddedImages.Add(image);
    if (FDesignProject) FDesignProject->AddImage(*image);
    ++count;
  });
  const auto addImageFiles = [&](IUIModalProgress& progress) {
    // The guard closes the window on every way out of Run, also when it raises.
    const auto close = qScopeGuard([&] { progress.Close(progress.GetAborted() ? ctAbort : ctYes); });
    job.Run(remaining, progress);
  };
  uiServices.ExecuteModalProgress(_("Bitte warten ..."), _("Bilder werden geladen ..."), true, addImageFiles);
  LogErrors(errors);
  if (job.IsDiskFull()) ShowDiskFullWarning(uiServices);
  return count;
}

void TProjectImagePool::MarkImagesToBeDeleted(const QStringList& fileIds) {
  for (const QString& id : fileIds) {
    // An id that is marked already is no longer in the other lists, so it is not looked up again
    // and marking twice does not raise. The copy is made before the deletions below, as its file
    // name is needed later to remove the files.
    if (!FImagesToBeDeleted.GetById(id)) {
      const TImage image = ImageById(id);
      if (!image) Raise(EParamNotAssignedException("projectImage"));
      FImagesToBeDeleted.AddCopy(*image);
    }
    FAddedImages.Delete(id);
    FProjectImages.Delete(id);
    if (FDesignProject) FDesignProject->RemoveImage(id);
  }
}

void TProjectImagePool::UnmarkImagesToBeDeleted(const QStringList& fileIds) {
  for (const QString& id : fileIds)
    if (const TImage image = FImagesToBeDeleted.GetById(id)) {
      if (FDesignProject) FDesignProject->AddImage(*image);
      FImagesToBeDeleted.Delete(id);
    }
}

void TProjectImagePool::RemoveWithFiles(const QList<TImage>& images, const QString& method,
                                        TFileErrors& errors) {
  // The try stands inside the loop, so one failure does not keep the other images from being
  // removed. The design project lets go of the image first and no longer refers to it even if its
  // files remain.
  for (const TImage& image : images) try {
      if (FDesignProject) FDesignProject->RemoveImage(image->GetId());
      // The extension comes from the project's copy, because the import may have changed that of
      // the customer's file.
      Files().DeleteImage(image->GetId(), ExtensionOf(image->GetDuplicateFilename()));
    } catch (const std::exception& error) {
      LogExceptAction(method, error, eaRemoved, {}, llInfo);
      errors.Set(image->GetId(), ExceptionMessage(error));
    }
}

void TProjectImagePool::RemoveMarkedImages(TFileErrors& errors) {
  RemoveWithFiles(FImagesToBeDeleted.GetAll(), "RemoveMarkedImages", errors);
  LogErrors(errors);
}

// The order matters. Suppose "a" and "b" were added, then "b" and the project's own "c" were
// marked. The files of "a" go first, then "c" is unmarked and returns to the design project, and
// "b", the only one still marked, loses its files last.
void TProjectImagePool::RestoreImagesToInitialState(TFileErrors& errors) {
  RemoveWithFiles(FAddedImages.GetAll(), "RemoveNewAddedImages", errors);
  FAddedImages.Clear();
  QStringList initialIds;
  // The ids come from the source project, because FProjectImages no longer has those that were
  // marked.
  for (const auto& image : Files().GetProjectImages()) initialIds << image->GetId();
  UnmarkImagesToBeDeleted(initialIds);
  RemoveMarkedImages(errors);
}

void TProjectImagePool::LogErrors(const TFileErrors& errors) const {
  for (const QString& key : errors.Keys())
    GetLogger()->Error(
        QualifiedName("LogErrors", this),
        Format("File \"%s\" could not be openend for following reason: %s", {key, errors.Get(key)}));
}

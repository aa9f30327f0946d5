/*
 * Creates and deletes a project's folders and files, and takes a photo through its import.
 * CreateProjectImage chooses the names, CreateTempFile writes a corrected copy to the temporary
 * folder, MoveTempFile brings it into the project, and CreateThumbnail works from the moved copy.
 * The paths travel in the TProjectImage, so each step relies on what the one before has left
 * there. Folder and deletion errors are logged and raised anew as EFileSystemException, whereas
 * the import steps note a reason and return false.
 */
#include "operations/pool/ProjectFiles.h"

#include "foundation/core/DiskFull.h"
#include "foundation/imaging/ImageTools.h"
#include "foundation/imaging/ImagingTypes.h"
#include "operations/pool/CorrectedCopy.h"
#include "operations/pool/PhotoWorkers.h"
#include "operations/shapes/PictureNames.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/PixelClaim.h"
#include "platform/text/Text.h"

#include <cerrno>

namespace {
/// With the reason in errno, like the calls that follow it.
bool RequirePlainName(const QString& name) {
  // Set beforehand, because a refused name makes no system call that would leave a reason. A call
  // that follows in the same && chain and fails puts its own in place.
  errno = EINVAL;
  return IsPlainName(name);
}

void RequireDone(bool isDone, const QString& file) {
  // errno is read before anything else, since building the exception could change it. It means
  // something only when isDone is false.
  if (const int reason = errno; !isDone) throw EFileError(file, qt_error_string(reason), reason);
}

/// For a catch block: what is no fault of the photo goes on to whoever runs the import.
void PassOnEndOfImport(const std::exception& error, const QString& file) {
  // A bare throw passes on the exception being handled with its full type, which is why this may
  // run only inside a catch block. When neither case applies the function returns, and the caller
  // notes the photo as failed.
  if (dynamic_cast<const EImportStopped*>(&error)) throw;
  if (IsDiskFull(error)) Raise(EDiskFullError(Format("Could not write file \"%s\"", {file}), TSource(file)));
}
}  // namespace

TProjectFiles::TProjectFiles(const QString& programPath, TNonPrintProject& project,
                             const QString& projectsPath)
    : FProject(project),
      FTempPath(WithTrailingSlash(programPath) + "Temp/"),
      FProjectsRoot(WithTrailingSlash(projectsPath)),
      FConverter(WithTrailingSlash(programPath)) {
  // The id must exist before it is read, as the project's path is built from it: the root "D:/P/"
  // and the id "abc" give "D:/P/abc/".
  project.EnsureProjectId();
  FProjectId = project.GetProjectId();
  FProjectPath = FProjectsRoot + FProjectId + '/';
}

void TProjectFiles::CreateProjectPath() const {
  try {
    // The chain stops at the first failure, so an id that is no plain name creates no folder, and
    // errno still belongs to the call that failed.
    RequireDone(RequirePlainName(FProjectId) && CreateFolder(ImagesPath()) && CreateFolder(ThumbnailsPath()),
                FProjectPath);
  } catch (const std::exception& error) {
    LogExceptAction("CreateProjectPath", error, eaWrapped);
    Raise(EFileSystemException(
        Format("Error while trying to create directory \"%s\" or subdir of it", {FProjectPath}),
        TSource(FProjectPath)));
  }
}

void TProjectFiles::CreateTempPath() const {
  try {
    RequireDone(CreateFolder(FTempPath), FTempPath);
  } catch (const std::exception& error) {
    LogExceptAction("CreateTempPath", error, eaWrapped);
    Raise(EFileSystemException(Format("Could not force directory \"%s\"", {FTempPath}), TSource(FTempPath)));
  }
}

void TProjectFiles::DeleteProjectDirAndFile() const {
  const QString file = FProjectsRoot + FProjectId + ".prj";
  try {
    // The project file goes first. If it cannot be removed, the exception leaves the folder with
    // the photos untouched.
    RequireDone(RequirePlainName(FProjectId) && RemoveFile(file), file);
    RequireDone(RemoveChildFolder(FProjectsRoot, FProjectId), FProjectPath);
  } catch (const std::exception& error) {
    LogExceptAction("DeleteProjectDirAndFile", error, eaWrapped);
    Raise(EFileSystemException(Format("Error while trying to delete file/directory \"%s\"", {file}),
                               TSource(file)));
  }
}

// Copy and thumbnail share one name, the id with the extension, and differ only in their folder.
// The copy goes first; if that fails, the thumbnail stays. The names are checked before RemoveFile
// sees a path made of them.
void TProjectFiles::DeleteImage(const QString& imageId, const QString& fileExtension) const {
  const QString name = imageId + fileExtension;
  for (const QString& file : {ImagesPath() + name, ThumbnailsPath() + name}) try {
      RequireDone(RequirePlainName(FProjectId) && RequirePlainName(imageId) && RequirePlainName(name) &&
                      RemoveFile(file),
                  file);
    } catch (const std::exception& error) {
      LogExceptAction("DeleteImage", error, eaWrapped);
      Raise(EFileSystemException(Format("Error while trying to delete file \"%s\"", {file}), TSource(file)));
    }
}

// A name counts as taken if either folder has it bare or with any extension. The extension is not
// final yet, as CreateTempFile may change it: with "N.png" present, "N" is not given to a BMP file
// that would become "N.JPG".
QString TProjectFiles::GetUniqueName() const {
  for (;;) {
    const QString name = CreativeEditorTools::GetBitmapFileName("", false), mask = name + ';' + name + ".*";
    if (ListFiles(ImagesPath(), mask).isEmpty() && ListFiles(ThumbnailsPath(), mask).isEmpty()) return name;
  }
}

std::shared_ptr<TProjectImage> TProjectFiles::CreateProjectImage(const QString& filename) const {
  const QString extension = ExtensionOf(filename);
  // "photo.jpeg" gets a copy that ends in ".JPG", while other extensions keep their spelling.
  const QString name = GetUniqueName() + (SameText(extension, u".JPEG") ? ".JPG" : extension);
  auto image = std::make_shared<TProjectImage>();
  image->SetOriginalFilename(filename);
  image->SetDuplicateFilename(ImagesPath() + name);
  image->SetThumbnailFilename(ThumbnailsPath() + name);
  return image;
}

// Follows the name of the copy, so a change of the copy's extension changes this path too.
QString TProjectFiles::TempFileOf(const TProjectImage& projectImage) const {
  return FTempPath + FileNameOf(projectImage.GetDuplicateFilename());
}

bool TProjectFiles::IsValidImageFile(const QString& filename, TFileErrors& errors) const {
  if (ImageTools::IsValidBitmap(filename)) return true;
  // Whether the file exists is asked only after the check has failed, to choose the reason.
  errors.Set(filename, FileExists(filename) ? "Bitmap is not valid" : "File does not exist");
  return false;
}

bool TProjectFiles::CreateTempFile(TProjectImage& projectImage, bool imageRotate, TFileErrors& errors,
                                   const std::stop_token& stop) {
  const QString photo = projectImage.GetOriginalFilename();
  // What is neither JPEG nor PNG becomes a JPEG, so copy and thumbnail change together: "N.bmp"
  // turns into "N.JPG" in both places.
  if (const TInputImageType type = ExtensionToInputImageType(ExtensionOf(photo));
      type != iitJpg && type != iitPng) {
    projectImage.SetDuplicateFilename(ChangeExtension(projectImage.GetDuplicateFilename(), ".JPG"));
    projectImage.SetThumbnailFilename(ChangeExtension(projectImage.GetThumbnailFilename(), ".JPG"));
  }
  // Taken after the extension is settled, because MoveTempFile works the path out again from the
  // same image and must arrive at the same file.
  const QString tempFile = TempFileOf(projectImage);
  try {
    const QSize size = MakeCorrectedCopy(photo, tempFile, {.Rotate = imageRotate}, FConverter, stop);
    projectImage.SetWidth(size.width());
    projectImage.SetHeight(size.height());
    return true;
  } catch (const std::exception& error) {
    // Comes before the photo is blamed: a stopped import or a full disk leaves here as an
    // exception, without an entry in errors.
    PassOnEndOfImport(error, tempFile);
    LogExceptAction("CreateTempFile", error, eaRemoved, photo, llInfo);
    // A file error decides first. Otherwise the photo is checked once more: if it is a valid
    // bitmap the correction failed, if not the photo itself is unreadable.
    errors.Set(photo, dynamic_cast<const EFileError*>(&error) ? "File could not be copied"
                      : ImageTools::IsValidBitmap(photo)      ? "File could not be corrected"
                                                              : "Header is not valid");
    return false;
  }
}

bool TProjectFiles::MoveTempFile(const TProjectImage& projectImage, TFileErrors& errors) const {
  try {
    MoveCopy(TempFileOf(projectImage), projectImage.GetDuplicateFilename());
    return true;
  } catch (const std::exception& error) {
    PassOnEndOfImport(error, projectImage.GetDuplicateFilename());
    LogExceptAction("MoveTempFile", error, eaRemoved, {}, llInfo);
    errors.Set(projectImage.GetOriginalFilename(), "File could not be copied");
    return false;
  }
}

bool TProjectFiles::CreateThumbnail(const TProjectImage& projectImage, TFileErrors& errors) const {
  const QString copy = projectImage.GetDuplicateFilename(), thumbnail = projectImage.GetThumbnailFilename();
  try {
    // Nothing uses the claim by name, but it lives to the end of the block and so covers the
    // writing of the thumbnail.
    const auto claim = TPixelClaim::ForThumbnail(ReadImageInfo(copy));
    ImageTools::WriteThumbnailImageEnAdv(copy, thumbnail, ThumbnailSide, ThumbnailSide);
    return true;
  } catch (const std::exception& error) {
    PassOnEndOfImport(error, thumbnail);
    LogExceptAction("CreateThumbnail", error, eaRemoved, copy, llInfo);
    errors.Set(projectImage.GetOriginalFilename(), "Thumbnail could not be created");
    return false;
  }
}

// How far the import came is not known here, so all three places are tried, and RemoveFile's
// result is ignored because some of the files may never have been written.
void TProjectFiles::DiscardImage(const TProjectImage& projectImage) const {
  for (const QString& file :
       {TempFileOf(projectImage), projectImage.GetDuplicateFilename(), projectImage.GetThumbnailFilename()})
    RemoveFile(file);
}

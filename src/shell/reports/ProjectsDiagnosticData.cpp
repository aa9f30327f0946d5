/*
 * Collects recent project files in a temporary folder and packs them into one archive.
 * CreateArchive drives the work: it empties the folder, lets CopyFilesToTempDir fill it, then runs
 * the archiver over it. FindFiles supplies the candidates by age, and ProjectFileOf finds the
 * partner of a page document. A folder that cannot be made is logged, while a failed copy raises
 * an exception.
 */
#include "shell/reports/ProjectsDiagnosticData.h"

#include "catalogue/model/ProductTypes.h"
#include "foundation/archives/ArchiveKinds.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <algorithm>

namespace {
constexpr int PageDocuments = 3;
/// Files of every kind, with subfolders.
constexpr int SearchAttributes = 0x28BF;

// Removes the folder on each way out of the scope, early returns and exceptions included.
struct TTempFolder {
  const QString Name;
  ~TTempFolder() { RemoveFolder(Name); }
};
}  // namespace

TProjectsDiagnosticData::TProjectsDiagnosticData(
    std::shared_ptr<IFileCompressionFactory> fileCompressionFactory, const QString& programDir,
    const QString& projectsDir)
    : FFileCompressionFactory(std::move(fileCompressionFactory)),
      FProgramDir(WithTrailingSlash(programDir)),
      FProjectsDir(WithTrailingSlash(projectsDir)) {
  // Tests the member, since the parameter is empty after the move. CreateArchive relies on this
  // and uses the factory unchecked.
  if (!FFileCompressionFactory) Raise(EParamNotAssignedException("FileCompressionFactory"));
}

void TProjectsDiagnosticData::CopyFilesToTempDir(const QString& tempDir) const {
  if (!MakeFolder(tempDir)) return;
  const auto copy = [&](const QString& file) {
    if (!CopyFileTo(file, WithTrailingSlash(tempDir) + FileNameOf(file)))
      Raise(EFileException("A file of a project could not be copied", TSource(file)));
  };
  // mid() copes with shorter lists. Three page documents with a project each, plus one project for
  // each of the three groups below, make six projects at most.
  for (const QString& datFile : FindFiles("*.dat").mid(0, PageDocuments)) {
    copy(datFile);
    const QString project = ProjectFileOf(datFile);
    if (!project.isEmpty()) copy(project);
  }
  for (const TProductGroup group : {prgPhoto, prgPhotoStd, prgPoster})
    for (const QString& project : FindFiles(ProjectGroupToStr(group) + "*.prj").mid(0, 1)) copy(project);
}

QStringList TProjectsDiagnosticData::FindFiles(const QString& mask) const {
  std::vector<std::pair<TDateTime, QString>> files;
  // Times are read once, before sorting, so comparisons need no disk access. Files of equal time
  // keep the order of the listing.
  for (const QString& file : ListFilesDeep(FProjectsDir, mask)) files.emplace_back(FileTime(file), file);
  std::stable_sort(files.begin(), files.end(),
                   [](const auto& left, const auto& right) { return left.first > right.first; });
  QStringList names;
  for (const auto& [time, file] : files) names += file;
  return names;
}

// Looks directly in FProjectsDir, wherever the dat-file was found: for "A/12.dat" it tries
// "12.prj", then "12.damaged_prj". Empty when neither exists.
QString TProjectsDiagnosticData::ProjectFileOf(const QString& datFile) const {
  for (const char* extension : {".prj", ".damaged_prj"}) {
    const QString project = FProjectsDir + ChangeExtension(FileNameOf(datFile), extension);
    if (FileExists(project)) return ResolvePath(project);
  }
  GetLogger()->Warn(QualifiedName("CopyFilesToTempDir", this),
                    Format("No project-file found for dat-file \"%s\"", {datFile}));
  return {};
}

void TProjectsDiagnosticData::CreateArchive(const QString& archiveFilename) const {
  // Declared before the archiver and hence destroyed after it, so the folder is removed last.
  const TTempFolder temp{FProgramDir + "Temp/Projects/"};
  RemoveFolder(temp.Name);  // what a crash has left there is no part of this report
  CopyFilesToTempDir(temp.Name);
  if (!MakeFolder(FolderOf(archiveFilename))) return;
  const auto archive = FFileCompressionFactory->CreateArchiver();
  archive->SetFileName(archiveFilename);
  archive->OpenArchive(fmCreate);
  // The mask in the next call names no folder, so the base has to be set before files are added.
  archive->SetBaseDir(temp.Name);
  archive->AddFiles("*.*", SearchAttributes, {});
  archive->CloseArchive();
}

bool TProjectsDiagnosticData::MakeFolder(const QString& folder) const {
  if (CreateFolder(folder)) return true;
  GetLogger()->Warn(QualifiedName("CreateArchive", this),
                    Format("Directory \"%s\" could not be created", {folder}));
  return false;
}

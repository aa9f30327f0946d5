#include "projects/model/ProjectImageFilenameResolver.h"

#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/PrintProject.h"

namespace {

bool SameName(const QString& left, const QString& right) {
  return left.compare(right, Qt::CaseInsensitive) == 0;
}

QString NameOfImage(const TNonPrintProject& project, const QString& thumbnail) {
  for (const auto& image : project.GetAllImages())
    if (SameName(FileNameOf(image->GetThumbnailFilename()), thumbnail)) return image->GetOriginalFilename();
  return thumbnail;
}

QString NameOfPrint(const TBasePrintProject& project, const QString& fileName) {
  const QString fileId = ChangeExtension(fileName, "");
  for (int i = 0; i < project.GetArticleCount(); ++i) {
    const TArticle& article = project.GetArticle(i);
    const auto* print = dynamic_cast<const TBasePrintArticle*>(&article);
    if (!print)
      Raise(EInternalError(Format("Article (index=%d) of base-print-project with id=%s has invalid-type (%s)",
                                  {qint64{i}, project.GetProjectId(), article.ClassName()})));
    if (SameName(print->GetFileId(), fileId)) return print->GetBaseData().OriginalFilename;
  }
  return fileName;
}

}  // namespace

QString TProjectImageFilenameResolver::GetOriginalFileName(const TBaseProject& project,
                                                           const QString& fileName) const {
  const QString name = FileNameOf(fileName);
  if (const auto* designed = dynamic_cast<const TNonPrintProject*>(&project))
    return FileNameOf(NameOfImage(*designed, name));
  if (const auto* prints = dynamic_cast<const TBasePrintProject*>(&project))
    return FileNameOf(NameOfPrint(*prints, name));
  Raise(EInvalidParamException(Format("Project has invalid class-type %s", {project.ClassName()}),
                               TParamName("project")));
}

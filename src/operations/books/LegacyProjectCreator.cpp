#include "operations/books/LegacyProjectCreator.h"

#include "foundation/config/Settings.h"
#include "operations/pages/ProjectCreation.h"
#include "platform/files/Paths.h"
#include "shell/state/Variables.h"

QString TLegacyProjectCreator::ProjectCreate(const QString& projectId,
                                             const QList<TImageCollection::TImage>& imageInfos) const {
  using Variables::Project;
  Project.FileName = FSettings.GetProjectsPath() + projectId + ".prj";
  if (FileExists(Project.FileName)) return {};
  std::vector<TNewProjectImage> images;
  for (const auto& image : imageInfos)
    images.push_back({image->GetOriginalFilename(), image->GetDuplicateFilename(),
                      image->GetThumbnailFilename(), image->GetWidth(), image->GetHeight()});
  Project.SetName(projectId);
  Project.SetPatch(FSettings.GetProjectsPath());
  const Variables::Additives_rec& additives = Variables::Select.Additives;
  return CreativeEditorTools::ProjectCreate(images, {}, false, additives.Attributes, additives.Values);
}

#pragma once

#include <QDateTime>

#include <vector>

/// A photo that lies in the new project's folders already. All three names are full ones.
struct TNewProjectImage {
  QString File, Duplicate, Thumbnail;
  int Width = 0, Height = 0;
};

/// Makes a project on disk of the article in Variables::Select; it becomes Variables::Project.
namespace CreativeEditorTools {

/// Finds a free name and makes its folders. False, and nothing is left behind, when that fails.
bool ProjectPathCreate();

/// Writes the page document and then the project's file, and gives the full name of the former.
/// `templateFile` goes onto the pages of its kind; with `assistant` the photos fill the pages. The additives
/// are lists separated by ";". Raises what goes wrong, and EFileAlreadyExists for a project that is there; it
/// deletes no folder.
QString ProjectCreate(const std::vector<TNewProjectImage>& images, const QString& templateFile,
                      bool assistant, const QString& additiveIds, const QString& additiveValues);

/// Deletes the file and the folder of that project.
bool ProjectPathDelete();

/// For the start. A run that ended while photos were chosen for a project that was yet to be made has left
/// their copies in its folder, and nothing else. In a synchronised folder the rest of a project may still be
/// on its way, so what has changed within a month stays.
void DeleteAbandonedFolders(const QString& projectsFolder,
                            const QDateTime& now = QDateTime::currentDateTime());

}  // namespace CreativeEditorTools

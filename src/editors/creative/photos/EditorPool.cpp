#include "editors/creative/photos/EditorPool.h"

#include "document/tools/ProjectPictures.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/poolwindow/PoolLists.h"
#include "operations/shapes/PictureNames.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "shell/state/Variables.h"

void TEditorPool::CheckPool() {
  TXmlNode images = FContext.xmlProject->Root().Find("images");
  TProjectPictures pictures(Variables::Project.GetPatch(), Variables::Project.GetName());
  bool isChanged = false;
  for (TXmlNode image : images) {
    const QString storedThumbnail = image.AttributeOr("thumbnail"),
                  storedCopy = image.AttributeOr("duplicate");
    if (HasContent(storedThumbnail) && HasContent(storedCopy)) continue;
    const QString thumbnail = FContext.ProjectFolder() + "Thumbnails/" + FileNameOf(storedThumbnail);
    const QString copy = FContext.ProjectFolder() + "Images/" + FileNameOf(storedCopy);
    if (!HasContent(copy)) continue;  // it may come back
    if (!HasContent(thumbnail)) pictures.FindPicture(thumbnail);
    if (thumbnail == storedThumbnail && copy == storedCopy) continue;
    image.SetAttribute("thumbnail", thumbnail);
    image.SetAttribute("duplicate", copy);
    isChanged = true;
  }
  try {
    if (isChanged) FContext.SaveProjectFile("TfrmCreativeEditor.CheckPool");
  } catch (const std::exception& error) {
    // The project can be worked on all the same, and the next opening mends it again.
    LogExceptAction("TfrmCreativeEditor", "CheckPool", error, eaRemoved, {}, llWarn);
  }
}

void TEditorPool::ReloadPoolImagesFromProjectFile() {
  Images.Clear();
  FMissing.clear();
  for (const TXmlNode entry : FContext.xmlProject->Root().Find("images")) {
    if (!HasContent(entry.AttributeOr("duplicate"))) {
      FMissing.insert(entry.AttributeOr("thumbnail"));
      continue;
    }
    auto image = std::make_shared<TPoolImage>();
    image->SetOriginalFilename(entry.AttributeOr("file"));
    image->SetImagesFilename(entry.AttributeOr("duplicate"));
    image->SetThumbnailsFilename(entry.AttributeOr("thumbnail"));
    image->SetWidth(TextToInt32(entry.AttributeOr("width")).value_or(0));
    image->SetHeight(TextToInt32(entry.AttributeOr("height")).value_or(0));
    Images.AddItem(std::move(image));
  }
}

void TEditorPool::SaveCurrentPoolImages() { WriteImages("TfrmCreativeEditor.SaveCurrentPoolImages"); }

void TEditorPool::ListImages(TXmlNode project) const {
  TXmlNode entries = project.FindOrAppend("images");
  QSet<QString> unlisted;
  for (const auto& image : Images.GetItems()) unlisted.insert(image->GetThumbnailsFilename());
  for (TXmlNode entry = entries.FirstChild(), next; entry; entry = next) {
    next = entry.Next();
    const QString thumbnail = entry.AttributeOr("thumbnail");
    if (!unlisted.remove(thumbnail) && !FMissing.contains(thumbnail)) entries.Remove(entry);
  }
  for (const auto& image : Images.GetItems()) {
    if (!unlisted.remove(image->GetThumbnailsFilename())) continue;
    TXmlNode entry = entries.Append("image");
    entry.SetAttribute("file", image->GetOriginalFilename());
    entry.SetAttribute("duplicate", image->GetImagesFilename());
    entry.SetAttribute("thumbnail", image->GetThumbnailsFilename());
    entry.SetAttribute("width", QString::number(image->GetWidth()));
    entry.SetAttribute("height", QString::number(image->GetHeight()));
    entry.SetAttribute("count", "0");
  }
}

bool TEditorPool::WriteImages(const QString& caller) {
  try {
    FContext.SaveProjectPart(caller, [this](TXmlNode project) { ListImages(project); });
    return true;
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "SaveCurrentPoolImages", error, eaRemoved, {}, llError);
    FContext.Document.SetModified(true);
    FContext.UpdateMenu();
    ShowSaveFailure(error);
    return false;
  }
}

void TEditorPool::Remove(const QStringList& thumbnails) {
  std::vector<TPoolImages::TItem> removed;
  for (const QString& thumbnail : thumbnails)
    if (const auto image = Images.GetItemByThumbnailsFilename(thumbnail)) {
      removed.push_back(image);
      Images.DeleteImageByThumbnailsFilename(thumbnail);
    }
  // The files go last: as long as the stored project lists a photo, that must be there.
  if (!WriteImages("TfrmCreativeEditor.btnImagePoolRemoveClick")) return;
  FContext.SetImagePool();
  for (const auto& image : removed) DeleteUnusedPoolFiles(*image, &FContext.UseCounts);
}

QStringList TEditorPool::GetDistributedImages() {
  FContext.SetImagePool();
  QStringList names;
  for (const auto& image : Images.GetItems())
    if (FContext.UseCounts.CountOf(image->GetImagesFilename()) > 0)
      names.append(CreativeEditorTools::GetImageBaseName(image->GetImagesFilename()));
  names.removeDuplicates();
  return names;
}

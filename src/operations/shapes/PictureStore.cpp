#include "operations/shapes/PictureStore.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "shell/state/Variables.h"

namespace {

void WriteIntoStore(const QString& file, const QByteArray& content) {
  if (HasContent(file)) return;
  CreateFolderFor(file);
  WriteFileSafely(file, content);
}

}  // namespace

TPictureStore::TPictureStore()
    : TPictureStore(Variables::Project.GetPatch() + Variables::Project.GetName()) {}

TPictureStore::TPictureStore(const QString& projectFolder) : FFolder(WithTrailingSlash(projectFolder)) {}

QString TPictureStore::Add(const QString& file, const TMakePreview& makePreview) const {
  return Add(FileNameOf(file), ReadFile(file), makePreview);
}

QString TPictureStore::Add(const QString& name, const QByteArray& content,
                           const TMakePreview& makePreview) const {
  const QString stored = NameFor(name, content);
  const QString image = ImageFile(stored), preview = ThumbnailFile(stored);
  WriteIntoStore(image, content);
  if (!makePreview) {
    WriteIntoStore(preview, content);
  } else if (!HasContent(preview)) {
    CreateFolderFor(preview);
    makePreview(image, preview);
  }
  return ResolvePath(preview);
}

QString TPictureStore::AddToThumbnails(const QString& file) const {
  const QByteArray content = ReadFile(file);
  const QString copy = ThumbnailFile(NameFor(FileNameOf(file), content));
  WriteIntoStore(copy, content);
  return ResolvePath(copy);
}

QString TPictureStore::NameFor(const QString& wanted, const QByteArray& content) const {
  for (int number = 1;; ++number) {
    // No "_": what follows one is taken for a variant of the same photo.
    const QString name =
        number == 1 ? wanted
                    : ChangeExtension(wanted, "") + '-' + QString::number(number) + ExtensionOf(wanted);
    const QString copy = FileExists(ImageFile(name)) ? ImageFile(name) : ThumbnailFile(name);
    if (!FileExists(copy) || (FileSize(copy) == content.size() && ReadFile(copy) == content)) return name;
  }
}

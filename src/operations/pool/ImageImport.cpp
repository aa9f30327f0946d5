#include "operations/pool/ImageImport.h"

#include "foundation/config/Settings.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/pool/ImageGetter.h"
#include "operations/pool/ShowFileErrors.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

namespace {
enum class TPickedFile { Missing, Unreadable, Photo };

/// A photo wall has no ground to shine through.
bool IsTaken(const QString& file) {
  return MatchesMask(FileNameOf(file), Variables::Select.Product == "PWA"
                                           ? u"*.jpg;*.jpeg;*.tif;*.tiff"
                                           : u"*.jpg;*.jpeg;*.tif;*.tiff;*.png");
}

TPickedFile LookAt(const QString& file) {
  if (!FileExists(file)) return TPickedFile::Missing;
  return IsTaken(file) && ImageTools::IsValidBitmap(file) ? TPickedFile::Photo : TPickedFile::Unreadable;
}

/// Hundreds of files on a card take seconds; the windows go on painting meanwhile.
std::vector<TPickedFile> LookAtAll(const QStringList& files) {
  const TWaitCursor cursor;
  std::vector<TPickedFile> kinds(static_cast<size_t>(files.size()), TPickedFile::Unreadable);
  TPhotoWorkers workers;
  for (size_t index = 0; index < kinds.size(); ++index)
    workers.Start([&, index](const std::stop_token&) { kinds[index] = LookAt(files[qsizetype(index)]); },
                  [](const std::exception_ptr&) {});
  ProcessMessagesWhile([&] { return workers.BusyCount() > 0; }, QEventLoop::ExcludeUserInputEvents);
  return kinds;
}
}  // namespace

bool AddImagesToPoolNew(const QStringList& filenames, TThumbnailList& listView, TPoolImages& poolImages) {
  const std::vector<TPickedFile> kinds = LookAtAll(filenames);
  TChosenFiles known = poolImages.GetChosenFiles();
  QStringList unreadable;
  for (size_t index = 0; const QString& file : filenames) {
    const TPickedFile kind = kinds[index++];
    if (!IsTaken(file) || known.Contains(file)) continue;
    known.Insert(file);
    if (kind != TPickedFile::Photo) {
      unreadable << FileNameOf(file);
      continue;
    }
    const auto entry = std::make_shared<TPoolImage>();
    entry->SetOriginalFilename(file);
    poolImages.AddItem(entry);
  }
  TImageGetterNew(poolImages, listView, MainApp.GetContainer()->GetSettings().GetPoolImageAutoRotate())
      .GetImages();
  if (!unreadable.isEmpty()) {
    TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.AddImagesToPool",
                                        "errStr:" + unreadable.join(", "));
    ShowUnreadablePhotos(unreadable);
  }
  return std::ranges::count(kinds, TPickedFile::Missing) > 0;
}

/*
 * Sorts the picked files into photos, unreadable ones and those to pass over, then lets
 * TImageGetterNew import the photos. The files are looked at side by side first, while pool and
 * list are changed only afterwards, in the order of picking. Unreadable files are reported once
 * the import has ended.
 */
#include "operations/pool/ImageImport.h"

#include "foundation/config/Settings.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/pool/ImageGetter.h"
#include "operations/pool/ShowFileErrors.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

namespace {
/// A photo wall has no ground to shine through.
bool IsTaken(const QString& file) {
  return MatchesMask(FileNameOf(file), Variables::Select.Product == "PWA"
                                           ? u"*.jpg;*.jpeg;*.tif;*.tiff"
                                           : u"*.jpg;*.jpeg;*.tif;*.tiff;*.png");
}

// LookAtFiles leaves the default where looking raised, so such a file counts as Unreadable and not
// as Missing.
struct TPickedFile {
  enum { Missing, Unreadable, Photo } Kind = Unreadable;
  bool IsInPool = false;
};

TPickedFile LookAt(const QString& file, const TChosenFiles& known) {
  // The name is tested before the content, so files of other kinds are not opened. Missing comes
  // before both and applies to any kind.
  const auto kind = !FileExists(file)                                  ? TPickedFile::Missing
                    : IsTaken(file) && ImageTools::IsValidBitmap(file) ? TPickedFile::Photo
                                                                       : TPickedFile::Unreadable;
  return {kind, known.HasPhoto(file)};
}
}  // namespace

bool AddImagesToPoolNew(const QStringList& filenames, TThumbnailList& listView, TPoolImages& poolImages) {
  // The lambda owns its list of known photos, as it runs in several threads.
  const auto picked = LookAtFiles(
      filenames, [known = poolImages.GetChosenFiles()](const QString& file) { return LookAt(file, known); });
  TChosenFiles taken;
  QStringList unreadable;
  for (qsizetype index = 0; const QString& file : filenames) {
    // Advanced before any `continue`, to keep results and names in step.
    const auto [kind, isInPool] = picked[index++];
    // `taken` catches a file that was picked twice.
    if (!IsTaken(file) || isInPool || taken.Contains(file)) continue;
    taken.Insert(file);
    // Missing files are named among the unreadable ones too.
    if (kind != TPickedFile::Photo) {
      unreadable << FileNameOf(file);
      continue;
    }
    const auto entry = std::make_shared<TPoolImage>();
    entry->SetOriginalFilename(file);
    poolImages.AddItem(entry);
  }
  // Goes through the whole pool, so older entries without their copy are mended as well, even if
  // nothing new came in.
  TImageGetterNew(poolImages, listView, MainApp.GetContainer()->GetSettings().GetPoolImageAutoRotate())
      .GetImages();
  if (!unreadable.isEmpty()) {
    TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.AddImagesToPool",
                                        "errStr:" + unreadable.join(", "));
    ShowUnreadablePhotos(unreadable);
  }
  return std::ranges::count(picked, TPickedFile::Missing, &TPickedFile::Kind) > 0;
}

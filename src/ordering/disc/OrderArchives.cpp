/*
 * Packs the folder of each sub-order into a ZIP file, one after the other, on a second thread,
 * while the calling thread keeps the view's progress going. TArchiving is what the two threads
 * share: the worker sets Percent and reads IsCancelled, and the caller does the reverse.
 * GetNeededSpace counts the finished archives, so it gives the full sum only after
 * GenerateArchives.
 */
#include "ordering/disc/OrderArchives.h"

#include "basket/model/BasketTypes.h"
#include "foundation/archives/ArchiveValidator.h"
#include "foundation/archives/ZipForgeCompression.h"
#include "ordering/generation/OrderErrors.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

#include <atomic>
#include <future>

namespace {
struct TArchiving {
  std::atomic<int> Percent = 0;
  std::atomic<bool> IsCancelled = false;
};

void ReplaceByArchive(const QString& folder, TArchiving& state) {
  const QString archive = folder + ".ZIP";
  TZipForgeCompression archiver;
  archiver.SetOnProgress([&](bool& cancel, const QString&, double percent) {
    state.Percent = static_cast<int>(percent);
    cancel = state.IsCancelled;
  });
  archiver.SetFileName(archive);
  archiver.OpenArchive(fmCreate);
  archiver.SetBaseDir(folder);
  archiver.AddFiles("*.*", faDirectory, {});
  archiver.CloseArchive();
  // Checked before validation, as a cancelled archive may be incomplete. The folder is still there
  // then, because it is deleted only after its archive was found valid.
  if (state.IsCancelled) throw EAbort();

  if (!TArchiveValidator().Validate(archive, folder + '/'))
    Raise(EArchiveValidationError(Format("Archive \"%s\" is not valid", {archive}), TSource(archive)),
          TRaisedIn("GenerateArchives"));
  if (!RemoveFolder(folder))
    Raise(EDirectoryException(Format("Directory \"%s\" could not be deleted successfully", {folder}),
                              TSource(folder)),
          TRaisedIn("GenerateArchives"));
}
}  // namespace

void GenerateArchives(const QString& workspace, const QStringList& identifiers, ITransferView& view,
                      const IAbortable& abortRequest) {
  constexpr std::chrono::milliseconds breath(30);
  const int count = static_cast<int>(identifiers.size());
  IUIProgress& progress = view.GetCurrentProgress();
  // Each archive has 100 steps: the third of five at 40 percent stands at 2 * 100 + 40 = 240 of
  // 500.
  progress.SetMax(count * 100);
  for (int index = 0; index < count; ++index) {
    CheckNotAborted(abortRequest);
    view.SetSubActionText(Format(_("Auftrag %d/%d"), {index + 1, count}));
    // Must be declared before the future. If the loop is left by an exception, the future is
    // destroyed first and waits for the worker, which still uses the state.
    TArchiving state;
    auto work =
        std::async(std::launch::async, ReplaceByArchive, workspace + identifiers[index], std::ref(state));
    do {
      progress.SetPosition(index * 100 + state.Percent);
      state.IsCancelled = abortRequest.GetAborted();
    } while (work.wait_for(breath) != std::future_status::ready);
    // Raises here what the worker raised. The loop then ends, and the archives finished before it
    // stay.
    work.get();
  }
}

qint64 GetNeededSpace(const QString& workspace, const QStringList& identifiers) {
  qint64 bytes = 0;
  // A negative size is counted as 0, so that it does not lessen the sum.
  for (const QString& identifier : identifiers)
    for (const char* extension : {".ZIP", ".INF"})
      bytes += std::max<qint64>(FileSize(workspace + identifier + extension), 0);
  return bytes;
}

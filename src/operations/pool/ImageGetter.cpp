/*
 * Brings each pool entry that lacks its copy through three stages: a worker thread writes the
 * copy, the generator makes the thumbnail from it, and Finish enters both in the pool and the
 * list. GetImages drives this from the user-interface thread by calling Advance between messages,
 * until neither workers nor generator are busy. Workers touch only the TAddImageInfo of their
 * photo; state, counters and lists change in the callbacks and in Advance. A stop reaches both
 * stages, and what is then incomplete is removed again.
 */
#include "operations/pool/ImageGetter.h"

#include "foundation/config/PortalXmlHelper.h"
#include "foundation/core/DiskFull.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/pool/CorrectedCopy.h"
#include "operations/pool/PhotoItem.h"
#include "operations/pool/ShowFileErrors.h"
#include "operations/shapes/PictureNames.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "shell/dialogs/MultilineMessageDialog.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QLabel>
#include <QScopeGuard>

#include <algorithm>

namespace {
constexpr char GetImagesModule[] = "CreativeEditorTools.GetImages";

// Has to end with a separator, for Begin appends "Temp/" directly.
QString GetterProgramFolder() { return MainApp.GetContainer()->GetSettings().GetPrgDirectory(); }
}  // namespace

// The generator's callbacks hold `this`, so the object must stay in its place while the generator
// lives.
TImageGetterNew::TImageGetterNew(TPoolImages& poolImages, TThumbnailList& listView, bool imgAutoRotate)
    : FPoolImages(poolImages),
      FListView(listView),
      FAutoRotate(imgAutoRotate),
      FConverter(GetterProgramFolder()),
      FGenerator(std::bind_front(&TImageGetterNew::DoOnThumbnailCreationSuccess, this),
                 std::bind_front(&TImageGetterNew::DoOnThumbnailCreationFail, this)) {}

void TImageGetterNew::GetImages() {
  const int count = FPoolImages.GetItemCount();
  if (count == 0) return;
  {
    // An entry gets its copy's name only in Finish, so an empty name marks a new one that did not
    // get through. The guard runs on exceptions too, and after the progress window has gone, being
    // declared before it. It counts down because a deletion shifts the entries behind it. Old
    // entries that lost their copy still have a name, and stay.
    const auto removeUnfinished = qScopeGuard([this] {
      for (int index = FPoolImages.GetItemCount() - 1; index >= 0; --index)
        if (FPoolImages.GetItemByIndex(index)->GetImagesFilename().isEmpty())
          FPoolImages.DeleteImageByIndex(index);
    });
    const TPleaseWaitProgress progress(FListView.window(), _("Bilder werden hinzugefügt..."), count, true);
    // Becomes null if the window is destroyed while messages run. The loop then stops the import,
    // but goes on until the work under way has reported.
    const QPointer<TfrmPleaseWaitProgress> form = frmPleaseWaitProgress;
    GetLogger()->Info(GetImagesModule, Format("Images to be added: %d. imgAutoRotate: %s",
                                              {qint64(count), QString(FAutoRotate ? "True" : "False")}));
    ProcessMessagesWhile([&] {
      if (!form || form->Err) Stop();
      const bool isBusy = Advance();
      if (!form) return isBusy;
      form->SetPosition(FCounter);
      // Shows "1 / 12" from the start, not "0 / 12".
      form->lblPosition->setText(Format("%d / %d", {qint64(std::max(FCounter, 1)), qint64(count)}));
      if (FWorkers.IsStopped()) form->lblPleaseWait->setText(_("Vorgang wird abgebrochen..."));
      return isBusy;
    });
  }
  // A full disk comes first: the photos it made fail are in FErroneousImages too, but are not at
  // fault.
  if (FIsDiskFull)
    ShowDiskFullWarning(*MainApp.GetUIServices());
  else if (!FErroneousImages.isEmpty())
    ShowErroneousImages();
}

/// Hands out work and takes results; false when there is no more of either.
bool TImageGetterNew::Advance() {
  // FNext - FCounter is the number of photos begun and not done with. With 4 threads the limit is
  // 8, so after 3 are done, entries are begun until FNext is 11. Each success or failure makes
  // room for another.
  while (FNext < FPoolImages.GetItemCount() && !FWorkers.IsStopped() &&
         FNext - FCounter < FWorkers.PhotosAtOnce())
    Begin(FPoolImages.GetItemByIndex(FNext++));
  // After a stop some wait for a thumbnail that will never come.
  const bool isBusy = FWorkers.BusyCount() > 0 || FGenerator.IsBusy();
  // Only the front is finished, so a photo that is ready early waits for those before it, and the
  // list keeps the pool's order. The workers' references into the deque stay valid, as adding at
  // the back or removing at the front does not move the other elements.
  for (; !FInfos.empty() && (FInfos.front().State != TAddImageInfo::UnderWay || !isBusy); FInfos.pop_front())
    Finish(FInfos.front());
  return isBusy;
}

void TImageGetterNew::Begin(const TPoolImages::TItem& entry) {
  const QString photo = entry->GetOriginalFilename(), copy = entry->GetImagesFilename();
  // Nothing to do if the copy is there, nor if it is lost and the photo with it. A new entry goes
  // on even when its photo is missing, and then fails in the worker.
  if (!copy.isEmpty() && (FileExists(copy) || !FileExists(photo))) {
    ++FCounter;
    return;
  }
  const QString extension = ExtensionOf(photo);
  const bool isPng = SameText(extension, u".PNG");
  const QString duplicate = CreativeEditorTools::GetBitmapFileName(isPng ? extension : ".JPG", true);
  // The thumbnail goes into a sibling of the copy's folder, under the same name: for "P/X/a.JPG"
  // the project is "P/" and the thumbnail "P/Thumbnails/a.JPG". The separator is taken over from
  // the project's path.
  const QString name = FileNameOf(duplicate), project = FolderOf(FolderOf(duplicate).chopped(1));
  TAddImageInfo& info =
      FInfos.emplace_back(TAddImageInfo{entry, photo, GetterProgramFolder() + "Temp/" + name, duplicate,
                                        project + "Thumbnails" + project.back() + name});
  // Not before: folders that are away come back in these places.
  for (const QString& file : {info.DuplicateFilename, info.ThumbnailFilename}) CreateFolder(FolderOf(file));
  GetLogger()->Info(GetImagesModule, Format("Adding image. Original: \"%s\". Temp: \"%s\". Duplicate: \"%s\"",
                                            {photo, info.TempFilename, duplicate}));
  // By the name, not the content: JPEG data in a file ending in .jpeg is encoded anew even if it
  // needs nothing.
  const TCopyRules rules{.Rotate = FAutoRotate, .EncodeAnew = !SameText(extension, u".JPG")};
  // Runs in a worker. The final name is used only once the copy has been written in Temp.
  FWorkers.Start(
      [this, &info, rules](const std::stop_token& stop) {
        info.Size = MakeCorrectedCopy(info.OriginalFilename, info.TempFilename, rules, FConverter, stop);
        MoveCopy(info.TempFilename, info.DuplicateFilename);
      },
      [this, &info](const std::exception_ptr& failure) { DoOnCopyDone(info, failure); });
}

// Back in the user-interface thread. The failure is raised again so that its type decides what
// becomes of the photo. EImportStopped has to be caught first, since it is a std::exception too
// and would otherwise count as a failed photo.
void TImageGetterNew::DoOnCopyDone(TAddImageInfo& info, const std::exception_ptr& failure) {
  try {
    if (failure) std::rethrow_exception(failure);
    // After a stop the entry remains UnderWay, and Advance clears it away when all is quiet.
    if (!FWorkers.IsStopped())
      FGenerator.CreateThumbnailAsync(info.DuplicateFilename, info.ThumbnailFilename);
  } catch (const EImportStopped&) {
    info.State = TAddImageInfo::Dropped;
  } catch (const std::exception& error) {
    LogExceptAction("GetImages", error, eaRemoved, info.OriginalFilename, llError);
    Fail(info, IsDiskFull(error));
  }
}

// The task must belong to an entry still in FInfos, for the result of the search is not checked.
// Advance keeps entries UnderWay there as long as the generator is busy.
TImageGetterNew::TAddImageInfo& TImageGetterNew::InfoOf(const TThumbnailCreationTask& task) {
  return *std::ranges::find(FInfos, task.SourceFilename, &TAddImageInfo::DuplicateFilename);
}

void TImageGetterNew::DoOnThumbnailCreationSuccess(const TThumbnailCreationTask& task) {
  // Copy and thumbnail are both checked on the disk before the entry may count as Complete.
  if (!ImageTools::IsValidBitmap(task.SourceFilename) || !ImageTools::IsValidBitmap(task.TargetFilename))
    return Fail(InfoOf(task), false);
  InfoOf(task).State = TAddImageInfo::Complete;
  ++FCounter;
}

void TImageGetterNew::DoOnThumbnailCreationFail(const TThumbnailCreationTask& task, bool isDiskFull) {
  Fail(InfoOf(task), isDiskFull);
}

// Counts the photo as done with, so that the next can begin. A full disk ends the whole import, as
// the photos after it would need space too.
void TImageGetterNew::Fail(TAddImageInfo& info, bool isDiskFull) {
  info.State = TAddImageInfo::Failed;
  ++FCounter;
  if (!isDiskFull) return;
  FIsDiskFull = true;
  Stop();
}

// Both have to be told, since photos may be in either stage. GetImages calls this on every round
// after a cancel, so it must bear repetition.
void TImageGetterNew::Stop() {
  FWorkers.Stop();
  FGenerator.Abort();
}

void TImageGetterNew::Finish(const TAddImageInfo& info) {
  if (info.State != TAddImageInfo::Complete) {
    for (const QString& file : {info.TempFilename, info.ThumbnailFilename, info.DuplicateFilename})
      RemoveFile(file);
    // Dropped photos and those still UnderWay were only interrupted, so they are not reported as
    // faulty.
    if (info.State == TAddImageInfo::Failed) FErroneousImages << FileNameOf(info.OriginalFilename);
    return;
  }
  // An old entry that had lost its copy still has the item of its former thumbnail.
  if (const QString former = info.Entry->GetThumbnailsFilename(); !former.isEmpty())
    for (int index = FListView.Count() - 1; index >= 0; --index)
      if (FListView.Item(index).FileName == former) FListView.Remove(index);
  // From here on the guard in GetImages keeps the entry.
  info.Entry->SetImagesFilename(info.DuplicateFilename);
  info.Entry->SetThumbnailsFilename(info.ThumbnailFilename);
  info.Entry->SetWidth(info.Size.width());
  info.Entry->SetHeight(info.Size.height());
  FListView.Add(PhotoItem(info.ThumbnailFilename, info.OriginalFilename));
}

void TImageGetterNew::ShowErroneousImages() const {
  const auto view = TDialogViewFactory().CreateMultilineDialogView();
  view->SetCaptionOkButton(_("Ok"));
  view->SetVisibilityOkButton(true);
  view->SetVisibilityPrintButton(false);
  view->SetHeadline(_("Ein oder mehrere Bilder können nicht hinzugefügt werden."));
  view->SetTextAbove(_("Prüfen Sie diese Bilder bitte auf Fehler und versuchen Sie es nochmal:"));
  for (const QString& name : FErroneousImages) view->AddLine(name);
  // The service's address lines are an extra: if they cannot be had, this is logged and the dialog
  // appears without them.
  try {
    if (!Variables::xmlPortal) Raise(EInitializationFailed("Global variable xmlPortal not set"));
    const TPortalXmlHelper portal(MainApp.GetContainer()->GetSettings(), Variables::xmlPortal);
    const QStringList first = {_("Bei Fragen hilft Ihnen unser Kundendienst gerne weiter:")};
    view->SetTextBelow((first + portal.GetCustomerServiceInfo()).join('\r'));
  } catch (const std::exception& error) {
    LogExceptAction(
        "ShowErroneousImages", error, eaRemoved,
        "Error while loading customer-service-phone is ignored. Customer-service-phone will not be shown",
        llWarn);
  }
  view->ExecuteView(nullptr, mvmDesigned);
}

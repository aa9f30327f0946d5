#include "editors/creative/pages/PagePictures.h"

#include "document/photos/dtpBitmapShape.h"
#include "editors/creative/context/EditorGuards.h"
#include "foundation/core/LoggedObject.h"
#include "operations/pages/PagePreviews.h"
#include "operations/pages/Pages.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QFile>

namespace {
/// Milliseconds without a change before a picture is painted, and between two pictures.
constexpr int QuietTime = 200, BreathTime = 20;
constexpr int SeekTime = 2000;  // between two rounds of looks for photos that are away
/// The window waits while a drive that is away is asked. So a look ends after these milliseconds, and the
/// next one begins after so many times as long as it has taken.
constexpr int LookTime = 20, PauseAfterLook = 20;
constexpr size_t MostPagesUnseen = 2;  // to be painted without a wait window
constexpr int ProgressTime = 100;      // between two steps of the bar, which take time to paint
constexpr auto ReadyMarker = "PREVIEW.ready";

}  // namespace

TPagePictures::TPagePictures(TEditorContext& context) : TEditorController(context) {
  FTimer.setSingleShot(true);
  FTimer.callOnTimeout(this, [this] { RenewNext(); });
  TEditorNotices& notices = Context.Notices;
  Hear(notices.ShapeDestroy, [this](TdtpShape* shape) { FEntries.remove(shape); });
  Hear(notices.ShapeChanged, [this](TdtpShape*) { RenewWhenQuiet(); });
  Hear(notices.PageChanged, [this](TdtpPage* page) {
    // Whoever has painted the thumbnail has also taken away the mark that it was out of date.
    if (page && page->PageModified()) FEntries[page].State = TState::Outdated;
    RenewWhenQuiet();
  });
  Hear(notices.PagesEdited, [this](const std::vector<int>& pages) {
    for (const int index : pages) Document.GetPages(index)->SetIsThumbnailModified(true);
    RenewWhenQuiet();
  });
  Hear(notices.ArticleChanged, [this] { AllPagesChanged(); });
  Hear(notices.DocumentReplaced, [this] {
    FEntries.clear();
    Files().DeleteAll();
    RenewWhenQuiet();
  });
  Hear(notices.Saved, [this] { SetPageThumbnails(); });
  Hear(notices.Closing, [this] {
    FTimer.stop();
    const QString marker = Files().Folder() + ReadyMarker;
    if (RemoveFile(marker))
      TDefaultLogger::GetInstance()->Info("TfrmCreativeEditor.FormDestroy", "file " + marker + " removed");
    else
      TDefaultLogger::GetInstance()->Warn("TfrmCreativeEditor.FormDestroy",
                                          "file " + marker + " could not be removed");
  });
}

TStripPictures TPagePictures::Files() const { return TStripPictures(Variables::Project.FileName); }

void TPagePictures::GetPageThumbnails() {
  const TStripPictures files = Files();
  const int count = Document.GetPageCount();
  const bool rebuilds = !files.AreValid(count);
  const auto log = [](const QString& message) {
    TDefaultLogger::GetInstance()->Info("TfrmCreativeEditor.GetPageThumbnails", message);
  };
  log(FolderExists(files.Folder()) ? "Project-Dir exists" : "Project-Dir not exists");
  log(Format("Folder:%s|Pages:%d|Rebuild:%d", {files.Folder(), count, int{rebuilds}}));
  CreateFolder(files.Folder());
  if (rebuilds) files.DeleteAll();
  QElapsedTimer sinceProgress;
  sinceProgress.start();
  for (int index = 0; index < count; ++index) {
    if (const QImage stored = files.Load(index); !stored.isNull()) {
      Document.GetPages(index)->SetIsThumbnailModified(false);
      FEntries[Document.GetPages(index)] = {stored, TState::Stored};
      continue;
    }
    if (rebuilds) WritePageFile(index);
    Renew(index);
    Save(files, index);
    if (!sinceProgress.hasExpired(ProgressTime)) continue;
    Context.Offers.ShowOpeningProgress((count > 1 ? 20 : 1) + (index + 1) * 100 / count);
    ProcessMessagesWithoutInput();
    sinceProgress.start();
  }
  QFile(files.Folder() + ReadyMarker).open(QIODevice::WriteOnly);
  log("Finished");
  RenewWhenQuiet();
}

QImage TPagePictures::PictureOf(int index) const {
  QImage picture = FEntries.value(Document.GetPages(index)).Picture;
  if (!picture.isNull()) return picture;
  picture = QImage(TStripPictures::SizeIn(Document), QImage::Format_RGB32);
  picture.fill(Qt::white);
  return picture;
}

TPagePictures::TState TPagePictures::StateOf(int index) const {
  const TdtpPage* page = Document.GetPages(index);
  return page->IsThumbnailModified() ? TState::Outdated : FEntries.value(page).State;
}

int TPagePictures::NextToRenew() const {
  for (const TState state : {TState::Outdated, TState::Stored})
    for (int index = 0; index < Document.GetPageCount(); ++index)
      if (StateOf(index) == state) return index;
  return -1;
}

/// Goes on behind the photo that was asked for last.
void TPagePictures::SeekPhotos() {
  if (!FNextSeek.hasExpired()) return;
  std::vector<TdtpBitmapShape*> away;
  for (int index = 0; index < Document.GetPageCount(); ++index)
    CollectAwaitingFiles(*Document.GetPages(index), away);
  QElapsedTimer look;
  look.start();
  if (FSought >= away.size()) FSought = 0;
  while (FSought < away.size()) {
    away[FSought++]->IsPictureMissing();
    if (look.hasExpired(LookTime)) break;
  }
  const qint64 pause = PauseAfterLook * look.elapsed();
  FNextSeek.setRemainingTime(FSought < away.size() ? pause : std::max<qint64>(pause, SeekTime));
}

void TPagePictures::RenewWhenQuiet() { FTimer.start(QuietTime); }

void TPagePictures::RenewNext() {
  if (!Context.IsOpen()) return;
  const bool isQuiet = !Context.Busy && !Context.Updating && !Context.Editing() && !Document.IsWorking() &&
                       !Context.UndoObj.IsInBracket() && QApplication::mouseButtons() == Qt::NoButton;
  int index = isQuiet ? NextToRenew() : -1;
  if (isQuiet && index < 0) {
    SeekPhotos();
    index = NextToRenew();
  }
  const int untilSeek = static_cast<int>(FNextSeek.remainingTime());
  FTimer.start(!isQuiet ? QuietTime : index < 0 ? std::max(untilSeek, BreathTime) : BreathTime);
  if (index >= 0 && Document.GetPages(index)->PrepareThumbnail()) Renew(index);
}

void TPagePictures::Renew(int index) {
  TdtpPage& page = *Document.GetLoadedPages(index);
  FEntries[&page].State = TState::Current;
  // Old books bring thumbnails of their own. Photos that these lack are only sought once the page is painted.
  page.SetThumbnail({});
  try {
    const TDetachedEvents detached(Context);
    FEntries[&page].Picture = TStripPictures::Paint(Document, page);
  } catch (const std::exception& error) {
    page.SetIsThumbnailModified(false);
    LogExceptAction("TPagePictures", "Renew", error, eaRemoved, page.GetName(), llWarn);
  }
  if (&page != Document.GetCurrentPage()) {
    page.DropPictures();
    page.CacheDrop();
  }
  emit Changed(index);
}

void TPagePictures::Update() {
  std::vector<int> outdated;
  for (int index = 0; index < Document.GetPageCount(); ++index)
    if (StateOf(index) == TState::Outdated) outdated.push_back(index);
  const TBusyFlag busy(Context.Busy);  // showing the window lets timers run
  std::optional<TPleaseWaitProgress> wait;
  const bool isWaiting = frmPleaseWait || frmPleaseWaitProgress || QApplication::activeModalWidget();
  if (outdated.size() > MostPagesUnseen && !isWaiting)
    wait.emplace(Context.Window.window(), _("Bitte warten..."), static_cast<int>(outdated.size()));
  for (const int index : outdated) {
    Renew(index);
    if (wait) wait->ShowNextStep();
  }
}

void TPagePictures::AllPagesChanged() {
  for (int index = 0; index < Document.GetPageCount(); ++index)
    Document.GetPages(index)->SetIsThumbnailModified(true);
  RenewWhenQuiet();
}

void TPagePictures::SetPageThumbnails() {
  Update();
  const TStripPictures files = Files();
  files.DeleteAll();
  for (int index = 0; index < Document.GetPageCount(); ++index) Save(files, index);
}

void TPagePictures::Save(const TStripPictures& files, int index) {
  const TdtpPage& page = *Document.GetPages(index);
  if (page.IsLoaded() && LacksPictures(page)) return;
  if (StateOf(index) == TState::Outdated) Renew(index);  // the look has found photos anew
  files.Save(index, PictureOf(index));
}

void TPagePictures::WritePageFile(int index) {
  try {
    const TDetachedEvents detached(Context);
    TdtpPage& page = *Document.GetLoadedPages(index);
    if (!LacksPictures(page)) CreativeEditorTools::GetPagePreviewOld(page, Files().PageFile(index));
  } catch (const std::exception& error) {
    LogExceptAction("TPagePictures", "WritePageFile", error, eaRemoved, {}, llWarn);
  }
}

void TPagePictures::WriteMissingPageFiles() {
  const TStripPictures files = Files();
  for (int index = 0; index < Document.GetPageCount(); ++index)
    if (!FileExists(files.StripFile(index))) WritePageFile(index);
}

void TPagePictures::DeletePageFiles(const std::vector<int>& indexes, int oldPageCount) {
  const TStripPictures files = Files();
  for (const int index : indexes) {
    RemoveFile(files.PageFile(index));
    RemoveFile(files.StripFile(index));
  }
  CreativeEditorTools::DeletePagesRenameThumbnails(files.Folder().chopped(1), oldPageCount);
}

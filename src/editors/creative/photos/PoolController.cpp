#include "editors/creative/photos/PoolController.h"

#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/poolwindow/PoolLists.h"
#include "editors/creative/poolwindow/frmCreativeEditorPool.h"
#include "operations/photolist/PhotoList.h"
#include "operations/pool/ImageImport.h"
#include "operations/pool/PhotoWorkers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"

#include <QPushButton>
#include <QScrollBar>
#include <QToolButton>

namespace {
/// The editor's settings have a number of their own for it.
constexpr int StoredDateColumn = 3;

bool ShowsFile(TdtpShape* shape, const QString& useKey) {
  TdtpBitmapShape* picture = ShapeRoles::AsBitmap(shape);
  return picture && UseKeyOf(*picture) == useKey;
}

/// The picture, or the group that it lies in.
TdtpShape* FindPhoto(const TdtpPage& page, const QString& useKey) {
  for (TdtpShape* shape : ShapesOf(page)) {
    bool isFound = ShowsFile(shape, useKey);
    if (ShapeRoles::IsGroup(shape))
      ForEachShape(*shape, [&](TdtpShape& part) { isFound |= ShowsFile(&part, useKey); });
    if (isFound) return shape;
  }
  return nullptr;
}
}  // namespace

TPoolController::TPoolController(TEditorContext& context)
    : TEditorController(context),
      Panel(*new TPoolPanel(&context.Window)),
      FPool(context),
      vrtPool(*Panel.vrtPool) {
  LoadPoolUsedCountImages();
  const TEditorSettings& settings = Context.Settings;
  vrtPool.SetColumns(settings.ColsPool);
  vrtPool.SetOrder(
      {settings.SortColumn == StoredDateColumn ? isoPictureDate : static_cast<TSortBy>(settings.SortColumn),
       settings.ReverseSort});
  vrtPool.SetMarks([this](const TThumbnailItem& item) {
    const auto count = static_cast<size_t>(Context.UseCounts.CountOf(item.FileName));
    return count == 0 ? QImage() : FPoolUsedCountImages[count < FPoolUsedCountImages.size() ? count : 0];
  });
  connect(Panel.btImagePoolAppend, &QPushButton::clicked, this, [this] { AppendPhotos(); });
  connect(Panel.btnImagePoolRemove, &QToolButton::clicked, this, [this] { RemovePhotos(); });
  connect(Panel.mniPoolListFind, &QAction::triggered, this, [this] { FindOnPages(); });

  Hear(Context.Notices.ProjectRead, [this] {
    FPool.CheckPool();
    FPool.ReloadPoolImagesFromProjectFile();
    TakeOverPhotoTimes(FPool.Images);
  });
  // The project file comes and goes with the pages.
  Hear(Context.Notices.DocumentReplaced, [this] {
    FPool.ReloadPoolImagesFromProjectFile();
    ReloadPool();
  });
  Hear(Context.Notices.Loaded, [this] { ReloadPool(); });
  Hear(Context.Notices.UseCountsChanged, [this] { vrtPool.viewport()->update(); });
  Hear(Context.Notices.Closing, [this] {
    const TPhotoOrder order = vrtPool.Order();
    Context.Settings.SortColumn = order.Column == isoPictureDate ? StoredDateColumn : order.Column;
    Context.Settings.ReverseSort = order.IsDescending;
    Context.Settings.ColsPool = vrtPool.Columns();
    // The list outlives this controller and its pool.
    vrtPool.SetMarks({});
    vrtPool.SetHints({});
  });
  Context.Offers.GetDistributedImages = [this] { return FPool.GetDistributedImages(); };
  Context.Offers.ShowInPool = [this](const QString& imageFile) { ShowInPool(imageFile); };
  Context.Offers.ReloadPoolImages = [this](IUIDetailedProgress& progress) {
    progress.SetHint(_("Bilder aktualisieren..."));
    Context.SetImagePool();
    progress.SetPosition(progress.GetPosition() + 1);
  };
}

void TPoolController::LoadPoolUsedCountImages() {
  int number = 10;
  for (QImage& mark : FPoolUsedCountImages) {
    const QString file = Format("%sKeyAccount/POOL000%d.png", {ResourcesFolder(), number++});
    mark = LoadPicture(file);
    if (mark.isNull())
      TDefaultLogger::GetInstance()->Warn("TfrmCreativeEditor.AddPoolUsedCountImages",
                                          Format("File \"%s\" does not exist", {file}));
  }
}

void TPoolController::ReloadPool() {
  FillPoolList(vrtPool, FPool.Images);
  Panel.UpdateInfo();
}

/// The stored pages may then name no photo that the pages in memory do not.
bool TPoolController::SaveBeforeChange() {
  CreativeEditorTools::EditClose(Document);
  if (Document.Modified() && !Context.acFileSaveExecute(TUndoSteps::Kept)) return false;
  Context.SetImagePool();
  return true;
}

/// A step would bring back boxes whose photos are gone.
void TPoolController::ForgetSteps() {
  Context.UndoObj.ForgetSteps();
  Context.UpdateMenu();
}

void TPoolController::AppendPhotos() {
  if (Context.Busy) return;
  const TBusyFlag busy(Context.Busy);
  if (!SaveBeforeChange()) return;
  TfrmCreativeEditorPool window(&Context.Window, FPool.Images, &Context.UseCounts);
  window.ShowModal();
  QSet<QString> removed;
  for (const auto& image : FPool.Images.GetItems()) removed.insert(image->GetThumbnailsFilename());
  for (const auto& image : window.PoolImages().GetItems()) removed.remove(image->GetThumbnailsFilename());
  if (!removed.isEmpty()) ForgetSteps();
  FPool.Images.Assign(window.PoolImages());
  ReloadPool();
  FPool.SaveCurrentPoolImages();
}

void TPoolController::RemovePhotos() {
  if (Context.Busy) return;
  const TBusyFlag busy(Context.Busy);
  if (!ConfirmRemoval(vrtPool) || !SaveBeforeChange()) return;
  ForgetSteps();
  const std::vector<int> selection = vrtPool.Selection();
  const QStringList thumbnails = vrtPool.SelectedFiles();
  for (auto index = selection.rbegin(); index != selection.rend(); ++index) vrtPool.Remove(*index);
  Panel.UpdateInfo();
  FPool.Remove(thumbnails);
}

QStringList TPoolController::DropFilesToPool(const QStringList& filenames) {
  if (filenames.isEmpty()) return {};
  AddImagesToPoolNew(filenames, vrtPool, FPool.Images);
  vrtPool.SortPhotos();
  Panel.UpdateInfo();
  FPool.SaveCurrentPoolImages();
  QStringList thumbnails;
  for (const auto& image : LookAtFiles(
           filenames, [this](const QString& file) { return FPool.Images.GetItemByOriginalFilename(file); }))
    if (image) thumbnails.append(image->GetThumbnailsFilename());
  return thumbnails;
}

void TPoolController::FindOnPages() {
  const QStringList selected = vrtPool.SelectedFiles();
  if (Context.Busy || selected.size() != 1) return;
  const QString useKey = UseKeyOf(selected.front());
  CreativeEditorTools::EditClose(Document);
  TdtpShape* found = FindPhoto(Context.Page(), useKey);
  for (int index = 0; !found && index < Document.GetPageCount(); ++index)
    if ((found = FindPhoto(*Document.GetLoadedPages(index), useKey))) {
      CreativeEditorTools::UnselectAll(Document);
      Document.SetCurrentPageIndex(index);
    }
  if (!found) return;
  CreativeEditorTools::UnselectAll(Document);
  found->SetSelected(true);
}

void TPoolController::ShowInPool(const QString& imageFile) {
  const QString useKey = UseKeyOf(imageFile);
  int index = 0;
  while (index < vrtPool.Count() && UseKeyOf(vrtPool.Item(index).FileName) != useKey) ++index;
  const bool isFound = index < vrtPool.Count();
  vrtPool.SelectOnly(isFound ? index : -1);
  QScrollBar& bar = *vrtPool.verticalScrollBar();
  if (isFound) bar.setValue(bar.value() + vrtPool.CellRect(index).top());
  Panel.UpdateInfo();
}

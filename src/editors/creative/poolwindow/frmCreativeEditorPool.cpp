#include "editors/creative/poolwindow/frmCreativeEditorPool.h"

#include "editors/creative/poolwindow/PoolLists.h"
#include "operations/photolist/FileDragDrop.h"
#include "operations/photolist/PhotoList.h"
#include "operations/photolist/PoolHint.h"
#include "operations/pool/ImageImport.h"
#include "platform/application/Messages.h"
#include "platform/controls/FolderTree.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/MainWindow.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QSplitter>
#include <QToolButton>

namespace {
constexpr auto mrClose = static_cast<TModalResult>(8);
}

TfrmCreativeEditorPool::TfrmCreativeEditorPool(QWidget* owner, const TPoolImages& poolImages,
                                               const TUseCounts* useCounts)
    : TCoveringWindow(owner, "frmCreativeEditorPool", _("Bildauswahl")),
      FImagesUsedCount(useCounts),
      FPanels(new QSplitter) {
  FPoolImages.Assign(poolImages);
  FPanels->setChildrenCollapsible(false);
  FPanels->addWidget(CreateDevicesPanel());
  FPanels->addWidget(CreateShellPanel());
  FPanels->addWidget(CreatePoolPanel());
  FPanels->setStretchFactor(1, 1);
  Body->addWidget(FPanels);
  btnBackward = AddButton("btnBackward", _("Zurück"), mrClose);
  Footer->insertWidget(0, btnBackward);
  btnForward = AddMainButton("btnForward", _("Weiter"), mrOk);
  btnForward->setDefault(false);
  ConnectLists();
}

TfrmCreativeEditorPool::~TfrmCreativeEditorPool() {
  RemoveChildFolder(ProgramFolder(), "Temp");
  CreateFolder(ProgramFolder() + "Temp");
}

void TfrmCreativeEditorPool::ConnectLists() {
  connect(ftShellTree, &TFolderTree::FolderChanged, this,
          [this](const QString& folder) { ShowFolder(folder); });
  connect(vrtShellList, &TPhotoList::FolderShown, this, [this] { UpdateShellListInfo(); });
  connect(vrtShellList, &TPhotoList::FolderUnreadable, this,
          [this] { lblShellList->setText(_("Dieser Ordner kann nicht gelesen werden.")); });
  connect(vrtShellList, &TPhotoList::SelectionChanged, this, [this] { UpdateShellListInfo(); });
  connect(vrtShellList, &TPhotoList::ItemActivated, this, [this](int index) {
    MainApp.GetUIServices()->ShellExecute(vrtShellList->Item(index).FileName, svOpen);
  });
  vrtShellList->SetMarks([this, mark = LoadCheckMark()](const TThumbnailItem& item) {
    return vrtShellList->IsChosen(item) ? mark : QImage();
  });
  vrtShellList->SetDragSource([this](const TThumbnailList::TItems&) {
    return new TFileDragDrop(vrtShellList->SelectedFiles(), pisHardDrive);
  });

  vrtPool->SetDropTarget(
      {[](const QMimeData& data, QObject*, TDropPlace) {
         return qobject_cast<const TFileDragDrop*>(&data) != nullptr;
       },
       [this](const QMimeData&, QObject*, TDropPlace) { PostTo(*this, [this] { AddPhotos(); }); }});
  connect(new TPoolHint(*vrtPool), &TPoolHint::PictureClicked, this, [this] { AddPhotos(); });
  connect(vrtPool, &TPhotoList::SelectionChanged, this, [this] { UpdatePoolInfo(); });
  connect(btnShellList, &QPushButton::clicked, this, [this] { AddPhotos(); });
  connect(btnImagePoolDelete, &QToolButton::clicked, this, [this] { DeletePhotos(); });
}

void TfrmCreativeEditorPool::BeforeShow() {
  TCoveringWindow::BeforeShow();
  LoadDefaultSettings();
  FillPoolList(*vrtPool, FPoolImages);
  PoolChanged();
  UpdateShellListInfo();
  vrtShellList->SetTurnsUpright(CatalogueDocuments::Settings().GetPoolImageAutoRotate());
  const QString last = CatalogueDocuments::Settings().GetPoolPath();
  ftShellTree->BrowseTo(FolderExists(last) ? last : ProgramFolder() + "Examples/");
  vrtShellList->setFocus();
}

bool TfrmCreativeEditorPool::CanClose() {
  if (FBusy) return false;
  vrtShellList->SaveFolderAlbum();
  SaveDefaultSettings();
  return true;
}

void TfrmCreativeEditorPool::ShowFolder(const QString& folder) {
  if (FBusy) return;
  lblFolder->setText(QDir(folder).dirName());
  vrtShellList->ShowFolder(folder, "*.jpg;*.jpeg;*.tif;*.tiff;*.png");
  UpdateShellListInfo();
}

void TfrmCreativeEditorPool::AddPhotos() {
  if (FBusy || vrtShellList->Count() == 0) return;
  const TBusyFlag busy(FBusy);
  const TDisabledOwner disabled(FPanels);
  const auto done = qScopeGuard([this] { PoolChanged(); });
  AddImagesToPoolNew(vrtShellList->SelectedOrAllFiles(), *vrtPool, FPoolImages);
  vrtPool->SortPhotos();
}

void TfrmCreativeEditorPool::DeletePhotos() {
  if (FBusy) return;
  const TBusyFlag busy(FBusy);
  if (!ConfirmRemoval(*vrtPool)) return;
  const TDisabledOwner disabled(FPanels);
  const auto done = qScopeGuard([this] { PoolChanged(); });
  const std::vector<int> selection = vrtPool->Selection();
  const int count = static_cast<int>(selection.size());
  TPleaseWaitProgress wait(this, _("Bilder werden gelöscht..."), count, true);
  for (int deleted = 1; deleted <= count; ++deleted) {
    const int index = selection[static_cast<size_t>(count - deleted)];
    const QString thumbnail = vrtPool->Item(index).FileName;
    if (const auto image = FPoolImages.GetItemByThumbnailsFilename(thumbnail)) {
      DeleteUnusedPoolFiles(*image, FImagesUsedCount);
      FPoolImages.DeleteImageByThumbnailsFilename(thumbnail);
    }
    vrtPool->Remove(index);
    frmPleaseWaitProgress->lblHint->setText(_("Bild ") + QString::number(std::min(deleted + 1, count)) +
                                            _(" wird göscht..."));
    frmPleaseWaitProgress->lblPosition->setText(Format("%d / %d", {deleted, count}));
    wait.SetPosition(deleted);
  }
}

void TfrmCreativeEditorPool::PoolChanged() {
  vrtShellList->SetChosenFiles(FPoolImages.GetChosenFiles());
  vrtPool->UpdateHintVisibility();
  UpdatePoolInfo();
}

void TfrmCreativeEditorPool::UpdatePoolInfo() {
  const int selected = static_cast<int>(vrtPool->Selection().size());
  btnImagePoolDelete->setEnabled(selected > 0);
  lblPoolSelect->setText(SelectedPhotoCountText(selected));
  lblPoolTotal->setText(PhotoCountText(vrtPool->Count()));
}

void TfrmCreativeEditorPool::UpdateShellListInfo() {
  const int count = static_cast<int>(vrtShellList->SelectedOrAllFiles().size());
  lblShellList->setText(PhotoCountText(count));
  btnShellList->setEnabled(count > 0);
}

bool TPoolWindow::ChoosePhotos(TPoolImages& images) {
  TfrmCreativeEditorPool window(MainWindow(), images, nullptr);
  const bool isConfirmed = window.ShowModal() == mrOk;
  images.Assign(window.PoolImages());
  return isConfirmed;
}

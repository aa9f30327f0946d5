/*
 * Lets the user pick photos from the folders of the computer and add them to a pool. A folder
 * chosen in the tree goes to the photo list, which searches it and tells when it is found, shown
 * or unreadable; the count label follows these signals and the selection. The button, or a request
 * from the pool, hands the selected photos, or all of them, to FPoolEdit, and a change in the
 * pool's count renews the marks. FPoolSettings.Path holds the folder from the settings until
 * another is chosen, and is stored on closing.
 */
#include "operations/photolist/fraFileSelection.h"

#include "foundation/imaging/ImagingTypes.h"
#include "operations/photolist/FileDragDrop.h"
#include "operations/photolist/ImageSorter.h"
#include "operations/photolist/PhotoList.h"
#include "operations/photolist/PoolControls.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/FolderTree.h"
#include "platform/controls/Picture.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"
#include "shell/thumbnails/ThumbnailAlbum.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QSplitter>
#include <QStandardPaths>
#include <QToolButton>

#include <cmath>

namespace {
constexpr TListViewOptions SelectionFrameDefaults{.ControlWidth = 210, .ColumnCount = 6};
constexpr int SelectionZoomStep = 2;
constexpr int NarrowestShellList = 470;
constexpr int AddingFailed = 47, DraggingFailed = 48;

QString SelectionMasks() {
  QStringList masks;
  for (const TInputImageExtensions extension : {iixJpg, iixJpeg, iixPng, iixTif})
    masks << TInputImageExtensionsHelper::ToFileMask(extension);
  return masks.join(';');
}

QString GetDefaultPath(const TSettings& settings) {
  const QString pictures = QStandardPaths::writableLocation(QStandardPaths::PicturesLocation);
  // Qt may name a pictures folder that does not exist, so this is checked before the examples are
  // taken instead.
  return WithTrailingSlash(FolderExists(pictures) ? pictures : settings.GetPrgDirectory() + "Examples");
}

/// Albums that we have lately left among the customer's photos.
void DeleteRecentAlbum(const QString& folder) {
  constexpr double RecentDays = 14;
  const QString album = folder + "Thumbnails.db";
  // The order of the conditions matters: RemoveFile is reached only for an album changed less than
  // 14 days from now, and the log only when removing failed. One of 3 days ago goes, one of 20
  // days stays. The folder must end with a slash, as FolderFound gives it.
  if (!IsAlbum(album) || std::abs(Now() - FileTime(album)) >= RecentDays || RemoveFile(album)) return;
  TDefaultLogger::GetInstance()->Info("TfraFileSelection.vrtShellTreeChange",
                                      Format("Deleteing file \"%s\" failed but can be ignored", {album}));
}
}  // namespace

// The sorter is given the list and its button by reference, so both must be declared before it in
// the class.
TfraFileSelection::TfraFileSelection(QWidget* owner)
    : TFrame(owner),
      vrtShellTree(new TFolderTree(this, _)),
      vrtShellList(new TPhotoList(this)),
      sptShellTree(new QSplitter(this)),
      imgSelected(new TPicture(this)),
      btnAddImages(new QPushButton(_("Bilder hinzufügen"), this)),
      lblShellList(CreateCountLabel("lblShellList", this)),
      btnPlus(CreateSignButton("btnPlus", _("Vorschaugröße"), this)),
      btnMinus(CreateSignButton("btnMinus", _("Vorschaugröße"), this)),
      btnReport(CreateSignButton("btnReport", _("Detailansicht"), this)),
      btnThumbnails(CreateSignButton("btnThumbnails", _("Miniaturansicht"), this)),
      btnSort(CreateSignButton("btnSort", _("Sortieren nach"), this)),
      pmnShellListSort(new TImageSorter(*vrtShellList, *btnSort)) {
  setObjectName("fraFileSelection");
  vrtShellTree->setObjectName("vrtShellTree");
  SetSkinSection(*vrtShellTree, "FOLDERTREE");
  vrtShellList->setObjectName("vrtShellList");
  SetSkinSection(*vrtShellList, "PHOTOLIST");
  vrtShellList->SetColumnLimits(4, 12);
  sptShellTree->setObjectName("sptShellTree");
  imgSelected->setObjectName("imgSelected");
  imgSelected->SetImage(LoadCheckMark());
  // Stands in no layout and only holds the mark's image. The list asks for it while painting.
  imgSelected->hide();
  // Below a narrow list, the sentence on a folder that cannot be read takes two.
  lblShellList->setWordWrap(true);
  btnAddImages->setObjectName("btnAddImages");
  SetSkinSection(*btnAddImages, "BUTTONPREF");
  ArrangeControls();
  ConnectControls();
  GetFrameDesign(*this);

  // Brings back what the destructor writes: the width of the tree, the number of columns and the
  // order.
  const TListViewOptions options = FListViewBroker.Read(SelectionFrameDefaults);
  vrtShellTree->resize(options.ControlWidth, vrtShellTree->height());
  sptShellTree->setSizes({options.ControlWidth, NarrowestShellList});
  vrtShellList->SetColumns(options.ColumnCount);
  vrtShellList->SetOrder(options.Order);
  UpdateItemCountDisplay();
  FSettings.SetOnChange([this] { DoOnSettingsChange(); });
}

TfraFileSelection::~TfraFileSelection() {
  // An exception that left a destructor would end the program, so a failure to store the path is
  // only logged. An empty path is not stored, or it would replace the one in the settings.
  try {
    if (!FPoolSettings.Path.isEmpty() && FSettings.HasReference())
      FSettings.GetReference().SetPoolPath(FPoolSettings.Path);
  } catch (const std::exception& error) {
    LogExceptAction("TfraFileSelection", "SavePoolSettings", error, eaRemoved, {}, llWarn);
  }
  // The controls still exist here, as Qt deletes the children only after this body.
  FListViewBroker.WriteOptions({vrtShellTree->width(), vrtShellList->Columns(), vrtShellList->Order()});
}

void TfraFileSelection::ArrangeControls() {
  for (QToolButton* view : {btnThumbnails, btnReport}) {
    view->setCheckable(true);
    // Checking one unchecks the other, so exactly one view is chosen at any time.
    view->setAutoExclusive(true);
  }
  btnThumbnails->setChecked(true);
  auto* photos = new QWidget(this);
  photos->setMinimumWidth(NarrowestShellList);
  auto* photoRows = new QVBoxLayout(photos);
  photoRows->setContentsMargins({});
  photoRows->setSpacing(0);
  photoRows->addWidget(vrtShellList, 1);
  photoRows->addWidget(CreatePoolBar(
      "pnlShellOptions",
      {btnThumbnails, btnReport, btnSort, btnMinus, btnPlus, nullptr, lblShellList, btnAddImages}, photos));
  sptShellTree->addWidget(vrtShellTree);
  sptShellTree->addWidget(photos);
  // Only the photos grow with the window; the tree keeps the width that the user gave it.
  sptShellTree->setStretchFactor(1, 1);
  sptShellTree->setChildrenCollapsible(false);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(CreatePoolCaption("lblCaption", _("Bildquelle"), this));
  rows->addWidget(sptShellTree, 1);
}

void TfraFileSelection::ConnectControls() {
  // For the keys pressed in the tree, see eventFilter.
  vrtShellTree->installEventFilter(this);
  connect(vrtShellTree, &TFolderTree::FolderChanged, this, &TfraFileSelection::vrtShellTreeChange);
  // Runs inside the list's signal, so it is done before the list adds photos or loads an album.
  connect(vrtShellList, &TPhotoList::FolderFound, this, DeleteRecentAlbum);
  connect(vrtShellList, &TPhotoList::FolderShown, this, &TfraFileSelection::UpdateItemCountDisplay);
  connect(vrtShellList, &TPhotoList::FolderUnreadable, this,
          [this] { lblShellList->setText(_("Dieser Ordner kann nicht gelesen werden.")); });
  connect(vrtShellList, &TPhotoList::SelectionChanged, this, &TfraFileSelection::UpdateItemCountDisplay);
  connect(vrtShellList, &TPhotoList::ItemActivated, this, [this](int index) {
    MainApp.GetUIServices()->ShellExecute(vrtShellList->Item(index).FileName, svOpen);
  });
  vrtShellList->SetMarks([this](const TThumbnailItem& item) {
    return vrtShellList->IsChosen(item) ? imgSelected->Image() : QImage();
  });
  vrtShellList->SetDragSource([this](const TPhotoList::TItems&) {
    // The cause goes to the log, and a user error with a number of its own takes its place.
    try {
      return new TFileDragDrop(vrtShellList->SelectedFiles(), pisHardDrive);
    } catch (const std::exception& error) {
      LogExceptAction("TfraFileSelection", "vrtShellListStartDrag", error, eaWrapped,
                      "Failed accessing Pathnames in Listview");
      Raise(EUserException(UserError(DraggingFailed)));
    }
  });
  connect(btnAddImages, &QPushButton::clicked, this, &TfraFileSelection::btnAddImagesClick);
  // Larger pictures mean fewer columns, hence the minus: from 6 columns btnPlus leads to 4 and
  // btnMinus to 8.
  connect(btnPlus, &QToolButton::clicked, this, [this] { vrtShellList->Zoom(-SelectionZoomStep); });
  connect(btnMinus, &QToolButton::clicked, this, [this] { vrtShellList->Zoom(SelectionZoomStep); });
  // Fires in both directions, as btnThumbnails unchecks this button, so one handler serves both
  // views. Zooming counts in columns of tiles and is switched off for the details.
  connect(btnReport, &QToolButton::toggled, this, [this](bool showsDetails) {
    vrtShellList->SetDetailView(showsDetails);
    for (QToolButton* zoom : {btnPlus, btnMinus}) zoom->setEnabled(!showsDetails);
  });
}

void TfraFileSelection::InitializeShellList() { vrtShellList->StoresPerFolder = false; }

void TfraFileSelection::SetPoolAccess(std::shared_ptr<const TProjectImagePool> imagePool,
                                      IPoolEdit* poolEdit) {
  // The events of the former pool must end first, or it would go on calling this frame.
  ResetEventHandler();
  FImagePool = std::move(imagePool);
  FPoolEdit = poolEdit;
  // Both interfaces are optional. A pool without them, or a null one, fails the cast and simply
  // gets no handler.
  if (auto* changes = dynamic_cast<IPoolImagesChange*>(poolEdit))
    FCountChanges = changes->GetOnImageCountChange().Add([this] { MarkPhotosOfPool(); });
  if (auto* requests = dynamic_cast<IProjectImagesAddEvent*>(poolEdit))
    FAddRequests = requests->GetOnAddImages().Add([this] { btnAddImagesClick(); });
  btnAddImages->setEnabled(poolEdit != nullptr);
  MarkPhotosOfPool();
}

void TfraFileSelection::ResetEventHandler() {
  FCountChanges.End();
  FAddRequests.End();
}

void TfraFileSelection::MarkPhotosOfPool() {
  // Without a pool an empty set is handed over, which takes the old marks away.
  vrtShellList->SetChosenFiles(FImagePool ? FImagePool->GetChosenFiles() : TChosenFiles());
}

void TfraFileSelection::DoOnSettingsChange() {
  if (!FSettings.HasReference()) return;
  const TSettings& settings = FSettings.GetReference();
  FPoolSettings.ImageAutoRotated = settings.GetPoolImageAutoRotate();
  FPoolSettings.Source = settings.GetPoolImageSource();
  vrtShellList->SetTurnsUpright(FPoolSettings.ImageAutoRotated);
  // Taken from the settings only once; later changes of them must not lead away from the folder
  // the user is in.
  if (FPoolSettings.Path.isEmpty())
    FPoolSettings.Path =
        FolderExists(settings.GetPoolPath()) ? settings.GetPoolPath() : GetDefaultPath(settings);
  // While the frame is hidden, showEvent does this later, which spares the search of a folder
  // nobody sees.
  if (isVisible()) OpenStartFolder();
}

void TfraFileSelection::OpenStartFolder() {
  // Called at every showing, so a folder that is already selected stays.
  if (vrtShellTree->SelectedPath().isEmpty()) vrtShellTree->BrowseTo(FPoolSettings.Path);
}

void TfraFileSelection::showEvent(QShowEvent*) { OpenStartFolder(); }

void TfraFileSelection::resizeEvent(QResizeEvent*) {
  vrtShellList->SetColumns(FListViewBroker.Read(SelectionFrameDefaults).ColumnCount);
}

bool TfraFileSelection::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() != QEvent::KeyPress || !static_cast<QKeyEvent*>(event)->matches(QKeySequence::SelectAll))
    return TFrame::eventFilter(watched, event);
  // Select-all pressed in the tree is meant for the photos. Returning true keeps the key from the
  // tree itself.
  vrtShellList->SelectAll();
  UpdateItemCountDisplay();
  return true;
}

void TfraFileSelection::vrtShellTreeChange(const QString& folder) {
  TDefaultLogger::GetInstance()->Info("TfraFileSelection.vrtShellTreeChange", "Path:" + folder);
  FPoolSettings.Path = folder;
  vrtShellList->ShowFolder(folder, SelectionMasks());
  // ShowFolder returns before the folder has answered, with the list emptied, so this shows none
  // for now; FolderShown brings the real count.
  UpdateItemCountDisplay();
}

void TfraFileSelection::UpdateItemCountDisplay() {
  const int selected = static_cast<int>(vrtShellList->Selection().size());
  // With 3 of 40 photos selected it says 3, and with none selected 40, which is also the number
  // that btnAddImagesClick would add.
  lblShellList->setText(PhotoCountText(selected > 0 ? selected : vrtShellList->Count()));
  btnAddImages->setEnabled(vrtShellList->Count() > 0);
}

void TfraFileSelection::btnAddImagesClick() {
  // Checked here and not left to the button's state, as a request from the pool calls this too.
  if (!FPoolEdit || vrtShellList->Count() == 0) return;
  try {
    // Both guards end with the try block, also on an exception, and so before the handler below
    // raises its error.
    const TDisabledOwner list(vrtShellList), tree(vrtShellTree);
    FPoolEdit->AddNewImages(vrtShellList->SelectedOrAllFiles());
  } catch (const std::exception& error) {
    LogExceptAction("TfraFileSelection", "btnAddImagesClick", error, eaWrapped);
    Raise(EUserException(UserError(AddingFailed)));
  }
}

/*
 * Shows the photos of a pool as thumbnails and turns drops, clicks and the delete button into
 * calls on the pool editor. AddNewImages and RemoveImages hand the change to the editor first,
 * then rebuild the list from the pool and fire the count event. Drops from within the program and
 * from the desktop arrive by separate ways and meet in AddAfterDrop, which puts the import off.
 * SetPoolAccess has to come first: without an editor, adding only logs a warning and returns 0.
 */
#include "operations/photolist/fraProjectImages.h"

#include "foundation/imaging/ImagingTypes.h"
#include "operations/photolist/FileDragDrop.h"
#include "operations/photolist/ImageSorter.h"
#include "operations/photolist/PhotoList.h"
#include "operations/photolist/PoolControls.h"
#include "operations/photolist/PoolHint.h"
#include "platform/application/Messages.h"
#include "platform/controls/ControlClass.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

#include <QBoxLayout>
#include <QLabel>
#include <QToolButton>

namespace {
constexpr TListViewOptions PoolFrameDefaults{.ControlWidth = 300, .ColumnCount = 2};
// The two kinds of drop share one handler, so the number is what tells the user which of them
// failed.
constexpr int DeletingFailed = 44, OwnDropFailed = 45, DesktopDropFailed = 46;

// The pool names its copies by id, so "pool/abc.jpg" gives "abc".
QString ImageIdOf(const QString& copy) { return ChangeExtension(FileNameOf(copy), ""); }

// Judges by the extension alone and opens no file. The list is taken by value, so the caller's
// stays whole.
QStringList OnlyPhotos(QStringList files) {
  files.removeIf([](const QString& file) {
    return !TInputImageExtensionsHelper::IsValidImageExtension(ExtensionOf(file));
  });
  return files;
}
}  // namespace

// Members are built in the order of their declaration: vrtPool has to precede the hint and the
// sorter, and btnSort the sorter, since these take references to them.
TfraProjectImages::TfraProjectImages(QWidget* owner)
    : TFrame(owner),
      vrtPool(new TPhotoList(this)),
      pnlPoolHint(new TPoolHint(*vrtPool)),
      lblPoolSelect(CreateCountLabel("lblPoolSelect", this)),
      lblPoolTotal(CreateCountLabel("lblPoolTotal", this)),
      btnPlus(CreateSignButton("btnPlus", _("Vorschaugröße"), this)),
      btnMinus(CreateSignButton("btnMinus", _("Vorschaugröße"), this)),
      btnSort(CreateSignButton("btnSort", _("Sortieren nach"), this)),
      btnDelete(CreateSignButton("btnDelete", _("Markierte Fotos aus dem Bilder-Pool entfernen"), this)),
      pmnPoolListSort(new TImageSorter(*vrtPool, *btnSort)) {
  setObjectName("fraProjectImages");
  vrtPool->setObjectName("vrtPool");
  SetSkinSection(*vrtPool, "PHOTOLIST");
  vrtPool->SetColumnLimits(1, 5);
  vrtPool->SetHints([this](const TThumbnailItem& item) { return HintOf(item); });
  ArrangeControls();
  AcceptDrops();
  connect(vrtPool, &TPhotoList::SelectionChanged, this, &TfraProjectImages::UpdateItemCountDisplay);
  connect(pnlPoolHint, &TPoolHint::PictureClicked, this, [this] { FOnAddImages.Call(); });
  // The signs are turned round, for larger thumbnails mean fewer columns.
  connect(btnPlus, &QToolButton::clicked, this, [this] { vrtPool->Zoom(-1); });
  connect(btnMinus, &QToolButton::clicked, this, [this] { vrtPool->Zoom(1); });
  connect(btnDelete, &QToolButton::clicked, this, &TfraProjectImages::btnDeleteClick);
  GetFrameDesign(*this);

  const TListViewOptions options = FListViewBroker.Read(PoolFrameDefaults);
  // FStoredWidth has no initial value; from here on sizeHint has something to return.
  FStoredWidth = options.ControlWidth;
  resize(FStoredWidth, height());
  vrtPool->SetColumns(options.ColumnCount);
  vrtPool->SetOrder(options.Order);
  UpdateItemCountDisplay();
}

TfraProjectImages::~TfraProjectImages() {
  // The list is a child widget, which Qt deletes only after this body, so it can still be asked
  // here.
  FListViewBroker.WriteOptions({width(), vrtPool->Columns(), vrtPool->Order()});
}

void TfraProjectImages::ArrangeControls() {
  auto* counts = new QWidget(this);
  auto* lines = new QVBoxLayout(counts);
  lines->setContentsMargins({});
  lines->setSpacing(0);
  lines->addWidget(lblPoolTotal);
  lines->addWidget(lblPoolSelect);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(CreatePoolCaption("lblCaption", _("Bildauswahl"), this));
  // The stretch gives the list all spare height, while caption and bar keep theirs.
  rows->addWidget(vrtPool, 1);
  rows->addWidget(
      CreatePoolBar("pnlPoolOptions", {btnDelete, counts, nullptr, btnSort, btnMinus, btnPlus}, this));
}

QSize TfraProjectImages::sizeHint() const { return {FStoredWidth, TFrame::sizeHint().height()}; }

void TfraProjectImages::resizeEvent(QResizeEvent*) {
  vrtPool->SetColumns(FListViewBroker.Read(PoolFrameDefaults).ColumnCount);
}

// Either may be null: without a pool the list is empty, without an editor the photos are shown but
// cannot be changed. The count event is not fired here.
void TfraProjectImages::SetPoolAccess(std::shared_ptr<const TProjectImagePool> assistantPool,
                                      std::shared_ptr<IPoolEdit> poolEdit) {
  FAssistantPool = std::move(assistantPool);
  FPoolEditor = std::move(poolEdit);
  DisplayPoolImages();
}

// `method` serves the log only, where it names the call that came too early.
bool TfraProjectImages::HasPoolEditor(const QString& method) const {
  if (!FPoolEditor)
    TDefaultLogger::GetInstance()->Warn(QualifiedName(method, this),
                                        Format("Method %s called without valid pool", {method}));
  return FPoolEditor != nullptr;
}

int TfraProjectImages::AddNewImages(const QStringList& files) {
  if (!HasPoolEditor("AddNewImages")) return 0;
  const int added = FPoolEditor->AddNewImages(files);
  // When the editor took nothing, the list stays as it is and nobody is notified. Otherwise it is
  // rebuilt before the event, so that listeners find the new photos in it.
  if (added > 0) {
    DisplayPoolImages();
    FOnImageCountChange.Call();
  }
  return added;
}

void TfraProjectImages::RemoveImages(const QStringList& ids) {
  // An empty list returns before the editor is looked for, and so leaves no warning in the log.
  if (ids.isEmpty() || !HasPoolEditor("RemoveImages")) return;
  FPoolEditor->RemoveImages(ids);
  DisplayPoolImages();
  FOnImageCountChange.Call();
}

// Starts from an empty list each time, so photos that have left the pool vanish too. Sorting once
// at the end is enough, as the pool hands them over in its own order.
void TfraProjectImages::DisplayPoolImages() {
  vrtPool->Clear();
  if (FAssistantPool)
    for (const auto& image : FAssistantPool->GetAllImages())
      vrtPool->AddPhoto(image->GetDuplicateFilename(), image->GetOriginalFilename());
  vrtPool->SortPhotos();
  UpdateItemCountDisplay();
}

/// Of those that the pool knows.
QStringList TfraProjectImages::SelectedIds() const {
  // The list knows files and the pool knows ids, so each name is reduced to its id and looked up.
  // Without a pool the result is empty.
  QStringList ids;
  for (const QString& file : vrtPool->SelectedFiles())
    if (const QString id = ImageIdOf(file); FAssistantPool && FAssistantPool->ImageById(id)) ids << id;
  return ids;
}

void TfraProjectImages::UpdateItemCountDisplay() {
  lblPoolSelect->setText(SelectedPhotoCountText(static_cast<int>(vrtPool->Selection().size())));
  lblPoolTotal->setText(PhotoCountText(vrtPool->Count()));
  // Asks for ids rather than for the selection: with two photos selected that the pool does not
  // know, the label counts 2 but the button stays off.
  btnDelete->setEnabled(!SelectedIds().isEmpty());
}

// The original error goes to the log before it is replaced by one that carries a number for the
// user.
void TfraProjectImages::btnDeleteClick() {
  try {
    RemoveImages(SelectedIds());
  } catch (const std::exception& error) {
    LogExceptAction("TfraProjectImages", "btnDeleteClick", error, eaWrapped);
    Raise(EUserException(UserError(DeletingFailed)));
  }
}

QString TfraProjectImages::HintOf(const TThumbnailItem& item) const {
  const QSize pixels = ReadPhotoFacts(item.FileName).Pixels;
  QStringList lines = {item.Caption, GetTypeText(item.FileName), _("Bewertung: Nicht bewertet"),
                       pixels.isValid() ? GetDimensionsText(pixels) : QString(),
                       GetFileSizeText(item.FileName)};
  // Facts that could not be found are empty strings by now; removing them avoids blank lines, so a
  // photo of unknown dimensions gets four lines instead of five.
  lines.removeAll(QString());
  return lines.join('\n');
}

void TfraProjectImages::AcceptDrops() {
  // Null for data that was not dragged within this program. Drop uses the result unchecked and so
  // relies on Accepts having been asked before.
  const auto filesOf = [](const QMimeData& dragged) { return qobject_cast<const TFileDragDrop*>(&dragged); };
  vrtPool->SetDropTarget(
      {.Accepts = [=](const QMimeData& dragged, QObject*, TDropPlace) { return !!filesOf(dragged); },
       .Drop = [=, this](const QMimeData& dragged, QObject*,
                         TDropPlace) { AddAfterDrop(filesOf(dragged)->GetFiles(), OwnDropFailed); }});
  IDragDrop& desktop = *this;
  // Frame and viewport each get a target of their own, and both answer through the same
  // DropAllowed and Drop.
  FFrameDrops = std::make_unique<TDropTarget>(*this, desktop);
  FListDrops = std::make_unique<TDropTarget>(*vrtPool->viewport(), desktop);
}

// One photo among ten files is enough to allow the drop; Drop then filters again and takes just
// that one.
bool TfraProjectImages::DropAllowed(const QStringList& fileNames, const QPoint&) {
  return !OnlyPhotos(fileNames).isEmpty();
}

void TfraProjectImages::Drop(const QStringList& fileNames, const QPoint&) {
  AddAfterDrop(OnlyPhotos(fileNames), DesktopDropFailed);
}

/// The program that has dragged would hang until the drop event has ended.
void TfraProjectImages::AddAfterDrop(const QStringList& files, int userError) {
  // Also keeps files.front() in the handler below valid.
  if (files.isEmpty()) return;
  // The names are captured by value, because the drop's own data may be gone when this runs.
  PostTo(*this, [this, files, userError] {
    try {
      AddNewImages(files);
    } catch (const std::exception& error) {
      LogExceptAction("TfraProjectImages", "Drop", error, eaWrapped,
                      Format("Error while dropping files into project-pool. First filename: %s|images: %d",
                             {files.front(), qint64(files.size())}),
                      llError);
      Raise(EUserException(UserError(userError)));
    }
  });
}

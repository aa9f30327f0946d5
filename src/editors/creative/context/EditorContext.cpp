#include "editors/creative/context/EditorContext.h"

#include "document/tools/DtpExtractor.h"
#include "editors/creative/context/EditorGuards.h"
#include "operations/pages/DragDropHints.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"
#include "shell/state/Variables.h"

#include <QTimer>

TEditorContext::TEditorContext(QWidget& window)
    : Window(window),
      View(*new TdtpDocumentView(&window)),
      Document(View.Document()),
      UndoObj(Document),
      Commands(Busy),
      Sheets(*new TSheetPanel(&window)) {
  View.setObjectName("Document");
  Settings.LoadExplorerSettings();
  UndoObj.OnPagesEdited = [this](const std::vector<int>& pages) { PagesEdited(pages); };
  UndoObj.OnOwned = [this] { UseCounts.Keep(); };
  ConnectDocument();
}

TEditorContext::~TEditorContext() { static_cast<TdtpDocumentEvents&>(Document) = {}; }

void TEditorContext::Close() {
  if (FIsOpen) {
    Notices.Closing.Call();
    Settings.SaveExplorerSettings();
  }
  FIsOpen = false;
  Busy = true;
  Document.AutoPageUpdate = false;
  static_cast<TdtpDocumentEvents&>(Document) = {};
  Notices = {};
  Offers = {};
  Drops.Clear();
  FLayouts = &FNoLayouts;
  FDesigns = &FNoDesigns;
}

void TEditorContext::ConnectDocument() {
  const auto isHeard = [this] { return FIsOpen && FDetached == 0; };
  const auto beginStep = [this] {
    if (!Editing() && !Document.IsDragging()) UndoObj.ShapesSelect();
  };
  Document.OnPageChanged = [=, this](TdtpPage* page) {
    if (!isHeard()) return;
    Notices.PageChanged.Call(page);
    FollowCurrentPage();
  };
  Document.OnSelectionChanged = [=, this] {
    if (!isHeard()) return;
    Notices.SelectionChanged.Call();
    beginStep();
  };
  Document.OnFocusShape = [=, this](TdtpShape* shape) {
    if (!isHeard()) return;
    Notices.FocusShape.Call(shape);
    beginStep();
  };
  Document.OnShapeChanged = [=, this](TdtpShape* shape) {
    if (isHeard()) DocumentShapeChanged(shape);
  };
  const auto passOn = [isHeard](TMulticastEvent<TdtpShape*>& notice) {
    return [isHeard, &notice](TdtpShape* shape) {
      if (isHeard()) notice.Call(shape);
    };
  };
  Document.OnShapeEditStart = passOn(Notices.EditStarted);
  Document.OnShapeEditClosed = passOn(Notices.EditClosed);
  Document.OnShapeDestroy = [this](TdtpShape* shape) { Notices.ShapeDestroy.Call(shape); };
  Document.OnLocateFilename = [this](QString& file) {
    if (!HasContent(file)) file = ProjectFolder() + "Thumbnails/" + FileNameOf(file);
  };
}

void TEditorContext::DocumentShapeChanged(TdtpShape* shape) {
  if (dynamic_cast<TdtpPage*>(shape)) return;
  Commands.acFileSave.setEnabled(true);
  Notices.ShapeChanged.Call(shape);
  if (!Updating && !Editing()) UndoObj.AddUndoSel();
}

void TEditorContext::FollowCurrentPage() {
  const int index = Document.CurrentPageIndex();
  if (!FIsOpen || index < 0 || (index == FOldPageIndex && Page().SessionRef() == FOldPageRef)) return;
  const int old = std::exchange(FOldPageIndex, index);
  FOldPageRef = Page().SessionRef();
  SetVisibilityOfDragDropHintOfPage(Page());
  UndoObj.ShapesSelect();
  Notices.PageTurned.Call(old, index);
  UpdateMenu();
}

void TEditorContext::PagesEdited(const std::vector<int>& pages) {
  for (const int index : pages) SetVisibilityOfDragDropHintOfPage(*Document.GetPages(index));
  SetImagePool();
  Notices.PagesEdited.Call(pages);
  UpdateMenu();
}

void TEditorContext::UpdateMenu() {
  if (!FIsOpen || !Document.GetCurrentPage()) return;
  if (Updating) {
    if (!std::exchange(FMenuIsOwed, true)) QTimer::singleShot(0, &Commands.acUndo, [this] { PayMenu(); });
    return;
  }
  const TBusyFlag updating(Updating);
  // A new project still waits for its title.
  Commands.acFileSave.setEnabled(HasUnsavedWork() || FIsSavedUnasked);
  Commands.acUndo.setEnabled(UndoObj.CanUndo() || Editing());
  Commands.acRedo.setEnabled(UndoObj.CanReddo());
  Notices.UpdateMenu.Call();
  FMenuIsOwed = false;
}

void TEditorContext::PayMenu() {
  constexpr int retry = 50;  // milliseconds
  if (!FMenuIsOwed || !FIsOpen) return;
  if (Updating || FDetached > 0)
    QTimer::singleShot(retry, &Commands.acUndo, [this] { PayMenu(); });
  else
    UpdateMenu();
}

void TEditorContext::SetImagePool() {
  if (UseCounts.Recount(Document)) Notices.UseCountsChanged.Call();
}

void TEditorContext::SetVisibilityOfDragDropHintOfPage(TdtpPage& page) {
  const TScreenOnlyChange unnoticed(*this, page);
  CreativeEditorTools::SetVisibilityOfDragDropHintOfPage(page);
}

void TEditorContext::SetVisibilityOfDragDropHintOfDocument() {
  for (int i = 0; i < Document.GetPageCount(); ++i)
    SetVisibilityOfDragDropHintOfPage(*Document.GetLoadedPages(i));
}

int TEditorContext::GetImageShapeInsertIndex() const {
  const TDtpExtractor extractor(Page());
  const auto design = Designs().GetCurrentDesign();
  return design ? extractor.GetVeririZadudeLayerFrontPos(*design) + 1 : extractor.GetFrontPosition(true);
}

QString TEditorContext::Product() const { return xmlProject->Root().AttributeOr("product"); }

QString TEditorContext::Article() const { return xmlProject->Root().AttributeOr("article"); }

QString TEditorContext::ProjectFolder() const {
  return Variables::Project.GetPatch() + Variables::Project.GetName() + '/';
}

TPageType TEditorContext::PageType() const { return CreativeEditorTools::PageTypeOf(Page()); }

TFloatPoint TEditorContext::PagePoint(QPoint pos) const { return dtpPoint(Page().ScreenToShape(pos)); }

int TEditorContext::GetPageDpi() const {
  const TXmlNode section = CreativeEditorTools::SectionOf(xmlProject->Root(), PageType());
  return TextToInt32(section.AttributeOr("dpi")).value_or(300);
}

int TEditorContext::GetSpineWidth() const {
  if (!FIsOpen || !CreativeEditorTools::IsCoverWithSpine(PageType())) return 0;
  const int pages = PortalTools::GetCataloguePageCount(Product(), Document.GetPageCount());
  return static_cast<int>(Round(10 * PortalTools::GetArticleSpine(Product(), Article(), pages)));
}

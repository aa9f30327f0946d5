#include "editors/creative/pages/PageCommands.h"

#include "document/model/dtpDocumentBrackets.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/pages/PagePictures.h"
#include "editors/creative/pages/PagesDeleteDialog.h"
#include "foundation/core/Exceptions.h"
#include "operations/books/BookPages.h"
#include "operations/pages/DragDropHints.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/MessagePages.h"
#include "shell/dialogs/MsgDlg.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

namespace {
void LogPageCommand(const QString& command, const QString& message) {
  TDefaultLogger::GetInstance()->Info("TfrmCreativeEditor." + command, message);
}
}  // namespace

TPageRules TPageCommands::Rules() const {
  const TdtpDocument& document = FContext.Document;
  return {*FContext.xmlProject, document.GetPageCount(), document.CurrentPageIndex(), FContext.PageType()};
}

void TPageCommands::AddPages(TSender sender) {
  Run([&] {
    const TPageRules rules = Rules();
    const int count = !rules.CanAdd() ? 0 : sender == TSender::Button ? AskHowMany(rules) : rules.Step();
    if (count <= 0) return;
    TdtpDocument& document = FContext.Document;
    LogPageCommand("btnPageAddClick",
                   Format("NumberOfPagesBeforeAdding:%d|intAddPages:%d", {document.GetPageCount(), count}));
    const int index = sender == TSender::Button ? document.CurrentPageIndex() + 1 : document.GetPageCount();
    Rearrange(count, [&](TBookPages& book) {
      const int first = book.Insert(index, count);
      FPictures.WriteMissingPageFiles();
      return first;
    });
    LogPageCommand("btnPageAddClick", Format("NumberOfPagesAfterAdding:%d", {document.GetPageCount()}));
  });
}

int TPageCommands::AskHowMany(const TPageRules& rules) const {
  const QStringList captions = FContext.Offers.PageCaptions();
  const int index = FContext.Document.CurrentPageIndex();
  // The outer pages of a softcover book stay where they are.
  const QString place = !rules.IsSoftcover() || (index > 0 && index <= rules.LastLoose())
                            ? _("aktuellen Seite (") + captions.value(index) + ')'
                            : captions.value(index == 0 ? 1 : index - 1);
  TfrmCreativeEditorPages dialog(&FContext.Window, rules.Limits, place);
  return dialog.ShowModal() == mrOk ? (dialog.PageCurrent() - rules.Limits.Current) / 2 : 0;
}

void TPageCommands::DeletePages(TSender sender) {
  Run([&] {
    const TPageRules rules = Rules();
    if (!rules.CanDelete()) return;
    const std::vector<int> pages =
        sender == TSender::Button || rules.HasItems() ? AskWhich(rules) : rules.RunToDelete();
    const int count = static_cast<int>(pages.size()), before = FContext.Document.GetPageCount();
    if (count == 0 || (count > 1 && !ConfirmDeleting(count))) return;
    LogPageCommand("btnPageDeleteClick",
                   Format("NumberOfPagesBeforeDeleting:%d|NumberOfPagesToDelete:%d", {before, count}));
    Rearrange(count, [&](TBookPages& book) {
      if (!book.HasBookCover()) return 0;
      book.Delete(pages);
      CreativeEditorTools::LimitSpineTitle(*FContext.xmlProject, FContext.Document);
      FPictures.DeletePageFiles(pages, before);
      return 0;
    });
    LogPageCommand("btnPageDeleteClick",
                   Format("NumberOfPagesAfterDeleting:%d", {FContext.Document.GetPageCount()}));
  });
}

std::vector<int> TPageCommands::AskWhich(const TPageRules& rules) const {
  FPictures.Update();
  const QStringList captions = FContext.Offers.PageCaptions();
  std::vector<TThumbnailItem> sheets;
  for (int index = rules.FirstLoose(); index <= rules.LastLoose(); ++index) {
    TThumbnailItem& sheet = sheets.emplace_back();
    sheet.Caption = captions.value(index);
    sheet.Picture = FPictures.PictureOf(index);
  }
  TfrmCreativeEditorPagesDelete dialog(&FContext.Window, rules.Limits, std::move(sheets),
                                       FContext.Document.CurrentPageIndex() - rules.FirstLoose());
  if (dialog.ShowModal() != mrOk) return {};
  std::vector<int> pages = dialog.MarkedSheets();
  for (int& page : pages) page += rules.FirstLoose();
  return pages;
}

bool TPageCommands::ConfirmDeleting(int count) const {
  TfrmMsgDlg dialog(&FContext.Window);
  dialog.InitializeForPageDelete(
      _("Seiten entfernen"), _("Seiten löschen"), _("Abbrechen"),
      _("Es werden [COUNT] Seiten des Buchs gelöscht. \rGestaltete Seiten gehen dadurch "
        "verloren.\r\rDieser Schritt kann nicht rückgängig gemacht werden.")
          .replace("[COUNT]", QString::number(2 * count)));
  return dialog.ShowModal() == mrYes;
}

void TPageCommands::MoveCurrentPage(int newIndex) {
  Run([&] {
    const int index = FContext.Document.CurrentPageIndex();
    LogPageCommand("MovePage", Format("idxCurrent:%d|idxNew:%d", {index, newIndex}));
    Rearrange(0, [&](TBookPages& book) {
      book.Move(index, newIndex);
      return newIndex;
    });
  });
}

void TPageCommands::Run(const std::function<void()>& command) {
  if (FContext.Busy) return;
  const auto tell = [](const std::exception& error) {
    LogExceptAction("TPageCommands", "Run", error, eaRemoved, {}, llError);
    ShowSaveFailure(error);
  };
  try {
    const TBusyFlag busy(FContext.Busy);
    CreativeEditorTools::UnselectAll(FContext.Document);
    command();
  } catch (const EFileError& error) {
    tell(error);
  } catch (const EFileSystemException& error) {
    tell(error);
  }
  FContext.Offers.CheckShapePosition();
}

/// `change` gives the page that is to be shown afterwards. Without `steps` it is quick, and needs no window.
void TPageCommands::Rearrange(int steps, const std::function<int(TBookPages&)>& change) {
  TdtpDocument& document = FContext.Document;
  TBookPages book(*FContext.xmlProject, Variables::Project.FileName, document);
  {
    const int before = document.GetPageCount();
    std::optional<TPleaseWaitProgress> wait;
    if (steps > 0) {
      wait.emplace(&FContext.Window, _("Bitte warten..."), steps);
      book.OnPageInserted = [&wait](int done) { wait->ShowPosition(done); };
    }
    const TdtpPaintLock lock(document);
    const TProjectTransaction transaction(FContext);
    {
      const TDetachedEvents detached(FContext);
      document.SetCurrentPageIndex(change(book));
      CreativeEditorTools::AddDragDropHint(document);
      FContext.SetVisibilityOfDragDropHintOfDocument();
      OnRearranged();
    }
    if (wait) wait->SetPosition(steps);
    FContext.SaveDocument();
    if (document.GetPageCount() != before) {
      FContext.SetImagePool();
      FContext.Notices.PageCountChanged.Call();
      FContext.Offers.SetDefaultZoom();
    }
  }
  document.Repaint();
  if (!book.HasSpineChanged()) return;
  FContext.Layouts().FillVeririZadudeComboboxImagesAllLayers();
  if (PortalTools::GetArticleMessages(FContext.Product(), FContext.Article(), "spineadjustment"))
    PortalTools::GetViewerHtmlMessage("spineadjustment", CatalogueDocuments::Settings().GetLanguageId(),
                                      true);
}

/*
 * Changes the article or the options of the open project. The click handler runs Change, which
 * shows the dialog, converts the pages, renews their accessories and saves, and then reports the
 * outcome. Errors in saving and refused articles end in the handler. The command stays hidden
 * until a project is loaded whose article offers a choice.
 */
#include "editors/creative/frame/ProductChange.h"

#include "document/model/dtpDocumentBrackets.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/dialogs/ArticleConverted.h"
#include "operations/books/ProjectConvert.h"
#include "operations/pages/DragDropHints.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/Furniture.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectRewrite.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/state/Variables.h"

bool ShowProjectChangeButton(const QString& productId, const QString& articleId) {
  // A choice is either a group directly below the article or an additive inside its "additives",
  // marked with dialog 1 in both cases.
  for (const TXmlNode child : CatalogueDocuments::DefArticle(productId, articleId)) {
    if (child.HasName("group") && child.AttributeIs("dialog", "1")) return true;
    if (!child.HasName("additives")) continue;
    for (const TXmlNode additive : child)
      if (additive.HasName("additive") && additive.AttributeIs("dialog", "1")) return true;
  }
  return false;
}

bool SameArticleSize(const QString& productId, const QString& articleId, const QString& newArticleId,
                     TPageType type) {
  using CatalogueDocuments::DefArticle, CatalogueDocuments::Integer, CreativeEditorTools::SectionOf;
  const TXmlNode before = SectionOf(DefArticle(productId, articleId), type),
                 after = SectionOf(DefArticle(productId, newArticleId), type);
  // An article without a section for this kind of page counts as a different size.
  return before && after && Integer(before, "width") == Integer(after, "width") &&
         Integer(before, "height") == Integer(after, "height");
}

TProductChange::TProductChange(TEditorContext& context) : TEditorController(context) {
  TEditorCommand& command = Context.Commands.acProductChange;
  command.Serve([this] { btnProductChangeClick(); });
  command.setVisible(false);
  Hear(Context.Notices.Loaded, [this, &command] {
    command.setVisible(ShowProjectChangeButton(Context.Product(), Context.Article()));
  });
}

void TProductChange::btnProductChangeClick() {
  const TBusyFlag busy(Context.Busy);
  CreativeEditorTools::UnselectAll(Document);
  // Taken before Change, which may give the project another article; the size comparison below
  // needs the old one.
  const QString before = Context.Article();
  try {
    if (!Change()) return;
  } catch (const EFileError& error) {
    LogExceptAction("TfrmCreativeEditor", "btnProductChangeClick", error, eaRemoved, {}, llError);
    return ShowSaveFailure(error);
  } catch (const EArticleRefused& error) {
    return LogExceptAction("TfrmCreativeEditor", "btnProductChangeClick", error, eaRemoved);
  }
  const bool isOther = Context.Article() != before;
  if (isOther) Context.Layouts().CreateAutoLayoutsOnlyBoxesLayer();
  // Another article of equal size, or the same one with other options, is reported without a
  // change of size.
  ShowArticleConvertedMessage(
      &Context.Window, *Context.xmlProject,
      isOther && !SameArticleSize(Context.Product(), before, Context.Article(), Context.PageType()));
}

bool TProductChange::Change() {
  using Variables::Select;
  // Declared first, so that it outlasts the locks, the wait window and the rewrite, whichever way
  // this method is left.
  const TProjectTransaction transaction(Context);
  const QString before = Context.Article();
  if (!Context.Offers.ChangeOptions()) return false;
  // Optional, so that it can be closed before the end of the method.
  std::optional<TPleaseWait> wait(std::in_place, Context.Window.window());
  {
    const TDetachedEvents detached(Context);
    const TdtpPaintLock lock(Document);
    const TBusyFlag updating(Context.Updating);
    // Only another article needs converting. With new options alone the template and the
    // accessories are still renewed below.
    if (Context.Article() != before) PortalTools::ProjectConvert(*Context.xmlProject, Document, before);
    Select.Article = Context.Article();
    Select.Template = PortalTools::GetArticleTemplate(Select.Product, Select.Article);
    RenewFurniture();
  }
  // A kill between the two files must not leave the new pages under the old article.
  TProjectRewrite rewrite(Variables::Project.FileName);
  // The design service has a wait window of its own, which gives way to its messages.
  if (Context.Designs().IsDesignServiceActive()) wait.reset();
  // The listeners come first, so that what they change is saved too; the commit comes last, once
  // the document has been written. The callback refers to locals and must have run before this
  // method returns.
  Context.Designs().FollowArticle([&] {
    Context.Notices.ArticleChanged.Call();
    Context.SaveDocument();
    rewrite.Commit();
  });
  return true;
}

void TProductChange::RenewFurniture() {
  using namespace CreativeEditorTools;
  for (int i = 0; i < Document.GetPageCount(); ++i) {
    TdtpPage& page = *Document.GetLoadedPages(i);
    // Removed before new ones are added, or each change would leave another set on the page.
    RemoveAccessories(page);
    AddAccessories(*Context.xmlProject, Variables::Project.FileName, page, Document.GetPageCount());
  }
  AddDragDropHint(Document);
  Context.SetVisibilityOfDragDropHintOfDocument();
  Document.AdjustSizeToPage();
}

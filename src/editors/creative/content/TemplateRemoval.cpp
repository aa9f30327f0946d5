#include "editors/creative/content/TemplateRemoval.h"

#include "editors/creative/content/OwnTemplate.h"
#include "editors/creative/context/HelpPage.h"
#include "foundation/core/LoggedObject.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/templates/ResourceCatalogue.h"
#include "platform/controls/HtmlView.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "products/lookups/MessagePages.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"
#include "shell/thumbnails/ThumbnailListView.h"

#include <QCheckBox>
#include <QPushButton>

#include <ranges>

namespace {

QString BareNameOf(const QString& file) { return ChangeExtension(FileNameOf(file), ""); }

/// Gives the names of those that are gone. The lists hold only files below "Resources".
QStringList DeleteSelected(TThumbnailList& list, const std::function<bool(const QString&)>& mayGo) {
  QStringList deleted;
  bool hasFailed = false;
  const std::vector<int> selection = list.Selection();
  for (const int index : selection | std::views::reverse) {
    const QString preview = list.Item(index).FileName;
    if (!mayGo(preview)) continue;
    if (!RemoveFile(TemplateFileBeside(preview))) {
      hasFailed = true;
      continue;
    }
    RemoveFile(preview);
    RemoveFile(ChangeExtension(preview, "") + "_001.png");
    list.Remove(index);
    deleted << BareNameOf(preview);
  }
  if (hasFailed) MainApp.GetUIServices()->ShowWarningMessage(_("Die Datei konnte nicht gelöscht werden."));
  return deleted;
}

bool ConfirmDesignDeletion(QWidget& owner) {
  constexpr auto MessageId = "designdelete";
  const QString page = HtmlPageFile("DESIGNDELETE/DesignDelete");
  if (!PortalTools::IsMessageEnabled(MessageId).value_or(false) || !FileExists(page)) return true;
  TfrmViewerHtmlMessage window(&owner);
  window.HTMLViewer->LoadFile(ResolvePath(page));
  window.chbDisable->show();
  window.btnOk->setText(_("Design entfernen"));
  window.btnOk->show();
  window.btnClose->setText(_("Abbrechen"));
  window.btnOk->setGeometry(window.btnOk->geometry().adjusted(-36, 0, 0, 0));
  window.chbDisable->resize(250, window.chbDisable->height());
  window.resize(575, 240);
  const TModalResult result = window.ShowModal();
  if (window.chbDisable->isChecked()) PortalTools::DisableMessage(MessageId);
  return result == mrYes;
}

}  // namespace

QString TemplateFileBeside(const QString& preview) { return ResolvePath(ChangeExtension(preview, ".xml")); }

bool IsOwnTemplate(const QString& preview) {
  const QString file = TemplateFileBeside(preview);
  if (!FileExists(file)) return false;
  try {
    return TXmlDocument::FromFile(file)->Root().AttributeIs("local", "1");
  } catch (const std::exception& error) {
    LogExceptAction("TemplateRemoval", "IsOwnTemplate", error, eaRemoved, file);
    return false;
  }
}

bool IsDefaultTemplate(const TEditorContext& context, const QString& preview) {
  const QString key = TemplateKeyOf(context);
  for (const TXmlNode article : CreativeEditorTools::CatalogueArticleOf(*context.xmlProject).Parent())
    if (SameText(article.AttributeOr("template", article.AttributeOr("id")), key))
      for (const TXmlNode section : article.Child("sections"))
        if (SameText(BareNameOf(section.AttributeOr("template")), BareNameOf(preview))) return true;
  return false;
}

void DeleteSelectedTemplates(TThumbnailList& list) {
  const auto count = std::ranges::count_if(
      list.Selection(), [&list](int index) { return IsOwnTemplate(list.Item(index).FileName); });
  if (count > 0 && AskToDeleteTemplates(count)) DeleteSelected(list, IsOwnTemplate);
}

void DeleteSelectedDesigns(TEditorContext& context, TThumbnailList& list) {
  if (list.Selection().empty() || !ConfirmDesignDeletion(context.Window)) return;
  const QStringList deleted = DeleteSelected(
      list, [&context](const QString& preview) { return !IsDefaultTemplate(context, preview); });
  if (deleted.isEmpty()) return;
  const TXmlNode designs = CreativeEditorTools::GetResourceNode(Variables::xmlResources->Root(), "designs",
                                                                {}, TemplateKeyOf(context));
  for (TXmlNode file : designs.Child("files"))
    if (deleted.contains(file.AttributeOr("id"), Qt::CaseInsensitive)) file.SetAttribute("installed", "0");
  Variables::xmlResources->SaveToFile(ResourcesFolder() + "Resources.xml");
}

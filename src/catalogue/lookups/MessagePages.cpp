/*
 * Finds pages below the resources folder for product hints and messages, and reads the address of
 * the promotion. Hints and messages go through PageFile, whose empty result means that there is no
 * page to show. The state of a message is kept in Messages.xml itself, which is written back once
 * the message is done with.
 */
#include "catalogue/lookups/MessagePages.h"

#include "catalogue/lookups/CatalogueDocuments.h"
#include "foundation/config/CryptingTools.h"
#include "foundation/core/Context.h"
#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

using namespace CatalogueDocuments;

namespace {
/// A page below "Resources"; empty when there is none.
QString PageFile(const QString& name) {
  const QString file = PathInside(ResourcesFolder(), name);
  return FileExists(file) ? ResolvePath(file) : QString();
}
}  // namespace

QString PortalTools::GetProductHint(const QString& productId, const QString& hintId) {
  const TXmlNode hint = ById(DefProduct(productId).Child("hints"), "hint", hintId);
  return hint ? PageFile(Format("%s.%s", {hint.AttributeOr("file"), Settings().GetLanguageId()})) : QString();
}

void PortalTools::GetViewerHtmlMessage(const QString& messageId, const QString& languageId,
                                       bool showDisableBox) {
  const QString file = ResourcesFolder() + "Messages.xml";
  if (!FileExists(file)) {
    TDefaultLogger::GetInstance()->Warn("PortalTools.GetViewerHtmlMessage", "Messages.xml is missing");
    return;
  }
  const auto messages = Xml().NewIXMLDocument();
  Xml().LoadFromFile(messages, file);
  const TXmlNode message = ById(messages->Root(), "message", messageId);
  if (Integer(message, "enabled") != 1) return;
  // The id names both folder and file: "news" in "de" is Html/news/news.de.
  const QString page = PageFile(Format("Html/%s/%s.%s", {messageId, messageId, languageId}));
  if (page.isEmpty()) return;
  // On false the message stays enabled and can come up again; on true it is switched off in the
  // file.
  if (!TContext<IMessageWindows>::GetInstance()->ShowHtmlFile(page, showDisableBox)) return;
  Xml().WriteAttributeInteger(message, "enabled", 0);
  Xml().SaveToFile(messages, file);
}

QString PortalTools::GetPromotion() {
  const auto connections = Xml().NewIXMLDocument();
  Xml().LoadFromFile(connections, ResourcesFolder() + "Connections.xml");
  // Only the first entry counts; its address is stored encrypted.
  const TXmlNode promotion = connections->Root().Child("promotions").FirstChild();
  return promotion ? TCryptingTools().GetDecrypt(promotion.AttributeOr("url")) : QString();
}

#include "products/lookups/MessagePages.h"

#include "foundation/config/CryptingTools.h"
#include "foundation/core/Context.h"
#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"

using namespace CatalogueDocuments;

namespace {
/// A page below "Resources"; empty when there is none.
QString PageFile(const QString& name) {
  const QString file = PathInside(ResourcesFolder(), name);
  return FileExists(file) ? ResolvePath(file) : QString();
}

QString MessagesFile() { return ResourcesFolder() + "Messages.xml"; }

/// Empty when the portal has none.
std::shared_ptr<TXmlDocument> LoadMessages() {
  const auto messages = Xml().NewIXMLDocument();
  if (FileExists(MessagesFile()))
    Xml().LoadFromFile(messages, MessagesFile());
  else
    TDefaultLogger::GetInstance()->Warn("PortalTools.GetViewerHtmlMessage", "Messages.xml is missing");
  return messages;
}
}  // namespace

QString PortalTools::GetProductHint(const QString& productId, const QString& hintId) {
  const TXmlNode hint = ById(DefProduct(productId).Child("hints"), "hint", hintId);
  return hint ? PageFile(Format("%s.%s", {hint.AttributeOr("file"), Settings().GetLanguageId()})) : QString();
}

std::optional<bool> PortalTools::IsMessageEnabled(const QString& messageId) {
  const auto messages = LoadMessages();
  const TXmlNode message = ById(messages->Root(), "message", messageId);
  return message ? std::optional(Integer(message, "enabled") == 1) : std::nullopt;
}

void PortalTools::DisableMessage(const QString& messageId) {
  if (IsMessageEnabled(messageId).has_value()) SetMessageEnabled(messageId, false);
}

void PortalTools::SetMessageEnabled(const QString& messageId, bool isEnabled) {
  const auto messages = LoadMessages();
  if (!messages->Root()) return;
  TXmlNode message = ById(messages->Root(), "message", messageId);
  if (!message) {
    message = messages->Root().Append("message");
    message.SetAttribute("id", messageId);
  }
  Xml().WriteAttributeInteger(message, "enabled", isEnabled ? 1 : 0);
  Xml().SaveToFile(messages, MessagesFile());
}

void PortalTools::GetViewerHtmlMessage(const QString& messageId, const QString& languageId,
                                       bool showDisableBox) {
  if (!IsMessageEnabled(messageId).value_or(false)) return;
  const QString page = PageFile(Format("Html/%s/%s.%s", {messageId, messageId, languageId}));
  if (page.isEmpty()) return;
  if (TContext<IMessageWindows>::GetInstance()->ShowHtmlFile(page, showDisableBox)) DisableMessage(messageId);
}

QString PortalTools::GetPromotion() {
  const auto connections = Xml().NewIXMLDocument();
  Xml().LoadFromFile(connections, ResourcesFolder() + "Connections.xml");
  const TXmlNode promotion = connections->Root().Child("promotions").FirstChild();
  return promotion ? TCryptingTools().GetDecrypt(promotion.AttributeOr("url")) : QString();
}

#include "basket/model/VoucherParser.h"

#include "foundation/config/CryptingTools.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "shell/state/Translation.h"

namespace {

/// The service leaves the version out of its declaration, which XML does not allow.
QString WithVersion(QString xml) {
  return xml.replace("<?xml encoding=\"UTF-8\"?>", "<?xml version=\"1.0\" encoding=\"UTF-8\"?>");
}

void ReadVoucher(TXmlNode node, TVoucherInfo& info) {
  const TDomXmlWrapper wrapper;
  info.Active = wrapper.ReadAttributeBool(node, "active");
  info.Code = wrapper.ReadAttributeString(node, "code");
  info.Typ = wrapper.ReadAttributeString(node, "type");
  info.Value = wrapper.ReadAttributeInteger(node, "value");
  info.BasketMinValue = wrapper.ReadAttributeInteger(node, "basketminvalue");
  info.BasketMinPositions = wrapper.ReadAttributeInteger(node, "basketminpositions");
  info.BasketPosition = wrapper.ReadAttributeInteger(node, "basketposition");
  info.Resellerid = wrapper.ReadAttributeString(node, "resellerid");
  info.Foreignid = wrapper.ReadAttributeString(node, "foreignid", "");
  info.ShippingCharges = wrapper.ReadAttributeBool(node, "shippingcharges");
  info.HandlingCharges = wrapper.ReadAttributeBool(node, "handlingcharges");
  info.Description = wrapper.ReadAttributeString(node, "description");
  info.Pickpointid = wrapper.ReadAttributeString(node, "pickpointid", "");
  for (const TXmlNode product : node) {
    if (!product.HasName("product")) continue;
    const TProductGroup group = TProductGroupHelper::Parse(wrapper.ReadAttributeString(product, "id"));
    if (!product.FirstChild()) info.Articles << TVoucherArticle{group, {}};
    for (const TXmlNode article : product) info.Articles << TVoucherArticle{group, article.AttributeOr("id")};
  }
}

}  // namespace

TVoucherInfo TVoucherParser::GetInfo(const QString& voucherText) {
  try {
    TVoucherInfo info;
    const QString xml = WithVersion(TCryptingTools().GetDecrypt(voucherText));
    if (xml.isEmpty()) {
      info.Reply = "INVALID";
      return info;
    }
    const auto document = TXmlDocument::FromBytes(xml.toUtf8());
    info.Reply = TDomXmlWrapper().ReadAttributeString(document->Root(), "result");
    if (info.Reply != "VALID") return info;
    info.Encrypted = voucherText;
    ReadVoucher(document->Root(), info);
    return info;
  } catch (const std::exception& error) {
    LogExceptAction("GetInfo", error, eaWrapped);
    Raise(EReadException(ExceptionMessage(error), TSource("")));
  }
}

QString TVoucherParser::GetMessage(const TVoucherInfo& info) {
  const struct {
    const char *Reply, *Text;
  } texts[] = {
      {"VALID", "wurde erfolgreich aktiviert!"}, {"NOTFOUND", "konnte nicht gefunden werden!"},
      {"USED", "wurde bereits verwendet!"},      {"NOTACTIVE", "ist noch nicht aktiv!"},
      {"EXPIRED", "ist bereits abgelaufen!"},    {"QUANTITYLIMIT", "ist bereits abgelaufen!"},
      {"VALUELIMIT", "ist bereits abgelaufen!"},
  };
  QString text = "konnte nicht aktiviert werden";
  for (const auto& [reply, each] : texts)
    if (info.Reply == reply) text = each;
  if (info.Reply == "VALID" && !info.Pickpointid.isEmpty())
    text =
        "wurde erfolgreich aktiviert und\rist nur in Verbindung mit dem ausgewählten\rFotofachhändler "
        "gültig. Eine Übertragung des Gutscheins\rist nicht möglich. Durch die Auswahl eines "
        "anderen\rFotofachhändlers wird der Gutschein gelöscht und kann\rnicht mehr eingelöst werden.";
  return _("Der eingegebene Gutscheincode\r" + text);
}

#include "products/lookups/DescriptionHtml.h"

#include "foundation/xml/DomXmlValidator.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Variables.h"

#include <algorithm>

using namespace CatalogueDocuments;

namespace {

/// The kinds of lines, with the fonts for a portal that has none of its own.
constexpr struct {
  const char *Type, *Font;
} Kinds[] = {
    {"HEADER", R"(size="4" color="#003986")"},   {"DESCRIPTION", R"(size="3" color="#8d99c6")"},
    {"TEXT", R"(size="2" color="#666666")"},     {"TEXT2", R"(size="2" color="#666666")"},
    {"TEXTHINT", R"(size="2" color="#666666")"}, {"TEXTWARNING", R"(size="2" color="#666666")"},
    {"LINEFEED", R"(size="2" color="#666666")"},
};

QString InStyle(TXmlNode style, const QString& text) {
  const bool isBold = Integer(style, "bold") == 1, isItalic = Integer(style, "italic") == 1;
  return Format("<FONT face=\"%s\" size=\"%d\" color=\"%s\">",
                {style.AttributeOr("font"), qint64(Integer(style, "size")), style.AttributeOr("color")}) +
         (isBold ? "<b>" : "") + (isItalic ? "<i>" : "") + text + (isBold ? "</b>" : "") +
         (isItalic ? "</i>" : "") + "</FONT>";
}

/// 0 without a link. What follows the first one gets a run of its own, as the label wants it.
qsizetype EndOfFirstLink(const QString& text) {
  static const QString End = "</a>";
  const qsizetype end = text.contains("<a href") ? text.indexOf(End) : -1;
  return end < 0 ? 0 : end + End.size();
}

}  // namespace

TXmlNode TDescriptionHtml::FindStyles() {
  if (!Variables::xmlPortal) return {};
  return Variables::xmlPortal->Root().Child("design").Child("tiles").Child("items");
}

TDescriptionHtml::TDescriptionHtml() : FStyles(FindStyles()) {
  TDomXmlValidator().CheckNodeAssigned(FStyles, "PortalTools.TDescriptionHtml", "items");
}

QString TDescriptionHtml::FormatLine(const QString& type, const QString& value) const {
  const auto kind = std::ranges::find_if(Kinds, [&](const auto& each) { return type == each.Type; });
  if (kind == std::end(Kinds)) return {};
  // Texts come from editors whose bullet is a control character elsewhere.
  const QString text = QString(value).replace(QChar(0x95), u'•');
  if (const TXmlNode style = ById(FStyles, "item", type)) {
    const qsizetype cut = type == "TEXT" || type == "TEXT2" ? EndOfFirstLink(text) : 0;
    return (cut > 0 ? InStyle(style, text.left(cut)) : QString()) + InStyle(style, text.mid(cut)) + "<br>";
  }
  return Format("<font face=\"Arial\" %s>%s</font><br>", {kind->Font, type == "LINEFEED" ? "<br>" : text});
}

/*
 * Turns one line of a description into HTML. FormatLine looks up the line's type among the
 * portal's styles, which the constructor fetched, and wraps the text in that font. A type without
 * a style falls back to a fixed table, and one that is not there either gives an empty text.
 */
#include "catalogue/lookups/DescriptionHtml.h"

#include "catalogue/lookups/CatalogueDocuments.h"
#include "foundation/app/Variables.h"
#include "foundation/xml/DomXmlValidator.h"
#include "platform/text/Format.h"

using namespace CatalogueDocuments;

namespace {

QString InStyle(TXmlNode style, const QString& text) {
  const bool isBold = Integer(style, "bold") == 1, isItalic = Integer(style, "italic") == 1;
  return Format("<FONT face=\"%s\" size=\"%d\" color=\"%s\">",
                {style.AttributeOr("font"), qint64(Integer(style, "size")), style.AttributeOr("color")}) +
         (isBold ? "<b>" : "") + (isItalic ? "<i>" : "") + text + (isBold ? "</b>" : "") +
         (isItalic ? "</i>" : "") + "</FONT>";
}

/// The colour of a link would go on to the end of its run, so what follows the first one begins a run of its
/// own.
qsizetype EndOfFirstLink(const QString& text) {
  static const QString End = "</a>";
  // A link that is never closed also gives -1, and so 0, which means no cut.
  const qsizetype end = text.contains("<a href") ? text.indexOf(End) : -1;
  return end < 0 ? 0 : end + End.size();
}

QString WithoutStyle(const QString& type, const QString& text) {
  static constexpr struct {
    const char *Type, *Font;
  } Fonts[] = {{"HEADER", R"(size="4" color="#003986")"},   {"DESCRIPTION", R"(size="3" color="#8d99c6")"},
               {"TEXT", R"(size="2" color="#666666")"},     {"TEXT2", R"(size="2" color="#666666")"},
               {"TEXTHINT", R"(size="2" color="#666666")"}, {"TEXTWARNING", R"(size="2" color="#666666")"},
               {"LINEFEED", R"(size="2" color="#666666")"}};
  // LINEFEED puts a line break in place of whatever text the line has.
  for (const auto& [itsType, font] : Fonts)
    if (type == QLatin1String(itsType))
      return Format("<font face=\"Arial\" %s>%s</font><br>", {font, type == "LINEFEED" ? "<br>" : text});
  return {};
}

}  // namespace

TDescriptionHtml::TDescriptionHtml() {
  if (Variables::xmlPortal)
    FStyles = Variables::xmlPortal->Root().Child("design").Child("tiles").Child("items");
  // FStyles is still empty when there is no portal document, so this check covers that case too.
  TDomXmlValidator().CheckNodeAssigned(FStyles, "PortalTools.TDescriptionHtml", "items");
}

QString TDescriptionHtml::FormatLine(TXmlNode line) const {
  const QString type = line.AttributeOr("type");
  // 0x95 is the bullet in Windows-1252, but a control character in Unicode.
  const QString text = line.AttributeOr("value").replace(QChar(0x95), u'•');
  const TXmlNode style = ById(FStyles, "item", type);
  if (!style) return WithoutStyle(type, text);
  // If the closing tag starts at 20, the cut is 24: the first run takes 24 characters, the second
  // the rest. With 0 the whole text is one run.
  const qsizetype cut = type == "TEXT" || type == "TEXT2" ? EndOfFirstLink(text) : 0;
  return (cut > 0 ? InStyle(style, text.left(cut)) : QString()) + InStyle(style, text.mid(cut)) + "<br>";
}

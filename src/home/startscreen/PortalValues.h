#pragma once

#include "platform/graphics/Color.h"
#include "platform/xml/Xml.h"

class QWidget;

/// How the start screen's elements of "Portal.xml" are read. Texts and numbers: CatalogueDocuments.
namespace PortalValues {

/// On is 1 and nothing else.
bool IsOn(TXmlNode node, QAnyStringView attribute, bool missing = false);
/// Raises EConversionError, also for a colour that is missing.
TColor ReadColor(TXmlNode node, QAnyStringView attribute = "color");
/// Reads a colour for what must not stop at a wrong one: that is logged with the warning.
std::optional<TColor> TryReadColor(TXmlNode node, const QString& warning);
/// "file", which counts from the program folder.
QString FileOf(TXmlNode node);

void SetBounds(QWidget& control, TXmlNode node);
/// The child "anchors", when there is one.
void SetAnchors(QWidget& control, TXmlNode node);
/// The child "alignment" of texts: "left", "right" or "center".
Qt::Alignment ReadAlignment(TXmlNode node, Qt::Alignment missing = Qt::AlignLeft);

/// The child "font", when there is one; an empty name keeps the typeface. Raises EConversionError.
void SetFont(QWidget& control, TXmlNode node);
/// Sets the font, but keeps the colour when the font has none that can be read.
void SetFont(QWidget& control, TXmlNode node, const QString& colorWarning);

}  // namespace PortalValues

#include "foundation/xml/XmlTools.h"

#include "platform/text/Text.h"

#include <QXmlStreamReader>

namespace {

/// A separator at the end begins no further piece.
QStringList Pieces(const QString& list) {
  QStringList pieces = list.split(';');
  for (QString& piece : pieces) piece = piece.trimmed();
  if (pieces.last().isEmpty()) pieces.removeLast();
  return pieces;
}

bool HasValue(TXmlNode node, const QString& name, const QString& value) {
  for (const auto& [itsName, itsValue] : node.Attributes())
    if (SameText(itsName, name)) return SameText(itsValue, value);
  return false;
}

}  // namespace

bool ValidXmlFile(const TXmlDocument& document) {
  QXmlStreamReader parser(document.ToBytes(TXmlLayout::Compact));
  while (!parser.atEnd()) parser.readNext();
  return !parser.hasError();
}

TXmlNode NodeByAttributesValues(TXmlNode node, QAnyStringView childName, const QString& attributeNames,
                                const QString& attributeValues) {
  const QStringList names = Pieces(attributeNames);
  const QStringList values = Pieces(attributeValues);
  if (names.isEmpty() || names.size() != values.size()) return {};
  for (const TXmlNode child : node) {
    if (!child.HasName(childName)) continue;
    bool isWanted = true;
    for (qsizetype i = 0; isWanted && i < names.size(); ++i) isWanted = HasValue(child, names[i], values[i]);
    if (isWanted) return child;
  }
  return {};
}

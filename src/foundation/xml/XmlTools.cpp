#include "foundation/xml/XmlTools.h"

#include "platform/xml/XmlName.h"

#include <QXmlStreamReader>

#include <algorithm>
#include <deque>

namespace {

/// A separator at the end begins no further piece.
QStringList Pieces(const QString& list) {
  QStringList pieces = list.split(';');
  for (QString& piece : pieces) piece = piece.trimmed();
  if (pieces.last().isEmpty()) pieces.removeLast();
  return pieces;
}

/// Price lists are long: names and values are converted once, not for each element.
struct TWantedAttribute {
  TWantedAttribute(const QString& name, const QString& value) : Name(name), Value(value) {}
  bool IsIn(TXmlNode node) const {
    pugi::xml_attribute attribute = node.Raw().first_attribute();
    while (attribute && !Name.Resembles(attribute.name())) attribute = attribute.next_attribute();
    return attribute && Value.Resembles(attribute.value());
  }
  const TXmlName Name, Value;
};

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
  std::deque<TWantedAttribute> wanted;
  for (qsizetype i = 0; i < names.size(); ++i) wanted.emplace_back(names[i], values[i]);
  const TXmlName wantedChild(childName);
  for (const TXmlNode child : node)
    if (wantedChild.Is(child.Raw().name()) &&
        std::ranges::all_of(wanted, [child](const auto& attribute) { return attribute.IsIn(child); }))
      return child;
  return {};
}

#pragma once

#include <QAnyStringView>
#include <QByteArray>
#include <QList>
#include <QString>

#include <array>
#include <cstring>
#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <stdexcept>

class EXmlSyntaxError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A light handle on an element of a TXmlDocument; valid as long as the document lives. An empty handle
/// stands for "no such element": reading from it gives nothing, writing to it does nothing.
///
/// Names are compared in two manners. `Child` and the attributes want the exact name; `Find` ignores the
/// case of A to Z. The first match wins. Comments are not there, attribute order is kept.
class TXmlNode {
 public:
  TXmlNode() = default;
  explicit TXmlNode(pugi::xml_node node) : FNode(node) {}

  explicit operator bool() const { return !FNode.empty(); }
  bool operator==(const TXmlNode& other) const { return FNode == other.FNode; }

  QString Name() const;
  bool HasName(QAnyStringView name) const;
  void SetName(const QString& name);

  TXmlNode Parent() const;
  TXmlNode Next() const;  ///< the next element of the same parent
  TXmlNode FirstChild() const;
  TXmlNode Child(QAnyStringView name) const;
  TXmlNode Find(QAnyStringView name) const;
  /// The first descendant of that name, ignoring case, in document order.
  TXmlNode FindDeep(QAnyStringView name) const;
  int ChildCount() const;
  TXmlNode ChildAt(int index) const;

  /// `for (TXmlNode child : node)` walks the child elements.
  class TIterator {
   public:
    explicit TIterator(pugi::xml_node node) : FNode(node) {}
    TXmlNode operator*() const { return TXmlNode(FNode); }
    TIterator& operator++();
    bool operator!=(const TIterator& other) const { return FNode != other.FNode; }

   private:
    pugi::xml_node FNode;
  };
  TIterator begin() const;
  TIterator end() const;

  TXmlNode Append(const QString& name);
  TXmlNode ChildOrAppend(const QString& name);  ///< exact name
  TXmlNode FindOrAppend(const QString& name);   ///< ignoring case
  TXmlNode AppendCopy(TXmlNode source);         ///< with all that hangs below it, from any document
  void Remove(TXmlNode child);
  void Clear();  ///< removes children and text, keeps the attributes

  /// The element's own text, line breaks and blanks as they stand.
  QString Text() const;
  void SetText(const QString& text);

  /// Missing and empty differ: a missing attribute gives nothing, an empty one an empty text.
  std::optional<QString> Attribute(QAnyStringView name) const;
  bool HasAttribute(QAnyStringView name) const;
  QString AttributeOr(QAnyStringView name, const QString& missing = {}) const;
  /// UTF-8 as it is stored, without making a QString; null when missing. For tables of thousands.
  const char* AttributeBytes(QAnyStringView name) const;
  /// The bytes of several attributes at once, which is quickest when they are named in the order of the file.
  template <size_t Count>
  std::array<const char*, Count> AttributeBytes(const char* const (&names)[Count]) const;
  bool AttributeIs(QAnyStringView name, QAnyStringView value) const;  ///< exact, without making a QString
  void SetAttribute(QAnyStringView name, const QString& value);       ///< a new one goes to the end
  void RemoveAttribute(QAnyStringView name);
  /// Names and values in document order.
  QList<std::pair<QString, QString>> Attributes() const;

  pugi::xml_node Raw() const { return FNode; }

 private:
  pugi::xml_node FNode;
};

template <size_t Count>
std::array<const char*, Count> TXmlNode::AttributeBytes(const char* const (&names)[Count]) const {
  std::array<const char*, Count> values{};
  size_t expected = 0;
  for (pugi::xml_attribute at = FNode.first_attribute(); at; at = at.next_attribute())
    for (size_t i = 0; i < Count; ++i) {
      const size_t index = (expected + i) % Count;
      if (values[index] || std::strcmp(at.name(), names[index]) != 0) continue;
      values[index] = at.value();
      expected = index + 1;
      break;
    }
  return values;
}

enum class TXmlLayout { Indented, Compact };

/// An XML document in memory. Several windows may share and change one, so it is held by a shared pointer.
///
/// Reads what the program's files have ever held: element names that begin with a digit, bytes that are
/// not UTF-8 (taken as Windows-1252), CR LF and blanks in texts. Document types and outside entities are
/// not followed. Attributes keep their order, on which prices and order numbers depend (Qt's DOM shuffles
/// it).
class TXmlDocument {
 public:
  TXmlDocument();
  TXmlDocument(const TXmlDocument&) = delete;
  TXmlDocument& operator=(const TXmlDocument&) = delete;

  static std::shared_ptr<TXmlDocument> Create(const QString& rootName = {});
  /// Raise EXmlSyntaxError for damaged content, EFileError for a file that cannot be read.
  static std::shared_ptr<TXmlDocument> FromBytes(const QByteArray& bytes);
  static std::shared_ptr<TXmlDocument> FromFile(const QString& file);
  /// In place, for callers that already share the document; on an error the old content stays.
  void Load(const QByteArray& bytes);

  TXmlNode Root() const;
  TXmlNode SetRoot(const QString& name);

  /// UTF-8 with a declaration.
  QByteArray ToBytes(TXmlLayout layout = TXmlLayout::Indented) const;
  /// Written safely; raises EFileError.
  void SaveToFile(const QString& file, TXmlLayout layout = TXmlLayout::Indented) const;

 private:
  struct TFault {
    std::string Reason;
    ptrdiff_t Offset;
  };
  /// On a fault the old content stays.
  std::optional<TFault> Parse(QByteArray bytes);

  QByteArray FText;  ///< what was loaded; names and values stand in it
  pugi::xml_document FDocument;
};

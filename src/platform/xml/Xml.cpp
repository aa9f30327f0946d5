/*
 * Wraps a pugixml tree in light element handles and in a document that owns it. Loading passes the
 * bytes through PrepareXml, parses them where they lie, refuses content beside the root and too
 * deep nesting, puts parked names back, and only then replaces the old tree. Handles walk and
 * change that tree: text leaves as QString, while names to be written are checked and values are
 * stripped. The tree points into the text the document keeps, so both are replaced together, and
 * handles taken before that are dead.
 */
#include "platform/xml/Xml.h"

#include "platform/xml/XmlInput.h"
#include "platform/xml/XmlName.h"

#include <algorithm>

namespace {

bool IsText(pugi::xml_node node) {
  return node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata;
}

// The search begins with the given node itself, so callers pass a first child or a next sibling.
// An empty node ends it and comes back empty.
pugi::xml_node ElementFrom(pugi::xml_node node) {
  while (node && node.type() != pugi::node_element) node = node.next_sibling();
  return node;
}

pugi::xml_attribute FindAttribute(pugi::xml_node node, QAnyStringView name) {
  return node.attribute(TXmlName(name).Bytes());
}

/// Without the characters that XML cannot hold, so that every file that is written can be read again.
QByteArray Storable(const QString& text) {
  // A character beyond U+FFFF stands as two surrogates, and each half is seen alone here, so
  // halves are let through to keep such pairs whole.
  const auto forbidden = [](QChar c) { return !c.isSurrogate() && IsForbiddenInXml(c.unicode()); };
  if (std::none_of(text.begin(), text.end(), forbidden)) return text.toUtf8();
  QString rest = text;
  return rest.removeIf(forbidden).toUtf8();
}

/// Raises for a name that would make the file unreadable. Digits may begin the names of elements only.
QByteArray StorableName(const QString& name, bool mayBeginWithDigit) {
  const auto fits = [](QChar c) {
    return c.unicode() > 0x7F || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
           c == '_' || c == ':' || c == '-' || c == '.';
  };
  // "3D" may name an element but not an attribute; an empty name, "-a" and ".a" are refused for
  // both.
  const bool begins = !name.isEmpty() && name[0] != '-' && name[0] != '.' &&
                      (mayBeginWithDigit || name[0] < QChar('0') || name[0] > QChar('9'));
  if (!begins || !std::all_of(name.begin(), name.end(), fits))
    throw EXmlSyntaxError("\"" + name.toStdString() + "\" cannot be a name in XML");
  return name.toUtf8();
}

void RestoreParkedNames(pugi::xml_node node) {
  // Walks without recursion: down to the first child, else on to the next sibling, else up until a
  // parent has one. Back at `node`, `next` is still empty and the loop ends.
  for (pugi::xml_node at = node.first_child(); at;) {
    if (IsParkedName(at.name())) {
      std::string name = at.name();
      name[0] = ParkedDigit(at.name());
      at.set_name(name.c_str());
    }
    pugi::xml_node next = at.first_child();
    while (!next && at != node) {
      next = at.next_sibling();
      if (!next) at = at.parent();
    }
    at = next;
  }
}

class TByteWriter : public pugi::xml_writer {
 public:
  void write(const void* data, size_t size) override {
    Bytes.append(static_cast<const char*>(data), static_cast<qsizetype>(size));
  }
  QByteArray Bytes;
};

/// Whoever reads a document calls itself for each level; none of ours has more than a few dozen.
pugi::xml_node FirstTooDeep(pugi::xml_node root) {
  struct TWalker : pugi::xml_tree_walker {
    bool for_each(pugi::xml_node& node) override {
      constexpr int mostLevels = 256;
      // pugixml gives the children of the root depth 0, so a node at depth 257 is the first to be
      // refused. Returning false then ends the walk.
      if (depth() > mostLevels) Found = node;
      return !Found;
    }
    pugi::xml_node Found;
  } walker;
  root.traverse(walker);
  return walker.Found;
}

}  // namespace

QString TXmlNode::Name() const { return QString::fromUtf8(FNode.name()); }

bool TXmlNode::HasName(QAnyStringView name) const { return TXmlName(name).Is(FNode.name()); }

void TXmlNode::SetName(const QString& name) { FNode.set_name(StorableName(name, true).constData()); }

// Above the root element stands pugixml's document node, which is no element, so the root's parent
// is an empty handle.
TXmlNode TXmlNode::Parent() const {
  const pugi::xml_node parent = FNode.parent();
  return parent.type() == pugi::node_element ? TXmlNode(parent) : TXmlNode();
}

TXmlNode TXmlNode::Next() const { return TXmlNode(ElementFrom(FNode.next_sibling())); }

TXmlNode TXmlNode::FirstChild() const { return TXmlNode(ElementFrom(FNode.first_child())); }

TXmlNode TXmlNode::Child(QAnyStringView name) const { return TXmlNode(FNode.child(TXmlName(name).Bytes())); }

TXmlNode TXmlNode::Find(QAnyStringView name) const {
  const TXmlName wanted(name);
  for (const TXmlNode child : *this)
    if (wanted.Resembles(child.FNode.name())) return child;
  return {};
}

TXmlNode TXmlNode::FindDeep(QAnyStringView name) const {
  const TXmlName wanted(name);
  // Visits an element before its children and needs no recursion. While climbing it stops on
  // reaching this element again, else the search would run on into its siblings.
  for (TXmlNode at = FirstChild(); at;) {
    if (wanted.Resembles(at.FNode.name())) return at;
    TXmlNode next = at.FirstChild();
    while (!next) {
      next = at.Next();
      if (next) break;
      at = at.Parent();
      if (!at || at == *this) return {};
    }
    at = next;
  }
  return {};
}

int TXmlNode::ChildCount() const {
  int count = 0;
  for ([[maybe_unused]] const TXmlNode child : *this) ++count;
  return count;
}

TXmlNode TXmlNode::ChildAt(int index) const {
  if (index < 0) return {};
  for (const TXmlNode child : *this)
    if (index-- == 0) return child;
  return {};
}

// Reads the sibling from the current element, so a loop must not remove that element before
// stepping on. After the last one the node is empty and thus equals `end()`.
TXmlNode::TIterator& TXmlNode::TIterator::operator++() {
  FNode = ElementFrom(FNode.next_sibling());
  return *this;
}

TXmlNode::TIterator TXmlNode::begin() const { return TIterator(ElementFrom(FNode.first_child())); }

TXmlNode::TIterator TXmlNode::end() const { return TIterator({}); }

TXmlNode TXmlNode::Append(const QString& name) {
  return TXmlNode(FNode.append_child(StorableName(name, true).constData()));
}

// With only "item" there, asking for "Item" appends a second element; FindOrAppend would return
// the first.
TXmlNode TXmlNode::ChildOrAppend(const QString& name) {
  const TXmlNode child = Child(name);
  return child ? child : Append(name);
}

TXmlNode TXmlNode::FindOrAppend(const QString& name) {
  const TXmlNode child = Find(name);
  return child ? child : Append(name);
}

TXmlNode TXmlNode::AppendCopy(TXmlNode source) { return TXmlNode(FNode.append_copy(source.FNode)); }

void TXmlNode::Remove(TXmlNode child) { FNode.remove_child(child.FNode); }

void TXmlNode::Clear() { FNode.remove_children(); }

// Joins only the direct text and CDATA parts: `<a>x<b>y</b>z</a>` gives "xz".
QString TXmlNode::Text() const {
  QString text;
  for (const pugi::xml_node part : FNode.children())
    if (IsText(part)) text += QString::fromUtf8(part.value());
  return text;
}

void TXmlNode::SetText(const QString& text) {
  for (pugi::xml_node part = FNode.first_child(); part;) {
    // Taken before the removal, which frees `part`.
    const pugi::xml_node next = part.next_sibling();
    if (IsText(part)) FNode.remove_child(part);
    part = next;
  }
  // Child elements stay and the new text goes before them: "z" turns `<a>x<b/>y</a>` into
  // `<a>z<b/></a>`. An empty text leaves no text node at all.
  if (const QByteArray stored = Storable(text); !stored.isEmpty())
    FNode.prepend_child(pugi::node_pcdata).set_value(stored.constData());
}

std::optional<QString> TXmlNode::Attribute(QAnyStringView name) const {
  const pugi::xml_attribute attribute = FindAttribute(FNode, name);
  return attribute ? std::optional(QString::fromUtf8(attribute.value())) : std::nullopt;
}

bool TXmlNode::HasAttribute(QAnyStringView name) const { return !FindAttribute(FNode, name).empty(); }

QString TXmlNode::AttributeOr(QAnyStringView name, const QString& missing) const {
  const pugi::xml_attribute attribute = FindAttribute(FNode, name);
  return attribute ? QString::fromUtf8(attribute.value()) : missing;
}

// The pointer leads into the document's own storage, so it must not be used after the attribute is
// changed or the document loaded anew.
const char* TXmlNode::AttributeBytes(QAnyStringView name) const {
  const pugi::xml_attribute attribute = FindAttribute(FNode, name);
  return attribute ? attribute.value() : nullptr;
}

// A missing attribute equals no value, not even an empty one.
bool TXmlNode::AttributeIs(QAnyStringView name, QAnyStringView value) const {
  const pugi::xml_attribute attribute = FindAttribute(FNode, name);
  return attribute && TXmlName(value).Is(attribute.value());
}

void TXmlNode::SetAttribute(QAnyStringView name, const QString& value) {
  pugi::xml_attribute attribute = FindAttribute(FNode, name);
  // The name is checked only when the attribute is new, and a bad one raises before anything is
  // changed.
  if (!attribute) attribute = FNode.append_attribute(StorableName(name.toString(), false).constData());
  attribute.set_value(Storable(value).constData());
}

void TXmlNode::RemoveAttribute(QAnyStringView name) { FNode.remove_attribute(FindAttribute(FNode, name)); }

QList<std::pair<QString, QString>> TXmlNode::Attributes() const {
  QList<std::pair<QString, QString>> attributes;
  for (const pugi::xml_attribute attribute : FNode.attributes())
    attributes.append({QString::fromUtf8(attribute.name()), QString::fromUtf8(attribute.value())});
  return attributes;
}

TXmlDocument::TXmlDocument() = default;

std::shared_ptr<TXmlDocument> TXmlDocument::Create(const QString& rootName) {
  auto document = std::make_shared<TXmlDocument>();
  if (!rootName.isEmpty()) document->SetRoot(rootName);
  return document;
}

std::shared_ptr<TXmlDocument> TXmlDocument::FromBytes(const QByteArray& bytes) {
  auto document = std::make_shared<TXmlDocument>();
  document->Load(bytes);
  return document;
}

std::optional<TXmlDocument::TFault> TXmlDocument::Parse(QByteArray bytes) {
  // Line ends stay as they came, for caret positions in stored pages count them. Text beside the root is let
  // through the parser so that the rest of a longer, half overwritten file is noticed below.
  constexpr unsigned int Options = pugi::parse_cdata | pugi::parse_escapes | pugi::parse_wconv_attribute |
                                   pugi::parse_ws_pcdata_single | pugi::parse_fragment;
  TXmlInput input = PrepareXml(std::move(bytes));
  pugi::xml_document fresh;
  // The parser overwrites the buffer, and names and values point into it. The non-const `data()`
  // first detaches it from bytes still shared with the caller.
  const pugi::xml_parse_result result = fresh.load_buffer_inplace(
      input.Bytes.data(), static_cast<size_t>(input.Bytes.size()), Options, pugi::encoding_utf8);
  if (!result) return TFault{result.description(), result.offset};
  const pugi::xml_node root = fresh.first_child();
  if (!root) return TFault{"No root element", 0};
  // Comments and processing instructions make no nodes under these options, so they may stand
  // beside the root; text or a second element may not.
  if (root.type() != pugi::node_element || root.next_sibling())
    return TFault{"Content beside the root element", root.next_sibling().offset_debug()};
  if (const pugi::xml_node deep = FirstTooDeep(root))
    return TFault{"Too many levels of elements", deep.offset_debug()};
  if (input.HasParkedNames) RestoreParkedNames(fresh);
  FDocument = std::move(fresh);
  // Moving hands over the same buffer, so the tree's pointers stay good. Nothing may modify FText
  // while this tree lives.
  FText = std::move(input.Bytes);
  return std::nullopt;
}

void TXmlDocument::Load(const QByteArray& bytes) {
  // The parser writes into a copy; lines are counted in the original.
  const auto fault = Parse(bytes);
  if (!fault) return;
  const qsizetype end = std::clamp<qsizetype>(fault->Offset, 0, bytes.size());
  const qsizetype line = 1 + std::count(bytes.begin(), bytes.begin() + end, '\n');
  throw EXmlSyntaxError(fault->Reason + " (line " + std::to_string(line) + ")");
}

TXmlNode TXmlDocument::Root() const { return TXmlNode(FDocument.document_element()); }

TXmlNode TXmlDocument::SetRoot(const QString& name) {
  // Checked before the reset, so a bad name raises while the old content is still whole.
  const QByteArray stored = StorableName(name, true);
  FDocument.reset();
  FText.clear();
  return TXmlNode(FDocument.append_child(stored.constData()));
}

QByteArray TXmlDocument::ToBytes(TXmlLayout layout) const {
  const bool indented = layout == TXmlLayout::Indented;
  TByteWriter writer;
  writer.Bytes.reserve(FText.size() + FText.size() / 16 + 256);  // about as long as what was loaded
  writer.Bytes += "<?xml version=\"1.0\" encoding=\"UTF-8\"?>";
  if (indented) writer.Bytes += '\n';
  // The declaration is already written above, so pugixml is told to leave out its own.
  FDocument.save(writer, "  ",
                 (indented ? pugi::format_indent : pugi::format_raw) | pugi::format_no_declaration,
                 pugi::encoding_utf8);
  return writer.Bytes;
}

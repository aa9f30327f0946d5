/*
 * Turns the text of attributes and elements into typed values and back. Strict reads run through a
 * chain of local helpers, each of which checks one thing and raises its own exception: the node is
 * there, the attribute or child is there, the text is not empty, the conversion worked. Reads with
 * a default leave out that chain and let a failed lookup or conversion end in the default. Writers
 * check their node first and then store text. The helpers hand the caller's source location down
 * the chain.
 */
#include "foundation/xml/DomXmlWrapper.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "platform/xml/XmlName.h"

#include <cmath>

namespace {

using TPlace = std::source_location;

constexpr auto NodeMissing = "Node is not assigned";
constexpr auto AttributeMissing = "Attribute does not exists";

// The default argument is the place of the call: exceptions name the operation that the caller used.
void CheckNode(TXmlNode node, const QString& name = {}, TPlace place = TPlace::current()) {
  if (!node) Raise(EXmlNodeNotAssigned(NodeMissing, TNodeName(name)), place);
}

// An attribute that is present but empty passes and comes back as an empty string; FilledAttribute
// adds the check for that.
QString ExistingAttribute(TXmlNode node, QAnyStringView name, TPlace place = TPlace::current()) {
  // The place must be handed on explicitly. Left to its default, it would be this line, and the
  // exception would name the helper instead of the public method.
  CheckNode(node, {}, place);
  auto value = node.Attribute(name);
  if (!value)
    Raise(EXmlAttributeNotFound(AttributeMissing, TNodeName(node.Name()), TAttrName(name.toString())), place);
  return std::move(*value);
}

QString FilledAttribute(TXmlNode node, QAnyStringView name, TPlace place = TPlace::current()) {
  QString value = ExistingAttribute(node, name, place);
  if (value.isEmpty())
    Raise(EXmlAttributeIsEmpty("Attribute is empty", TNodeName(node.Name()), TAttrName(name.toString())),
          place);
  return value;
}

// Unwraps the result of a conversion that the caller has already tried; an empty optional means
// that the text did not fit the type.
template <class T>
T Converted(std::optional<T> value, const char* message, TXmlNode node, QAnyStringView name,
            TPlace place = TPlace::current()) {
  if (!value)
    Raise(EXmlAttributeConvertError(message, TNodeName(node.Name()), TAttrName(name.toString())), place);
  return *value;
}

// Differs from Converted in that the message quotes the offending text.
template <class T>
T ConvertedInteger(std::optional<T> value, const QString& text, TXmlNode node, QAnyStringView name,
                   TPlace place = TPlace::current()) {
  if (!value)
    Raise(EXmlAttributeConvertError(Format("Attribute-value \"%s\" is not valid integer value", {text}),
                                    TNodeName(node.Name()), TAttrName(name.toString())),
          place);
  return *value;
}

// Run before every attribute write, so that a missing node or an empty name raises before anything
// in the document changes.
void CheckWritable(TXmlNode node, QAnyStringView name, TPlace place = TPlace::current()) {
  if (!node) Raise(EXmlNodeNotAssigned("No node to read or write Attribute", TNodeName("unassigned")), place);
  if (name.isEmpty())
    Raise(EXmlAttributeException("Attribute name is missing", TNodeName(node.Name()), TAttrName("")), place);
}

/// The text of an element that holds other elements is no value.
QString SingleText(TXmlNode node, TPlace place = TPlace::current()) {
  if (node.FirstChild())
    Raise(EXmlNodeException("Element does not contain a single text node", TNodeName(node.Name())), place);
  return node.Text();
}

QString FilledText(TXmlNode node, TPlace place = TPlace::current()) {
  const QString text = SingleText(node, place);
  if (text.isEmpty()) Raise(EXmlNodeIsEmpty("Node is empty", TNodeName(node.Name())), place);
  return text;
}

// The lenient counterpart of SingleText: an element that holds others counts as empty, which leads
// the reads with a default to that default.
QString TextOrNothing(TXmlNode node) { return node.FirstChild() ? QString() : node.Text(); }

template <class T>
T ConvertedText(std::optional<T> value, const char* message, TXmlNode node,
                TPlace place = TPlace::current()) {
  if (!value) Raise(EXmlNodeValueConvertError(message, TNodeName(node.Name())), place);
  return *value;
}

// The two checks report different things: the first a missing parent, without a name, the second a
// missing child, under the name that was looked for.
TXmlNode ExistingChild(TXmlNode node, QAnyStringView name, TPlace place = TPlace::current()) {
  CheckNode(node, {}, place);
  const TXmlNode child = node.Child(name);
  CheckNode(child, name.toString(), place);
  return child;
}

/// Fixed positions; separators and a time zone are passed over, and the time is taken as it stands.
std::optional<TDateTime> StringToDateTimeW3C(const QString& text) {
  // A part that is cut off or is no number counts as 0. In "2024-03-05T14:07:09Z" nothing stands
  // at position 20, so the milliseconds are 0.
  const auto orZero = [&text](qsizetype at, qsizetype length) {
    const QString part = text.mid(at, length);
    const auto value = TextToInt32(part);
    return value ? *value : 0;
  };
  // The parts are put into the day-first order that TextToDateTime is given elsewhere, too:
  // "2024-03-05T14:07:09.045Z" becomes "05.03.2024", and further down "05.03.2024 14:07:09".
  QString local = text.mid(8, 2) + '.' + text.mid(5, 2) + '.' + text.mid(0, 4);
  // Text of up to 16 characters yields the date alone.
  if (text.size() <= 16) return TextToDateTime(local);
  local += ' ' + text.mid(11, 2) + ':' + text.mid(14, 2) + Format(":%.2d", {qint64(orZero(17, 2))});
  const auto value = TextToDateTime(local);
  // The rebuilt text ends at the seconds, so the milliseconds are added as a fraction of a day,
  // which has 86,400,000 of them: ".045" adds 45 / 86,400,000.
  return value ? std::optional(*value + orZero(20, 3) / 86'400'000.0) : std::nullopt;
}

/// A date is rarely left out on purpose, so the log tells of it.
TDateTime DateOr(std::optional<TDateTime> value, TDateTime missing, QAnyStringView name,
                 TPlace place = TPlace::current()) {
  if (value) return *value;
  // The place is the call inside the reading method, so the log entry bears that method's name and
  // not the name of this helper.
  TDefaultLogger::GetInstance()->Info(
      FunctionName(place.function_name()),
      Format("Attribute \"%s\" is not valid datetime value. The default is returned", {name.toString()}));
  return missing;
}
}  // namespace

TDomXmlWrapper::TDocument TDomXmlWrapper::NewIXMLDocument() const { return TXmlDocument::Create(); }

// A null document and a missing file are refused before the parser is touched, each with an
// exception of its own.
void TDomXmlWrapper::LoadFromFile(const TDocument& document, const QString& fileName) const {
  if (!document) Raise(EParamNotAssignedException("XmlDocument"));
  if (!FileExists(fileName))
    Raise(EFileNotExists(Format("File \"%s\" cannot be loaded. File does not exist", {fileName}),
                         TSource(fileName)));
  // Reading the file and parsing its content share one handler: a runtime_error from either leaves
  // as EXmlLoadError, and the log keeps the first cause.
  try {
    document->Load(ReadFile(fileName));
  } catch (const std::runtime_error& error) {
    LogExceptAction("LoadFromFile", error, eaWrapped);
    Raise(EXmlLoadError(Format("File \"%s\" could not be loaded", {fileName}), TSource(fileName)));
  }
}

void TDomXmlWrapper::SaveToFile(const TDocument& document, const QString& fileName, TXmlLayout layout) const {
  if (!document) Raise(EParamNotAssignedException("XmlDocument"));
  // Only an EFileError is turned into EXmlSaveError; other exceptions pass through unchanged.
  try {
    document->SaveToFile(fileName, layout);
  } catch (const EFileError& error) {
    LogExceptAction("SaveToFile", error, eaWrapped);
    Raise(EXmlSaveError(Format("File \"%s\" could not be saved", {fileName}), TSource(fileName)));
  }
}

// Gives up the caller's share only. The document lives on while another shared pointer holds it.
void TDomXmlWrapper::FreeXML(TDocument& document) const { document.reset(); }

QString TDomXmlWrapper::ReadAttributeString(TXmlNode node, QAnyStringView name) const {
  // The usual case converts the stored bytes directly. FilledAttribute is reached only when there
  // is no text, and then finds out which exception fits: no node, no attribute or an empty one.
  if (const char* stored = node.AttributeBytes(name); stored && *stored) return QString::fromUtf8(stored);
  return FilledAttribute(node, name);
}

int TDomXmlWrapper::ReadAttributeInteger(TXmlNode node, QAnyStringView name) const {
  const char* stored = node.AttributeBytes(name);
  if (const auto value = stored ? TextToInt32(stored) : std::nullopt) return *value;
  // Reached only on failure. ExistingAttribute raises if the node or attribute is missing;
  // otherwise the optional, empty on purpose, makes ConvertedInteger raise with the text in its
  // message.
  return ConvertedInteger(std::optional<int>(), ExistingAttribute(node, name), node, name);
}

qint64 TDomXmlWrapper::ReadAttributeInt64(TXmlNode node, QAnyStringView name) const {
  const QString value = ExistingAttribute(node, name);
  return ConvertedInteger(TextToInteger(value), value, node, name);
}

bool TDomXmlWrapper::ReadAttributeBool(TXmlNode node, QAnyStringView name) const {
  // An empty attribute is reported as empty before a conversion is tried; the integer reads do not
  // make that distinction.
  const QString value = FilledAttribute(node, name);
  return Converted(TextToBoolean(value), "Attribute is not valid boolean value", node, name);
}

QString TDomXmlWrapper::ReadAttributeString(TXmlNode node, QAnyStringView name,
                                            const QString& missing) const {
  const QString value = node.AttributeOr(name);
  // An attribute that is present but empty gives the default as well, so a caller cannot tell it
  // from an absent one.
  return value.isEmpty() ? missing : value;
}

// The default covers both an absent attribute and one whose text is no integer, and neither leaves
// a trace in the log here.
int TDomXmlWrapper::ReadAttributeInteger(TXmlNode node, QAnyStringView name, int missing) const {
  const char* stored = node.AttributeBytes(name);
  return stored ? TextToInt32(stored).value_or(missing) : missing;
}

qint64 TDomXmlWrapper::ReadAttributeInt64(TXmlNode node, QAnyStringView name, qint64 missing) const {
  return TextToInteger(node.AttributeOr(name)).value_or(missing);
}

bool TDomXmlWrapper::ReadAttributeBool(TXmlNode node, QAnyStringView name, bool missing) const {
  return TextToBoolean(node.AttributeOr(name)).value_or(missing);
}

void TDomXmlWrapper::WriteAttributeString(TXmlNode node, QAnyStringView name, const QString& value) const {
  CheckWritable(node, name);
  node.SetAttribute(name, value);
}

void TDomXmlWrapper::WriteAttributeInteger(TXmlNode node, QAnyStringView name, qint64 value) const {
  CheckWritable(node, name);
  node.SetAttribute(name, QString::number(value));
}

void TDomXmlWrapper::WriteAttributeBool(TXmlNode node, QAnyStringView name, bool value) const {
  CheckWritable(node, name);
  node.SetAttribute(name, BooleanToText(value));
}

TXmlNode TDomXmlWrapper::NodeFindOrCreate(TXmlNode node, const QString& childName) const {
  // Only the parent has to exist; the child is made when it is not found.
  CheckNode(node);
  return node.ChildOrAppend(childName);
}

TXmlNode TDomXmlWrapper::NodeByAttributeValue(TXmlNode node, QAnyStringView childName,
                                              QAnyStringView attributeName, QAnyStringView value) const {
  // The wanted names and the value are prepared once, ahead of the loop, so that each child is
  // compared as raw text without building strings for it.
  const TXmlName wantedChild(childName), wantedAttribute(attributeName), wantedValue(value);
  // Price rules call this for every element of long lists, so it walks the parser's own nodes.
  for (pugi::xml_node child = node.Raw().first_child(); child; child = child.next_sibling()) {
    if (!wantedChild.Resembles(child.name())) continue;
    // The attribute's name is compared with Is, unlike the child's name and the value, which only
    // have to resemble. A child without the attribute is skipped, not reported.
    pugi::xml_attribute attribute = child.first_attribute();
    while (attribute && !wantedAttribute.Is(attribute.name())) attribute = attribute.next_attribute();
    if (!attribute) continue;
    // Called only for the exception it raises; its result is not used. This happens just for
    // children ahead of the match, since the search ends there and later ones are not looked at.
    if (!*attribute.value()) FilledAttribute(TXmlNode(child), attributeName);
    if (wantedValue.Resembles(attribute.value())) return TXmlNode(child);
  }
  // No match is no error: the caller gets an empty node. A missing parent ends here, too, because
  // a null pugi node has no children.
  return {};
}

void TDomXmlWrapper::KeyAndValueFromAttributes(TXmlNode node, QString& key, QString& value,
                                               QAnyStringView valueName) const {
  // Both are emptied first, so that a raise for a missing value attribute does not leave the pair
  // of an earlier entry in the caller's variables.
  key.clear();
  value.clear();
  value = ExistingAttribute(node, valueName);
  const QString notInKey = valueName.toString();
  // A separator is set only once the key holds text. With article="" and size="20x30" the key is
  // "20x30", whereas article="A1" and size="" give "A1;".
  for (const auto& [name, text] : node.Attributes())
    if (name != notInKey) key = key.isEmpty() ? text : key + ';' + text;
  // This holds when the value attribute stands alone, and also when all the others are empty.
  if (key.isEmpty())
    Raise(EXmlAttributeNotFound(AttributeMissing, TNodeName(node.Name()), TAttrName("no key attributes")));
}

void TDomXmlWrapper::KeyAndValueFromAttributes(TXmlNode node, QString& key, int& value,
                                               QAnyStringView valueName) const {
  // Set before anything can raise, so a failed call leaves 0 and not an earlier number.
  value = 0;
  QString text;
  KeyAndValueFromAttributes(node, key, text, valueName);
  // The key takes the place of the attribute's name in the exception and so tells which entry of
  // the table is wrong. It stays filled for the caller when the conversion fails.
  value = Converted(TextToInt32(text), "Attribute is not valid integer value", node, key);
}

QString TDomXmlWrapper::ReadString(TXmlNode node) const {
  CheckNode(node);
  return FilledText(node);
}

int TDomXmlWrapper::ReadInteger(TXmlNode node) const {
  CheckNode(node);
  // SingleText lets an empty element through to the conversion, whereas ReadBool uses FilledText
  // and reports it as empty first.
  return ConvertedText(TextToInt32(SingleText(node)), "Value is not valid integer", node);
}

bool TDomXmlWrapper::ReadBool(TXmlNode node) const {
  CheckNode(node);
  return ConvertedText(TextToBoolean(FilledText(node)), "Value is not valid boolean", node);
}

// The default is returned for an empty element and for one that holds other elements; the strict
// read raises a different exception for each.
QString TDomXmlWrapper::ReadString(TXmlNode node, const QString& missing) const {
  const QString text = TextOrNothing(node);
  return text.isEmpty() ? missing : text;
}

int TDomXmlWrapper::ReadInteger(TXmlNode node, int missing) const {
  return TextToInt32(TextOrNothing(node)).value_or(missing);
}

bool TDomXmlWrapper::ReadBool(TXmlNode node, bool missing) const {
  return TextToBoolean(TextOrNothing(node)).value_or(missing);
}

void TDomXmlWrapper::WriteString(TXmlNode node, const QString& value) const {
  CheckNode(node);
  node.SetText(value);
}

void TDomXmlWrapper::WriteInteger(TXmlNode node, qint64 value) const {
  CheckNode(node);
  node.SetText(QString::number(value));
}

void TDomXmlWrapper::WriteBool(TXmlNode node, bool value) const {
  CheckNode(node);
  node.SetText(BooleanToText(value));
}

QString TDomXmlWrapper::ReadChildString(TXmlNode node, QAnyStringView childName) const {
  // Both helpers take their place from this line, so a missing child and an empty one are both
  // reported under ReadChildString.
  return FilledText(ExistingChild(node, childName));
}

int TDomXmlWrapper::ReadChildInteger(TXmlNode node, QAnyStringView childName) const {
  const TXmlNode child = ExistingChild(node, childName);
  return ConvertedText(TextToInt32(SingleText(child)), "Value is not valid integer", node);
}

bool TDomXmlWrapper::ReadChildBool(TXmlNode node, QAnyStringView childName) const {
  const TXmlNode child = ExistingChild(node, childName);
  return ConvertedText(TextToBoolean(FilledText(child)), "Value is not valid boolean", node);
}

QString TDomXmlWrapper::ReadChildString(TXmlNode node, QAnyStringView childName,
                                        const QString& missing) const {
  // A child that is not found is an empty node, which the read with a default treats like an
  // element without text. No check of its own is needed.
  return ReadString(node.Child(childName), missing);
}

int TDomXmlWrapper::ReadChildInteger(TXmlNode node, QAnyStringView childName, int missing) const {
  return ReadInteger(node.Child(childName), missing);
}

bool TDomXmlWrapper::ReadChildBool(TXmlNode node, QAnyStringView childName, bool missing) const {
  return ReadBool(node.Child(childName), missing);
}

void TDomXmlWrapper::WriteChildString(TXmlNode node, const QString& childName, const QString& value) const {
  // The check concerns the parent; the child may be absent and is then appended before its text is
  // set.
  CheckNode(node);
  node.ChildOrAppend(childName).SetText(value);
}

void TDomXmlWrapper::WriteChildInteger(TXmlNode node, const QString& childName, qint64 value) const {
  CheckNode(node);
  node.ChildOrAppend(childName).SetText(QString::number(value));
}

void TDomXmlWrapper::WriteChildBool(TXmlNode node, const QString& childName, bool value) const {
  CheckNode(node);
  node.ChildOrAppend(childName).SetText(BooleanToText(value));
}

TDateTime TDomXmlWrapper::ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name) const {
  const QString value = ExistingAttribute(node, name);
  return Converted(StringToDateTimeW3C(value), "Attribute is not valid datetime value", node, name);
}

TDateTime TDomXmlWrapper::ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name,
                                                   TDateTime missing) const {
  // An absent attribute and an unreadable date take the same way: no value from the conversion, a
  // log entry, then the default.
  return DateOr(StringToDateTimeW3C(node.AttributeOr(name)), missing, name);
}

void TDomXmlWrapper::WriteAttributeDateTimeW3C(TXmlNode node, QAnyStringView name, TDateTime value) const {
  CheckWritable(node, name);
  // Whole numbers are days and the fraction is the time of day. 45356.0 is written as a date
  // alone, while 45356.5 gets "T12:00:00.000Z" behind it, so an exact midnight is stored without a
  // time.
  const bool hasTime = value != std::floor(value);
  // In these patterns "nn" means minutes, because "mm" is the month. T and Z are quoted to be
  // written as they are; both forms have the fixed positions that StringToDateTimeW3C cuts out.
  node.SetAttribute(name, FormatDateTime(hasTime ? "yyyy-mm-dd\"T\"hh:nn:ss.zzz\"Z\"" : "yyyy-mm-dd", value));
}

TDateTime TDomXmlWrapper::ReadAttributeDateTime(TXmlNode node, QAnyStringView name) const {
  const QString value = ExistingAttribute(node, name);
  return Converted(TextToDateTime(value), "Attribute is not valid datetime value", node, name);
}

TDateTime TDomXmlWrapper::ReadAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime missing) const {
  return DateOr(TextToDateTime(node.AttributeOr(name)), missing, name);
}

void TDomXmlWrapper::WriteAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime value) const {
  CheckWritable(node, name);
  // Unlike the W3C form, this one has the time even at midnight and carries no milliseconds, so a
  // value with a fraction of a second does not come back exactly.
  node.SetAttribute(name, FormatDateTime("dd.mm.yyyy hh:nn:ss", value));
}

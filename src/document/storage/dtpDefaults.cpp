/*
 * Stores single values as the text of child elements and reads them back. The typed writers format
 * their value and end in WriteText; the readers parse the child's text and fall back to the
 * caller's value. Numbers beyond the two limits are treated differently: ReadFloat replaces them
 * silently, while ReadLength throws.
 */
#include "document/storage/dtpDefaults.h"

#include "document/storage/nqStorage.h"
#include "platform/text/Numbers.h"

#include <cmath>

namespace {
/// Far beyond any page. Sums and products of larger numbers, which only damaged documents hold, would be
/// none.
constexpr double LargestFloat = 1e12;
/// Leaves room for a long line of the largest letters that is not wrapped.
constexpr double LargestLength = 100'000;
}  // namespace

std::shared_ptr<TXmlDocument> CreateXmlForDtp(const QString& rootName) {
  return TXmlDocument::Create(rootName);
}

void WriteText(TXmlNode node, const QString& name, const QString& value) {
  // An element of that name is reused, so writing twice replaces the value instead of adding a
  // second element.
  node.FindOrAppend(name).SetText(value);
}
void WriteBool(TXmlNode node, const QString& name, bool value) {
  WriteText(node, name, BooleanToText(value));
}
void WriteInteger(TXmlNode node, const QString& name, qint64 value) {
  WriteText(node, name, QString::number(value));
}
void WriteFloat(TXmlNode node, const QString& name, double value) {
  WriteText(node, name, FloatToText(value));
}
void WriteColor(TXmlNode node, const QString& name, TColor value) {
  WriteText(node, name, ColorToHex(ResolveColor(value).Value));
}
void WriteColor32(TXmlNode node, const QString& name, TColor32 value) {
  WriteText(node, name, ColorToHex(value.Value));
}

// An element that is present but empty gives the empty text, not the fallback.
QString ReadText(TXmlNode node, QAnyStringView name, const QString& missing) {
  const TXmlNode child = node.Find(name);
  return child ? child.Text() : missing;
}
// This and the readers below do not check whether the child was found; they rely on its Text then
// being something that does not parse.
bool ReadBool(TXmlNode node, QAnyStringView name, bool missing) {
  return TextToBoolean(node.Find(name).Text()).value_or(missing);
}
int ReadInteger(TXmlNode node, QAnyStringView name, int missing) {
  return TextToInt32(node.Find(name).Text()).value_or(missing);
}
float ReadFloat(TXmlNode node, QAnyStringView name, float missing) {
  const auto value = TextToFloat(node.Find(name).Text());
  // NaN fails this comparison as well and gives the fallback.
  return value && std::abs(*value) <= LargestFloat ? static_cast<float>(*value) : missing;
}
float ReadLength(TXmlNode node, QAnyStringView name, float missing) {
  const auto value = TextToFloat(node.Find(name).Text());
  // Exactly 100000 still passes, on either side of zero. Text that does not parse is no error and
  // gives the fallback.
  if (value && std::abs(*value) > LargestLength)
    throw EStorageError("The length \"" + name.toString().toStdString() + "\" is out of range");
  return value ? static_cast<float>(*value) : missing;
}
TColor ReadColor(TXmlNode node, QAnyStringView name, TColor missing) {
  return TextToColor(node.Find(name).Text()).value_or(missing);
}
TColor32 ReadColor32(TXmlNode node, QAnyStringView name, TColor32 missing) {
  // TextToInt32 would be too narrow: the colour 0xFF000000 is 4278190080 as a number, above the
  // signed 32-bit limit.
  const auto value = TextToInteger(node.Find(name).Text());
  return value ? TColor32{static_cast<quint32>(*value)} : missing;
}

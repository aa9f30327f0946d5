#include "platform/xml/XmlInput.h"

#include "platform/text/Text.h"

#include <QStringDecoder>

#include <algorithm>
#include <string_view>

namespace {

constexpr unsigned char FirstParked = 0x80;  // a continuation byte: nothing starts with it

bool IsDigit(char character) { return character >= '0' && character <= '9'; }

bool IsForbiddenByte(char byte) {
  const auto value = static_cast<unsigned char>(byte);
  return value < 0x20 && IsForbiddenInXml(value);
}

/// The encoding that the XML declaration names; empty for UTF-8 and where nothing useful is named.
QByteArray DeclaredEncoding(const QByteArray& bytes) {
  const QByteArray start = bytes.first(std::min<qsizetype>(bytes.size(), 256));
  if (!start.startsWith("<?xml")) return {};
  const QByteArray declaration = start.first(std::max<qsizetype>(start.indexOf("?>"), 0));
  qsizetype at = declaration.indexOf("encoding");
  if (at < 0) return {};
  at = std::find_if(declaration.begin() + at, declaration.end(),
                    [](char c) { return c == '"' || c == '\''; }) -
       declaration.begin();
  if (at == declaration.size()) return {};
  const qsizetype end = declaration.indexOf(declaration[at], at + 1);
  if (end < 0) return {};
  const QByteArray name = declaration.mid(at + 1, end - at - 1).trimmed().toLower();
  // Old programs copied "UTF-16" from texts in memory into files of single bytes.
  if (name.startsWith("utf") || name.startsWith("ucs") || name == "us-ascii") return {};
  // Windows-1252 is Latin 1 with characters where that has none; Windows programs rarely told them apart.
  if (name == "iso-8859-1" || name == "latin1") return "windows-1252";
  return name;
}

/// Length of the UTF-8 character at `at`, 0 where the bytes are none.
int CharacterLength(const char* at, const char* end) {
  const auto lead = static_cast<unsigned char>(*at);
  if (lead < 0x80) return 1;
  const int length = lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
  if (lead < 0xC2 || lead > 0xF4 || end - at < length) return 0;
  return QByteArrayView(at, length).isValidUtf8() ? length : 0;
}

/// For bytes that are not UTF-8 throughout. A file of an old program is Windows-1252 as a whole, also where
/// two of its letters happen to look like one of UTF-8; in a file that is mostly UTF-8 only the stray bytes
/// are taken so, for a line pasted by an old program must not spoil the rest.
QByteArray MendUtf8(const QByteArray& bytes) {
  QByteArray mended;
  qsizetype characters = 0;
  qsizetype strays = 0;
  const char* end = bytes.constData() + bytes.size();
  for (const char* at = bytes.constData(); at != end;) {
    const int length = CharacterLength(at, end);
    if (length > 0) {
      mended.append(at, length);
    } else {
      mended.append(DecodeWindows1252({at, 1}).toUtf8());
      ++strays;
    }
    if (length > 1) ++characters;
    at += std::max(length, 1);
  }
  return characters > strays ? mended : DecodeWindows1252(bytes).toUtf8();
}

QByteArray ToUtf8(QByteArray bytes) {
  const auto wide = QStringDecoder::encodingForData(bytes, u'<');
  if (wide && *wide != QStringDecoder::Utf8) {
    QStringDecoder decoder(*wide);
    const QString text = decoder.decode(bytes);
    return text.toUtf8();
  }
  if (const QByteArray name = DeclaredEncoding(bytes); !name.isEmpty()) {
    if (QStringDecoder decoder(name.constData()); decoder.isValid()) {
      const QString text = decoder.decode(bytes);
      return text.toUtf8();
    }
  }
  return bytes.isValidUtf8() ? bytes : MendUtf8(bytes);
}

/// Length of a reference such as "&amp;" or "&#13;" at `at`, 0 for an ampersand that begins none.
size_t ReferenceLength(std::string_view at) {
  const auto inside = [](char c) {
    return IsDigit(c) || c == '#' || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z');
  };
  size_t length = 1;
  while (length < at.size() && inside(at[length])) ++length;
  return length > 1 && length < at.size() && at[length] == ';' ? length + 1 : 0;
}

/// Whether a reference stands for a character that XML forbids.
bool IsForbiddenReference(std::string_view reference) {
  if (!reference.starts_with("&#")) return false;
  const bool hex = reference[2] == 'x';
  std::string_view digits = reference.substr(hex ? 3 : 2);
  digits.remove_suffix(1);
  char32_t value = 0;
  for (const char c : digits) {
    const int digit = IsDigit(c) ? c - '0' : hex && (c | 0x20) <= 'f' ? (c | 0x20) - 'a' + 10 : -1;
    if (digit < 0) return false;
    value = std::min<char32_t>(value * (hex ? 16 : 10) + static_cast<char32_t>(digit), 0x110000);
  }
  return !digits.empty() && IsForbiddenInXml(value);
}

/// What a text holds that the parser must not see; nearly every file holds none of it.
struct TFindings {
  bool ForbiddenByte = false, DigitName = false, NumericReference = false;
};

#ifdef __x86_64__
/// Made twice: newer processors take twice as many bytes at once.
[[gnu::target_clones("avx2", "default")]] TFindings LookThrough(std::string_view text);
#endif
TFindings LookThrough(std::string_view text) {
  // Looks two bytes ahead of each. There is no way out of the loop and no branch in it, so that the compiler
  // lets it run on many bytes at once.
  const auto digit = [](char c) { return static_cast<unsigned char>(c - '0') < 10; };
  unsigned char forbidden = 0, digitName = 0, reference = 0;
  const char* at = text.data();
  const size_t count = text.size() < 2 ? 0 : text.size() - 2;
  for (size_t i = 0; i < count; ++i) {
    const char c = at[i], next = at[i + 1], third = at[i + 2];
    const auto control = static_cast<unsigned char>(c) < 0x20;
    forbidden |= control & (c != '\t') & (c != '\n') & (c != '\r');
    digitName |= (c == '<') & (digit(next) | ((next == '/') & digit(third)));
    reference |= (c == '&') & (next == '#');
  }
  for (const char c : text.substr(count)) forbidden |= IsForbiddenByte(c);
  return {forbidden != 0, digitName != 0, reference != 0};
}

bool HasForbiddenReference(std::string_view text) {
  for (size_t at = text.find("&#"); at != std::string_view::npos; at = text.find("&#", at + 2)) {
    const std::string_view rest = text.substr(at);
    if (IsForbiddenReference(rest.substr(0, ReferenceLength(rest)))) return true;
  }
  return false;
}

/// Copies a text, leaving out what XML forbids and parking names that begin with a digit.
class TCarefulCopy {
 public:
  explicit TCarefulCopy(std::string_view text) : FText(text) {
    FResult.Bytes.reserve(static_cast<qsizetype>(text.size()));
  }

  TXmlInput Run() {
    while (FAt < FText.size()) {
      if (FText[FAt] != '<')
        CopyCharacter();
      else if (Rest().starts_with("<!--"))
        CopyThrough("-->");
      else if (Rest().starts_with("<![CDATA["))
        CopyThrough("]]>");
      else if (Rest().starts_with("<?"))
        CopyThrough("?>");
      else
        CopyTag();
    }
    return std::move(FResult);
  }

 private:
  std::string_view Rest() const { return FText.substr(FAt); }

  void CopyByte() { FResult.Bytes.append(FText[FAt++]); }

  void CopyCharacter() {
    if (FText[FAt] != '&') return CopyByte();
    const std::string_view reference = Rest().substr(0, ReferenceLength(Rest()));
    if (reference.empty()) {
      // Left as it is, it could make a reference with what follows a forbidden one.
      FResult.Bytes.append("&amp;");
      ++FAt;
      return;
    }
    if (!IsForbiddenReference(reference))
      FResult.Bytes.append(reference.data(), static_cast<qsizetype>(reference.size()));
    FAt += reference.size();
  }

  void CopyThrough(std::string_view closing) {
    const size_t found = FText.find(closing, FAt);
    const size_t end = found == std::string_view::npos ? FText.size() : found + closing.size();
    FResult.Bytes.append(FText.data() + FAt, static_cast<qsizetype>(end - FAt));
    FAt = end;
  }

  void CopyTag() {
    CopyByte();
    if (FAt < FText.size() && FText[FAt] == '/') CopyByte();
    if (FAt < FText.size() && IsDigit(FText[FAt])) {
      FResult.Bytes.append(static_cast<char>(FirstParked + (FText[FAt++] - '0')));
      FResult.HasParkedNames = true;
    }
    while (FAt < FText.size()) {
      const char character = FText[FAt];
      CopyByte();
      if (character == '>') return;
      if (character != '"' && character != '\'') continue;
      while (FAt < FText.size() && FText[FAt] != character) CopyCharacter();
      if (FAt < FText.size()) CopyByte();
    }
  }

  std::string_view FText;
  size_t FAt = 0;
  TXmlInput FResult;
};

}  // namespace

TXmlInput PrepareXml(QByteArray bytes) {
  QByteArray text = ToUtf8(std::move(bytes));
  const auto view = [&text] { return std::string_view(text.constData(), static_cast<size_t>(text.size())); };
  TFindings findings = LookThrough(view());
  if (findings.ForbiddenByte) {
    text.removeIf(IsForbiddenByte);
    findings = LookThrough(view());
  }
  if (findings.DigitName || (findings.NumericReference && HasForbiddenReference(view())))
    return TCarefulCopy(view()).Run();
  return {std::move(text)};
}

bool IsParkedName(const char* name) {
  const auto first = static_cast<unsigned char>(*name);
  return first >= FirstParked && first < FirstParked + 10;
}

char ParkedDigit(const char* name) {
  return static_cast<char>('0' + (static_cast<unsigned char>(*name) - FirstParked));
}

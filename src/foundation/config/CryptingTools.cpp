#include "foundation/config/CryptingTools.h"

namespace {

// Changing these makes every shipped and stored file unreadable.
constexpr quint16 Seed = 47211, Multiplier = 31469, Addend = 19583;

// One state for both directions: it runs over the scrambled bytes.
class TScrambler {
 public:
  char Scramble(char plain) {
    const char scrambled = Combine(plain);
    Advance(scrambled);
    return scrambled;
  }
  char Unscramble(char scrambled) {
    const char plain = Combine(scrambled);
    Advance(scrambled);
    return plain;
  }

 private:
  char Combine(char byte) const { return static_cast<char>(byte ^ (FState >> 8)); }
  void Advance(char scrambled) {
    const quint32 sum = quint32{FState} + static_cast<quint8>(scrambled);
    FState = static_cast<quint16>(Addend - Multiplier * sum);
  }
  quint16 FState = Seed;
};

bool IsHexDigit(QChar letter) { return letter.unicode() < 128 && std::isxdigit(letter.unicode()); }

}  // namespace

QString TCryptingTools::GetEncrypt(const QString& text) const {
  QByteArray bytes = text.toUtf8();
  TScrambler scrambler;
  for (char& byte : bytes) byte = scrambler.Scramble(byte);
  return QString::fromLatin1(bytes.toHex().toUpper());
}

QString TCryptingTools::GetDecrypt(const QString& scrambled) const {
  const QString pairs = scrambled.left(scrambled.size() / 2 * 2);
  // The message does not show the value: it stands for a secret.
  if (!std::all_of(pairs.begin(), pairs.end(), IsHexDigit))
    Raise(ECryptingException("Error while decrypting"));
  QByteArray bytes = QByteArray::fromHex(pairs.toLatin1());
  TScrambler scrambler;
  for (char& byte : bytes) byte = scrambler.Unscramble(byte);
  return QString::fromUtf8(bytes);
}

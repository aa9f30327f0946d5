#include "platform/xml/XmlName.h"

namespace {
char Lower(char character) {
  return character >= 'A' && character <= 'Z' ? static_cast<char>(character + 0x20) : character;
}
}  // namespace

TXmlName::TXmlName(QAnyStringView text) {
  text.visit([this](auto view) {
    if constexpr (std::is_same_v<decltype(view), QUtf8StringView>) {
      FView = {reinterpret_cast<const char*>(view.data()), static_cast<size_t>(view.size())};
    } else {
      FConverted = view.toString().toUtf8();
      FView = {FConverted.constData(), static_cast<size_t>(FConverted.size())};
    }
  });
}

bool TXmlName::Resembles(const char* stored) const {
  for (const char character : FView)
    if (const char other = *stored++; other != character && (other == 0 || Lower(other) != Lower(character)))
      return false;
  return *stored == 0;
}

const char* TXmlName::Text() {
  if (FConverted.isNull()) FConverted = QByteArray(FView.data(), static_cast<qsizetype>(FView.size()));
  return FConverted.constData();
}

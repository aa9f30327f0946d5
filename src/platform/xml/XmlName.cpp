#include "platform/xml/XmlName.h"

#include <algorithm>

TXmlName::TXmlName(QAnyStringView text) {
  text.visit([this](auto view) {
    // Nearly all names are short and plain; they need no memory of their own.
    const auto isPlain = [](auto character) { return QChar(character).unicode() < 0x80; };
    if (static_cast<size_t>(view.size()) < FShort.size() && std::all_of(view.begin(), view.end(), isPlain)) {
      char* end = std::transform(view.begin(), view.end(), FShort.data(), [](auto character) {
        return static_cast<char>(QChar(character).unicode());
      });
      *end = 0;
      FBytes = FShort.data();
    } else {
      FLong = view.toString().toUtf8();
      FBytes = FLong.constData();
    }
  });
}

#include "platform/xml/XmlName.h"

#include <algorithm>

TXmlName::TXmlName(QAnyStringView text) {
  text.visit([this](auto view) {
    if constexpr (std::is_same_v<decltype(view), QUtf8StringView>) {
      FView = {reinterpret_cast<const char*>(view.data()), static_cast<size_t>(view.size())};
      return;
    }
    // Nearly all names are short and plain; they need no memory of their own.
    const auto size = static_cast<size_t>(view.size());
    const auto isPlain = [](auto character) { return QChar(character).unicode() < 0x80; };
    if (size <= FShort.size() && std::all_of(view.begin(), view.end(), isPlain)) {
      std::transform(view.begin(), view.end(), FShort.begin(),
                     [](auto character) { return static_cast<char>(QChar(character).unicode()); });
      FView = {FShort.data(), size};
    } else {
      FLong = view.toString().toUtf8();
      FView = {FLong.constData(), static_cast<size_t>(FLong.size())};
    }
  });
}

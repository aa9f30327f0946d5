#include "platform/net/Address.h"

#include <QRegularExpression>
#include <QUrl>

QString AddressForLog(const QString& address) {
  static const QRegularExpression parts(
      R"(^([a-z][a-z0-9+.-]*://)?+(?:[^/?#]*@)?((?:\[[^\]/?#]*\]|[^:/?#]*)(?::\d*)?)(/[^?#]*)?(?:[?#].*)?$)",
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
  const QRegularExpressionMatch match = parts.match(address);
  return match.hasMatch() ? match.captured(1) + match.captured(2) + match.captured(3)
                          : "(unreadable address)";
}

bool IsSameServer(const QString& address, const QString& other) {
  const QUrl left(address), right(other);
  const auto port = [](const QUrl& url) { return url.port(url.scheme() == "https" ? 443 : 80); };
  return !left.host().isEmpty() && left.scheme() == right.scheme() && left.host() == right.host() &&
         port(left) == port(right);
}

QString EncodeForAddress(const QString& text) { return QString::fromLatin1(QUrl::toPercentEncoding(text)); }

QByteArray EncodeForm(const std::vector<std::pair<QString, QString>>& fields) {
  const auto encode = [](const QString& text) {
    return QUrl::toPercentEncoding(text, " ").replace(' ', '+');
  };
  QByteArray result;
  for (const auto& [name, value] : fields) {
    if (!result.isEmpty()) result += '&';
    result += encode(name) + '=' + encode(value);
  }
  return result;
}

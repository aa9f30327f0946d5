#include "platform/net/Http.h"

#include "platform/files/SafeFile.h"
#include "platform/net/Address.h"
#include "platform/net/CurlMemory.h"
#include "platform/net/HttpBody.h"
#include "platform/text/Text.h"

#include <QCoreApplication>
#include <QIODevice>
#include <QRegularExpression>
#include <QStringDecoder>
#include <QUrl>

#include <optional>

namespace {
constexpr int MostRedirects = 10;
/// Far more than any service sends: the layers of a large design are the largest of what comes this way. An
/// answer without end would fill the memory, or the disk.
constexpr qint64 LongestAnswer = qint64{256} << 20;

QString HeaderLine(const QString& name, const QString& value) {
  // A line break would let a value smuggle in headers of its own.
  if (name.isEmpty() || (name + value).contains(QRegularExpression("[\\r\\n\\0]")))
    throw ENetError(TNetFailure::Other, "The value of header \"" + name + "\" cannot be sent");
  return value.isEmpty() ? name + ";" : name + ": " + value;
}

/// Takes the address apart where it holds user and password, so that they are treated like the request's own.
THttpRequest WithPlainAddress(THttpRequest request) {
  const bool hasScheme = request.Address.contains("://");
  QUrl url(hasScheme ? request.Address : "https://" + request.Address);
  if (url.host().isEmpty() || (url.scheme() != "https" && url.scheme() != "http"))
    throw ENetError(TNetFailure::Other, "\"" + AddressForLog(request.Address) + "\" is no web address");
  if (request.User.isEmpty() && request.Password.isEmpty()) {
    request.User = url.userName(QUrl::FullyDecoded);
    request.Password = url.password(QUrl::FullyDecoded);
  }
  url.setUserInfo(QString());
  request.Address = QString::fromLatin1(url.toEncoded(QUrl::RemoveFragment));
  return request;
}

class TReceiver {
 public:
  TReceiver(TCurlCall& call, QIODevice* target, QByteArray& content)
      : FCall(call), FTarget(target), FContent(content) {
    call.Set(CURLOPT_WRITEFUNCTION, &Take<&TReceiver::Keep>);
    call.Set(CURLOPT_WRITEDATA, this);
    // The library keeps them itself, also those that follow the content.
    call.Set(CURLOPT_HEADERFUNCTION, &Take<&TReceiver::Count>);
    call.Set(CURLOPT_HEADERDATA, this);
  }

 private:
  template <auto Action>
  static size_t Take(char* data, size_t size, size_t count, void* pointer) {
    auto& receiver = *static_cast<TReceiver*>(pointer);
    try {
      (receiver.*Action)({data, qsizetype(size * count)});
      return size * count;
    } catch (...) {
      receiver.FCall.PutAside(std::current_exception());
      return 0;
    }
  }

  int Status() const {
    long status = 0;
    curl_easy_getinfo(FCall.Handle(), CURLINFO_RESPONSE_CODE, &status);
    return int(status);
  }

  void Count(QByteArrayView piece) {
    FLength += piece.size();
    if (FLength > LongestAnswer) throw ENetError(TNetFailure::Protocol, "The answer is too large", Status());
  }

  void Keep(QByteArrayView piece) {
    Count(piece);
    if (!FTarget || Status() < 200 || Status() > 299)
      FContent.append(piece);
    else if (FTarget->write(piece.data(), piece.size()) != piece.size())
      throw ENetError(TNetFailure::Other, "The answer cannot be stored: " + FTarget->errorString());
  }

  TCurlCall& FCall;
  QIODevice* const FTarget;
  QByteArray& FContent;
  qint64 FLength = 0;
};

THttpHeaders ReadHeaders(CURL* handle) {
  THttpHeaders headers;
  curl_header* header = nullptr;
  while ((header = curl_easy_nextheader(handle, CURLH_HEADER, -1, header))) {
    const QString value = QString::fromUtf8(header->value).trimmed();
    const auto [place, isNew] = headers.try_emplace(QString::fromUtf8(header->name).trimmed(), value);
    if (!isNew) place->second += ", " + value;
  }
  return headers;
}

/// One exchange, whose time is taken off the total that the request has left. Returns the address that the
/// server sends the caller to, if any.
QString Exchange(THttpRequest& request, THttpAnswer& answer) {
  static const char* const methods[] = {"GET", "POST", "PUT", "DELETE", "PATCH"};
  TCurlCall call;
  call.Set(CURLOPT_PROTOCOLS_STR, "http,https");
  call.Set(CURLOPT_URL, request.Address);
  call.Set(CURLOPT_USERAGENT, QCoreApplication::applicationName());
  call.Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
  call.SetProxy(request.Proxy);

  std::optional<THttpBody> body;
  const bool hasContent = !request.Body.isEmpty() || !request.Parts.empty();
  if (hasContent || (request.Method != THttpMethod::Get && request.Method != THttpMethod::Delete))
    body.emplace(call, request);
  if (request.Method != THttpMethod::Get || hasContent)
    call.Set(CURLOPT_CUSTOMREQUEST, methods[int(request.Method)]);

  TCurlList lines;
  for (const auto& [name, value] : request.Headers)
    if (request.Parts.empty() || !SameText(name, u"Content-Type")) lines.Add(HeaderLine(name, value));
  lines.Add("Expect:");  // waiting for a permission to send the body costs a second where nobody gives it
  if (request.Parts.empty() && !request.Headers.contains("Content-Type")) lines.Add("Content-Type:");
  call.Set(CURLOPT_HTTPHEADER, lines.First());
  if (!request.User.isEmpty() || !request.Password.isEmpty()) {
    call.Set(CURLOPT_HTTPAUTH, long{CURLAUTH_BASIC});
    call.Set(CURLOPT_USERNAME, request.User);
    call.Set(CURLOPT_PASSWORD, request.Password);
  }

  answer = {};
  TReceiver receiver(call, request.Target, answer.Content);
  const qint64 spent = call.Run(request.Times, request.OnProgress);
  if (request.Times.Total > 0) request.Times.Total = int(std::max<qint64>(1, request.Times.Total - spent));

  long status = 0;
  const char* next = nullptr;
  curl_easy_getinfo(call.Handle(), CURLINFO_RESPONSE_CODE, &status);
  curl_easy_getinfo(call.Handle(), CURLINFO_REDIRECT_URL, &next);
  answer.Status = int(status);
  answer.Headers = ReadHeaders(call.Handle());
  return QString::fromUtf8(next);
}

/// The request that follows a redirect; nothing where it may not be followed: out of the protected web into
/// the open one, or with a body to a server that it was not meant for.
std::optional<THttpRequest> Follow(const THttpRequest& request, int status, const QString& address) {
  // An answer of 201 also names an address.
  if (address.isEmpty() || status / 100 != 3) return {};
  const QUrl from(request.Address), to(address);
  if (to.scheme() != "https" && to.scheme() != from.scheme()) return {};
  const bool isUpgrade = from.scheme() == "http" && to.scheme() == "https" && from.host() == to.host() &&
                         from.port() == -1 && to.port() == -1;
  const bool isHome = isUpgrade || IsSameServer(request.Address, address);

  THttpRequest next = request;
  next.Address = address;
  if (status == 303 || (status < 303 && request.Method == THttpMethod::Post)) {
    next.Method = THttpMethod::Get;
    next.Body.clear();
    next.Parts.clear();
    next.Headers.erase("Content-Type");
  }
  if (isHome) return next;
  if (!next.Body.isEmpty() || !next.Parts.empty()) return {};
  next.User.clear();
  next.Password.clear();
  std::erase_if(next.Headers,
                [](const auto& header) { return !header.first.startsWith("Accept", Qt::CaseInsensitive); });
  return next;
}
}  // namespace

bool TIgnoreCase::operator()(const QString& left, const QString& right) const {
  return left.compare(right, Qt::CaseInsensitive) < 0;
}

QString THttpAnswer::Header(const QString& name) const {
  const auto found = Headers.find(name);
  return found == Headers.end() ? QString() : found->second;
}

QString THttpAnswer::Text() const {
  static const QRegularExpression charset("charset=\\s*\"?([^\\s\";,]+)",
                                          QRegularExpression::CaseInsensitiveOption);
  const QString name = charset.match(Header("Content-Type")).captured(1);
  // Servers that say Latin 1 send Windows-1252, and DecodeText reads that as well as UTF-8.
  if (name.isEmpty() || SameText(name, u"iso-8859-1")) return DecodeText(Content);
  QStringDecoder decoder(name.toLatin1().constData());
  return decoder.isValid() ? QString(decoder(Content)) : DecodeText(Content);
}

THttpAnswer SendHttp(const THttpRequest& request) {
  THttpAnswer answer;
  SendHttp(request, answer);
  return answer;
}

void SendHttp(const THttpRequest& request, THttpAnswer& answer) {
  THttpRequest current = WithPlainAddress(request);
  try {
    for (int count = 0; count <= MostRedirects; ++count) {
      const QString redirect = Exchange(current, answer);
      std::optional<THttpRequest> next = Follow(current, answer.Status, redirect);
      if (!next) return;
      current = std::move(*next);
    }
  } catch (const ENetError& error) {
    const QString message = QString(error.what()) + " (" + AddressForLog(current.Address) + ")";
    if (dynamic_cast<const ETlsHandshakeError*>(&error)) throw ETlsHandshakeError(message);
    throw ENetError(error.Failure(), message, error.Status());
  }
  throw ENetError(TNetFailure::Protocol, "Too many redirects (" + AddressForLog(request.Address) + ")");
}

THttpAnswer FetchHttp(const THttpRequest& request) {
  THttpAnswer answer = SendHttp(request);
  if (answer.IsSuccess()) return answer;
  throw ENetError(TNetFailure::Protocol,
                  QString("The server answered with status %1 (%2)")
                      .arg(answer.Status)
                      .arg(AddressForLog(request.Address)),
                  answer.Status);
}

THttpAnswer DownloadFile(const THttpRequest& request, const QString& file) {
  THttpAnswer answer;
  WriteFileSafely(file, [&](QIODevice& device) {
    THttpRequest download = request;
    download.Target = &device;
    answer = FetchHttp(download);
  });
  return answer;
}

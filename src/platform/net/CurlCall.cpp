#include "platform/net/CurlCall.h"

#include "platform/net/NetError.h"

#include <QElapsedTimer>

#include <new>
#include <utility>
#include <vector>

/// The connections live in the multi handle and outlast the calls.
struct TCurlCall::TLine {
  CURLM* Multi = curl_multi_init();
  CURL* Easy = curl_easy_init();

  TLine() {
    if (!Multi || !Easy) throw std::bad_alloc();
  }
  TLine(const TLine&) = delete;
  TLine& operator=(const TLine&) = delete;
  ~TLine() {
    curl_easy_cleanup(Easy);
    curl_multi_cleanup(Multi);
  }
};

namespace {
/// Handles of this thread that are not at work.
thread_local std::vector<std::unique_ptr<TCurlCall::TLine>> IdleLines;

std::unique_ptr<TCurlCall::TLine> TakeLine() {
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (started != CURLE_OK) throw ENetError(TNetFailure::Other, "The network library does not start");
  if (IdleLines.empty()) return std::make_unique<TCurlCall::TLine>();
  std::unique_ptr<TCurlCall::TLine> line = std::move(IdleLines.back());
  IdleLines.pop_back();
  return line;
}

TNetFailure FailureOf(CURLcode code) {
  switch (code) {
    case CURLE_COULDNT_RESOLVE_PROXY:
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT:
    case CURLE_OPERATION_TIMEDOUT:
    case CURLE_SEND_ERROR:
    case CURLE_RECV_ERROR:
    case CURLE_SEND_FAIL_REWIND:
    case CURLE_PARTIAL_FILE:
    case CURLE_GOT_NOTHING:
    case CURLE_PROXY:
      return TNetFailure::NoConnection;
    case CURLE_UNSUPPORTED_PROTOCOL:  // its version of HTTP; addresses have been looked at before
    case CURLE_WEIRD_SERVER_REPLY:
    case CURLE_HTTP2:
    case CURLE_HTTP2_STREAM:
    case CURLE_LOGIN_DENIED:
    case CURLE_USE_SSL_FAILED:
      return TNetFailure::Protocol;
    default:
      return TNetFailure::Other;
  }
}

/// Time that the call has had for itself, in milliseconds.
class TCallClock {
 public:
  TCallClock() { FTimer.start(); }
  qint64 Now() const { return FTimer.elapsed() - FAway; }
  bool Watch(const TNetProgressHandler& handler, const TNetProgress& progress) {
    const qint64 start = FTimer.elapsed();
    const bool goOn = handler(progress);
    FAway += FTimer.elapsed() - start;
    return goOn;
  }

 private:
  QElapsedTimer FTimer;
  qint64 FAway = 0;
};

/// When a call was last alive. Until the answer begins, every byte is life, for a line may be slow; a web
/// answer that drips from then on would never end. A mail host says a few words at a time.
class TPulse {
 public:
  explicit TPulse(CURL* handle) : FHandle(handle) {}
  /// Milliseconds since the last sign of life.
  qint64 Silence(const TNetProgress& progress, qint64 now) {
    constexpr qint64 LeastAnswer = 1000;
    curl_off_t connected = 0;
    long headers = 0;
    const char* scheme = nullptr;
    curl_easy_getinfo(FHandle, CURLINFO_PRETRANSFER_TIME_T, &connected);
    curl_easy_getinfo(FHandle, CURLINFO_HEADER_SIZE, &headers);
    curl_easy_getinfo(FHandle, CURLINFO_SCHEME, &scheme);
    const qint64 received = progress.Received + headers;
    const bool isHeard = received - FReceived >= (FIsAnswering ? LeastAnswer : 1);
    if (!FIsConnected || progress.Sent != FSent || isHeard) {
      // What came before the connection stood was the proxy's.
      FIsAnswering |= FIsConnected && isHeard && QByteArray(scheme).toLower().startsWith("http");
      FLast = now;
      FReceived = received;
    }
    FSent = progress.Sent;
    FIsConnected = connected > 0;
    return now - FLast;
  }

 private:
  CURL* const FHandle;
  qint64 FLast = 0, FSent = -1, FReceived = 0;
  bool FIsConnected = false, FIsAnswering = false;
};
}  // namespace

TCurlCall::TCurlCall() : FLine(TakeLine()) {
  Set(CURLOPT_ERRORBUFFER, FMessage);
  Set(CURLOPT_NOSIGNAL, 1L);
  Set(CURLOPT_QUICK_EXIT, 1L);  // a look-up of a name that hangs must not hold up who cancels
  Set(CURLOPT_SSLVERSION, long{CURL_SSLVERSION_TLSv1_2});
  Set(CURLOPT_SSL_VERIFYPEER, 1L);
  Set(CURLOPT_SSL_VERIFYHOST, 2L);
  // Where a company inspects its traffic, the system names its certificates in this way.
  if (const QByteArray file = qgetenv("SSL_CERT_FILE"); !file.isEmpty())
    Set(CURLOPT_CAINFO, file.constData());
}

TCurlCall::~TCurlCall() {
  // A handle that could not send a body again would refuse the next body, too. Connections stay, but for that
  // of a call that was broken off: ending them can take minutes, for a mail host is told first, and may have
  // fallen silent.
  if (FHasSucceeded)
    curl_easy_reset(FLine->Easy);
  else
    curl_easy_cleanup(std::exchange(FLine->Easy, curl_easy_init()));
  IdleLines.push_back(std::move(FLine));
}

CURL* TCurlCall::Handle() const { return FLine->Easy; }

void TCurlCall::SetProxy(const TProxy& proxy) {
  if (proxy.Use == TProxyUse::System && proxy.Server.isEmpty()) return;
  if (proxy.Use == TProxyUse::None || proxy.Server.isEmpty()) return Set(CURLOPT_PROXY, "");
  Set(CURLOPT_PROXY, proxy.Server);
  if (proxy.Port > 0) Set(CURLOPT_PROXYPORT, long{proxy.Port});
  if (proxy.Use == TProxyUse::Manual) Set(CURLOPT_NOPROXY, "");
  if (proxy.User.isEmpty() && proxy.Password.isEmpty()) return;
  Set(CURLOPT_PROXYAUTH, long{CURLAUTH_BASIC});
  Set(CURLOPT_PROXYUSERNAME, proxy.User);
  Set(CURLOPT_PROXYPASSWORD, proxy.Password);
}

qint64 TCurlCall::Run(const TNetTimes& times, const TNetProgressHandler& onProgress) {
  Set(CURLOPT_CONNECTTIMEOUT_MS, long{times.Connect});
  struct TJoined {
    TLine& Line;
    explicit TJoined(TLine& line) : Line(line) { curl_multi_add_handle(Line.Multi, Line.Easy); }
    ~TJoined() {
      // Ends the connection of a call that was broken off; a finished one has given its own back. HTTP/2
      // would keep it for the next call, though it may be dead.
      curl_easy_setopt(Line.Easy, CURLOPT_FORBID_REUSE, 1L);
      curl_multi_remove_handle(Line.Multi, Line.Easy);
    }
  } joined(*FLine);

  TCallClock clock;
  TPulse pulse(Handle());
  qint64 lastWatched = 0;
  for (int running = 1;;) {
    const CURLMcode code = curl_multi_perform(FLine->Multi, &running);
    if (FAside) std::rethrow_exception(FAside);
    if (code != CURLM_OK) throw ENetError(TNetFailure::Other, curl_multi_strerror(code));
    if (!running) break;

    const TNetProgress progress = Progress();
    const qint64 silence = pulse.Silence(progress, clock.Now());
    if (times.Silence > 0 && silence >= times.Silence)
      throw ENetError(TNetFailure::NoConnection, "The other side has fallen silent");
    if (times.Total > 0 && clock.Now() >= times.Total)
      throw ENetError(TNetFailure::NoConnection, "The call has taken too long");

    if (onProgress && clock.Now() - lastWatched >= 40) {
      if (!clock.Watch(onProgress, progress))
        throw ENetError(TNetFailure::Cancelled, "The call was cancelled");
      lastWatched = clock.Now();
    }
    curl_multi_poll(FLine->Multi, nullptr, 0, 50, nullptr);
  }
  int left = 0;
  const CURLMsg* message = curl_multi_info_read(FLine->Multi, &left);
  if (!message) throw ENetError(TNetFailure::Other, "The network library gives no result");
  if (message->data.result != CURLE_OK) Fail(message->data.result);
  FHasSucceeded = true;
  return clock.Now();
}

TNetProgress TCurlCall::Progress() const {
  const auto read = [this](CURLINFO info) {
    curl_off_t value = 0;
    curl_easy_getinfo(Handle(), info, &value);
    return std::max<qint64>(value, 0);
  };
  return {read(CURLINFO_SIZE_UPLOAD_T), read(CURLINFO_CONTENT_LENGTH_UPLOAD_T),
          read(CURLINFO_SIZE_DOWNLOAD_T)};
}

void TCurlCall::Require(CURLcode code) const {
  if (code != CURLE_OK) Fail(code);
}

void TCurlCall::Fail(CURLcode code) const {
  // What the library says about an address that it cannot read quotes it, keys included.
  const bool hasMessage = FMessage[0] && code != CURLE_URL_MALFORMAT;
  long status = 0;
  curl_easy_getinfo(Handle(), CURLINFO_RESPONSE_CODE, &status);
  const QString message = hasMessage ? FMessage : curl_easy_strerror(code);
  if (code == CURLE_SSL_CONNECT_ERROR) throw ETlsHandshakeError(message);
  throw ENetError(FailureOf(code), message, int(status));
}

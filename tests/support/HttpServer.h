#pragma once

#include <QByteArray>
#include <QMap>
#include <QString>
#include <QThread>

#include <algorithm>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

/// A call as it arrived. A client that takes the server for its proxy sends whole addresses as target.
struct TServedCall {
  QByteArray Method;
  QByteArray Target;
  QMap<QByteArray, QByteArray> Headers;  ///< names in lower case
  QByteArray Body;
  int Connection = 0;  ///< counted from 1, so that a test sees which calls shared one

  QByteArray Path() const;  ///< without query and host; "CONNECT" where a tunnel is asked for
};

enum class TServerFault {
  None,
  Silent,    ///< takes the call and never says a word
  HangUp,    ///< closes the connection in place of an answer
  Cut,       ///< closes it after half of the content
  Endless,   ///< sends the content again and again
  Gibberish  ///< does not speak HTTP
};

struct TServedAnswer {
  int Status = 200;
  QByteArray Content = {};
  std::vector<std::pair<QByteArray, QByteArray>> Headers = {};
  TServerFault Fault = TServerFault::None;
  int DelayMs = 0;  ///< before the answer
  int PauseMs = 0;  ///< between the ten pieces in which the content then comes
};

/// The stand-in for the services: a real HTTP server on loopback, in a thread of its own, because callers
/// block. It records every call. As a proxy it answers plain calls itself and tunnels CONNECT to where it
/// leads.
class THttpServer {
 public:
  using THandler = std::function<TServedAnswer(const TServedCall&)>;  ///< runs in the server's thread

  enum TProtection {
    Plain,
    Secure,
    Http2  ///< a secure one that agrees on this version, but does not speak it
  };
  explicit THttpServer(TProtection protection = Plain);
  ~THttpServer();
  THttpServer(const THttpServer&) = delete;
  THttpServer& operator=(const THttpServer&) = delete;

  /// What a path answers from now on; 404 for all others.
  void Serve(const QByteArray& path, TServedAnswer answer);
  void Serve(const QByteArray& path, THandler handler);
  /// For all paths that have no answer of their own.
  void ServeOthers(THandler handler);

  QString Address(const QString& path = "/") const;
  int Port() const { return FPort; }
  std::vector<TServedCall> Calls() const;
  void ForgetCalls();

  /// The certificate of secure servers, made anew for each run of the tests. It holds for 127.0.0.1 alone;
  /// clients trust it while the environment's SSL_CERT_FILE names it.
  static QString CertificateFile();

 private:
  class TListener;
  TServedAnswer AnswerFor(const TServedCall& call);

  const TProtection FProtection;
  int FPort = 0;
  mutable std::mutex FLock;
  std::vector<TServedCall> FCalls;
  QMap<QByteArray, THandler> FHandlers;
  THandler FOthers;
  QThread FThread;
  TListener* FListener = nullptr;
};

/// Each of them once, and the last one from then on.
inline THttpServer::THandler InTurn(std::vector<TServedAnswer> answers) {
  return [answers = std::move(answers), count = std::make_shared<size_t>(0)](const TServedCall&) {
    return answers[std::min((*count)++, answers.size() - 1)];
  };
}

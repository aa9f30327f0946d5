#pragma once

#include "platform/net/Http.h"
#include "support/HttpServer.h"

#include <atomic>

/// Passes every call on to a server, until the line fails at one of them.
class TUnreliableLine {
 public:
  /// What becomes of the failing call and of those after it.
  struct TFault {
    enum TLength {
      Once,
      UntilMended,
      AnswersOnly  ///< as UntilMended, but the later calls still arrive
    };
    bool Arrives = false;  ///< the failing call does; only its answer is lost
    TLength Length = UntilMended;
    bool IsSilent = false;  ///< the caller waits in vain, in place of losing the connection
    int Status = 0;         ///< of an answer that somebody else gives in the server's place; 0: there is none
    const char* Content = "";
  };

  /// Without a slash at the end.
  explicit TUnreliableLine(const QString& server) : FServer(server) {
    FLine.ServeOthers([this](const TServedCall& call) { return Answer(call); });
  }

  int Port() const { return FLine.Port(); }
  /// At the n-th call for an order from now on, counted from 1; 0: never. `meanwhile` runs in another thread,
  /// while the caller waits for the answer. Of the calls for orders, only those with `part` in their path
  /// count.
  void FailAt(int call, TFault fault, std::function<void()> meanwhile = {}, const QByteArray& part = {}) {
    const std::scoped_lock lock(FLock);
    FIsBroken = false;
    FCount = 0;
    FFault = fault;
    FMeanwhile = std::move(meanwhile);
    FPart = part;
    FFailingCall = call;
  }
  void Mend() { FailAt(0, {}); }
  /// The paths of the calls that count.
  QByteArrayList Calls() const {
    QByteArrayList calls;
    for (const TServedCall& call : FLine.Calls())
      if (Counts(call)) calls << call.Path();
    return calls;
  }
  void ForgetCalls() { FLine.ForgetCalls(); }
  std::atomic<int> DelayMs = 0;  ///< before every answer
  /// In place of the server.
  void Serve(const QByteArray& path, const TServedAnswer& answer) { FLine.Serve(path, answer); }
  void Serve(const QByteArray& path, THttpServer::THandler handler) { FLine.Serve(path, std::move(handler)); }

 private:
  static bool Counts(const TServedCall& call) { return call.Path().startsWith("/api/order"); }

  TServedAnswer Answer(const TServedCall& call) {
    const std::scoped_lock lock(FLock);
    const bool fails = Counts(call) && call.Path().contains(FPart) && ++FCount == FFailingCall;
    if (!fails && !FIsBroken) return PassOn(call);
    // A silent shop is not a silent network: only its orders stand still.
    if (!fails && FFault.IsSilent && !Counts(call)) return PassOn(call);
    if (fails ? FFault.Arrives : FFault.Length == TFault::AnswersOnly) PassOn(call);
    if (fails && FMeanwhile) FMeanwhile();
    FIsBroken = FFault.Length != TFault::Once;
    if (FFault.Status) return {FFault.Status, FFault.Content};
    return {.Fault = FFault.IsSilent ? TServerFault::Silent : TServerFault::HangUp};
  }

  TServedAnswer PassOn(const TServedCall& call) const {
    THttpRequest request;
    request.Method = call.Method == "POST"  ? THttpMethod::Post
                     : call.Method == "PUT" ? THttpMethod::Put
                                            : THttpMethod::Get;
    request.Address = FServer + QString::fromLatin1(call.Target);
    request.Body = call.Body;
    for (const auto& [name, value] : call.Headers.asKeyValueRange())
      if (name != "content-length" && name != "connection" && name != "expect" && name != "host")
        request.Headers[name] = QString::fromLatin1(value);
    const THttpAnswer answer = SendHttp(request);
    return {.Status = answer.Status, .Content = answer.Content, .DelayMs = DelayMs};
  }

  const QString FServer;
  std::mutex FLock;
  int FCount = 0, FFailingCall = 0;
  TFault FFault;
  bool FIsBroken = false;
  std::function<void()> FMeanwhile;
  QByteArray FPart;
  THttpServer FLine;
};

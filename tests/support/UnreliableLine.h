#pragma once

#include "platform/net/Http.h"
#include "support/HttpServer.h"

#include <atomic>

/// Passes every call on to a server, until the line fails at one of them.
class TUnreliableLine {
 public:
  enum TFault {
    Cut,       ///< the call does not arrive, and none after it does
    CutAfter,  ///< it arrives, but its answer is lost, and no later call arrives
    LostOnce,  ///< only this one answer is lost
    Frozen     ///< the call does not arrive, and nobody ever answers it or a later one
  };

  /// Without a slash at the end.
  explicit TUnreliableLine(const QString& server) : FServer(server) {
    FLine.ServeOthers([this](const TServedCall& call) { return Answer(call); });
  }

  int Port() const { return FLine.Port(); }
  /// At the n-th call for an order from now on, counted from 1; 0: never. `before` runs at that moment, in
  /// another thread, while the caller waits. Of the calls for orders, only those with `part` in their path
  /// count.
  void FailAt(int call, TFault fault, std::function<void()> before = {}, const QByteArray& part = {}) {
    FIsCut = false;
    FCount = 0;
    FFault = fault;
    FBefore = std::move(before);
    FPart = part;
    FFailingCall = call;
  }
  void Mend() { FailAt(0, Cut); }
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

 private:
  static bool Counts(const TServedCall& call) { return call.Path().startsWith("/api/order"); }

  TServedAnswer Answer(const TServedCall& call) {
    const TServedAnswer lost{.Fault = FFault == Frozen ? TServerFault::Silent : TServerFault::HangUp};
    if (FIsCut) return lost;
    const bool fails = Counts(call) && call.Path().contains(FPart) && ++FCount == FFailingCall;
    if (!fails) return PassOn(call);
    if (FBefore) FBefore();
    FIsCut = FFault != LostOnce;
    if (FFault == CutAfter || FFault == LostOnce) PassOn(call);
    return lost;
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
  std::atomic<int> FCount = 0, FFailingCall = 0;
  std::atomic<TFault> FFault = Cut;
  std::atomic<bool> FIsCut = false;
  std::function<void()> FBefore;
  QByteArray FPart;
  THttpServer FLine;
};

#pragma once

#include <QString>

#include <functional>

/// What every call over the network has in common: the way out, how long to wait, and who watches.

enum class TProxyUse { None, System, Manual };

struct TProxy {
  TProxyUse Use = TProxyUse::None;
  /// In system mode an empty server leaves the choice to the environment; its exceptions hold in any case.
  QString Server = {};
  int Port = 0;
  QString User = {};  ///< sent with the first request; empty together with the password: nothing is sent
  QString Password = {};
};

/// Milliseconds. Time that the progress handler spends (it may show a dialog) does not count.
struct TNetTimes {
  int Connect = 15000;
  int Silence = 30000;  ///< without a single byte in either direction, or a thousand of an answer that began
  int Total = 0;        ///< with all redirects; 0: as long as it makes progress
};

struct TNetProgress {
  qint64 Sent = 0;
  qint64 SendTotal = 0;  ///< 0 while it is unknown
  qint64 Received = 0;
};

/// Called at least every tenth of a second, in the caller's thread, also while nothing arrives. It may handle
/// events, start calls of its own, and throw: the call then ends and raises the same exception. False
/// cancels.
using TNetProgressHandler = std::function<bool(const TNetProgress&)>;

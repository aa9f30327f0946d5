#pragma once

#include "platform/net/NetError.h"
#include "platform/net/Transfer.h"

#include <QByteArray>
#include <QString>

#include <map>
#include <vector>

class QIODevice;

enum class THttpMethod { Get, Post, Put, Delete, Patch };

struct TIgnoreCase {
  bool operator()(const QString& left, const QString& right) const;
};
/// Names compare without regard to case. Values of a header that an answer repeats are joined with ", ".
using THttpHeaders = std::map<QString, QString, TIgnoreCase>;

/// One part of a multipart form: a file, read from disk while it is sent, or else a text.
struct THttpPart {
  QString Name;
  QString File;
  QString ContentType;
  QByteArray Content;
};

struct THttpRequest {
  THttpMethod Method = THttpMethod::Get;
  QString Address;  ///< without a scheme: https. Plain http only where the address says so
  THttpHeaders Headers;
  QByteArray Body;               ///< its type stands in the headers; none is made up
  std::vector<THttpPart> Parts;  ///< sent as multipart/form-data, in place of the body
  /// Basic authentication, sent with the first request. Neither these nor own headers follow a redirect to
  /// another server.
  QString User;
  QString Password;
  TProxy Proxy;
  TNetTimes Times;
  TNetProgressHandler OnProgress;
  QIODevice* Target = nullptr;  ///< receives the content of a 2xx answer in place of `THttpAnswer::Content`
};

struct THttpAnswer {
  int Status = 0;
  THttpHeaders Headers;
  QByteArray Content;

  bool IsSuccess() const { return Status >= 200 && Status < 300; }
  QString Header(const QString& name) const;  ///< "" without it
  QString Text() const;                       ///< decoded by the character set that the answer declares
};

/// Blocks until the answer is complete; every HTTP status is an answer. Raises ENetError, also for content
/// without end, which would fill the memory.
/// TLS 1.2 or later; certificate and host name are always verified. Connections are kept for the thread's
/// next call; a body is never sent a second time by itself, so an order cannot arrive twice.
THttpAnswer SendHttp(const THttpRequest& request);
/// Leaves in `answer` what had arrived before a failure.
void SendHttp(const THttpRequest& request, THttpAnswer& answer);

/// Fetches for callers to whom only 2xx is an answer: any other status raises ENetError (Protocol).
THttpAnswer FetchHttp(const THttpRequest& request);

/// Fetches into a file, which is replaced only by a complete 2xx answer.
THttpAnswer DownloadFile(const THttpRequest& request, const QString& file);

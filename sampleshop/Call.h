#pragma once

#include <QByteArray>
#include <QString>

namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

class QUrl;
class TShopPortal;

/// One request and its answer.
class TCall {
 public:
  TCall(const httplib::Request& request, httplib::Response& response)
      : FRequest(request), FResponse(response) {}

  QString Path() const;
  /// What a bracket of the route's pattern has matched, counted from 1.
  QString PathPart(int number) const;
  /// Path and query as they were sent, not decoded.
  QByteArray Target() const;
  /// Of the query or of a posted form; empty when it is missing.
  QString Parameter(const char* name) const;
  bool HasParameter(const char* name) const;
  /// Refuses the call with 400 when it is missing or empty.
  QString RequiredParameter(const char* name) const;
  QString Header(const char* name) const;
  QByteArray Body() const;
  /// Whether it carries the basic authorisation of an entry of "Connections.xml".
  bool IsAuthorisedFor(const TShopPortal& portal, const QString& entry) const;

  void Answer(const QByteArray& content, const char* contentType, int status = 200);
  /// Sends a browser that has posted a form on to the address.
  void Redirect(const QUrl& address);
  void SetHeader(const char* name, const QString& value);

  const httplib::Request& Request() const { return FRequest; }

 private:
  const httplib::Request& FRequest;
  httplib::Response& FResponse;
};

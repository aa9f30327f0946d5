/*
 * Translates between the strings of cpp-httplib and Qt's types for one request and its response.
 * It keeps only references to both, so a call must not outlive the handler it was made for.
 */
#include "sampleshop/Call.h"

#include "sampleshop/Routes.h"
#include "sampleshop/ShopPortal.h"

#include <httplib.h>

#include <QUrl>

QString TCall::Path() const { return QString::fromStdString(FRequest.path); }

// Number 0 would be the whole match, and one beyond the last bracket gives an empty string.
QString TCall::PathPart(int number) const { return QString::fromStdString(FRequest.matches.str(number)); }

QByteArray TCall::Target() const { return QByteArray::fromStdString(FRequest.target); }

QString TCall::Parameter(const char* name) const {
  return QString::fromStdString(FRequest.get_param_value(name));
}

bool TCall::HasParameter(const char* name) const { return FRequest.has_param(name); }

QString TCall::RequiredParameter(const char* name) const {
  const QString value = Parameter(name);
  if (value.isEmpty()) throw TRefusal{400, QString("The parameter %1 is missing").arg(name)};
  return value;
}

QString TCall::Header(const char* name) const {
  return QString::fromStdString(FRequest.get_header_value(name));
}

QByteArray TCall::Body() const { return QByteArray::fromStdString(FRequest.body); }

// Compares the whole header with the one expected. An entry without a user name admits nobody;
// otherwise "Basic Og==", the encoding of a lone colon, would match empty credentials.
bool TCall::IsAuthorisedFor(const TShopPortal& portal, const QString& entry) const {
  const QString user = portal.ApiItem(entry, "username");
  return !user.isEmpty() &&
         Header("Authorization") ==
             "Basic " + (user + ':' + portal.ApiItem(entry, "password")).toUtf8().toBase64();
}

void TCall::Answer(const QByteArray& content, const char* contentType, int status) {
  FResponse.status = status;
  FResponse.set_content(content.constData(), content.size(), contentType);
}

// Status 303 makes the browser fetch the address with GET instead of posting the form again.
void TCall::Redirect(const QUrl& address) { FResponse.set_redirect(address.toEncoded().toStdString(), 303); }

void TCall::SetHeader(const char* name, const QString& value) {
  FResponse.set_header(name, value.toStdString());
}

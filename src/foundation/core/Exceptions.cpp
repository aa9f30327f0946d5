/*
 * Builds the texts with which exceptions appear in the log, and the messages that some of them
 * word themselves. Each GetMessageForCreateLog takes the text of its parent class and appends its
 * own fields, so the general part comes first and the most specific last.
 */
#include "foundation/core/Exceptions.h"

#include "platform/text/Format.h"

#include <QObject>
#include <QUrl>

namespace {

QString NotInList(const QString& missing, const QString& host) {
  return Format("Component with name %s not found in components-list of %s", {missing, host});
}

// A null host still yields a text, so the exception can be raised where the host itself is what is
// missing.
QString HostNameOf(const QObject* host) { return host ? host->objectName() : "not assigned"; }

}  // namespace

QString ESourceException::GetMessageForCreateLog() const {
  return ESystemException::GetMessageForCreateLog() + Format("Source: %s", {FSource});
}

QString EWindowsFileException::GetMessageForCreateLog() const {
  // The parent's text ends with the source, hence the leading space: "Source: a.txt Errorcode: 5".
  // Widening to qint64 keeps a code such as 4294967295 positive.
  return EFileException::GetMessageForCreateLog() + Format(" Errorcode: %d", {qint64{FErrorCode}});
}

EComponentNotFoundException::EComponentNotFoundException(const QString& missingComponent,
                                                         const QObject* hostComponent)
    : EComponentNotFoundException(missingComponent, THostName(HostNameOf(hostComponent))) {}

// The host's name serves as the source too, so the log text shows it after "Source:" and again in
// the closing sentence.
EComponentNotFoundException::EComponentNotFoundException(const QString& missingComponent,
                                                         const THostName& hostComponent)
    : ESourceException(NotInList(missingComponent, hostComponent.Text), TSource(hostComponent.Text)),
      FMissingComponent(missingComponent),
      FHostComponent(hostComponent.Text) {}

QString EComponentNotFoundException::GetMessageForCreateLog() const {
  return ESourceException::GetMessageForCreateLog() + NotInList(FMissingComponent, FHostComponent);
}

// Scheme, host and path stay: an address ending in /a/b?key=1#top is kept as ending in /a/b. The
// message goes to the parent as given, so the caller must leave the full address out of it.
ENetworkTransferException::ENetworkTransferException(const QString& message, const TUrl& url)
    : ENetworkException(message),
      FUrl(QUrl(url.Text).toString(QUrl::RemoveUserInfo | QUrl::RemoveQuery | QUrl::RemoveFragment)) {}

QString ENetworkTransferException::GetMessageForCreateLog() const {
  return ENetworkException::GetMessageForCreateLog() + Format("URL: %s", {FUrl});
}

QString EInvalidParentException::GetMessageForCreateLog() const {
  return ESystemException::GetMessageForCreateLog() +
         Format("Expected parent-type %s but was %s", {FExpectedParentType, FActualParentType});
}

QString EConversionError::FormatMessage(const QString& value, const TTypeText& type) {
  return Format("Value \"%s\" could not converted into value of type %s",
                {value, type.Text.isEmpty() ? QString("unknown") : type.Text});
}

EConversionError EConversionError::CreateTypeConversion(const QString& value, const TTypeText& type) {
  return EConversionError(FormatMessage(value, type));
}

QString EXmlAttributeException::GetMessageForCreateLog() const {
  return EXmlException::GetMessageForCreateLog() +
         Format("NODE_NAME: %s ATTRIBUTE_NAME: %s", {FNodeName, FAttrName});
}

QString EXmlNodeException::GetMessageForCreateLog() const {
  return EXmlException::GetMessageForCreateLog() + Format("NODE_NAME: %s", {FNodeName});
}

QString EInvalidParamException::GetMessageForCreateLog() const {
  return ESystemException::GetMessageForCreateLog() + Format("PARAM_NAME: %s", {FParamName});
}

// For "Width" the message reads "Parameter Width is not assigned", and the log text adds
// "PARAM_NAME: Width".
EParamNotAssignedException::EParamNotAssignedException(const QString& paramName)
    : EInvalidParamException(Format("Parameter %s is not assigned", {paramName}), TParamName(paramName)) {}

QString EKeyException::GetMessageForCreateLog() const {
  return ESystemException::GetMessageForCreateLog() + Format("KEY_NAME: %s", {FKeyName});
}

QString EUserException::GetMessageForCreateLog() const {
  return EBaseException::GetMessageForCreateLog() + Format("Errorcode: %d", {qint64{FUsercode}});
}

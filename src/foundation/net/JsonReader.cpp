#include "foundation/net/JsonReader.h"

#include "platform/text/Format.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

QJsonValue TBaseJsonReader::Parse(const QString& text) const {
  const QJsonDocument document = QJsonDocument::fromJson(text.toUtf8());
  if (document.isArray()) return document.array();
  if (document.isObject()) return document.object();
  GetLogger()->Debug(QualifiedName("Parse", this),
                     Format("The following text could not be converted to TJSONObject: \"%s\"", {text}));
  Raise(EConvertException("String could not be converted to TJSONObject", TSource("")));
}

void TBaseJsonReader::RaiseWrapped(const std::exception& error, const QString& source) const {
  LogExceptAction("Read", error, eaWrapped);
  Raise(EReadException(Format("Error (%s) with message \"%s\" while reading from %s",
                              {ExceptionClassName(error), ExceptionMessage(error), source}),
                       TSource("")),
        TRaisedIn(QualifiedName("Read", this)));
}

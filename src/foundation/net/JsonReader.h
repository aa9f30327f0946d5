#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"

#include <QJsonValue>

/// What all readers of JSON have in common.
class TBaseJsonReader : public TLoggedInterfacedObject {
 protected:
  /// Raises EConvertException.
  QJsonValue Parse(const QString& text) const;
  /// For a caught exception: raises the EReadException that keeps it inside.
  [[noreturn]] void RaiseWrapped(const std::exception& error, const QString& source) const;
};

/// Turns the JSON text of a service into a value of the program; descendants read the parsed text.
template <class T>
class TJsonReader : public TBaseJsonReader {
 public:
  /// Raises EReadException, whatever went wrong.
  T Read(const QString& text) {
    QString source = "String";
    try {
      const QJsonValue content = Parse(text);
      source = "json";
      return ReadInternal(content);
    } catch (const EReadException& error) {
      LogExceptAction("Read", error, eaReRaised);
      throw;
    } catch (const std::exception& error) {
      RaiseWrapped(error, source);
    }
  }

 protected:
  virtual T ReadInternal(const QJsonValue& content) = 0;
};

#pragma once

#include <QByteArray>
#include <QString>

/// Sets a variable of the environment for the time of a test.
class TEnvironment {
 public:
  TEnvironment(const char* name, const QString& value) : FName(name), FOld(qgetenv(name)) {
    qputenv(name, value.toLocal8Bit());
  }
  ~TEnvironment() { FOld.isEmpty() ? qunsetenv(FName) : qputenv(FName, FOld); }
  TEnvironment(const TEnvironment&) = delete;
  TEnvironment& operator=(const TEnvironment&) = delete;

 private:
  const char* FName;
  QByteArray FOld;
};

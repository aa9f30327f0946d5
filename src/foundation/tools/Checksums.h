#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"

class QIODevice;

EXCEPTION_CLASS(EChecksumCalculatorException, ESourceException);

/// MD5 as 32 lower-case hexadecimal digits: services compare it with files that they sent or received.
class IMD5Calculator : public IBaseInterface {
 public:
  virtual QString CalculateFromFile(const QString& Filename) = 0;
  /// From the current position to the end.
  virtual QString CalculateFromStream(QIODevice* Stream) = 0;
  virtual QString CalculateFromString(const QString& Input) = 0;  ///< of its UTF-8 bytes
};

/// The CRC-32 of ZIP and PNG.
class IChecksumCalculator : public IBaseInterface {
 public:
  virtual quint32 CalculateFromFile(const QString& Filename) = 0;
  /// False for a file that is empty or cannot be read.
  virtual bool TryCalculateFromFile(const QString& Filename, quint32& Value) = 0;
};

class TMD5Calculator : public TLoggedInterfacedObject, public IMD5Calculator {
  LOGGED_CLASS(TMD5Calculator)
 public:
  QString CalculateFromFile(const QString& Filename) override;
  QString CalculateFromStream(QIODevice* Stream) override;
  QString CalculateFromString(const QString& Input) override;
};

class TCRC32ChecksumCalculator : public TLoggedInterfacedObject, public IChecksumCalculator {
  LOGGED_CLASS(TCRC32ChecksumCalculator)
 public:
  quint32 CalculateFromFile(const QString& Filename) override;
  bool TryCalculateFromFile(const QString& Filename, quint32& Value) override;
};

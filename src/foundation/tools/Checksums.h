#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"

class QIODevice;

EXCEPTION_CLASS(EChecksumCalculatorException, ESourceException);

/// MD5 as 32 lower-case hexadecimal digits: services compare it with files that they sent or received.
class TMD5Calculator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TMD5Calculator)
 public:
  QString CalculateFromFile(const QString& Filename);
  /// From the current position to the end.
  QString CalculateFromStream(QIODevice* Stream);
  QString CalculateFromString(const QString& Input);  ///< of its UTF-8 bytes
};

/// The CRC-32 of ZIP and PNG.
class TCRC32ChecksumCalculator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TCRC32ChecksumCalculator)
 public:
  quint32 CalculateFromFile(const QString& Filename);
  /// False for a file that is empty or cannot be read.
  bool TryCalculateFromFile(const QString& Filename, quint32& Value);
};

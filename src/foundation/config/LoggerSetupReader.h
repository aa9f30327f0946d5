#pragma once

#include "foundation/core/FileLogger.h"
#include "foundation/xml/DomXmlReader.h"

/// Reads how this program logs from "logger.xml". It never raises: whatever is wrong with the file, or with
/// the level in it, gives the built-in setup.
class TLoggerSetupReader : public TDomXmlReader<TLoggerSetup> {
  LOGGED_CLASS(TLoggerSetupReader)
 public:
  /// The program folder; the file lies in its "Resources".
  explicit TLoggerSetupReader(const QString& baseDir) : TDomXmlReader(baseDir + "Resources/logger.xml") {}

  TLoggerSetup Read() override;

 protected:
  TLoggerSetup Load(TXmlNode root) override;
};

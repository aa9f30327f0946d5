#include "foundation/config/LoggerSetupReader.h"

#include "platform/files/Paths.h"

TLoggerSetup TLoggerSetupReader::Read() {
  if (!FileExists(FFilename)) return {};
  try {
    return LoadFile();
  } catch (const std::exception& error) {
    LogExceptAction("Read", error, eaRemoved, {}, llInfo);
    return {};
  }
}

TLoggerSetup TLoggerSetupReader::Load(TXmlNode root) {
  const TDomXmlWrapper wrapper;
  TLoggerSetup setup;
  const TXmlNode node = wrapper.NodeByAttributeValue(root, "logging", "id", "CLIENT");
  if (!node) return setup;
  setup.ApplicationId = wrapper.ReadAttributeString(node, "appid", setup.ApplicationId);
  setup.LogDirectory = wrapper.ReadAttributeString(node, "dir", setup.LogDirectory);
  setup.BaseFilename = wrapper.ReadAttributeString(node, "basefilename", setup.BaseFilename);
  setup.LogLevel = TLogLevelHelper::Parse(wrapper.ReadAttributeString(node, "level"));
  const int files = wrapper.ReadAttributeInteger(node, "numberoflogfiles", setup.NumberOfLogFiles);
  setup.NumberOfLogFiles = static_cast<quint8>(std::clamp(files, 1, 255));
  return setup;
}

/*
 * Reads and writes a frame's list options as attributes of one element in the shared document
 * Variables::xmlDefaults. GetRootNode raises when that document or its root is missing, and both
 * callers turn this into a log entry. Read then answers with its defaults, while WriteOptions
 * gives up.
 */
#include "operations/photolist/ListViewOptions.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "shell/state/Variables.h"

TXmlNode TListViewOptionsBroker::GetRootNode() const {
  const TXmlNode root = Variables::xmlDefaults ? Variables::xmlDefaults->Root() : TXmlNode();
  if (!root) Raise(EInitializationFailed("Global variable xmlDefaults not set"));
  return root;
}

TListViewOptions TListViewOptionsBroker::Read(const TListViewOptions& defaults) const try {
  const TXmlNode node = GetRootNode().Find(FNodeName);
  const auto number = [&](const char* name, int missing) {
    // Each attribute falls back on its own, also when its text is no number.
    return TextToInt32(node.AttributeOr(name)).value_or(missing);
  };
  return {number("controlwidth", defaults.ControlWidth),
          number("columncount", defaults.ColumnCount),
          {static_cast<TSortBy>(number("sortcolumnindex", defaults.Order.Column)),
           number("sortdirection", defaults.Order.IsDescending) != 0}};
} catch (const EInitializationFailed& error) {
  LogExceptAction("Read", error, eaRemoved, FNodeName, llWarn);
  return defaults;
}

void TListViewOptionsBroker::WriteOptions(const TListViewOptions& options) const noexcept {
  try {
    // The element is made on the first write. The attributes change in the loaded document before
    // it is saved, so they stay there for the next Read even if saving fails.
    TXmlNode node = GetRootNode().FindOrAppend(FNodeName);
    node.SetAttribute("controlwidth", QString::number(options.ControlWidth));
    node.SetAttribute("sortcolumnindex", QString::number(options.Order.Column));
    node.SetAttribute("sortdirection", options.Order.IsDescending ? "1" : "0");
    node.SetAttribute("columncount", QString::number(options.ColumnCount));
    Variables::xmlDefaults->SaveToFile(ResourcesFolder() + "Defaults.xml");
  } catch (const std::exception& error) {
    LogExceptAction("WriteOptions", error, eaRemoved, FNodeName, llWarn);
  }
}

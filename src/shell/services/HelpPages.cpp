/*
 * Puts a help address together from the encrypted host in "Connections.xml" and opens it through
 * the UI services.
 */
#include "shell/services/HelpPages.h"

#include "foundation/config/CryptingTools.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/xml/Xml.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/MainApp.h"

void GetHelpTopic(const QString& topic) {
  const auto connections = TXmlDocument::FromFile(ResourcesFolder() + "Connections.xml");
  const auto host = connections->Root().Child("help").Attribute("host");
  if (!host) return;
  SendModuleEvent("startscreen.showHelp");
  // "CRE001" becomes "index.html?cre001.htm". No separator is added, so the host must end with its
  // own slash.
  MainApp.GetUIServices()->ShellExecute(
      TCryptingTools().GetDecrypt(*host) + Format("index.html?%s.htm", {topic.toLower()}), svOpen);
}

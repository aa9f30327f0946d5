/*
 * Looks up a page's address in the connections configuration at each call, hands it to the shell
 * and returns the shell's answer unchanged.
 */
#include "shell/state/ExternalServices.h"

#include "foundation/config/ConnectionsXmlHelper.h"

quint32 TExternalServices::ShowTerms() { return FOsTools->ShellOpen(TConnectionsXmlHelper().GetTermsUrl()); }

quint32 TExternalServices::ShowPrivacyStatement() {
  return FOsTools->ShellOpen(TConnectionsXmlHelper().GetPrivacyStatementUrl());
}

quint32 TExternalServices::ShowDeliveryTimes() {
  return FOsTools->ShellOpen(TConnectionsXmlHelper().GetDeliveryTimesUrl());
}

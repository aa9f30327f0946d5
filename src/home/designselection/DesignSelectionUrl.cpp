/*
 * Builds the address that opens the page for choosing a design, and reads the customer's choice
 * out of an address the page navigates to. Recognising a choice and parsing it are separate steps:
 * the first only looks for a piece of text in the address, the second takes any address and gives
 * an empty map where there is no query.
 */
#include "home/designselection/DesignSelectionUrl.h"

#include "foundation/core/ILogger.h"
#include "foundation/tools/StringServices.h"
#include "platform/net/Address.h"
#include "platform/text/Format.h"

namespace {

void ParseAndAddDesignSelectionParam(TDesignSelectionParams& params, const QString& part) {
  const QString method = "TDesignSelection.ParseAndAddDesignSelectionParam";
  ILogger& log = *TDefaultLogger::GetInstance();
  const QStringList pieces = part.split('=');
  if (pieces.size() < 2)
    return log.Warn(
        method, Format("The query-param \"%s\" could be converted to key-value-pair and is ignored", {part}));
  const TDesignSelectionUrlParamKey key = TDesignSelectionUrlParamKeyHelper::Parse(pieces[0]);
  if (key == dskUnknown)
    return log.Debug(method, Format("Param with unknown key \"%s\" is ignored", {pieces[0]}));
  // emplace leaves an existing entry alone, so where a known key comes first with 1 and then with
  // 2, the 1 stays.
  if (!params.emplace(key, pieces[1]).second)
    log.Warn(method, Format("Query-param %d is duplicated. Duplicate is ignored", {qint64{key}}));
}

}  // namespace

QString GetPreparedDesignSelectionUrl(QString pattern, const QString& foreign) {
  const QString url = pattern.replace("{PRODUCTFOREIGN}", EncodeForAddress(foreign));
  // A pattern that already carries a query is continued with '&', as a second '?' would not start
  // a new parameter.
  return url + (url.contains('?') ? '&' : '?') + TStringTools().GenerateGuid(false);
}

bool IsDesignSelected(const QUrl& url) { return url.toString().contains("/design-chosen"); }

TDesignSelectionParams ParseDesignSelectionUrl(const QUrl& url) {
  TDesignSelectionParams params;
  if (url.hasQuery())
    for (const QString& part : url.query().split('&')) ParseAndAddDesignSelectionParam(params, part);
  return params;
}

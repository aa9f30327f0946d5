#include "foundation/net/RestCall.h"

#include "platform/text/Format.h"

QString RestContentTypeToStr(TRestContentType type) {
  static const char* const types[] = {"", "application/json", "multipart/form-data", "application/xml"};
  return types[type];
}

TRestCallResponse::TRestCallResponse(const THttpAnswer& answer)
    : FStatusCode(answer.Status), FContent(answer.Text()), FRawBytes(answer.Content) {
  if (answer.Status >= 400)
    FErrorMessage = Format("The service answered with status %d", {qint64{answer.Status}});
  for (const auto& [name, value] : answer.Headers) FHeaders.emplace(name.toLower(), value);
}

/*
 * Checks who asks, parses XML bodies and wraps results and refusals in one form of XML answer. The
 * checks and the parser report a failure by throwing a TRefusal, which Refuse turns into the same
 * envelope that Succeed uses.
 */
#include "sampleshop/Envelope.h"

namespace {

void AnswerInEnvelope(TCall& call, int status, const QString& code, const QString& message,
                      TXmlNode content) {
  const auto document = TXmlDocument::Create("response");
  // Only 200 counts as success; any other status, even another of the 2xx, would be wrapped as an
  // error.
  TXmlNode result = document->Root().Append(status == 200 ? "success" : "error");
  result.Append("code").SetText(code);
  result.Append("httpStatusCode").SetText(QString::number(status));
  result.Append("message").SetText(message);
  result.Append("requestedResource").SetText(call.Path());
  if (content) result.Append("data").AppendCopy(content);
  call.Answer(document->ToBytes(), "text/xml; charset=UTF-8", status);
}

}  // namespace

// The credentials come first, so a caller without them gets 401 and learns nothing about the key.
void Envelope::CheckAccess(const TCall& call, const TShopPortal& portal, const QString& entry) {
  if (!call.IsAuthorisedFor(portal, entry)) throw TRefusal{401, "Wrong credentials", "AccessDenied"};
  if (call.Parameter("apiKey") != portal.ApiItem(entry, "apikey"))
    throw TRefusal{403, "Wrong key", "InvalidAccessKeyId"};
}

void Envelope::CheckPortalId(const QString& id, const TShopPortal& portal) {
  if (id != portal.Id()) throw TRefusal{400, "Unknown portal", "InvalidPortalId"};
}

std::shared_ptr<TXmlDocument> Envelope::ReadBody(const TCall& call, const QString& root,
                                                 const QString& code) {
  // XML with another root leaves the block without an exception and meets the last refusal; both
  // carry the caller's code.
  try {
    auto document = TXmlDocument::FromBytes(call.Body());
    if (document->Root().HasName(root)) return document;
  } catch (const EXmlSyntaxError&) {
    throw TRefusal{400, "The body is no XML", code};
  }
  throw TRefusal{400, "The root is not " + root, code};
}

void Envelope::Succeed(TCall& call, const QString& code, TXmlNode content) {
  AnswerInEnvelope(call, 200, code, {}, content);
}

void Envelope::Refuse(TCall& call, const TRefusal& refusal) {
  // Without a code of its own, a 404 becomes "InvalidParameter" and a 503 "InternalError".
  const QString usualCode = refusal.Status >= 500 ? "InternalError" : "InvalidParameter";
  AnswerInEnvelope(call, refusal.Status, refusal.Code.isEmpty() ? usualCode : refusal.Code, refusal.Message,
                   {});
}

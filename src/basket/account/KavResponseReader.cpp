#include "basket/account/KavResponseReader.h"

#include "basket/account/ExceptionKinds.h"
#include "platform/text/Format.h"

namespace {

TSource ResponseFor(const QString& call) { return TSource(Format("response for %s", {call})); }

TKavResponse ReadDefaultNodes(TXmlNode node) {
  const TDomXmlWrapper wrapper;
  TKavResponse response;
  response.Code = wrapper.ReadChildString(node, "code");
  response.StatusCode = wrapper.ReadChildInteger(node, "httpStatusCode");
  response.Msg = wrapper.ReadChildString(node, "message", "");
  response.RequestedResource = wrapper.ReadChildString(node, "requestedResource");
  return response;
}

}  // namespace

QString TPathBuilder::BuildPath(const QString& call, const QString& nodePath) {
  return call + '@' + nodePath;
}

QString TPathBuilder::BuildPath(const QString& call, TXmlNode node) {
  return BuildPath(call, TBaseNodeReader::GetXmlPath(node));
}

std::pair<QString, QString> TPathBuilder::DecodePath(const QString& fullPath) {
  if (!fullPath.contains('@')) return {};
  return {fullPath.section('@', 0, 0), fullPath.section('@', 1)};
}

std::shared_ptr<IValue> TKavBaseResponseNodeReader::Read(TXmlNode node) {
  try {
    TDomXmlValidator().CheckNodeAssigned(node, QualifiedName("Read", this));
    return ReadData(node);
  } catch (const std::exception& error) {
    HandleException(error, node, "Read");
  }
}

TXmlNode TKavBaseResponseNodeReader::RequiredChild(TXmlNode node, const QString& name) const {
  const TXmlNode child = node.Child(name);
  TDomXmlValidator().CheckNodeAssigned(child, QualifiedName("Read", this));
  return child;
}

std::shared_ptr<IDomXmlNodeReader> TResponseNodeReaderFactory::GetReader(const QString& xmlPath) const {
  const auto found = FReaders.find(xmlPath);
  if (found == FReaders.end()) Raise(EKeyNotFoundException("key not found in dictionary", TKeyName(xmlPath)));
  return found->second();
}

std::shared_ptr<IDomXmlNodeReader> TResponseNodeReaderFactory::GetReader(TXmlNode) const {
  Raise(ENotImplementedException("Its not possible to get reader by node"));
}

TKavResponseReader::TKavResponseReader(std::shared_ptr<const IDomXmlNodeReaderFactory> factory)
    : FFactory(std::move(factory)) {
  if (!FFactory) Raise(EParamNotAssignedException("Factory"));
}

TKavResponse TKavResponseReader::Parse(const QString& call, const QString& content) const {
  const auto document = Load(call, content);
  try {
    return ReadResponse(call, document->Root());
  } catch (const std::exception& error) {
    HandleException(error, call);
  }
}

TKavResponse TKavResponseReader::Parse(const QString& call, const TRestCallResponse& answer) const try {
  return Parse(call, answer.GetContent());
} catch (const EUnexpectedResponseContent&) {
  if (!IsServiceAway(answer.GetStatusCode())) throw;
  Raise(ENetworkTransferException("The service is away", TUrl(call)));
}

std::shared_ptr<TXmlDocument> TKavResponseReader::Load(const QString& call, const QString& content) const {
  try {
    // It is decoded already, so the encoding that its declaration names is no longer its own.
    const qsizetype start = content.startsWith("<?xml") ? content.indexOf("?>") + 2 : 0;
    auto document = TXmlDocument::FromBytes(content.sliced(start).toUtf8());
    TDomXmlValidator().CheckNodeName(document->Root(), "response", QualifiedName("Parse", this));
    return document;
  } catch (const std::exception& error) {
    LogExceptAction("Parse", error, eaWrapped,
                    Format("Content could not be parsed. Exception of class %s with message \"%s\" occured",
                           {ExceptionClassName(error), ExceptionMessage(error)}));
    Raise(EUnexpectedResponseContent("Unexpected content", TSource(Format("response for %s, %d characters",
                                                                          {call, qint64{content.size()}}))));
  }
}

TKavResponse TKavResponseReader::ReadResponse(const QString& call, TXmlNode root) const {
  if (const TXmlNode success = root.Child("success")) {
    TKavResponse response = ReadDefaultNodes(success);
    response.Data = ReadData(call, success.Child("data"));
    return response;
  }
  if (const TXmlNode error = root.Child("error")) {
    TKavResponse refusal = ReadDefaultNodes(error);
    // Some services send all they have to say with HTTP's 200, and repeat that here.
    if (refusal.IsHttpOk()) refusal.StatusCode = 0;
    return refusal;
  }
  Raise(EInvalidContent(Format("Either node %s or node %s found in response", {"success", "error"}),
                        ResponseFor(call)));
}

std::shared_ptr<IValue> TKavResponseReader::ReadData(const QString& call, TXmlNode data) const {
  if (!data.FirstChild() && data.Text().trimmed().isEmpty()) return nullptr;
  const QString path = TPathBuilder::BuildPath(call, data);
  std::shared_ptr<IDomXmlNodeReader> reader;
  try {
    reader = FFactory->GetReader(path);
  } catch (const EKeyNotFoundException& error) {
    LogExceptAction("ReadData", error, eaWrapped, "Configuration error");
    Raise(EInvalidConfiguration(Format("No reader registered for path %s", {path}), ResponseFor(call)));
  }
  return reader->Read(data);
}

void TKavResponseReader::HandleException(const std::exception& error, const QString& call) const {
  if (IsOneOf<EInvalidContent, EInvalidConfiguration, EUnexpectedResponseContent>(error)) {
    LogExceptAction("Parse", error, eaReRaised);
    throw;
  }
  LogExceptAction("Parse", error, eaWrapped);
  Raise(EInvalidContent(IsOneOf<EReadException, EXmlException>(error)
                            ? Format("Response could not be parsed due to following parse error: \"%s\"",
                                     {ExceptionMessage(error)})
                            : Format("Unexpected Error of class %s parsing response with message \"%s\"",
                                     {ExceptionClassName(error), ExceptionMessage(error)}),
                        ResponseFor(call)));
}

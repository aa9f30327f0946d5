#include "foundation/net/RestRequestAdapter.h"

#include "platform/net/Address.h"
#include "platform/text/Format.h"

namespace {
QString ValueOf(const TRestRequestParameter& parameter) {
  return parameter.Options & rpoDoNotEncode ? parameter.Value : EncodeForAddress(parameter.Value);
}

void AddToQuery(QString& address, const QString& text) {
  address += (address.contains('?') ? '&' : '?') + text;
}

/// Services name their resources with and without a slash in front.
QString Join(QString base, QString resource) {
  while (base.endsWith('/')) base.chop(1);
  while (resource.startsWith('/')) resource.remove(0, 1);
  return resource.isEmpty() ? base : base + '/' + resource;
}

/// A file that is announced as a form lies in one.
QString FileTypeOf(TRestContentType type) {
  return type == rctFile ? "application/octet-stream" : RestContentTypeToStr(type);
}

THttpMethod HttpMethodOf(TRestCallMethod method) {
  static constexpr THttpMethod methods[] = {THttpMethod::Post, THttpMethod::Put, THttpMethod::Get,
                                            THttpMethod::Delete, THttpMethod::Patch};
  return methods[method];
}
}  // namespace

void TRestRequestAdapter::Clear() {
  FParameters.clear();
  FBody.clear();
  FFiles.clear();
}

QString TRestRequestAdapter::GetResource() const {
  QString resource = FResource;
  for (const TRestRequestParameter& parameter : FParameters)
    if (parameter.Kind == rpkUrlSegment)
      AddToQuery(resource, Format("%s={%s}", {parameter.Name, parameter.Name}));
  return resource;
}

THttpRequest TRestRequestAdapter::CreateRequest() const {
  THttpRequest request;
  request.Method = HttpMethodOf(FMethod);
  request.Address = Join(FBaseUrl, GetResource());
  request.Times.Connect = request.Times.Silence = FTimeout;
  for (const TRestRequestBodyElement& element : FBody) {
    request.Body += element.Content.toUtf8();
    if (element.ContentType != rctNone)
      request.Headers["Content-Type"] = RestContentTypeToStr(element.ContentType);
  }
  for (const TRestRequestParameter& parameter : FParameters) Apply(parameter, request);
  for (const TRestRequestFileElement& file : FFiles)
    request.Parts.push_back({"file", file.Filename, FileTypeOf(file.ContentType), {}});
  return request;
}

void TRestRequestAdapter::Apply(const TRestRequestParameter& parameter, THttpRequest& request) const {
  switch (parameter.Kind) {
    case rpkUrlSegment:
      request.Address.replace('{' + parameter.Name + '}', ValueOf(parameter));
      break;
    case rpkHttpHeader:
      request.Headers[parameter.Name] = parameter.Value;
      break;
    case rpkCookie: {
      QString& cookies = request.Headers["Cookie"];
      cookies += (cookies.isEmpty() ? "" : "; ") + parameter.Name + '=' + ValueOf(parameter);
      break;
    }
    case rpkRequestBody:
      request.Body += parameter.Value.toUtf8();
      break;
    case rpkFile:
      request.Parts.push_back({parameter.Name, parameter.Value, "application/octet-stream", {}});
      break;
    case rpkGetOrPost:
      if (FMethod != rcmGET && FMethod != rcmDELETE) {
        request.Headers["Content-Type"] = "application/x-www-form-urlencoded";
        request.Body += (request.Body.isEmpty() ? "" : "&") + EncodeForm({{parameter.Name, parameter.Value}});
        break;
      }
      [[fallthrough]];
    case rpkQuery:
      AddToQuery(request.Address, parameter.Name + '=' + ValueOf(parameter));
      break;
  }
}

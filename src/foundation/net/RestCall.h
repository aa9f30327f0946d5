#pragma once

#include "platform/net/Http.h"

#include <QFlags>
#include <QString>

#include <map>
#include <vector>

/// What a caller asks of a REST service and what it gets back. The connection is in RestConnection.h.

enum TRestCallMethod { rcmPOST, rcmPUT, rcmGET, rcmDELETE, rcmPATCH };

enum TRestContentType { rctNone, rctJson, rctFile, rctXml };
QString RestContentTypeToStr(TRestContentType type);  ///< its MIME type; "" for rctNone

enum TRestRequestParamKind {
  rpkCookie,
  rpkGetOrPost,   ///< in the query, or as a form field where the method sends a body
  rpkUrlSegment,  ///< fills "{name}" in the address, and in any case arrives in the query
  rpkHttpHeader,
  rpkRequestBody,
  rpkFile,  ///< the value is the name of a file
  rpkQuery
};

enum TRestRequestParamOption { rpoDoNotEncode = 1 };
Q_DECLARE_FLAGS(TRestRequestParamOptions, TRestRequestParamOption)
Q_DECLARE_OPERATORS_FOR_FLAGS(TRestRequestParamOptions)

struct TRestRequestParameter {
  QString Name, Value;
  TRestRequestParamKind Kind = rpkUrlSegment;
  TRestRequestParamOptions Options = {};
};

struct TRestRequestBodyElement {
  QString Content;
  TRestContentType ContentType = rctNone;
};

struct TRestRequestFileElement {
  QString Filename;
  TRestContentType ContentType = rctNone;
};

/// One call. Lists keep the order in which they were filled.
class TRestCallParams {
 public:
  TRestCallMethod GetMethod() const { return FMethod; }
  const QString& GetResource() const { return FResource; }
  const std::vector<TRestRequestBodyElement>& GetBody() const { return FBody; }
  const std::vector<TRestRequestParameter>& GetParameters() const { return FParameters; }
  const std::vector<TRestRequestFileElement>& GetFiles() const { return FFiles; }

  void SetMethod(TRestCallMethod method) { FMethod = method; }
  void SetResource(const QString& resource) { FResource = resource; }
  void AddToBody(const QString& content, TRestContentType type) { FBody.push_back({content, type}); }
  void AddParameter(const QString& name, const QString& value, TRestRequestParamKind kind,
                    TRestRequestParamOptions options = {}) {
    FParameters.push_back({name, value, kind, options});
  }
  void AddFile(const QString& filename, TRestContentType type) { FFiles.push_back({filename, type}); }

 private:
  TRestCallMethod FMethod = rcmGET;
  QString FResource;
  std::vector<TRestRequestBodyElement> FBody;
  std::vector<TRestRequestParameter> FParameters;
  std::vector<TRestRequestFileElement> FFiles;
};

/// An answer of any status: callers test that themselves.
class TRestCallResponse {
 public:
  TRestCallResponse() = default;
  explicit TRestCallResponse(const THttpAnswer& answer);

  int GetStatusCode() const { return FStatusCode; }
  /// What an error status means; empty for others.
  const QString& GetErrorMessage() const { return FErrorMessage; }
  const QString& GetContent() const { return FContent; }
  const QByteArray& GetRawBytes() const { return FRawBytes; }
  /// By their names in lower case; values of a repeated header are joined with ", ".
  const std::map<QString, QString>& GetHeaders() const { return FHeaders; }

 private:
  int FStatusCode = 0;
  QString FErrorMessage, FContent;
  QByteArray FRawBytes;
  std::map<QString, QString> FHeaders;
};

#pragma once

#include "foundation/net/RestCall.h"

/// Turns what a connection and a call ask for into one HTTP request. The connection uses the same object for
/// every call and clears it in between.
class TRestRequestAdapter {
 public:
  int GetTimeout() const { return FTimeout; }
  /// The resource with what URL-segment parameters have added to it, "order?apiKey={apiKey}".
  QString GetResource() const;
  const std::vector<TRestRequestParameter>& GetParameters() const { return FParameters; }

  /// Milliseconds to connect, and to wait without a sign of life.
  void SetTimeout(int value) { FTimeout = value; }
  void SetBaseUrl(const QString& value) { FBaseUrl = value; }
  void SetResource(const QString& value) { FResource = value; }
  void SetMethod(TRestCallMethod value) { FMethod = value; }
  void AddParameter(const TRestRequestParameter& parameter) { FParameters.push_back(parameter); }
  void AddBodyElement(const TRestRequestBodyElement& element) { FBody.push_back(element); }
  void AddFileElement(const TRestRequestFileElement& element) { FFiles.push_back(element); }
  void Clear();  ///< parameters, body and files

  /// Without proxy and progress handler, which are the connection's.
  THttpRequest CreateRequest() const;

 private:
  void Apply(const TRestRequestParameter& parameter, THttpRequest& request) const;

  int FTimeout = 30000;
  QString FBaseUrl, FResource;
  TRestCallMethod FMethod = rcmGET;
  std::vector<TRestRequestParameter> FParameters;
  std::vector<TRestRequestBodyElement> FBody;
  std::vector<TRestRequestFileElement> FFiles;
};

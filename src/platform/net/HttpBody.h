#pragma once

#include "platform/net/CurlCall.h"
#include "platform/net/CurlMemory.h"
#include "platform/net/Http.h"

#include <memory>
#include <vector>

/// What a request sends: its body, or its parts as a multipart form. Nothing can be rewound, so that libcurl,
/// which repeats a call by itself when a kept connection turns out dead, fails instead of sending it twice.
class THttpBody {
 public:
  THttpBody(TCurlCall& call, const THttpRequest& request);
  ~THttpBody();
  THttpBody(const THttpBody&) = delete;
  THttpBody& operator=(const THttpBody&) = delete;

 private:
  struct TSource;
  static size_t Read(char* buffer, size_t size, size_t count, void* source);
  TSource& AddSource(const QByteArray& content);
  TSource& AddFile(const QString& file);

  TCurlCall& FCall;
  std::vector<std::unique_ptr<TSource>> FSources;
  TCurlForm FForm;
};

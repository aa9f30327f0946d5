#pragma once

#include "platform/net/Transfer.h"

#include <curl/curl.h>

#include <exception>
#include <memory>

/// A libcurl handle with the connections that it keeps, lent from the calling thread's stock for one call. A
/// progress handler may start a second call inside the first: it gets another handle.
class TCurlCall {
 public:
  TCurlCall();
  ~TCurlCall();
  TCurlCall(const TCurlCall&) = delete;
  TCurlCall& operator=(const TCurlCall&) = delete;

  template <typename T>
  void Set(CURLoption option, T value) {
    Require(curl_easy_setopt(Handle(), option, value));
  }
  void Set(CURLoption option, const QString& value) { Set(option, value.toUtf8().constData()); }
  void SetProxy(const TProxy& proxy);
  CURL* Handle() const;

  /// Returns the milliseconds that it took, without those of the progress handler. Raises ENetError, what the
  /// handler threw, or what a callback has put aside.
  qint64 Run(const TNetTimes& times, const TNetProgressHandler& onProgress);
  /// For callbacks of libcurl, which may throw nothing: the call ends and raises this.
  void PutAside(std::exception_ptr error) { FAside = std::move(error); }

  struct TLine;

 private:
  void Require(CURLcode code) const;
  [[noreturn]] void Fail(CURLcode code) const;
  TNetProgress Progress() const;

  std::unique_ptr<TLine> FLine;
  std::exception_ptr FAside;
  bool FHasSucceeded = false;
  char FMessage[CURL_ERROR_SIZE] = "";
};

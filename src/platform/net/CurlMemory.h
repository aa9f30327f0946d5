#pragma once

#include <curl/curl.h>

#include <QString>

#include <memory>
#include <new>

/// Lines for libcurl, which only looks at them: they must outlive the call.
class TCurlList {
 public:
  TCurlList() = default;
  ~TCurlList() { curl_slist_free_all(FFirst); }
  TCurlList(const TCurlList&) = delete;
  TCurlList& operator=(const TCurlList&) = delete;

  void Add(const QString& line) {
    curl_slist* longer = curl_slist_append(FFirst, line.toUtf8().constData());
    if (!longer) throw std::bad_alloc();
    FFirst = longer;
  }
  curl_slist* First() const { return FFirst; }

 private:
  curl_slist* FFirst = nullptr;
};

/// A multipart form; its parts belong to it.
struct TFreeForm {
  void operator()(curl_mime* form) const { curl_mime_free(form); }
};
using TCurlForm = std::unique_ptr<curl_mime, TFreeForm>;

#pragma once

#include "sampleshop/Call.h"

#include <functional>
#include <regex>
#include <vector>

namespace httplib {
class Server;
}

/// Thrown by a service that will not do what it is asked.
struct TRefusal {
  int Status;
  QString Message;
  QString Code = {};  ///< where the service has codes
};

/// Answers a refusal in the manner of a service.
using TRefusalWriter = void (*)(TCall& call, const TRefusal& refusal);
void RefuseInPlainText(TCall& call, const TRefusal& refusal);

/// The one file of a multipart form. It lies on the disk until its handler returns, which may move it away.
struct TUpload {
  QString Field;
  QString Name;  ///< as the sender calls it: not to be trusted
  QString File;
};

/// Which call leads to which handler. A pattern is a regular expression for the whole path. A known path with
/// another method is refused with 405, an exception of a handler with 500.
///
/// The shop shares no request builder, answer reader or price rule with the program, or it would agree with
/// its mistakes. No name from a request becomes a path unchecked, and pages escape what they repeat.
class TRoutes {
 public:
  enum TMethod { Get, Post, Put };
  using THandler = std::function<void(TCall&)>;
  using TUploadHandler = std::function<void(TCall&, const TUpload&)>;

  /// Uploads are received in the folder.
  TRoutes(httplib::Server& server, const QString& folder);

  void Add(TMethod method, const std::string& pattern, THandler handler,
           TRefusalWriter refuse = RefuseInPlainText);
  /// A POST of one file, which is streamed to the disk.
  void AddUpload(const std::string& pattern, TUploadHandler handler,
                 TRefusalWriter refuse = RefuseInPlainText);
  /// Answers the paths that nobody knows.
  void SetUnknown(THandler handler) { FUnknown = std::move(handler); }

 private:
  void AnswerUnrouted(TCall& call) const;

  httplib::Server& FServer;
  const QString FFolder;
  std::vector<std::pair<std::regex, TRefusalWriter>> FKnown;
  THandler FUnknown;
};

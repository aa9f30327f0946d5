#include "sampleshop/Routes.h"

#include <httplib.h>

#include <QFile>
#include <QScopeGuard>
#include <QUuid>

namespace {

void AnswerOrRefuse(TCall& call, const TRoutes::THandler& handler, TRefusalWriter refuse) {
  try {
    handler(call);
  } catch (const TRefusal& refusal) {
    refuse(call, refusal);
  } catch (const std::exception& error) {
    refuse(call, {500, error.what()});
  }
}

/// Reads to the end whatever comes: a sender who is cut off would never see the refusal.
TUpload ReceiveUpload(const httplib::Request& request, const httplib::ContentReader& read,
                      const QString& target) {
  if (!request.is_multipart_form_data()) {
    read([](const char*, size_t) { return true; });
    throw TRefusal{400, "A multipart form is expected"};
  }
  QFile file(target);
  bool isWritten = file.open(QIODevice::WriteOnly), isInFile = false;
  int files = 0;
  TUpload upload;
  const bool isWhole = read(
      [&](const auto& part) {
        isInFile = !part.filename.empty() && ++files == 1;
        if (isInFile)
          upload = {QString::fromStdString(part.name), QString::fromStdString(part.filename), target};
        return true;
      },
      [&](const char* data, size_t length) {
        if (isInFile && isWritten) isWritten = file.write(data, qint64(length)) == qint64(length);
        return true;
      });
  if (!isWritten || !file.flush()) throw TRefusal{500, "The file could not be stored"};
  if (!isWhole || files != 1) throw TRefusal{400, "One whole file is expected"};
  return upload;
}

}  // namespace

void RefuseInPlainText(TCall& call, const TRefusal& refusal) {
  call.Answer(refusal.Message.toUtf8() + '\n', "text/plain; charset=UTF-8", refusal.Status);
}

TRoutes::TRoutes(httplib::Server& server, const QString& folder) : FServer(server), FFolder(folder) {
  // Called for every status from 400 on, also for those that a service has given with its own words.
  FServer.set_error_handler([this](const httplib::Request& request, httplib::Response& response) {
    TCall call(request, response);
    if (response.status == 404 && response.body.empty()) AnswerUnrouted(call);
  });
}

void TRoutes::AnswerUnrouted(TCall& call) const {
  for (const auto& [pattern, refuse] : FKnown)
    if (std::regex_match(call.Request().path, pattern)) return refuse(call, {405, "Wrong method"});
  if (FUnknown) AnswerOrRefuse(call, FUnknown, RefuseInPlainText);
}

void TRoutes::Add(TMethod method, const std::string& pattern, THandler handler, TRefusalWriter refuse) {
  FKnown.emplace_back(pattern, refuse);
  const httplib::Server::Handler serve = [handler = std::move(handler), refuse](
                                             const httplib::Request& request, httplib::Response& response) {
    TCall call(request, response);
    AnswerOrRefuse(call, handler, refuse);
  };
  if (method == Get) FServer.Get(pattern, serve);
  if (method == Post) FServer.Post(pattern, serve);
  if (method == Put) FServer.Put(pattern, serve);
}

void TRoutes::AddUpload(const std::string& pattern, TUploadHandler handler, TRefusalWriter refuse) {
  FKnown.emplace_back(pattern, refuse);
  FServer.Post(pattern, [this, handler = std::move(handler), refuse](const httplib::Request& request,
                                                                     httplib::Response& response,
                                                                     const httplib::ContentReader& read) {
    const QString file = FFolder + QUuid::createUuid().toString(QUuid::Id128) + ".part";
    const auto removed = qScopeGuard([&file] { QFile::remove(file); });
    TCall call(request, response);
    AnswerOrRefuse(
        call, [&](TCall& each) { handler(each, ReceiveUpload(request, read, file)); }, refuse);
  });
}

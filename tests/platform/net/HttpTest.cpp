#include "platform/files/SafeFile.h"
#include "platform/net/Http.h"
#include "support/HttpServer.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QElapsedTimer>
#include <QTemporaryDir>

namespace {
THttpRequest Get(const QString& address) {
  THttpRequest request;
  request.Address = address;
  return request;
}

THttpRequest Post(const QString& address, const QByteArray& body) {
  THttpRequest request = Get(address);
  request.Method = THttpMethod::Post;
  request.Body = body;
  return request;
}

/// How the call fails, as a text; "" when it succeeds.
QString FailureOf(const std::function<void()>& call) {
  try {
    call();
    return "";
  } catch (const ENetError& error) {
    static const char* const names[] = {"no connection", "protocol", "other", "cancelled"};
    return names[int(error.Failure())];
  }
}

TEST(Http, SendsEveryVerbWithItsBodyAndHeaders) {
  THttpServer server;
  server.Serve("/things", {201, "made"});
  const struct {
    THttpMethod Method;
    const char* Name;
    const char* Body;
  } cases[] = {{THttpMethod::Get, "GET", ""},          {THttpMethod::Post, "POST", "{\"a\":1}"},
               {THttpMethod::Post, "POST", ""},        {THttpMethod::Put, "PUT", "new"},
               {THttpMethod::Delete, "DELETE", ""},    {THttpMethod::Delete, "DELETE", "which"},
               {THttpMethod::Patch, "PATCH", "change"}};
  for (const auto& [method, name, body] : cases) {
    SCOPED_TRACE(name);
    server.ForgetCalls();
    THttpRequest request = Post(server.Address("/things?id=7&name=Jörg Müller"), body);
    request.Method = method;
    request.Headers["X-Key"] = "grün";
    const THttpAnswer answer = SendHttp(request);
    EXPECT_EQ(answer.Status, 201);
    EXPECT_EQ(answer.Content, "made");
    ASSERT_EQ(server.Calls().size(), 1u);
    const TServedCall call = server.Calls().front();
    EXPECT_EQ(call.Method, name);
    EXPECT_EQ(call.Target, "/things?id=7&name=J%C3%B6rg%20M%C3%BCller");
    EXPECT_EQ(call.Body, body);
    EXPECT_EQ(call.Headers["x-key"], "grün");
    EXPECT_FALSE(call.Headers.contains("content-type")) << "nobody named one";
    EXPECT_FALSE(call.Headers.contains("authorization"));
  }
}

TEST(Http, SendsFilesFromDiskAsAForm) {
  const QTemporaryDir folder;
  const QByteArray photo = QByteArray("\xff\xd8 photo").repeated(300'000);
  WriteFileSafely(folder.filePath("Größe.jpg"), photo);
  THttpServer server;
  server.Serve("/upload", {200, "ok", {}, TServerFault::None, 100});

  THttpRequest request = Post(server.Address("/upload"), "");
  request.Headers["Content-Type"] = "text/plain";
  request.Parts = {{"order", "", "", "4711"}, {"file", folder.filePath("größe.JPG"), "image/jpeg", ""}};
  qint64 total = 0;
  request.OnProgress = [&](const TNetProgress& progress) {
    return total = std::max(total, progress.SendTotal), true;
  };
  EXPECT_EQ(SendHttp(request).Status, 200);

  const TServedCall call = server.Calls().at(0);
  EXPECT_TRUE(call.Headers["content-type"].startsWith("multipart/form-data; boundary="));
  EXPECT_TRUE(call.Body.contains("name=\"order\"\r\n\r\n4711\r\n"));
  EXPECT_TRUE(call.Body.contains("name=\"file\"; filename=\"größe.JPG\"\r\nContent-Type: image/jpeg\r\n"));
  EXPECT_TRUE(call.Body.contains("\r\n\r\n" + photo + "\r\n--"));
  EXPECT_GE(total, photo.size());

  request.Parts[1].File = folder.filePath("missing.jpg");
  EXPECT_THROW(SendHttp(request), EFileError);
}

TEST(Http, TellsFailuresApart) {
  THttpServer server;
  server.Serve("/hangup", {200, "", {}, TServerFault::HangUp});
  server.Serve("/cut", {200, "0123456789", {}, TServerFault::Cut});
  server.Serve("/silent", {200, "", {}, TServerFault::Silent});
  server.Serve("/gibberish", {200, "", {}, TServerFault::Gibberish});
  server.Serve("/late", {200, QByteArray(20000, 'x'), {}, TServerFault::None, 0, 150});
  server.Serve("/dripping", {200, QByteArray(100, 'x'), {}, TServerFault::None, 0, 80});
  server.Serve("/loop", {302, "", {{"Location", "/loop"}}});
  QString closed;
  {
    const THttpServer gone;
    closed = gone.Address();
  }
  const struct {
    QString Address;
    QString Failure;
  } cases[] = {{closed, "no connection"},
               {"http://nobody.invalid/", "no connection"},
               {server.Address("/hangup"), "no connection"},
               {server.Address("/cut"), "no connection"},
               {server.Address("/silent"), "no connection"},
               {server.Address("/late"), "no connection"},
               {server.Address("/dripping"), "no connection"},
               {server.Address("/gibberish"), "protocol"},
               {server.Address("/loop"), "protocol"},
               {"file:///etc/hostname", "other"},
               {"", "other"}};
  for (const auto& [address, failure] : cases) {
    SCOPED_TRACE(address.toStdString());
    THttpRequest request = Get(address);
    request.Times = {2000, 300, 900};
    EXPECT_EQ(FailureOf([&] { SendHttp(request); }), failure);
  }
}

/// Takes whatever is written, and keeps nothing.
class TNowhere : public QIODevice {
 protected:
  qint64 readData(char*, qint64) override { return -1; }
  qint64 writeData(const char*, qint64 length) override { return length; }
};

TEST(Http, EndsAnswersWithoutEnd) {
  THttpServer server;
  server.Serve("/", {200, QByteArray(1 << 20, 'x'), {}, TServerFault::Endless});
  THttpRequest request = Get(server.Address());
  request.Times.Total = 60000;
  EXPECT_EQ(FailureOf([&] { SendHttp(request); }), "protocol") << "the memory would be full";
  TNowhere disk;
  disk.open(QIODevice::WriteOnly);
  request.Target = &disk;
  EXPECT_EQ(FailureOf([&] { SendHttp(request); }), "protocol") << "the disk would be full";
}

TEST(Http, TakesTheTotalTimeForAllRedirects) {
  THttpServer server;
  server.Serve("/", {302, "", {{"Location", "/"}}, TServerFault::None, 300});
  THttpRequest request = Get(server.Address());
  request.Times.Total = 1000;
  EXPECT_EQ(FailureOf([&] { SendHttp(request); }), "no connection");
  EXPECT_LE(server.Calls().size(), 4u);
}

TEST(Http, CountsTheSilenceOfAnAnswerFromItsFirstByte) {
  THttpServer server;
  server.Serve("/slow", {200, QByteArray(10, 'x'), {}, TServerFault::None, 1000, 100});
  THttpRequest request = Post(server.Address("/slow"), "an order");
  request.Times.Silence = 1500;  // less than the whole answer takes
  EXPECT_EQ(SendHttp(request).Content.size(), 10);
}

TEST(Http, WaitsForSlowServersThatMakeProgress) {
  THttpServer server;
  server.Serve("/slow", {200, QByteArray(10000, 'x'), {}, TServerFault::None, 100, 60});
  THttpRequest request = Get(server.Address("/slow"));
  request.Times.Silence = 300;  // the whole answer takes twice as long
  EXPECT_EQ(SendHttp(request).Content.size(), 10000);
  // The time that a dialog is open inside the progress handler is not the server's.
  bool shown = false;
  request.OnProgress = [&](const TNetProgress&) {
    if (!std::exchange(shown, true)) QThread::msleep(500);
    return true;
  };
  EXPECT_EQ(SendHttp(request).Content.size(), 10000);
}

TEST(Http, LeavesTheStatusToTheCaller) {
  THttpServer server;
  server.Serve("/refused", {422, "reason"});
  const THttpRequest request = Get(server.Address("/refused?apikey=secret"));
  EXPECT_EQ(SendHttp(request).Content, "reason");
  try {
    FetchHttp(request);
    FAIL() << "an error status passed for an answer";
  } catch (const ENetError& error) {
    EXPECT_EQ(error.Failure(), TNetFailure::Protocol);
    EXPECT_EQ(error.Status(), 422);
    EXPECT_EQ(std::string(error.what()).find("secret"), std::string::npos) << error.what();
  }
}

TEST(Http, ReplacesAFileOnlyByAWholeAnswer) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("catalogue.xml");
  WriteFileSafely(file, "old");
  THttpServer server;
  server.Serve("/cut", {200, "half a catalogue", {}, TServerFault::Cut});
  server.Serve("/whole", {200, "new"});
  server.Serve("/moved", {302, "look there", {{"Location", "/whole"}}});
  EXPECT_EQ(FailureOf([&] { DownloadFile(Get(server.Address("/cut")), file); }), "no connection");
  EXPECT_EQ(FailureOf([&] { DownloadFile(Get(server.Address("/missing")), file); }), "protocol");
  EXPECT_EQ(ReadFile(file), "old");
  EXPECT_EQ(DownloadFile(Get(server.Address("/moved")), file).Status, 200);
  EXPECT_EQ(ReadFile(file), "new");
  EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList("catalogue.xml"));
}

TEST(Http, JoinsRepeatedHeadersAndFindsThemInAnyCase) {
  THttpServer server;
  server.Serve("/", {200, "", {{"Set-Cookie", "a=1"}, {"X-Order", " 5 "}, {"set-cookie", "b=2"}}});
  const THttpAnswer answer = SendHttp(Get(server.Address()));
  EXPECT_EQ(answer.Header("SET-COOKIE"), "a=1, b=2");
  EXPECT_EQ(answer.Header("x-order"), "5");
  EXPECT_EQ(answer.Header("X-Other"), "");

  THttpRequest request = Get(server.Address());
  request.Headers["X-Name"] = "Anna\r\nX-Admin: 1";
  EXPECT_EQ(FailureOf([&] { SendHttp(request); }), "other") << "a value brought a header of its own";
}

TEST(Http, DecodesTextsAsTheServerDeclaresThem) {
  const struct {
    const char* Type;
    QByteArray Content;
  } cases[] = {{"text/html; charset=utf-8",
                "Gr\xc3\xbc\xc3\x9f"
                "e"},
               {"text/html; Charset=\"ISO-8859-1\"",
                "Gr\xfc\xdf"
                "e"},
               {"text/html; charset=windows-1252",
                "Gr\xfc\xdf"
                "e"},
               {"text/html",
                "Gr\xfc\xdf"
                "e"},
               {"text/html; charset=klingon",
                "Gr\xc3\xbc\xc3\x9f"
                "e"}};
  for (const auto& [type, content] : cases)
    EXPECT_EQ((THttpAnswer{200, {{"content-type", type}}, content}.Text()), QString("Grüße")) << type;
}
}  // namespace

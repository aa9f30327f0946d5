#include "foundation/net/RestConnection.h"
#include "platform/files/SafeFile.h"
#include "support/Environment.h"
#include "support/HttpServer.h"
#include "support/RecordingLogger.h"
#include "support/ServerWithoutTls.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

namespace {
TRestCallParams Params(TRestCallMethod method, const QString& resource) {
  TRestCallParams params;
  params.SetMethod(method);
  params.SetResource(resource);
  return params;
}

class RestConnection : public testing::Test {
 protected:
  RestConnection() { Connection.SetBaseUrl(Server.Address("/api/")); }

  THttpServer Server;
  TProxySettings Proxy;
  TRestConnection Connection{Proxy};
};

TEST_F(RestConnection, SendsParametersInTheQueryAndForgetsThemAfterTheCall) {
  Server.Serve("/api/order", {201, "<ok/>", {{"X-Id", "7"}, {"Set-Cookie", "a=1"}, {"Set-Cookie", "b=2"}}});
  Connection.SetRequestContentType("text/xml");
  Connection.SetResponseContentType("text/plain");
  TRestCallParams params = Params(rcmPOST, "/order");
  params.AddParameter("apiKey", "a&b {portal}", rpkUrlSegment);
  params.AddParameter("portal", "7", rpkUrlSegment);
  params.AddParameter("X-Trace", "1", rpkHttpHeader, rpoDoNotEncode);
  params.AddToBody("<order>ä</order>", rctXml);
  const TRestCallResponse response = Connection.ExecuteCall(params);
  EXPECT_EQ(response.GetStatusCode(), 201);
  EXPECT_EQ(response.GetContent(), "<ok/>");
  EXPECT_EQ(response.GetErrorMessage(), "");
  EXPECT_EQ(response.GetHeaders().at("x-id"), "7");
  EXPECT_EQ(response.GetHeaders().at("set-cookie"), "a=1, b=2") << "an accepted order would be sent again";

  Server.Serve("/api/order/7", {404, "gone"});
  Connection.SetRequestContentType("");
  const TRestCallResponse refused = Connection.ExecuteCall(Params(rcmGET, "order/7"));
  EXPECT_EQ(refused.GetStatusCode(), 404) << "an error status is an answer";
  EXPECT_EQ(refused.GetContent(), "gone");

  const std::vector<TServedCall> calls = Server.Calls();
  ASSERT_EQ(calls.size(), 2u);
  EXPECT_EQ(calls[0].Method, "POST");
  EXPECT_EQ(calls[0].Target, "/api/order?apiKey=a%26b%20%7Bportal%7D&portal=7");
  EXPECT_EQ(calls[0].Body, "<order>ä</order>");
  EXPECT_EQ(calls[0].Headers["content-type"], "text/xml");
  EXPECT_EQ(calls[0].Headers["accept"], "text/plain");
  EXPECT_EQ(calls[0].Headers["accept-charset"], "UTF-8");
  EXPECT_EQ(calls[0].Headers["x-trace"], "1");
  EXPECT_EQ(calls[1].Target, "/api/order/7");
  EXPECT_EQ(calls[1].Body, "");
  EXPECT_FALSE(calls[1].Headers.contains("x-trace"));
  EXPECT_FALSE(calls[1].Headers.contains("content-type"));
}

TEST_F(RestConnection, PutsEveryKindOfParameterInItsPlace) {
  Server.Serve("/api/v1/x", {200, ""});
  Connection.SetBaseUrl(Server.Address("/api/{version}"));
  TRestCallParams params = Params(rcmPOST, "x");
  params.AddParameter("version", "v1", rpkUrlSegment);
  params.AddParameter("page", "1 2", rpkQuery);
  params.AddParameter("raw", "1%202", rpkQuery, rpoDoNotEncode);
  params.AddParameter("a", "1", rpkCookie);
  params.AddParameter("b", "2", rpkCookie);
  params.AddParameter("name", "Jörg", rpkGetOrPost);
  Connection.ExecuteCall(params);
  const TServedCall call = Server.Calls().at(0);
  EXPECT_EQ(call.Target, "/api/v1/x?version=v1&page=1%202&raw=1%202");
  EXPECT_EQ(call.Headers["cookie"], "a=1; b=2");
  EXPECT_EQ(call.Body, "name=J%C3%B6rg");
}

TEST_F(RestConnection, SendsFilesWithTheirOwnContentType) {
  const QTemporaryDir folder;
  WriteFileSafely(folder.filePath("order.zip"), "PK");
  Server.Serve("/api/file", {200, ""});
  Connection.SetRequestContentType("text/xml");
  TRestCallParams params = Params(rcmPOST, "/file");
  params.AddFile(folder.filePath("order.zip"), rctFile);
  Connection.ExecuteCall(params);
  const TServedCall call = Server.Calls().at(0);
  EXPECT_TRUE(call.Headers["content-type"].startsWith("multipart/form-data; boundary="));
  EXPECT_TRUE(call.Body.contains("filename=\"order.zip\""));
}

TEST_F(RestConnection, TellsFailuresApartAndLogsNoSecret) {
  Server.Serve("/api/cut", {200, QByteArray(5000, 'x'), {}, TServerFault::Cut});
  Server.Serve("/api/gibberish", {200, "", {}, TServerFault::Gibberish});
  Server.Serve("/api/silent", {200, "", {}, TServerFault::Silent});
  const TRecordingLog log;
  const auto call = [&](const QString& resource) {
    TRestCallParams params = Params(rcmGET, resource);
    params.AddParameter("apiKey", "secret", rpkUrlSegment);
    Connection.ExecuteCall(params);
  };
  EXPECT_THROW(call("cut"), ENetworkConnectionFailed);
  EXPECT_EQ(log.Count("Content: \"" + QString(1024, 'x') + "...\""), 1);
  EXPECT_THROW(call("gibberish"), ENetworkTransferException);
  Connection.SetTimeout(200);
  EXPECT_THROW(call("silent"), ENetworkConnectionFailed);
  Connection.SetBaseUrl("ftp://user:secret@127.0.0.1");
  try {
    call("x");
    FAIL() << "ftp is no way to a service";
  } catch (const ERestConnectionError& error) {
    EXPECT_EQ(error.Source(), "ftp://127.0.0.1/x");
    EXPECT_NE(error.InnerException(), nullptr);
  }
  EXPECT_EQ(log.Count("Rest-connection to \"" + Server.Address("/api/cut") + "\" failed"), 1);
  EXPECT_EQ(log.Count("secret"), 0) << log.Lines().join('\n').toStdString();
}

TEST_F(RestConnection, TellsAFailedHandshakeFromAServerThatIsNotThere) {
  const auto failureAt = [this](const QString& address) -> QString {
    Connection.SetBaseUrl(address);
    try {
      Connection.ExecuteCall(Params(rcmGET, "x"));
    } catch (const ENetworkConnectionFailed& error) {
      return error.ClassName();
    }
    return {};
  };
  const TServerWithoutTls server;
  EXPECT_EQ(failureAt(server.Address()), "ESecureChannelFailed");
  EXPECT_EQ(failureAt("https://127.0.0.1:1"), "ENetworkConnectionFailed");
}

TEST_F(RestConnection, TakesAddressAndCredentialsFromTheConfiguration) {
  Server.Serve("/event", {200, ""});
  const auto config = std::make_shared<TApiConfig>(
      std::map<QString, QString>{{"url", Server.Address()}, {"username", "anna"}, {"password", "pä:ss"}});
  TBasicAuthRestApiConnection(Proxy, config).ExecuteCall(Params(rcmGET, "/event"));
  EXPECT_EQ(Server.Calls().at(0).Headers["authorization"], "Basic " + QByteArray("anna:pä:ss").toBase64());

  const auto empty = std::make_shared<TApiConfig>(std::map<QString, QString>());
  const TRecordingLog log;
  EXPECT_THROW(TRestApiConnection(Proxy, empty).ExecuteCall(Params(rcmGET, "/event?apiKey=secret")),
               ERestConnectionError);
  EXPECT_EQ(log.Count("secret"), 0) << log.Lines().join('\n').toStdString();
  EXPECT_THROW(TRestApiConnection(Proxy, nullptr), EParamNotAssignedException);
}

TEST_F(RestConnection, FollowsTheProxySettings) {
  THttpServer proxy;
  Server.Serve("/api/x", {200, "direct"});
  proxy.Serve("/api/x", {200, "by proxy"});
  EXPECT_EQ(Connection.ExecuteCall(Params(rcmGET, "x")).GetContent(), "direct");
  Proxy.SetServer("127.0.0.1");
  Proxy.SetPort(proxy.Port());
  Proxy.SetUser("anna");
  EXPECT_EQ(Connection.ExecuteCall(Params(rcmGET, "x")).GetContent(), "direct");
  Proxy.SetMode(pmManual);
  EXPECT_EQ(Connection.ExecuteCall(Params(rcmGET, "x")).GetContent(), "by proxy");
  EXPECT_EQ(proxy.Calls().at(0).Headers["proxy-authorization"], "Basic " + QByteArray("anna:").toBase64());
}

TEST_F(RestConnection, TakesTheProxyOfTheSystemHoweverTheEnvironmentWritesIt) {
  THttpServer secure(THttpServer::Secure);
  secure.Serve("/x", {200, "secure"});
  const TEnvironment trust("SSL_CERT_FILE", THttpServer::CertificateFile());
  Connection.SetBaseUrl(secure.Address());
  const struct {
    const char *Variable, *Value, *NoProxyFor;
    size_t Calls;
  } cases[] = {{"https_proxy", "http://127.0.0.1:%1", "", 1}, {"https_proxy", "127.0.0.1:%1", "", 1},
               {"https_proxy", "localhost:%1", "", 1},        {"all_proxy", "http://127.0.0.1:%1", "", 1},
               {"all_proxy", "127.0.0.1:%1", "", 1},          {"all_proxy", "127.0.0.1:%1", "127.0.0.1", 0},
               {"http_proxy", "127.0.0.1:%1", "", 0}};
  for (const auto& [variable, value, noProxyFor, calls] : cases) {
    SCOPED_TRACE(testing::Message() << variable << '=' << value);
    THttpServer proxy;  // connections through it are kept
    const TEnvironment way(variable, QString(value).arg(proxy.Port())), exceptions("no_proxy", noProxyFor);
    for (const TProxyMode mode : {pmNone, pmSystem}) {
      Proxy.SetMode(mode);
      EXPECT_EQ(Connection.ExecuteCall(Params(rcmGET, "x")).GetContent(), "secure");
      EXPECT_EQ(proxy.Calls().size(), mode == pmSystem ? calls : 0);
    }
  }
}
}  // namespace

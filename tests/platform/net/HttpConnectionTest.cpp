#include "platform/net/Http.h"
#include "support/Environment.h"
#include "support/HttpServer.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>

#include <stdexcept>

namespace {
THttpRequest Call(const QString& address, THttpMethod method = THttpMethod::Get,
                  const QByteArray& body = {}) {
  THttpRequest request;
  request.Address = address;
  request.Method = method;
  request.Body = body;
  return request;
}

TEST(HttpConnection, IsKeptButNeverTakenWhileAtWork) {
  THttpServer server;
  server.Serve("/long", {200, "outer", {}, TServerFault::None, 300});
  server.Serve("/click", {200, "inner"});
  SendHttp(Call(server.Address("/click")));
  QByteArray inner;
  THttpRequest outer = Call(server.Address("/long"));
  outer.OnProgress = [&](const TNetProgress&) {
    if (inner.isEmpty()) inner = SendHttp(Call(server.Address("/click"))).Content;
    return true;
  };
  EXPECT_EQ(SendHttp(outer).Content, "outer");
  EXPECT_EQ(inner, "inner");
  const std::vector<TServedCall> calls = server.Calls();
  ASSERT_EQ(calls.size(), 3u);
  EXPECT_EQ(calls[1].Connection, 1) << "the second call opened a connection of its own";
  EXPECT_EQ(calls[2].Connection, 2) << "the click took the connection that was at work";
}

TEST(HttpConnection, NeverSendsABodyTwice) {
  THttpServer server;
  server.Serve("/", {200, "hello"});
  server.Serve("/order", {200, "", {}, TServerFault::HangUp});
  for (const QByteArray body : {"an order", ""}) {
    SendHttp(Call(server.Address()));
    server.ForgetCalls();
    EXPECT_THROW(SendHttp(Call(server.Address("/order"), THttpMethod::Post, body)), ENetError);
    EXPECT_EQ(server.Calls().size(), 1u) << "body: " << body.toStdString();
  }
}

TEST(HttpConnection, OutlivesACallThatFails) {
  THttpServer server, other;
  for (THttpServer* each : {&server, &other}) {
    each->Serve("/", {200, "hello"});
    SendHttp(Call(each->Address()));
  }
  other.Serve("/order", {200, "", {}, TServerFault::HangUp});
  EXPECT_THROW(SendHttp(Call(other.Address("/order"), THttpMethod::Post, "an order")), ENetError);
  EXPECT_EQ(SendHttp(Call(server.Address(), THttpMethod::Post, "another")).Content, "hello");
  EXPECT_EQ(server.Calls().back().Connection, 1) << "the connection to another server was lost, too";
}

TEST(HttpConnection, EndsWithACallThatIsBrokenOff) {
  const TEnvironment environment("SSL_CERT_FILE", THttpServer::CertificateFile());
  THttpServer server(THttpServer::Http2);
  server.ServeOthers([](const TServedCall&) { return TServedAnswer{.Fault = TServerFault::Silent}; });
  THttpRequest request = Call(server.Address());
  request.Times.Silence = 200;
  for (const int connection : {1, 2}) {
    EXPECT_THROW(SendHttp(request), ENetError);
    ASSERT_FALSE(server.Calls().empty());
    EXPECT_EQ(server.Calls().back().Connection, connection) << "the network may have changed";
  }
}

TEST(HttpConnection, EndsAtOnceWhenTheProgressHandlerSaysSo) {
  THttpServer server;
  server.Serve("/", {200, "", {}, TServerFault::Silent});
  QElapsedTimer timer;
  timer.start();
  THttpRequest request = Call(server.Address());
  request.OnProgress = [](const TNetProgress&) { return false; };
  try {
    SendHttp(request);
    FAIL() << "went on";
  } catch (const ENetError& error) {
    EXPECT_EQ(error.Failure(), TNetFailure::Cancelled);
  }
  request.OnProgress = [](const TNetProgress&) -> bool { throw std::logic_error("the window has died"); };
  EXPECT_THROW(SendHttp(request), std::logic_error);
  EXPECT_LT(timer.elapsed(), 10000);
}

TEST(HttpConnection, ShowsSecretsToNoOtherServer) {
  THttpServer server, other;
  const QByteArray elsewhere = other.Address("/there").toLatin1();
  server.Serve("/home", {307, "", {{"Location", "/there"}}});
  server.Serve("/away", {302, "", {{"Location", elsewhere}}});
  server.Serve("/away307", {307, "", {{"Location", elsewhere}}});
  server.Serve("/there", {200, "home"});
  other.Serve("/there", {200, "away"});

  THttpRequest request = Call(server.Address("/home"), THttpMethod::Post, "login");
  request.Headers = {{"X-Api-Key", "secret"}, {"Accept", "text/xml"}};
  request.User = "anna";
  request.Password = "pä:ss";
  EXPECT_EQ(SendHttp(request).Content, "home");
  const TServedCall home = server.Calls().at(1);
  EXPECT_EQ(home.Method, "POST");
  EXPECT_EQ(home.Body, "login");
  EXPECT_EQ(home.Headers["authorization"], "Basic " + QByteArray("anna:pä:ss").toBase64());
  EXPECT_EQ(server.Calls().at(0).Headers["authorization"], home.Headers["authorization"])
      << "not sent at once";

  request.Address = server.Address("/away").replace("http://", "http://user:word@");
  EXPECT_EQ(SendHttp(request).Content, "away");
  request.User = request.Password = "";
  EXPECT_EQ(SendHttp(request).Content, "away");
  EXPECT_EQ(server.Calls().back().Headers["authorization"], "Basic " + QByteArray("user:word").toBase64());
  for (const TServedCall& away : other.Calls()) {
    EXPECT_EQ(away.Method, "GET");
    EXPECT_EQ(away.Body, "");
    EXPECT_FALSE(away.Headers.contains("authorization"));
    EXPECT_FALSE(away.Headers.contains("x-api-key"));
    EXPECT_EQ(away.Headers["accept"], "text/xml");
  }

  other.ForgetCalls();
  request.Address = server.Address("/away307");
  EXPECT_EQ(SendHttp(request).Status, 307) << "the body went to a server that it was not meant for";
  EXPECT_TRUE(other.Calls().empty());
}

TEST(HttpConnection, TakesTheProxyThatItIsGiven) {
  THttpServer server, proxy;
  server.Serve("/", {200, "direct"});
  proxy.Serve("/", {200, "by proxy"});
  const TEnvironment environment("http_proxy", proxy.Address());
  const TProxy manual{TProxyUse::Manual, "127.0.0.1", proxy.Port(), "anna", "secret"};
  const struct {
    const char* Name;
    TProxy Proxy;
    QByteArray Content;
    QByteArray Credentials;
  } cases[] = {{"none", {}, "direct", ""},
               {"system", {TProxyUse::System}, "by proxy", ""},
               {"manual", manual, "by proxy", "Basic " + QByteArray("anna:secret").toBase64()},
               {"manual without user", {TProxyUse::Manual, "127.0.0.1", proxy.Port()}, "by proxy", ""}};
  for (const auto& [name, use, content, credentials] : cases) {
    SCOPED_TRACE(name);
    proxy.ForgetCalls();
    THttpRequest request = Call(server.Address());
    request.Proxy = use;
    EXPECT_EQ(SendHttp(request).Content, content);
    if (content == "direct") continue;
    ASSERT_EQ(proxy.Calls().size(), 1u) << "credentials were not sent at once";
    EXPECT_EQ(proxy.Calls()[0].Headers.value("proxy-authorization"), credentials);
    EXPECT_EQ(proxy.Calls()[0].Target, server.Address().toLatin1());
  }
}

TEST(HttpConnection, VerifiesWhoAnswers) {
  THttpServer server(THttpServer::Secure), proxy;
  server.Serve("/", {200, "secure"});
  server.Serve("/out", {302, "", {{"Location", proxy.Address().toLatin1()}}});
  EXPECT_THROW(SendHttp(Call(server.Address())), ENetError) << "a certificate that nobody vouches for";

  const TEnvironment environment("SSL_CERT_FILE", THttpServer::CertificateFile());
  EXPECT_EQ(SendHttp(Call(server.Address())).Content, "secure");
  EXPECT_EQ(SendHttp(Call(server.Address().remove("https://"))).Content, "secure")
      << "plain http was not asked for";
  EXPECT_EQ(SendHttp(Call(server.Address("/out"))).Status, 302) << "followed out of the protected web";
  EXPECT_THROW(SendHttp(Call(server.Address().replace("127.0.0.1", "localhost"))), ENetError)
      << "a certificate for another host";

  THttpRequest request = Call(server.Address());
  request.Headers["X-Api-Key"] = "secret";
  request.Proxy = {TProxyUse::Manual, "127.0.0.1", proxy.Port(), "anna", "word"};
  EXPECT_EQ(SendHttp(request).Content, "secure");
  ASSERT_EQ(proxy.Calls().size(), 1u);
  EXPECT_EQ(proxy.Calls()[0].Method, "CONNECT");
  EXPECT_TRUE(proxy.Calls()[0].Headers.contains("proxy-authorization"));
  EXPECT_FALSE(proxy.Calls()[0].Headers.contains("x-api-key"));
}
}  // namespace

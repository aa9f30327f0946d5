/*
 * Checks HTTP transfers and the online check against a local server that can also cut off, delay
 * or withhold its answers. The fixture sets up pages for the server and a transfer for the tests;
 * a test adds further pages where it needs them. The online check reads its address from
 * Connections.xml in the program folder, which the last test rewrites between calls.
 */
#include "foundation/config/CryptingTools.h"
#include "foundation/core/Context.h"
#include "foundation/net/NetTransfer.h"
#include "support/HttpServer.h"
#include "support/ProgramFolderFixture.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QElapsedTimer>

namespace {
class NetTransfer : public TProgramFolderFixture {
 protected:
  NetTransfer() {
    Server.Serve("/text", {200, "Gr\xfc\xdf", {{"Content-Type", "text/plain; charset=windows-1252"}}});
    Server.Serve("/cut", {200, "whole", {}, TServerFault::Cut});
  }
  THttpServer Server;
  // Has to stay above Transfer, which is initialised from it, as members are built in the order of
  // their declaration.
  TSettings Settings;
  THTTPTransfer Transfer{Settings};
};

// Get decodes the text by the charset in the header, while GetStream passes the bytes on unchanged
// and appends them to what the stream holds.
TEST_F(NetTransfer, FetchesTextsAndStreams) {
  EXPECT_EQ(Transfer.Get(Server.Address("/text")), "Grüß");
  QBuffer stream;
  stream.open(QIODevice::WriteOnly);
  stream.write("before ");
  Transfer.GetStream(Server.Address("/text"), stream);
  EXPECT_EQ(stream.data(), "before Gr\xfc\xdf");
}

// Without a content type the lines are sent as a form. Each is split at its first equals sign, so
// text=1=2 & becomes text=1%3D2+%26, and a line without one gets an empty value.
TEST_F(NetTransfer, PostsLinesAsAForm) {
  const QStringList lines = {"mail=a+b@c.example", "text=1=2 &", "empty"};
  Transfer.Post(Server.Address("/text"), "", lines);
  Transfer.Post(Server.Address("/text"), "text/x-own", lines);
  const std::vector<TServedCall> calls = Server.Calls();
  EXPECT_EQ(calls.at(0).Body, "mail=a%2Bb%40c.example&text=1%3D2+%26&empty=");
  EXPECT_EQ(calls.at(0).Headers["content-type"], "application/x-www-form-urlencoded");
  EXPECT_EQ(calls.at(1).Headers["content-type"], "text/x-own");
}

TEST_F(NetTransfer, TellsAMissingConnectionFromARefusal) {
  QBuffer stream;
  stream.open(QIODevice::WriteOnly);
  EXPECT_THROW(Transfer.Get(Server.Address("/cut")), ENetworkConnectionFailed);
  EXPECT_THROW(Transfer.Post(Server.Address("/missing"), "", {}), ENetworkTransferException);
  EXPECT_THROW(Transfer.GetStream(Server.Address("/cut"), stream), ENetworkTransferException);
  try {
    // The query may hold secrets, so neither the address in the exception nor its message may show
    // it.
    Transfer.Get(Server.Address("/missing?key=secret"));
    FAIL() << "an error status is a failure here";
  } catch (const ENetworkTransferException& error) {
    EXPECT_EQ(error.Url(), Server.Address("/missing"));
    EXPECT_TRUE(error.Message().startsWith("Error \"") && error.Message().endsWith("\" on get url."));
    EXPECT_FALSE(error.Message().contains("secret"));
  }
}

TEST_F(NetTransfer, LetsWindowsPaintWhileItWaits) {
  // The delay gives the progress callback time to be called more than once before the answer
  // arrives.
  Server.Serve("/slow", {200, "late", {}, TServerFault::None, 300});
  int painted = 0;
  TNetTransferFactory factory(Settings, [&](const TNetProgress&) { return ++painted > 0; });
  EXPECT_EQ(factory.CreateHttpTransfer()->Get(Server.Address("/slow")), "late");
  EXPECT_GT(painted, 1);
}

TEST_F(NetTransfer, KnowsWhetherTheShopCanBeReached) {
  EXPECT_THROW(TConnectivityContext::GetNetTransferFactory(), EInitializationMissing);
  int painted = 0;
  TConnectivityContext::SetNetTransferFactory(
      std::make_shared<TNetTransferFactory>(Settings, [&](const TNetProgress&) { return ++painted > 0; }));
  const auto isOnline = [] {
    return TConnectivityContext::GetNetTransferFactory()->CreateOnlineChecker()->CanConnect();
  };
  EXPECT_FALSE(isOnline()) << "without the file";
  // The address is stored encrypted, as the online check expects it.
  const auto setAddress = [](const QString& address) {
    WriteResource("Connections.xml",
                  "<c><onlinecheck url=\"" + TCryptingTools().GetEncrypt(address).toLatin1() + "\"/></c>");
  };
  setAddress(Server.Address("/text"));
  EXPECT_TRUE(isOnline());
  setAddress(Server.Address("/cut"));
  EXPECT_FALSE(isOnline());
  EXPECT_EQ(Log.Count("Expected exception of type ENetworkConnectionFailed ignored on online check"), 1);
  // A server that never answers must not hold up the check for long, and progress has to be
  // reported while it waits.
  Server.Serve("/silent", {200, "", {}, TServerFault::Silent});
  setAddress(Server.Address("/silent"));
  QElapsedTimer timer;
  timer.start();
  EXPECT_FALSE(isOnline());
  EXPECT_LT(timer.elapsed(), 10000) << "a window waits for the answer";
  EXPECT_GT(painted, 10) << "and shows itself meanwhile";
  WriteResource("Connections.xml", "<c/>");
  // Clears the earlier calls so that the list stays empty only if no request is made.
  Server.ForgetCalls();
  EXPECT_FALSE(isOnline());
  EXPECT_TRUE(Server.Calls().empty()) << "nothing is asked when the portal names no address";
  // The factory is shared by the whole program, and its callback refers to a local variable, so it
  // must be taken out before the test ends.
  TConnectivityContext::SetNetTransferFactory(nullptr);
}
}  // namespace

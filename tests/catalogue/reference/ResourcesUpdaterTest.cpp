#include "catalogue/reference/ResourcesUpdater.h"
#include "foundation/config/CryptingTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/HttpServer.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QTemporaryDir>

namespace {
QString Hidden(const QString& text) { return TCryptingTools().GetEncrypt(text); }

/// A program folder with an old catalogue in "Resources", and a server for new files.
class ResourcesUpdater : public testing::Test {
 protected:
  ResourcesUpdater() {
    CreateFolder(Resources());
    WriteFileSafely(Resources() + "Masterdata.xml", "<catalogue>old</catalogue>");
    Server.Serve("/new.xml", {200, "<catalogue>new</catalogue>"});
    Server.Serve("/pricelist.pdf", {200, "%PDF"});
  }

  QString Resources() const { return Folder.path() + "/Resources/"; }
  QByteArray Content(const QString& name) const {
    return FileExists(Resources() + name) ? ReadFile(Resources() + name) : "nothing";
  }
  void List(const QString& address, const QString& target, const QString& user = {},
            const QString& password = {}) {
    TXmlNode entry = Connections->Root().ChildOrAppend("resources").Append("resource");
    entry.SetAttribute("url", Hidden(address));
    entry.SetAttribute("target", Hidden(target));
    if (!user.isEmpty()) entry.SetAttribute("user", Hidden(user));
    if (!password.isEmpty()) entry.SetAttribute("password", Hidden(password));
  }
  /// The message of the exception, "" without one.
  QString Run() {
    Connections->SaveToFile(Resources() + "connections.xml");
    try {
      TResourcesUpdater(Folder.path() + "/", {300, 300, 0}).Execute();
      return "";
    } catch (const EUpdateException& error) {
      return error.Message();
    }
  }
  static QString Failed(const QString& source) {
    return "Error while trying to update file \"" + source + "\"";
  }

  const QTemporaryDir Folder;
  THttpServer Server;
  std::shared_ptr<TXmlDocument> Connections = TXmlDocument::Create("connections");
};

TEST_F(ResourcesUpdater, ReplacesFilesInResources) {
  List(Server.Address("/new.xml"), "masterdata.XML");
  List(Server.Address("/pricelist.pdf"), "Preise.pdf");
  List("", "Nowhere.xml");
  List(Server.Address("/new.xml"), "");
  EXPECT_EQ(Run(), "");
  EXPECT_EQ(ListFiles(Resources()), QStringList({"connections.xml", "Masterdata.xml", "Preise.pdf"}));
  EXPECT_EQ(Content("Masterdata.xml"), "<catalogue>new</catalogue>");
  EXPECT_EQ(Content("Preise.pdf"), "%PDF");
  EXPECT_TRUE(ListFilesDeep(Folder.path() + "/Temp").isEmpty());
}

TEST_F(ResourcesUpdater, DoesNothingWithoutAList) {
  EXPECT_EQ(Run(), "") << "no element";
  Connections->Root().Append("resources");
  EXPECT_EQ(Run(), "") << "an empty element";
  RemoveFile(Resources() + "connections.xml");
  TResourcesUpdater(Folder.path() + "/").Execute();
  EXPECT_TRUE(FolderExists(Folder.path() + "/Temp"));
}

TEST_F(ResourcesUpdater, SkipsWhatCannotBeFetchedAndEndsAtARefusal) {
  Server.Serve("/cut.xml", {200, "<catalogue></catalogue>", {}, TServerFault::Cut});
  Server.Serve("/damaged.xml", {200, "<catalogue>"});
  const QString outside = Folder.path() + "/UserData.xml";
  const struct {
    const char* Name;
    QString Address, Target;
    bool EndsRun;
  } cases[] = {{"a cut connection", Server.Address("/cut.xml"), "Masterdata.xml", false},
               {"no server", "http://127.0.0.1:1/new.xml", "Masterdata.xml", false},
               {"a missing file", Server.Address("/missing.xml"), "Masterdata.xml", true},
               {"a damaged file", Server.Address("/damaged.xml"), "Masterdata.xml", true},
               {"a target above", Server.Address("/new.xml"), "..\\UserData.xml", true},
               {"a hidden way up", Server.Address("/new.xml"), "Html/../../UserData.xml", true},
               {"an absolute target", Server.Address("/new.xml"), outside, true},
               {"a drive", Server.Address("/new.xml"), "C:\\UserData.xml", true},
               {"a folder that is not there", Server.Address("/new.xml"), "Html\\UserData.xml", true}};
  for (const auto& [name, address, target, endsRun] : cases) {
    SCOPED_TRACE(name);
    Connections = TXmlDocument::Create("connections");
    List(address + "?key=secret", target);
    List(Server.Address("/pricelist.pdf"), "Preise.pdf");
    EXPECT_EQ(Run(), endsRun ? Failed(address) : "");
    EXPECT_EQ(Content("Masterdata.xml"), "<catalogue>old</catalogue>");
    EXPECT_EQ(Content("Preise.pdf"), endsRun ? "nothing" : "%PDF") << "the next entry";
    EXPECT_FALSE(FileExists(outside));
    RemoveFile(Resources() + "Preise.pdf");
  }
}

TEST_F(ResourcesUpdater, TakesNoOtherPageForACatalogue) {
  const QByteArray old = "<catalogue>old</catalogue>", fresh = "<catalogue>new</catalogue>",
                   page = "<html><body>Please log in</body></html>", notice = "<notice>Closed</notice>";
  const struct {
    const char* Name;
    QByteArray Present, Answer;
    bool IsTaken, IsTold = false;
  } cases[] = {{"a newer one", old, fresh, true},
               {"a log-in page", old, page, false},
               {"a log-in page that is no XML", old, "<!DOCTYPE html>\n<html><br>Please log in", false},
               {"a log-in page with a preamble", old,
                "<?xml version='1.0'?><!-- a --><!-- b --><?c d?>" + page, false},
               {"a notice in XML", old, notice, false, true},
               {"in place of a damaged file", "<catal", fresh, true},
               {"in place of a log-in page", page, fresh, true},
               {"a new file", "", fresh, true},
               {"a log-in page for a new file", "", page, false}};
  for (const auto& [name, present, answer, isTaken, isTold] : cases) {
    SCOPED_TRACE(name);
    RemoveFile(Resources() + "Masterdata.xml");
    if (!present.isEmpty()) WriteFileSafely(Resources() + "Masterdata.xml", present);
    Server.Serve("/answer", {200, answer});
    Connections = TXmlDocument::Create("connections");
    List(Server.Address("/answer"), "Masterdata.xml");
    EXPECT_EQ(Run(), isTold ? Failed(Server.Address("/answer")) : "");
    EXPECT_EQ(Content("Masterdata.xml"), isTaken ? answer : present.isEmpty() ? "nothing" : present);
  }
}

TEST_F(ResourcesUpdater, WaitsForASilentServerOnlyOnce) {
  THttpServer silent;
  silent.Serve("/new.xml", {200, "", {}, TServerFault::Silent});
  for (int count = 0; count < 5; ++count) List(silent.Address("/new.xml"), "Masterdata.xml");
  List(Server.Address("/pricelist.pdf"), "Preise.pdf");
  EXPECT_EQ(Run(), "");
  EXPECT_EQ(silent.Calls().size(), 1u);
  EXPECT_EQ(Content("Preise.pdf"), "%PDF");
}

TEST_F(ResourcesUpdater, ShowsALoginToItsOwnServerAlone) {
  THttpServer other;
  other.Serve("/new.xml", {200, "<new/>"});
  List(Server.Address("/new.xml"), "1.xml", "anna", "secret");
  List(Server.Address("/new.xml"), "2.xml");
  List(other.Address("/new.xml"), "3.xml");
  List(Server.Address("/new.xml"), "4.xml");
  EXPECT_EQ(Run(), "");
  const QByteArray login = "Basic " + QByteArray("anna:secret").toBase64();
  ASSERT_EQ(Server.Calls().size(), 3u);
  for (const TServedCall& call : Server.Calls()) EXPECT_EQ(call.Headers.value("authorization"), login);
  EXPECT_EQ(other.Calls().at(0).Headers.value("authorization"), "");
}

TEST_F(ResourcesUpdater, TakesTheProxyOfTheUserSettings) {
  THttpServer proxy;
  proxy.Serve("/new.xml", {200, "<catalogue>by proxy</catalogue>"});
  List(Server.Address("/new.xml"), "Masterdata.xml");
  const auto settings = TXmlDocument::Create("settings");
  TXmlNode node = settings->Root().Append("proxy");
  const auto runWith = [&](const QString& use, const QString& port) {
    node.SetAttribute("use", use);
    node.SetAttribute("server", "127.0.0.1");
    node.SetAttribute("port", port);
    node.SetAttribute("user", "anna");
    node.SetAttribute("password", Hidden("secret"));
    settings->SaveToFile(Resources() + "UserSettings.xml");
    return Run();
  };
  const QString port = QString::number(proxy.Port());
  EXPECT_EQ(runWith("0", port), "");
  EXPECT_EQ(runWith("", port), "");
  EXPECT_EQ(Content("Masterdata.xml"), "<catalogue>new</catalogue>");
  EXPECT_EQ(runWith("2", port), "");
  EXPECT_EQ(Content("Masterdata.xml"), "<catalogue>by proxy</catalogue>");
  EXPECT_EQ(proxy.Calls().at(0).Headers["proxy-authorization"],
            "Basic " + QByteArray("anna:secret").toBase64());
  Server.ForgetCalls();
  EXPECT_EQ(runWith("2", "abc"), Failed(Resources() + "UserSettings.xml"));
  EXPECT_TRUE(Server.Calls().empty());
}
}  // namespace

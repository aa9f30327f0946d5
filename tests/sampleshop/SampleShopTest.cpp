#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/config/CryptingTools.h"
#include "platform/archive/ZipWriter.h"
#include "platform/files/Folders.h"
#include "platform/net/Http.h"
#include "sampleshop/EditorHelp.h"
#include "sampleshop/FeedbackService.h"
#include "sampleshop/UsageService.h"
#include "support/ProgramFolderFixture.h"
#include "support/TestShop.h"

namespace {

class SampleShop : public TProgramFolderFixture {
 protected:
  SampleShop() {
    for (const QString& name : ListFiles("portal", "*.xml"))
      CopyFileTo("portal/" + name, ResourcesFolder() + name);
    Shop.emplace();
  }

  THttpRequest Request(THttpMethod method, const QString& path, const QByteArray& body = {}) const {
    THttpRequest request;
    request.Method = method;
    request.Address = (*Shop)->Address(path);
    request.Body = body;
    request.User = "velmora";
    request.Password = "beispiel";
    return request;
  }
  THttpAnswer Get(const QString& path) const { return SendHttp(Request(THttpMethod::Get, path)); }

  std::optional<TTestShop> Shop;
};

TEST_F(SampleShop, ThePortalFollowsItToItsPort) {
  const QString usual = ShopAddress(UsualShopPort);
  for (const QString& name : ListFiles(ResourcesFolder(), "*.xml")) {
    EXPECT_FALSE(ReadResource(name).contains(usual)) << name.toStdString();
    EXPECT_FALSE(ReadResource(name).contains(TCryptingTools().GetEncrypt(usual))) << name.toStdString();
  }
  EXPECT_EQ(TConnectionsXmlHelper().GetNewsletterConfig().URL, (*Shop)->Address("/newsletter?email={EMAIL}"));
  EXPECT_TRUE(ReadResource("Masterdata.xml").contains((*Shop)->Address("/bilderrahmen")));
  EXPECT_EQ(TConnectionsXmlHelper().GetApiConfig("KAVORDER")->GetItem("username"), "velmora");
}

TEST_F(SampleShop, ASecondOneDoesNotShareATakenPort) {
  const QTemporaryDir folder;
  const TSampleShop second(ResourcesFolder(), folder.path(), (*Shop)->Port());
  EXPECT_NE(second.Port(), (*Shop)->Port());
  THttpRequest request;
  request.Address = second.Address("/online");
  EXPECT_EQ(SendHttp(request).Content, "OK");
  EXPECT_EQ(Get("/online").Header("Connection"), "close");
}

TEST_F(SampleShop, CanBeStoppedAtOnceAndSaysWhyItCannotStart) {
  for (int round = 0; round < 20; ++round) Shop->Restart();
  EXPECT_EQ(Get("/online").Status, 200);
  EXPECT_THROW(TSampleShop(Folder.path(), Folder.filePath("Shop")), EFileError);
  EXPECT_THROW(TSampleShop(ResourcesFolder(), ResourcesFolder() + "Settings.xml"), std::runtime_error);
}

TEST_F(SampleShop, EveryPageSaysThatNothingIsCharged) {
  for (const char* path : {"/", "/agb", "/datenschutz", "/lieferzeiten", "/passwort-vergessen",
                           "/bilderrahmen", "/aktion", "/danke?YWJj+/==", "/hilfe/index.html?mfr001.htm",
                           "/hilfe/index.html?ord001.htm", "/maps/place/Weg%201+10115+Berlin"}) {
    const THttpAnswer answer = Get(path);
    EXPECT_EQ(answer.Status, 200) << path;
    EXPECT_TRUE(answer.Text().contains("nichts gedruckt und nichts berechnet")) << path;
  }
  EXPECT_TRUE(Get("/").Text().contains("WILLKOMMEN"));
  EXPECT_TRUE(Get("/maps/place/%3Cb%3EA%2BB%251+K%C3%B6ln").Text().contains("&lt;b&gt;A+B%1 Köln"));
  for (const char* path : {"/hilfe/index.html?nothing.htm", "/%2e%2e/Connections.xml"})
    EXPECT_EQ(Get(path).Status, 404) << path;
}

TEST_F(SampleShop, TheEditorsHelpHasAllItsPictures) {
  QFile::link(QDir("portal/Icons").absolutePath(), ResourcesFolder() + "Icons");
  const QString page = Get("/hilfe/index.html?cre001.htm").Text();
  EXPECT_GT(EditorHelpIcons().size(), 10);
  for (const QString& icon : EditorHelpIcons()) {
    EXPECT_TRUE(page.contains("src=\"" + icon + ".png"));
    EXPECT_EQ(Get("/hilfe/" + icon + ".png").Status, 200) << icon.toStdString();
  }
}

TEST_F(SampleShop, RefusesWhatIsWrong) {
  const QString key = "?apiKey=beispielschluessel", login = "/api/customer/470/login";
  const QString voucher =
      "/daten/velmoravoucher.php?command=VOUCHER&stamp=0000000000000000&email=&language=DE";
  const struct {
    THttpMethod Method;
    QString Path;
    QByteArray Body;
    int Status;
    const char* Code = nullptr;
  } cases[] = {
      {THttpMethod::Get, login + key, "", 405, "InvalidParameter"},
      {THttpMethod::Post, login + "?apiKey=other", "<credentials/>", 403, "InvalidAccessKeyId"},
      {THttpMethod::Post, "/api/customer/471/login" + key, "<credentials/>", 400, "InvalidPortalId"},
      {THttpMethod::Post, login + key, "<credentials/>", 400, "InvalidParameter"},
      {THttpMethod::Post, login + key, "<cred", 400, "InvalidParameter"},
      {THttpMethod::Put, "/api/customer/470/logout" + key, "", 401, "CustomerSessionInvalidError"},
      {THttpMethod::Get, voucher + "&portal=471&code=BALD", "", 403},
      {THttpMethod::Get, voucher + "&portal=470", "", 400},
      {THttpMethod::Get, "/newsletter?email=a%0Ab@c", "", 400},
      {THttpMethod::Post, "/ereignisse/event", R"({"eventId":"x"})", 400},
      {THttpMethod::Get, "/upload/Scripts/FeedBackReceive.php?kdnr=470", "", 405},
      {THttpMethod::Post, "/upload/Scripts/FeedBackReceive.php?kdnr=470", "no form", 400},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Path.toStdString());
    const THttpAnswer answer = SendHttp(Request(each.Method, each.Path, each.Body));
    EXPECT_EQ(answer.Status, each.Status);
    if (!each.Code) continue;
    const auto document = TXmlDocument::FromBytes(answer.Content);
    EXPECT_EQ(document->Root().Child("error").Child("code").Text(), each.Code);
    EXPECT_EQ(document->Root().Child("error").Child("httpStatusCode").Text().toInt(), each.Status);
  }
  for (const QString& path : {login + key, QString("/ereignisse/event")}) {
    THttpRequest stranger = Request(THttpMethod::Post, path, "{}");
    stranger.Password = "geraten";
    EXPECT_EQ(SendHttp(stranger).Status, 401);
  }
}

TEST_F(SampleShop, TakesOneEventOrAList) {
  const QByteArray event =
      R"({"clientId":"c","sessionId":"s","portalId":"470","eventCategory":"event","eventId":"e","timestamp":1})";
  for (const QByteArray& body : {event, '[' + event + ',' + event + ']'})
    EXPECT_EQ(SendHttp(Request(THttpMethod::Post, "/ereignisse/event", body)).Status, 200);
  EXPECT_EQ((*Shop)->Service<TUsageService>().Events().size(), 3);
}

TEST_F(SampleShop, KeepsOnlyFeedbackThatItCanRead) {
  const auto send = [&](const QString& entry, const QString& portal) {
    const QString archive = Folder.filePath("a.fbk");
    WriteFileSafely(archive, "no archive");
    if (!entry.isEmpty()) TZipWriter(archive, TZipMode::Create).Add({{"portal/Feedback.xml", entry}});
    THttpRequest request = Request(THttpMethod::Post, "/upload/Scripts/FeedBackReceive.php?kdnr=" + portal);
    request.Parts = {{"fbfile", archive, "application/octet-stream", {}}};
    return SendHttp(request).Status;
  };
  EXPECT_EQ(send("", "470"), 400);
  EXPECT_EQ(send("Other.xml", "470"), 400);
  EXPECT_EQ(send("Feedback.xml", "471"), 403);
  EXPECT_TRUE(ListEntries((*Shop)->Folder()).empty());
  EXPECT_EQ(send("Feedback.xml", "470"), 200);
  EXPECT_EQ(send("Feedback.xml", "470"), 200);
  const QStringList received = (*Shop)->Service<TFeedbackService>().Received();
  ASSERT_EQ(received.size(), 2);
  EXPECT_EQ(ReadFile(received[1] + "Feedback.xml"), ReadFile("portal/Feedback.xml"));
}

}  // namespace

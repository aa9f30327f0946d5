#include "foundation/config/CryptingTools.h"
#include "home/contact/DiagnosticData.h"
#include "home/contact/frmInfo.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/skin/DesignTools.h"
#include "support/Environment.h"
#include "support/HttpServer.h"
#include "support/MailServer.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"

#include <QListWidget>
#include <QPushButton>

namespace {
class ServiceWindow : public TNewProjectFixture {
 protected:
  ServiceWindow() {
    Parts.Settings().SetPrgDirectory(ProgramFolder());
    Parts.Settings().SetRelease("5.1");
    Parts.Settings().SetReleaseDate("01.03.2026");
  }
  static void SendTo(const QString& port) {
    const auto hidden = [](const QString& text) { return TCryptingTools().GetEncrypt(text).toLatin1(); };
    WriteFileSafely(ResourcesFolder() + "Connections.xml",
                    "<c><diagnosticdata host='" + hidden("127.0.0.1") + "' port='" + hidden(port) +
                        "' username='" + hidden("anna") + "' password='" + hidden("secret") +
                        "' recipients='" + hidden("service@shop.example") + "'/></c>");
  }
  const TEnvironment Certificate{"SSL_CERT_FILE", THttpServer::CertificateFile()};
};
}  // namespace

TEST_F(ServiceWindow, ShowsOnlyWhatIsThere) {
  TfrmInfo whole;
  LoadDesign(whole);
  whole.ShowForm();
  SaveShot(whole, "service");
  EXPECT_EQ(whole.lbResources->count(), 4);
  EXPECT_FALSE(whole.btnSupport->isEnabled());
  EXPECT_GT(whole.imgInfoTop->height(), 0);

  RemoveFile(ResourcesFolder() + "Pickpoints.xml");
  TfrmInfo less;
  LoadDesign(less);
  less.btnSupport->hide();
  less.ShowForm();
  EXPECT_EQ(less.lbResources->count(), 3);
  EXPECT_FALSE(less.btnSend->isVisible() || less.pnlLine2->isVisible());
  EXPECT_LT(less.height(), whole.height());
}

TEST_F(ServiceWindow, GathersProjectsLogsAndDataButNothingOfAnEarlierRun) {
  NewProject("ALB000020");
  for (const char* file : {"Log/Velmora.log", "Temp/DiagnosticData/earlier.txt"}) {
    CreateFolder(FolderOf(ProgramFolder() + file));
    WriteFileSafely(ProgramFolder() + file, "a line");
  }
  const QByteArray archive = ReadFile(DiagnosticData::GetDataArchive());
  for (const QString& entry : QStringList{"Logs/CLIENT/Velmora.log", "Versions.xml", "dir.txt",
                                          Variables::Project.GetName() + ".prj"})
    EXPECT_TRUE(archive.contains(entry.toUtf8())) << entry.toStdString();
  EXPECT_FALSE(archive.contains("earlier.txt"));
  EXPECT_FALSE(FolderExists(ProgramFolder() + "Temp/DiagnosticData"));
}

TEST_F(ServiceWindow, TellsEveryFailureToSendAndKeepsNoArchive) {
  const TMailServer host(TMailServer::StartTls), unprotected(TMailServer::Plain);
  TfrmInfo window;
  window.ShowForm();
  const auto messagesOfSending = [&] {
    window.btnSend->click();
    EXPECT_FALSE(frmPleaseWait || FileExists(ProgramFolder() + "Temp/DiagnosticData.zip"));
    EXPECT_TRUE(window.isEnabled());
    return std::exchange(Messages->Shown, {});
  };
  SendTo(QString::number(host.Port()));
  EXPECT_EQ(messagesOfSending(), QStringList());
  ASSERT_EQ(host.Mails().size(), 1u);
  EXPECT_TRUE(host.Mails()[0].contains("Diagnose-Daten Velmora Version 5.1 (01.03.2026)"));
  EXPECT_TRUE(host.Mails()[0].contains("DiagnosticData.zip"));

  const QString notSent = "Die Daten konnten nicht übertragen werden.";
  const std::pair<QString, QString> failures[] = {
      {"1", notSent + "\rBitte überprüfen Sie Ihre Internetverbindung."},
      {QString::number(unprotected.Port()), notSent},
      {"none", notSent}};
  for (const auto& [port, message] : failures) {
    SendTo(port);
    EXPECT_EQ(messagesOfSending(), QStringList{message});
  }
  WriteFileSafely(ResourcesFolder() + "Connections.xml", "<c/>");
  EXPECT_EQ(messagesOfSending(), QStringList{"Für Diagnose-Daten ist keine Adresse hinterlegt."});
}

#include "foundation/config/CryptingTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/application/Messages.h"
#include "platform/archive/ZipReader.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "shell/reports/EurekaLogNotify.h"
#include "shell/reports/frmSendReport.h"
#include "support/Environment.h"
#include "support/HttpServer.h"
#include "support/MailServer.h"
#include "support/RecordingLogger.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QMessageBox>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTimer>

#include <csignal>
#include <stdexcept>

namespace {
QByteArray Hidden(const QString& text) { return TCryptingTools().GetEncrypt(text).toLatin1(); }

/// A program folder with logs and a mail host, and the reporter that watches the application.
class SendReport : public testing::Test {
 protected:
  SendReport() {
    CreateFolder(Program + "Resources/Html");
    CreateFolder(Program + "Log/Client");
    Write("Log/Client/client.log", "a line");
    Write("Resources/Logger.xml",
          R"(<l><logging id="CLIENT" dir="Log\Client"/><logging id="TOOL" dir="Log\Tool"/></l>)");
    Write("Resources/Predefined.xml",
          R"(<p><logresources><r id="Versions.xml"/><r id="Gone.xml"/></logresources></p>)");
    Write("Resources/Versions.xml",
          R"(<v><version type="DATA" id="7"/><version type="APPLICATION" id="5.1"/></v>)");
    Write("Resources/Connections.xml",
          "<c><diagnosticdata host='" + Hidden("127.0.0.1") + "' port='" +
              Hidden(QString::number(Mails.Port())) + "' username='" + Hidden("anna") + "' password='" +
              Hidden("secret") + "' recipients='" +
              Hidden("a@shop.example; \"Technik, Nacht\" <b@shop.example>") + "'/></c>");
    Notify.SetDialog([this](TBugReport& report) {
      Shown += report.Lines;
      report.ReproduceText = "Ich habe geklickt.";
      return IsAgreed;
    });
  }
  void Write(const QString& name, const QByteArray& content) { WriteFileSafely(Program + name, content); }
  /// As if a handler of a button had failed.
  void Fail(const std::function<void()>& handler) {
    PostTo(*qApp, handler);
    for (int pass = 0; pass < 5; ++pass) ProcessMessages();
  }

  const QTemporaryDir Folder;
  const QString Program = Folder.path() + "/";
  const TMailServer Mails{TMailServer::StartTls};
  const TEnvironment Certificate{"SSL_CERT_FILE", THttpServer::CertificateFile()};
  const TRecordingLog Log;
  TEurekaLogNotify Notify{Program, [](const QString& archive) { WriteFileSafely(archive, "projects"); }};
  bool IsAgreed = false;
  QList<QStringList> Shown;
};

TEST_F(SendReport, ShowsWhatNoHandlerCaught) {
  Fail([] { Raise(EUserException({34, "Fehler bei der Auftragsgenerierung."})); });
  Fail([] { throw std::runtime_error("disk"); });
  Fail([] { throw 5; });
  EXPECT_EQ(Shown, QList<QStringList>({{"Fehlercode: 34", "Fehler bei der Auftragsgenerierung."},
                                       {"disk"},
                                       {"Fehlercode: 6", "Unbekanner Fehlertyp im Programm."}}));
  EXPECT_EQ(Log.Count("ERROR Unhandled Exception (std::runtime_error): disk: disk"), 1);
  EXPECT_TRUE(Mails.Mails().empty()) << "sent without consent";
}

TEST_F(SendReport, IsNoEndlessRowOfWindows) {
  for (int paint = 0; paint < 5; ++paint) Fail([] { throw std::runtime_error("paint"); });
  EXPECT_EQ(Shown.size(), 1);
  EXPECT_EQ(Log.Count("Unhandled Exception"), 5);
  Notify.SetDialog([&](TBugReport&) -> bool {
    Fail([] { throw std::runtime_error("from below the window"); });
    return false;
  });
  Fail([] { throw std::runtime_error("other"); });
  EXPECT_EQ(Log.Count("from below the window"), 1);
}

TEST_F(SendReport, SendsWhatHelpsToFindTheFailure) {
  IsAgreed = true;
  Fail([] { Raise(EReadException("Kein Umschlag", TSource("a.dat"))); });
  ASSERT_EQ(Mails.Mails().size(), 1u);
  const QByteArray mail = Mails.Mails()[0];
  EXPECT_TRUE(mail.contains("Subject: Fehlerbericht 5.1\r\n"));
  EXPECT_TRUE(mail.contains("To: a@shop.example, b@shop.example\r\n"));
  for (const char* file : {"dir.txt", "LogsCLIENT.zip", "Versions.xml", "Projects.zip"})
    EXPECT_TRUE(mail.contains("filename=\"" + QByteArray(file) + '"')) << file;
  const qsizetype start = mail.indexOf("\r\n\r\n", mail.indexOf("text/plain")) + 4;
  const QString text = QByteArray::fromBase64(mail.mid(start, mail.indexOf("\r\n--", start) - start));
  for (const char* part : {"Version: 5.1", "Ich habe geklickt.", "Raised in", "from Source a.dat"})
    EXPECT_TRUE(text.contains(part)) << part << " is missing in\n" << text.toStdString();

  EXPECT_EQ(ListFiles(Program + "Log/Tmp"), QStringList("Projects.zip"));
  EXPECT_EQ(Log.Count("Log/Tool\" were no files found"), 1);
  EXPECT_EQ(Log.Count("Gone.xml\" which shall be added to bug-report does not exist"), 1);
}

TEST_F(SendReport, NotesACrashFromTheFirstMomentOn) {
  EXPECT_EXIT(raise(SIGSEGV), testing::KilledBySignal(SIGSEGV), "");
  EXPECT_TRUE(FileExists(Program + "Log/Crash.txt"));
}

TEST_F(SendReport, OffersWhatACrashHasLeft) {
  Write("Log/Crash.txt", "Signal: SEGV\n");
  Notify.OfferCrashReport();
  Fail([] {});
  EXPECT_EQ(Shown.size(), 1);
  EXPECT_EQ(Log.Count("Signal: SEGV"), 1);
  EXPECT_FALSE(FileExists(Program + "Log/Crash.txt"));
}

TEST_F(SendReport, SaysSoWhenNothingCouldBeSentOrMemoryOrRoomIsShort) {
  QStringList hints;
  QTimer timer;
  QObject::connect(&timer, &QTimer::timeout, [&] {
    if (auto* box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget())) {
      hints += box->text().section('\n', 0, 0);
      SaveShot(*box, "SendReportHint");
      box->accept();
    }
  });
  timer.start(10);
  RemoveFile(Program + "Resources/Connections.xml");
  IsAgreed = true;
  Fail([] { throw std::runtime_error("disk"); });
  for (int paint = 0; paint < 2; ++paint) Fail([] { throw std::bad_alloc(); });
  Fail([] {
    try {
      throw EFileError("a.dat", "no room", ENOSPC);
    } catch (const std::exception&) {
      Raise(EUserException({34, "Das Projekt konnte nicht gespeichert werden."}));
    }
  });
  EXPECT_EQ(hints, QStringList({"Der Fehlerbericht konnte nicht übertragen werden.",
                                "Für diesen Vorgang steht zu wenig Arbeitsspeicher zur Verfügung.",
                                "Auf dem Datenträger ist kein Platz mehr."}));
  EXPECT_EQ(Shown.size(), 1);
  EXPECT_EQ(Log.Count("Unhandled Exception (std::bad_alloc)"), 2);
}

TEST(SendReportWindow, TakesInWhatTheUserDid) {
  TfrmSendReport form;
  form.SetExceptionText(
      {"Fehlercode: 34", "Fehler bei der Auftragsgenerierung.\rException of class EFileException"});
  QTimer::singleShot(0, &form, [&] {
    QTest::keyClicks(form.focusWidget(), "Seite 7 gedreht");
    SaveShot(form, "SendReport");
    form.findChild<QPushButton*>("btnSend")->click();
  });
  EXPECT_EQ(form.ShowModal(), mrOk);
  EXPECT_EQ(form.GetReproduceText(), "Seite 7 gedreht");
  EXPECT_EQ(form.findChild<QPlainTextEdit*>("memErrorMessage")->toPlainText(),
            "Fehlercode: 34\nFehler bei der Auftragsgenerierung.\nException of class EFileException");
}
}  // namespace

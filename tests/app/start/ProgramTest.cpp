#include "app/start/Program.h"
#include "foundation/config/CryptingTools.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "foundation/core/PlatformTools.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/MainWindow.h"
#include "platform/xml/Xml.h"
#include "sampleshop/ShopPortal.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"
#include "support/FullDisk.h"
#include "support/HttpServer.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <QElapsedTimer>
#include <QMessageBox>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTimer>

#include <functional>

namespace {

/// A program folder as the set-up leaves it, and a user who closes every message and then the main window.
class Program : public testing::Test {
 protected:
  Program() {
    // The lock of a program that runs beside the tests lies elsewhere.
    qputenv("XDG_RUNTIME_DIR", QFile::encodeName(Folder.path()));
    SetProgramFolder(Folder.path());
    WriteScript("VelmoraApp", "");
    CopyFolder("portal", ResourcesFolder());
    PointPortalAt(ResourcesFolder(), NoShopPort);
  }
  ~Program() override { SetProgramFolder({}); }

  static void WriteScript(const QString& name, const QString& commands) {
    WriteFileSafely(ProgramFolder() + name, ("#!/bin/sh\n" + commands).toUtf8());
    QFile::setPermissions(ProgramFolder() + name, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
  }

  /// Runs the program until `isDone` says that the user has seen enough.
  int Run(
      const QStringList& arguments = {"start"}, const std::function<bool()>& isDone = [] { return true; }) {
    Messages.clear();
    QElapsedTimer time;
    time.start();
    QTimer user;
    QObject::connect(&user, &QTimer::timeout, [&] {
      if (QWidget* message = QApplication::activeModalWidget()) {
        auto* yes = message->findChild<QPushButton*>("btnYes");
        if (yes && yes->isVisible()) return yes->click();
        const auto* box = qobject_cast<QMessageBox*>(message);
        const auto* text = message->findChild<QLabel*>("lblMessage");
        Messages += box ? box->text() : text ? text->text() : message->windowTitle();
        IsOverMainWindow = MainWindow() && MainWindow()->isVisible();
        message->close();
      } else if (MainWindow() && MainWindow()->isVisible() && (isDone() || time.hasExpired(10000))) {
        // A timer rests while its own event lasts, and closing asks a question.
        QTimer::singleShot(0, MainWindow(), [] {
          if (MainWindow()->isVisible() && !QApplication::activeModalWidget()) MainWindow()->close();
        });
      }
    });
    user.start(5);
    return TProgram(QStringList("/anywhere/VelmoraApp") + arguments).Run();
  }

  /// Everything that the last run has logged.
  QString Log() const {
    const QStringList files = ListFiles(ProgramFolder() + "Log", "Velmora_*.log");
    return files.isEmpty() ? QString() : ReadFile(ProgramFolder() + "Log/" + files.last());
  }

  static QString Hidden(const QString& text) { return TCryptingTools().GetEncrypt(text); }

  const QTemporaryDir Folder;
  QStringList Messages;
  bool IsOverMainWindow = false;  ///< the last message
};

TEST_F(Program, StartsInItsOrderAndTellsTheService) {
  THttpServer service;
  service.Serve("/event", {200, "{}"});
  const auto connections = TXmlDocument::FromFile(ResourcesFolder() + "Connections.xml");
  for (TXmlNode item : connections->Root().Child("apiconfigs").FirstChild()) {
    if (item.AttributeIs("key", "url")) item.SetAttribute("value", Hidden(service.Address()));
    if (item.AttributeIs("key", "enabled")) item.SetAttribute("value", Hidden("true"));
  }
  connections->SaveToFile(ResourcesFolder() + "Connections.xml");

  EXPECT_EQ(Run({"start", "ignored"},
                [&] {
                  SaveShot(*MainWindow(), "welcome");
                  return !service.Calls().empty();
                }),
            0);
  EXPECT_EQ(Messages, QStringList());
  EXPECT_EQ(QCoreApplication::translate("QPlatformTheme", "Cancel"), "Abbrechen");
  const std::vector<TServedCall> calls = service.Calls();
  ASSERT_FALSE(calls.empty());
  EXPECT_TRUE(calls[0].Body.contains("\"eventId\":\"session.start\"")) << calls[0].Body.toStdString();

  const QString log = Log();
  qsizetype position = 0;
  for (const char* part :
       {"Velmora starts logging", "PROGRAMSTART: Version:1.0.0|Created:01.12.2026|Portal-Id:470|",
        "Finished clearing references", "PROGRAMCLOSE"}) {
    const qsizetype found = log.indexOf(part, position);
    EXPECT_GE(found, position) << part << " is missing or too early in\n" << log.toStdString();
    position = std::max(position, found);
  }
  for (const char* folder : {"Temp", "Screenshots", "Projects"})
    EXPECT_TRUE(FolderExists(ProgramFolder() + folder)) << folder;
  EXPECT_FALSE(MainApp.HasContainer());
  EXPECT_FALSE(Variables::xmlPortal);
  EXPECT_TRUE(TContext<IPlatformTools>::GetInitialized());
}

TEST_F(Program, SurvivesEveryDamagedFileWithAllSettings) {
  ASSERT_EQ(Run({"start"},
                [] {
                  TSettings& settings = MainApp.GetContainer()->GetSettings();
                  settings.SetPoolPath("/home/anna/Bilder/");
                  settings.GetProxySettings().SetPassword("geheim");
                  return true;
                }),
            0);
  const auto content = [](const QString& name) { return ReadFile(ResourcesFolder() + name); };
  const QByteArray settings = content("UserSettings.xml"), basket = content("Basket.xml");
  ASSERT_TRUE(settings.contains("/home/anna/Bilder/"));

  QMap<QString, QByteArray> files;
  for (const QString& name : ListFiles(ResourcesFolder(), "*.xml")) files[name] = content(name);
  const std::pair<const char*, std::function<void(const QString&, const QByteArray&)>> damages[] = {
      {"missing", [](const QString& file, const QByteArray&) { RemoveFile(file); }},
      {"empty", [](const QString& file, const QByteArray&) { WriteFileSafely(file, QByteArray()); }},
      {"unreadable",
       [](const QString& file, const QByteArray&) {
         RemoveFile(file);
         ASSERT_TRUE(QFile::link("/proc/self/mem", file));  // each reading ends in an input/output error
       }},
      {"half written", [](const QString& file,
                          const QByteArray& whole) { WriteFileSafely(file, whole.left(whole.size() / 2)); }},
  };
  for (const auto& [kind, damage] : damages) {
    SCOPED_TRACE(kind);
    for (const QString& name : files.keys()) damage(ResourcesFolder() + name, files[name]);
    EXPECT_EQ(Run(), 0);
    EXPECT_EQ(Messages, QStringList());
    EXPECT_EQ(content("UserSettings.xml"), settings);
    EXPECT_EQ(content("Basket.xml"), basket);
    files.remove("logger.xml");  // the program logs without it
    for (const QString& name : files.keys()) EXPECT_EQ(content(name), files[name]) << name.toStdString();
  }
}

TEST_F(Program, StartsWithDamagedPictures) {
  for (const char* folder : {"KeyAccount/", "Startscreen/", "Articles/"})
    for (const QString& name : ListFiles(ResourcesFolder() + folder))
      if (const QString file = ResourcesFolder() + folder + name; !name.endsWith(".qss"))
        WriteFileSafely(file, ReadFile(file).left(FileSize(file) / 2));
  EXPECT_EQ(Run(), 0);
  EXPECT_EQ(Messages, QStringList());
}

TEST_F(Program, GoesOnWithDefaultsWhenTheUsersSettingsAreLostForGood) {
  WriteFileSafely(ResourcesFolder() + "UserSettings.xml", QByteArray("<settings><pro"));
  EXPECT_EQ(Run(), 0);
  EXPECT_EQ(Messages, QStringList());
  EXPECT_TRUE(FileExists(ResourcesFolder() + "UserSettings.xml.damaged"));
  EXPECT_TRUE(ReadFile(ResourcesFolder() + "UserSettings.xml").contains("</settings>"));
}

TEST_F(Program, SaysOnceThatItsProjectsFolderIsGone) {
  for (const int messages : {0, 1, 0}) {
    if (messages > 0) RemoveFolder(ProgramFolder() + "Projects");
    EXPECT_EQ(Run(), 0);
    EXPECT_EQ(Messages.size(), messages) << Messages.join('|').toStdString();
  }
}

TEST_F(Program, ReportsWhatKeepsItFromStarting) {
  RemoveFile(ResourcesFolder() + "Portal.xml");
  EXPECT_EQ(Run(), 1);
  EXPECT_EQ(Messages.size(), 1);
  EXPECT_TRUE(Log().contains("Portal.xml")) << Log().toStdString();
  EXPECT_FALSE(MainApp.HasContainer());
}

TEST_F(Program, ReportsAFailedStartTogetherWithTheProjects) {
  WriteFileSafely(ResourcesFolder() + "Settings.xml", QByteArray("<settings/>"));
  CreateFolder(ProgramFolder() + "Projects");
  WriteFileSafely(ProgramFolder() + "Projects/ALB_1.prj", QByteArray("<project/>"));
  QTimer sender;
  QObject::connect(&sender, &QTimer::timeout, [] {
    if (QWidget* message = QApplication::activeModalWidget())
      if (auto* send = message->findChild<QPushButton*>("btnSend")) send->click();
  });
  sender.start(1);
  EXPECT_EQ(Run(), 1);
  EXPECT_TRUE(FileExists(ProgramFolder() + "Log/Tmp/Projects.zip"));
}

TEST_F(Program, SaysThatItsFolderTakesNothingMore) {
  const TFullDisk disk(100);
  EXPECT_EQ(Run(), 1);
  ASSERT_EQ(Messages.size(), 1);
  EXPECT_TRUE(Messages[0].contains("nichts schreiben") && Messages[0].contains(ProgramFolder()))
      << Messages[0].toStdString();
}

TEST_F(Program, ReportsAFailureOfAHandlerOverItsModules) {
  bool hasFailed = false;
  const auto fail = [&] {
    if (!std::exchange(hasFailed, true)) PostTo(*qApp, [] { throw std::runtime_error("disk"); });
    return !Messages.isEmpty();
  };
  EXPECT_EQ(Run({"start"}, fail), 0);
  EXPECT_EQ(Messages, QStringList("Fehlerbericht senden"));
  EXPECT_TRUE(Log().contains("Unhandled Exception (std::runtime_error): disk")) << Log().toStdString();
  EXPECT_FALSE(Log().contains("TEurekaLogNotify.ShowReport")) << "the module could not be shown";
}

TEST_F(Program, AsksAboutACrashOverItsMainWindow) {
  // For a video among the tiles the program asks whether there is an internet, and handles events meanwhile.
  THttpServer internet;
  internet.Serve("/", {.Content = "Hello", .DelayMs = 300});
  const auto connections = TXmlDocument::FromFile(ResourcesFolder() + "Connections.xml");
  connections->Root().Child("onlinecheck").SetAttribute("url", Hidden(internet.Address()));
  connections->SaveToFile(ResourcesFolder() + "Connections.xml");
  const auto portal = TXmlDocument::FromFile(ResourcesFolder() + "Portal.xml");
  const TXmlNode headline = portal->Root().Child("startscreen").FirstChild();
  headline.Child("categories").FirstChild().Child("cells").FirstChild().SetAttribute("url", "video");
  portal->SaveToFile(ResourcesFolder() + "Portal.xml");
  CreateFolder(ProgramFolder() + "Log");
  WriteFileSafely(ProgramFolder() + "Log/Crash.txt", QByteArray("Signal: SEGV\n"));

  EXPECT_EQ(Run({"start"}, [&] { return !Messages.isEmpty(); }), 0);
  EXPECT_EQ(internet.Calls().size(), 1u);
  EXPECT_EQ(Messages, QStringList("Fehlerbericht senden"));
  EXPECT_TRUE(IsOverMainWindow);
}

TEST_F(Program, ShowsAFailedUpdateOnceAndStarts) {
  THttpServer server;
  const auto connections = TXmlDocument::FromFile(ResourcesFolder() + "Connections.xml");
  TXmlNode entry = connections->Root().Child("resources").Append("resource");
  entry.SetAttribute("url", Hidden(server.Address("/gone.xml")));
  entry.SetAttribute("target", Hidden("Gone.xml"));
  connections->SaveToFile(ResourcesFolder() + "Connections.xml");

  EXPECT_EQ(Run(), 0);
  ASSERT_EQ(Messages.size(), 1);
  EXPECT_TRUE(Messages[0].startsWith("Fehlercode (")) << Messages[0].toStdString();
  EXPECT_TRUE(Log().contains("ProjectFile: Update resources failed (")) << Log().toStdString();
}

TEST_F(Program, RunsOnlyOnce) {
  const TStartLock other("VelmoraApp");
  ASSERT_TRUE(other.IsHeld());
  EXPECT_EQ(Run(), 0);
  EXPECT_FALSE(FolderExists(ProgramFolder() + "Log"));
}

TEST_F(Program, StartsTheLauncherUnlessItIsToldToStart) {
  // The launcher finds the lock free.
  const QString trace = ProgramFolder() + "started";
  const QString lock = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/VelmoraApp.lock";
  WriteScript("Velmora", "flock -n '" + lock + "' true && touch '" + trace + "'\n");

  const std::pair<QStringList, const char*> cases[] = {
      {{}, "PROGRAMCLOSE: Program started without parameter. Launcher started. ShellOpen-result: 42"},
      {{"START"},
       "PROGRAMCLOSE: Program started with wrong parameter \"START\". Launcher started. ShellOpen-result: "
       "42"},
  };
  for (const auto& [arguments, line] : cases) {
    RemoveFile(trace);
    EXPECT_EQ(Run(arguments), 0);
    EXPECT_TRUE(Log().contains(line)) << Log().toStdString();
    // And it ends before the next start.
    EXPECT_TRUE(WaitUntil([&] { return FileExists(trace) && TStartLock("VelmoraApp").IsHeld(); }));
  }
}

TEST_F(Program, GoesOnItselfWithoutALauncher) {
  const QString program = ProgramFolder() + "VelmoraApp", launcher = ProgramFolder() + "Velmora";
  const std::pair<const char*, std::function<bool()>> cases[] = {
      {"none", [] { return true; }},
      {"a link to the program", [&] { return QFile::link(program, launcher); }},
      {"a second name of the program",
       [&] {
         return RemoveFile(launcher) && link(QFile::encodeName(program), QFile::encodeName(launcher)) == 0;
       }},
  };
  for (const auto& [kind, prepare] : cases) {
    SCOPED_TRACE(kind);
    ASSERT_TRUE(prepare());
    EXPECT_EQ(Run({}), 0);
    EXPECT_TRUE(Log().contains("WARN  ") && Log().contains("There is no launcher")) << Log().toStdString();
  }
}

TEST_F(Program, KnowsATestInstallationByItsMarkers) {
  for (const char* marker : {"MAIN00000.png", "NOUPGRADE.png"})
    WriteFileSafely(ResourcesFolder() + "KeyAccount/" + marker, QByteArray("x"));
  EXPECT_EQ(Run({"start"},
                [] {
                  EXPECT_EQ(MainApp.GetContainer()->GetSettings().GetTitle(), "Velmora (TESTVERSION)");
                  return true;
                }),
            0);
  EXPECT_TRUE(Variables::Prg.IsTestInstallation && Variables::Prg.SkipsProjectUpgrade);
}

}  // namespace

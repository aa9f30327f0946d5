/*
 * Shows the real windows of the upgrade and saves pictures of them. Since a note blocks its
 * caller, ExpectNote prepares the checks and the closing key beforehand, and the upgrade then runs
 * into them.
 */
#include "UpgradeFixture.h"
#include "operations/upgrade/UpgradeWindows.h"
#include "platform/controls/HtmlView.h"
#include "products/windows/MessageWindows.h"
#include "shell/dialogs/PleaseWaitOrder.h"
#include "support/Shots.h"

#include <QLabel>
#include <QTest>

namespace {

using UpgradeWindows = TUpgradeFixture;

void ExpectNote(const QString& shot, const QString& words) {
  WhenShown([=](TForm& note) {
    EXPECT_TRUE(note.isEnabled());
    EXPECT_FALSE(frmPleaseWait);
    const QString text = note.findChild<THtmlView*>()->toPlainText();
    // A brace left in the text would mean a placeholder that was not filled in.
    EXPECT_TRUE(text.contains(words) && !text.contains('{')) << qPrintable(text);
    SaveShot(note, shot);
    QTest::keyClick(note.findChild<THtmlView*>(), Qt::Key_Return);
    EXPECT_NE(note.ModalResult(), mrNone);
    // If the key has no effect, the note is closed here; otherwise the test would wait in it for
    // good.
    if (note.ModalResult() == mrNone) note.close();
  });
}

TEST_F(UpgradeWindows, ShowTheThreeNotes) {
  MainApp.SetUIServices(std::make_shared<TUIServices>());
  Slots.Store<IMessageWindows>(std::make_shared<TMessageWindows>());
  const QString calendar = OldProjects::Calendar(2);
  OldProjects::ChangePages(OldProjects::Book(), [](TdtpDocument& document) {
    for (const int page : {2, 7}) document.GetLoadedPages(page)->SetIsDefaultPage(true);
  });
  OldProjects::Book("DPB000002");
  // The expected order is that in which the upgrade reaches the projects, with the calendar last.
  ExpectNote("upgrade-spine", "Buchrücken");
  ExpectNote("upgrade-pages", "„Oma & Opa <3“");
  ExpectNote("upgrade-calendar", "E-Mail: ");
  {
    TUpgradeWindows windows(nullptr);
    PortalTools::UpdateProjectsToCurrentVersion(ProjectsFolder, windows);
  }
  EXPECT_TRUE(ConvertProjectForUse(calendar));
}

TEST_F(UpgradeWindows, ShowHowFarASplitIs) {
  QWidget owner;
  auto progress = TUpgradeWindows(&owner).BeginSplit(2);
  progress->ShowPart(1);
  progress->ShowFile(48, 240);
  // QPointer becomes null once the window is destroyed, so the check after reset() does not touch
  // freed memory.
  const QPointer window = owner.findChild<TfrmPleaseWaitOrder*>();
  EXPECT_TRUE(window->isVisible() && window->isEnabled() && !owner.isEnabled());
  EXPECT_EQ(window->lblProject->text(), "48 \\ 240");
  SaveShot(*window, "upgrade-split");
  progress.reset();
  EXPECT_TRUE(!window && owner.isEnabled());
}

}  // namespace

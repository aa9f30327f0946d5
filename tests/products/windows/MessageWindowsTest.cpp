#include "platform/files/SafeFile.h"
#include "products/windows/MessageWindows.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

#include <QCheckBox>

TEST(MessageWindows, TellWhetherTheUserHasSeenEnough) {
  const TProgramParts parts;
  const QTemporaryDir folder;
  const QString page = folder.filePath("Spine.de");
  WriteFileSafely(page, "<p><b>Der Buchrücken ist jetzt breiter.</b></p><p>Bitte prüfen Sie den Titel.</p>");
  const QString prices =
      "<font face=\"Arial\" size=\"10\">Fotoabzug im 10 x 15 cm Format erhalten Sie zu attraktiven "
      "Staffelpreisen: </b><br><br><IND x=\"20\">1 - 49 Stück:<IND x=\"140\">0,19 EUR/Stück<br>"
      "<IND x=\"20\">ab 50 Stück:<IND x=\"140\">0,15 EUR/Stück</font>";
  TMessageWindows windows;
  for (const bool canDisable : {true, false}) {
    const auto answer = [canDisable](const QString& shot) {
      WhenShown([=](TForm& form) {
        SaveShot(form, shot + (canDisable ? "" : "Always"));
        auto* box = form.findChild<QCheckBox*>("chbDisable");
        EXPECT_EQ(box->isVisible(), canDisable);
        if (canDisable) QTest::mouseClick(box, Qt::LeftButton, {}, {8, box->height() / 2});
        form.SetModalResult(mrOk);
      });
    };
    answer("MessagePage");
    EXPECT_EQ(windows.ShowHtmlFile(page, canDisable), canDisable);
    answer("PriceScaling");
    EXPECT_EQ(windows.ShowInformation(prices, canDisable), canDisable);
  }
}

#include "LookFixture.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "platform/controls/HtmlView.h"
#include "shell/dialogs/PleaseWait.h"

#include <QWindow>

namespace {

class Enhancement : public TLookFixture {
 protected:
  int TagOf(const QString& file) { return Context.Offers.IsImageEnhancementActivated(file); }
  QAction& Item(const char* name) { return *Look.Enhancement.pmuSettingsIe.findChild<QAction*>(name); }
  QString StoredSettings() const {
    const auto project = TXmlDocument::FromFile(Variables::Project.FileName);
    return project->Root().AttributeOr("ieedited") + project->Root().AttributeOr("ieunedited");
  }
  QString Lamp() const {
    for (const char* lamp : {"imgEnhancementGRAY", "imgEnhancementYELLOW", "imgEnhancementGREEN"})
      if (!Control<QWidget>(lamp).isHidden()) return QString(lamp).mid(14);
    return {};
  }

  const QString FromCamera = "examples/01 Abfahrt.jpg",
                Edited = QDir::current().filePath("examples/13 Lavendel.jpg");
};

TEST_F(Enhancement, NewPhotosFollowTheProjectsSettings) {
  for (const QString& name : ListFiles("examples", "*.jpg"))
    if (!Edited.endsWith(name)) {
      EXPECT_EQ(TagOf("examples/" + name), 1) << "and nothing is asked";
    }
  Item("mimEditedIeON").trigger();
  Item("mimUnEditedIeOFF").trigger();
  EXPECT_EQ(StoredSettings(), "10");
  EXPECT_EQ(std::pair(TagOf(Edited), TagOf(FromCamera)), std::pair(1, 2));
  Item("mimEditedIeOFF").trigger();
  Item("mimUnEditedIeON").trigger();
  EXPECT_EQ(std::pair(TagOf(Edited), TagOf(FromCamera)), std::pair(2, 1));
  Look.Enhancement.pmuSettingsIe.adjustSize();
  SaveShot(Look.Enhancement.pmuSettingsIe, "editor-enhancement-menu");

  Context.Notices.ProjectRead.Call();  // as after the book assistant
  EXPECT_EQ(StoredSettings(), "21");
  RemoveFile(ResourcesFolder() + "Html/IMAGEENHANCEMENTINFO/ImageEnhancementInfo.de");
  EXPECT_EQ(TagOf(Edited), 1);
}

class StoredEnhancement : public Enhancement {
  void SetUp() override {}
};

TEST_F(StoredEnhancement, IsReadAtTheOpeningButForNonsense) {
  const QString file = NewProject("ALB000020");
  const auto project = TXmlDocument::FromFile(file);
  project->Root().SetAttribute("ieedited", "7");
  project->Root().SetAttribute("ieunedited", "0");
  project->SaveToFile(file);
  OpenFile(file);
  EXPECT_TRUE(Item("mimEditedIeASK").isChecked());
  EXPECT_EQ(TagOf(FromCamera), 2);
}

TEST_F(Enhancement, AnEditedPhotoIsAskedAboutAlsoOverTheWaitWindow) {
  using TQuestion = TfrmViewerHtmlMessage;
  const QString odd = ProgramFolder() + "a\"><b>böse #1 & 50%.jpg";
  CopyFileTo(Edited, odd);
  {
    const TPleaseWait wait(&Window);
    WhenShown<TQuestion>([](TQuestion& question) {
      EXPECT_TRUE(question.btnOk->isEnabled());
      EXPECT_EQ(question.windowHandle()->transientParent(), frmPleaseWait->windowHandle());
      EXPECT_FALSE(question.HTMLViewer->toPlainText().contains("böse"));
      EXPECT_TRUE(question.HTMLViewer->toHtml().contains("width=\"150\" height=\"100\""));
      SaveShot(question, "editor-enhancement-question");
      question.btnOk->click();
    });
    EXPECT_EQ(TagOf(odd), 2);
  }
  WhenShown<TQuestion>([](TQuestion& question) {
    question.chbDisable->click();
    question.close();
  });
  EXPECT_EQ(TagOf(Photo), 1) << "it has no camera data";
  Item("mimUnEditedIeOFF").trigger();
  WhenShown<TQuestion>([](TQuestion& question) {
    question.chbDisable->click();
    question.btnClose->click();
  });
  EXPECT_EQ(TagOf(Photo), 1);
  EXPECT_EQ(TagOf(Edited), 1);
  EXPECT_EQ(StoredSettings(), "20");
}

TEST_F(Enhancement, TheLampFollowsTheSelectionAndItsBoxSwitchesIt) {
  EXPECT_EQ(Lamp(), "GRAY");
  TdtpBitmapShape& below = AddClipart();
  TdtpCropBitmap& box = SelectedPhoto();
  TdtpBitmapShape& above = AddClipart();
  EXPECT_EQ(Lamp(), "GREEN");
  QTest::mouseClick(&Control<QWidget>("lblEnhancement"), Qt::LeftButton);
  EXPECT_EQ(std::pair(box.Tag(), Lamp()), std::pair(2, QString("YELLOW")));
  Select({&box, &above});
  EXPECT_EQ(Lamp(), "GRAY");
  EXPECT_FALSE(Commands.acBitmapEnhancement.isEnabled());
  below.SetTag(2);
  Select({&below, &box});
  EXPECT_EQ(Lamp(), "YELLOW");
  Look.Enhancement.pmuBitmapIe.actions().first()->trigger();
  EXPECT_EQ(std::pair(box.Tag(), below.Tag()), std::pair(1, 2));
  box.EffectAddClass<TdtpSepiaEffect>();
  Select({&box});
  EXPECT_EQ(Lamp(), "GRAY");

  RemoveFile(ResourcesFolder() + "Html/ImageEnhancement/ImageEnhancement.de");
  Item("mimIeINFO").trigger();
  EXPECT_EQ(Messages->Shown.filter("Info zur Bildoptimierung").size(), 1);
}

TEST_F(Enhancement, AllPhotosAreSwitchedButNoEmptyBoxAndNoPictureOfTheShop) {
  std::vector<TdtpCropBitmap*> boxes{AddGroupOfPhotos().front()};
  for (const int tag : {1, -1, 20000, 1, 2}) {
    boxes.push_back(&AddPhotoBox(Photo, {30, 60, 110, 120}));
    boxes.back()->SetTag(tag);
  }
  boxes[4]->SetAllowSelect(false);
  boxes[5]->SetName("BACKGROUND");
  boxes[1]->EffectAddClass<TdtpBrightContrEffect>();
  boxes[1]->EffectAddClass<TdtpFrameEffect>();
  boxes[1]->EffectAddClass<TdtpSepiaEffect>();
  Document.SetCurrentPageIndex(4);
  const auto tags = [&boxes] {
    QStringList all;
    for (const TdtpCropBitmap* box : boxes) all << QString::number(box->Tag());
    return all.join(' ');
  };
  struct TCustomer : TMessages {
    TConfirmationType GetUserConfirmationHtm(const QString&, const QStringList&) override { return Answer; }
    TConfirmationType Answer = ctNo;
  };
  const auto customer = std::make_shared<TCustomer>();
  MainApp.SetUIServices(customer);
  Item("mimAllIeOff").trigger();
  EXPECT_EQ(tags(), "1 1 -1 20000 1 2");
  customer->Answer = ctYes;
  Item("mimAllIeOff").trigger();
  EXPECT_EQ(tags(), "2 2 -1 20000 1 2");
  EXPECT_EQ(boxes[1]->GetEffectCount(), 3);
  Item("mimAllIeOn").trigger();
  EXPECT_EQ(tags(), "1 1 -1 20000 1 2");
  EXPECT_EQ(boxes[1]->GetEffectCount(), 1);
}

}  // namespace

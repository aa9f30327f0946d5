#include "editors/creative/extras/OptionsFrames.h"
#include "editors/creative/extras/frmCreativeEditorOptions.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "products/lookups/CatalogueDocuments.h"
#include "support/NewProjectFixture.h"
#include "support/RecordingLogger.h"
#include "support/Shots.h"
#include "support/WhenShown.h"

#include <QLabel>
#include <QPushButton>
#include <QTest>

namespace {

class Options : public TNewProjectFixture {
 protected:
  using TDialog = TfrmCreativeEditorOptions;

  Options() { Parts.Settings().SetPrgDirectory(ProgramFolder()); }

  void Begin(const QString& article) {
    File = NewProject(article);
    Project = TXmlDocument::FromFile(File);
  }
  bool Show(const std::function<void(TDialog&)>& act) {
    WhenShown<TDialog>(act);
    return TDialog::ChangeOptions(nullptr, *Project, File);
  }
  static void Click(TDialog& dialog, size_t group, const QString& id) {
    QTest::mouseClick(dialog.Groups.at(group)->Item(id), Qt::LeftButton);
    ProcessMessages();
  }
  TXmlNode Stored(const QString& id) const { return CreativeEditorTools::AdditiveOf(Project->Root(), id); }
  static TXmlNode Offered(const QString& article, const QString& id) {
    return CreativeEditorTools::AdditiveOf(CatalogueDocuments::DefArticle(article.left(3), article), id);
  }

  QString File;
  std::shared_ptr<TXmlDocument> Project;
};

TEST_F(Options, TilesLeadToAnotherArticleAndItsPrice) {
  Begin("ALB000020");
  const TXmlNode images = Project->Root().Child("images");
  EXPECT_TRUE(Show([this](TDialog& dialog) {
    EXPECT_EQ(dialog.lblPrice->text(), "34,95 €*");
    Click(dialog, 1, "GLO");
    Click(dialog, 0, "QU");
    EXPECT_EQ(dialog.lblPrice->text(), "31,95 €*");
    EXPECT_EQ(dialog.lblDescriptionTitleMiddleShort->text(), "quadratisch");
    EXPECT_TRUE(dialog.Groups[1]->Item("GLO")->isChecked());
    EXPECT_EQ(Project->Root().AttributeOr("article"), "ALB000020")
        << "an import may save the project meanwhile";
    SaveShot(dialog, "options-book");
    dialog.btnForward->click();
  }));
  EXPECT_EQ(Project->Root().AttributeOr("article"), "ALB000021");
  EXPECT_EQ(Stored("SURFACE").AttributeOr("value"), "GLO");
  EXPECT_EQ(Stored("PAGES").AttributeOr("value"), "24");
  EXPECT_TRUE(images == Project->Root().Child("images"));
}

TEST_F(Options, ASizeThatIsNoLongerOfferedCannotBeTaken) {
  // As docs/photoservice.md has a shop withdraw it.
  TXmlNode mappings = CatalogueDocuments::DefProduct("ALB").FindDeep("mappings");
  mappings.Remove(
      CatalogueDocuments::Xml().NodeByAttributeValue(mappings, "mapping", "article", "ALB000021"));
  // And one whose prices have stayed in another currency.
  CatalogueDocuments::SpecArticle("ALB", "ALB000019").Child("prices").SetAttribute("currency", "DEM");

  Begin("ALB000020");
  EXPECT_TRUE(Show([](TDialog& dialog) {
    for (const char* gone : {"QU", "A5"}) {
      Click(dialog, 0, gone);
      EXPECT_FALSE(dialog.btnForward->isEnabled()) << gone;
      dialog.btnResetSettings->click();
      EXPECT_TRUE(dialog.btnForward->isEnabled());
    }
    Click(dialog, 0, "QU");
    Click(dialog, 1, "GLO");
    EXPECT_FALSE(dialog.btnForward->isEnabled()) << "paper makes no size";
    SaveShot(dialog, "options-withdrawn");
    Click(dialog, 0, "A4");
    dialog.btnForward->click();
  }));
  EXPECT_EQ(Project->Root().AttributeOr("article"), "ALB000020");
  EXPECT_EQ(Stored("SURFACE").AttributeOr("value"), "GLO");

  Begin("ALB000021");
  EXPECT_TRUE(Show([](TDialog& dialog) {
    EXPECT_FALSE(dialog.Groups[0]->Item("QU")->isChecked());
    Click(dialog, 1, "GLO");
    dialog.btnForward->click();
  })) << "a project of that size can still change its paper";
  EXPECT_EQ(Project->Root().AttributeOr("article"), "ALB000021");
  EXPECT_EQ(Stored("SURFACE").AttributeOr("value"), "GLO");
}

TEST_F(Options, ABookTakesNoFormatThatIsNotMadeWithItsPages) {
  Offered("ALB000019", "PAGES").SetAttribute("max", "60");
  Offered("ALB000021", "PAGES").SetAttribute("min", "82");
  Begin("ALB000020");
  Project->Root().SetAttribute("pages", "80");
  Stored("PAGES").SetAttribute("value", "80");
  EXPECT_FALSE(Show([](TDialog& dialog) {
    for (const auto& [format, price] : {std::pair{"A5", ""}, {"A5", ""}, {"A4", "62,95 €*"}, {"QU", ""}}) {
      Click(dialog, 0, format);
      EXPECT_EQ(dialog.lblPrice->text(), price) << format;
      EXPECT_EQ(dialog.btnForward->isEnabled(), *price != 0) << format;
      EXPECT_EQ(dialog.lblDescriptionShort->Html().contains("Mit 80 Seiten nicht"), *price == 0) << format;
    }
    SaveShot(dialog, "options-pages");
    dialog.btnBackward->click();
  }));
}

TEST_F(Options, WhatTheDialogDoesNotShowChangesOnlyWhereItDoesNotFit) {
  for (const char* article : {"PRP000001", "PRP000003"}) {
    TXmlNode surface = Offered(article, "SURFACE");
    surface.SetAttribute("dialog", "0");
    surface.SetAttribute("kind", "COLOR");
    CatalogueDocuments::ById(surface, "item", "GLO").SetAttribute("active", "0");  // no longer in the lists
  }
  TXmlNode other = Offered("PRP000003", "SURFACE");
  other.Remove(CatalogueDocuments::ById(other, "item", "GLO"));
  Begin("PRP000001");
  Stored("SURFACE").SetAttribute("value", "GLO");
  TProductOptions options(*Project);
  for (const auto& [size, surface] : {std::pair{"45", "GLO"}, {"60", "MAT"}, {"45", "GLO"}}) {
    options.Select(0, size);
    options.ApplyTo(*Project);
    EXPECT_EQ(Stored("SURFACE").AttributeOr("value"), surface) << size;
  }
}

TEST_F(Options, EveryOtherWayOutChangesNothing) {
  Begin("LIN000002");
  const QByteArray before = Project->ToBytes();
  const std::function<void(TDialog&)> ways[] = {
      [](TDialog& dialog) { dialog.btnBackward->click(); }, [](TDialog& dialog) { dialog.close(); },
      [](TDialog& dialog) { QTest::keyClick(&dialog, Qt::Key_Escape); },
      [](TDialog& dialog) {
        SaveShot(dialog, "options-canvas");
        dialog.btnResetSettings->click();
        EXPECT_TRUE(dialog.Groups[1]->Item("QUER")->isChecked());
        dialog.btnForward->click();
      }};
  for (const auto& leave : ways) {
    EXPECT_FALSE(Show([&](TDialog& dialog) {
      Click(dialog, 1, "HOCH");
      EXPECT_EQ(dialog.lblDescriptionTitleMiddleShort->text(), "40 x 60 cm");
      leave(dialog);
    }));
    EXPECT_EQ(Project->ToBytes(), before);
  }
}

TEST_F(Options, TheLogNamesThePicturesThatAreMissing) {
  Begin("LIN000002");
  CatalogueDocuments::DefArticle("LIN", "LIN000002").SetAttribute("image", "Articles\\New.png");
  const TXmlNode sizes = CatalogueDocuments::ById(
      CatalogueDocuments::ById(CatalogueDocuments::DefProduct("LIN").Child("groups"), "group", "LIN"),
      "items", "SIZE");
  CatalogueDocuments::ById(sizes, "item", "60").SetAttribute("image", "Articles\\NewSize.png");
  const TRecordingLog log(llWarn);
  Show([](TDialog& dialog) { dialog.btnBackward->click(); });
  EXPECT_EQ(log.Count("Articles/New.png\" does not exist"), 1) << log.Lines().join('\n').toStdString();
  EXPECT_EQ(log.Count("Articles/NewSize.png\" does not exist"), 1);
}

TEST_F(Options, ColoursAndWordsChangePictureAndPrice) {
  Begin("GIF000003");
  EXPECT_TRUE(Show([](TDialog& dialog) {
    EXPECT_EQ(dialog.lblPrice->text(), "12,95 €*");
    const QImage white = dialog.imgPreview->Image();
    Click(dialog, 0, "PET");
    Click(dialog, 1, "DOS");
    EXPECT_EQ(dialog.lblPrice->text(), "18,95 €*");
    EXPECT_FALSE(dialog.imgPreview->Image().isNull());
    EXPECT_NE(dialog.imgPreview->Image(), white);
    SaveShot(dialog, "options-cup");
    dialog.btnForward->click();
  }));
  EXPECT_EQ(TProductOptions(*Project).OptionLinesHtml(), "Innenfarbe: petrol<br>Verpackung: Blechdose");
}

TEST_F(Options, WhatIsMissingOrNoLongerSoldGetsTheDefault) {
  Begin("GIF000003");
  EXPECT_FALSE(TProductOptions(*Project).SettingsChanged(File));
  Stored("INSIDE").SetAttribute("value", "ROT");
  Project->Root().Child("additives").Remove(Stored("WRAPPING"));
  Project->SaveToFile(File);
  CatalogueDocuments::ById(Offered("GIF000003", "INSIDE"), "item", "ROT").SetAttribute("active", "0");
  Offered("GIF000003", "WRAPPING").SetAttribute("kind", "SOUND");
  TProductOptions options(*Project);
  EXPECT_EQ(options.Groups()[0].Items.size(), 3U);
  EXPECT_TRUE(options.Groups()[1].Items.empty());
  EXPECT_TRUE(options.SettingsChanged(File));
  options.ApplyTo(*Project);
  EXPECT_EQ(Stored("INSIDE").AttributeOr("value"), "WEI");
  EXPECT_EQ(Stored("WRAPPING").AttributeOr("value"), "KAR");
}

TEST_F(Options, ABookTakesNoFormatThatGrowsByOtherSteps) {
  Offered("ALB000019", "PAGES").SetAttribute("type", "CALCULATION");
  CatalogueDocuments::DefArticle("ALB", "ALB000019").SetAttribute("pageinterval", "4");
  Begin("ALB000020");
  for (const auto& [pages, isMade] : {std::pair{"26", false}, {"28", true}}) {
    Stored("PAGES").SetAttribute("value", pages);
    TProductOptions options(*Project);
    options.Select(0, "A5");
    EXPECT_EQ(options.LeadsToArticle(), isMade) << pages;
  }
}

TEST_F(Options, NothingTakesAFormatThatIsMadeOfOtherSheets) {
  const auto sheets = [](const char* article) {
    return CatalogueDocuments::DefArticle("PRP", article).Child("sections").FirstChild();
  };
  sheets("PRP000003").SetAttribute("quantity", "2");
  sheets("PRP000005").SetAttribute("type", "CARDINSIDESHEET");
  Begin("PRP000001");
  TProductOptions options(*Project);
  sheets("PRP000001").SetAttribute("quantity", "2");  // the shop has changed that since
  for (const auto& [size, isMade] : {std::pair{"60", false}, {"75", false}, {"45", true}}) {
    options.Select(0, size);
    EXPECT_EQ(options.LeadsToArticle(), isMade) << size;
    EXPECT_EQ(options.OptionLinesHtml().contains("Dieses Format hat andere Seiten"), !isMade) << size;
  }

  CatalogueDocuments::DefArticle("ALB", "ALB000021").Child("additives").Remove(Offered("ALB000021", "PAGES"));
  Begin("ALB000020");
  TProductOptions book(*Project);
  for (const char* click : {"first", "second"}) {
    book.Select(0, "QU");
    EXPECT_TRUE(book.LeadsToArticle()) << click;
  }
}

TEST_F(Options, OnlyAMappedCombinationChangesTheArticleWhichBringsItsOwnAdditives) {
  Begin("PRP000001");
  TXmlNode mappings = CatalogueDocuments::DefProduct("PRP").FindDeep("mappings");
  mappings.ChildAt(1).RemoveAttribute("shape");
  Offered("PRP000004", "SURFACE").SetAttribute("id", "FINISH");
  Offered("PRP000004", "FINISH").SetAttribute("dialog", "0");  // as what is asked at the basket
  TProductOptions options(*Project);
  EXPECT_FALSE(options.Select(1, "HOCH"));
  EXPECT_EQ(options.Article(), "PRP000001");
  EXPECT_TRUE(options.Select(0, "60"));
  options.ApplyTo(*Project);
  EXPECT_EQ(Project->Root().AttributeOr("article"), "PRP000004");
  EXPECT_FALSE(Stored("SURFACE"));
  EXPECT_EQ(Stored("FINISH").AttributeOr("value"), "MAT");

  Project->Root().SetAttribute("article", "PRP999999");
  EXPECT_FALSE(Show([](TDialog& dialog) {
    EXPECT_TRUE(dialog.Groups.empty());
    dialog.close();
  }));
}

}  // namespace

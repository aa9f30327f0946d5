#include "editors/creative/dialogs/ArticleConverted.h"
#include "editors/creative/dialogs/QualityMessage.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/HtmlView.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"

#include <QCheckBox>
#include <QPushButton>

namespace {

class EditorMessages : public TNewProjectFixture {};

TEST_F(EditorMessages, TheQualityMessageListsPagesAndCanBeSwitchedOff) {
  ShowQualityMessage(nullptr, std::nullopt, 0, 1);
  WhenShown<TfrmCreativeEditorQualityMessage>([](TfrmCreativeEditorQualityMessage& dialog) {
    SaveShot(dialog, "editor-quality-pages");
    EXPECT_TRUE(dialog.lblMessage->Html().contains("von 7 Bildern"));
    EXPECT_TRUE(dialog.lblMessage->Html().contains("<li>Seite 1-2</li>"));
    ShowQualityMessage(nullptr, std::nullopt, 1, 1);
    dialog.btnClose->click();
  });
  ShowQualityMessage(nullptr,
                     QStringList{"Einband", "Seite 1-2", "Seite 5-6", "Seite 7-8", "Seite 9-10", "…"}, 7, 13);
  WhenShown<TfrmCreativeEditorQualityMessage>([](TfrmCreativeEditorQualityMessage& dialog) {
    SaveShot(dialog, "editor-quality");
    EXPECT_FALSE(dialog.lblMessage->Html().contains("<li>"));
    dialog.chbDisable->setChecked(true);
    dialog.btnClose->click();
  });
  ShowQualityMessage(nullptr, QStringList{"Einband"}, 1, 1);
  ShowQualityMessage(nullptr, std::nullopt, 1, 1);
}

TEST_F(EditorMessages, AChangedArticleIsNamed) {
  const auto project = TXmlDocument::FromFile(NewProject("ALB000020"));
  for (const bool hasSizeChanged : {false, true}) {
    WhenShown<TfrmViewerHtmlMessage>([=](TfrmViewerHtmlMessage& dialog) {
      SaveShot(dialog, "editor-article-converted");
      EXPECT_TRUE(dialog.HTMLViewer->toPlainText().contains("A4 hoch"));
      EXPECT_EQ(dialog.HTMLViewer->toPlainText().contains("Bildpositionierung"), hasSizeChanged);
      dialog.close();
    });
    ShowArticleConvertedMessage(nullptr, *project, hasSizeChanged);
  }
}

}  // namespace

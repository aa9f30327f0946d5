#include "../context/EditorFixture.h"
#include "editors/creative/extras/ExtrasController.h"
#include "editors/creative/extras/frmCreativeEditorSpell.h"
#include "editors/creative/extras/frmSpellCorrection.h"
#include "support/Shots.h"
#include "support/WhenShown.h"

#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTextBlock>

namespace {

class Spelling : public TEditorFixture {
 protected:
  static QStringList Unknown(const TSpellChecker& checker, const QString& text) {
    QStringList words;
    for (const auto& word : checker.Check(text))
      if (!word.IsValid) words << text.mid(word.Start, word.Length);
    return words;
  }
  static QStringList RedWords(const QPlainTextEdit& edit) {
    QStringList words;
    for (QTextBlock line = edit.document()->begin(); line.isValid(); line = line.next())
      for (const auto& range : line.layout()->formats())
        if (range.format.foreground() == SpellingColor(false))
          words << line.text().mid(range.start, range.length);
    return words;
  }

  const QString Dictionaries = ResourcesFolder() + "Dictionaries/";
  TExtrasController Extras{Context};
};

TEST_F(Spelling, KnowsGermanInAnyCaseAndWhatTheCustomerHasAdded) {
  TSpellChecker checker(Dictionaries);
  ASSERT_TRUE(checker.HasDictionary());
  const QString text =
      "Schöne grüße vom SOMMERURLAUB, Am 3. Mai usw. in 3D: „Ostsee-Strant“ mit Mäxle\nund Fereen!";
  EXPECT_EQ(Unknown(checker, text), (QStringList{"Strant", "Mäxle", "Fereen"}));
  EXPECT_TRUE(checker.Suggestions("Grüsse").contains("Grüße"));
  checker.Add("Mäxle");
  checker.Add("Mäxle");
  EXPECT_EQ(ReadFile(Dictionaries + "German.txt"), "Mäxle\n");
  EXPECT_EQ(Unknown(TSpellChecker(Dictionaries), text), (QStringList{"Strant", "Fereen"}));
}

TEST_F(Spelling, ThePortalsDictionaryGoesFirstAndIsReadInItsOwnEncoding) {
  CreateFolder(Dictionaries);
  WriteFileSafely(Dictionaries + "German.aff", "SET ISO8859-15\nTRY \xF6\n");
  WriteFileSafely(Dictionaries + "german.DIC", "2\nK\xF6ln\n\xBDuvre\n");
  const TSpellChecker checker(Dictionaries);
  EXPECT_EQ(Unknown(checker, "Köln œuvre Sommer Łódź"), (QStringList{"Sommer", "Łódź"}));
  EXPECT_EQ(checker.Suggestions("Kaln"), QStringList{"Köln"});
}

TEST_F(Spelling, WithoutADictionaryNothingIsMarked) {
  TSpellChecker checker(Dictionaries, Dictionaries + "none");
  TfrmCreativeEditorSpell window(nullptr, checker);
  WhenShown<TfrmCreativeEditorSpell>([](TfrmCreativeEditorSpell& shown) {
    EXPECT_TRUE(shown.lblHint->text().contains("kein Wörterbuch"));
    EXPECT_TRUE(shown.edtSpell->document()->begin().layout()->formats().isEmpty());
    EXPECT_FALSE(shown.btnCheck->isEnabled());
    shown.btnAbort->click();
  });
  EXPECT_FALSE(window.Correct("Somer"));
}

TEST_F(Spelling, TheWalkComesBackToWhatWasPassedOver) {
  const TSpellChecker checker(Dictionaries);
  TSpellCorrection walk(checker, "Somer und Strant, Somer und Strant am Meeer");
  walk.Next();
  walk.Change("Strandkorb", false);
  EXPECT_EQ(walk.Word(), "Somer");
  walk.Change("Sommer", true);
  EXPECT_EQ(walk.Word(), "Strant");
  EXPECT_FALSE(walk.HasPrevious());
  walk.Next();
  walk.Change("Meer", false);
  EXPECT_EQ(walk.Word(), "Strant");
  walk.Ignore(false);
  EXPECT_TRUE(walk.IsDone());
  EXPECT_EQ(walk.Text(), "Sommer und Strandkorb, Sommer und Strant am Meer");
}

TEST_F(Spelling, ATextIsCorrectedAsOneStep) {
  Open("ALB000020");
  ShowEmptyPage();
  const QString typed = "Ein schöner Somer\r\nmit Mäxle am Strant";
  Select({&AddTextBox(typed, {20, 20, 150, 60})});
  WhenShown<TfrmCreativeEditorSpell>([](TfrmCreativeEditorSpell& window) {
    EXPECT_EQ(RedWords(*window.edtSpell), (QStringList{"Somer", "Mäxle", "Strant"}));
    SaveShot(window, "spelling");
    WhenShown<TfrmSpellCorrection>([](TfrmSpellCorrection& dialog) {
      SaveShot(dialog, "spelling-correction");
      dialog.edtWord->setText("Sommer");
      dialog.btnChange->click();
      WhenShown([](TForm& question) {
        SaveShot(question, "spelling-new-word");
        question.SetModalResult(mrOk);
      });
      dialog.btnAdd->click();
      dialog.btnIgnore->click();
    });
    window.btnCheck->click();
    EXPECT_EQ(RedWords(*window.edtSpell), QStringList{"Strant"});
    window.btnSave->click();
  });
  Context.Commands.acTextCorrection.trigger();
  EXPECT_EQ(Messages->Shown, QStringList{"Die Rechtschreibprüfung ist abgeschlossen."});
  const auto text = [this] {
    return ShapeRoles::AsText(CreativeEditorTools::FindShapeByName("MEMO", Context.Page()))->Text();
  };
  EXPECT_EQ(text(), "Ein schöner Sommer\r\nmit Mäxle am Strant");
  Context.UndoObj.Undo();
  EXPECT_EQ(text(), typed);
}

TEST_F(Spelling, WhoClosesTheWindowKeepsHisCorrectionsIfHeSaysYes) {
  struct TAnswers : TNullUiServices {
    TConfirmationType GetUserConfirmation(const QString&) override { return std::exchange(Next, ctYes); }
    TConfirmationType Next = ctAbort;
  };
  MainApp.SetUIServices(std::make_shared<TAnswers>());
  TSpellChecker checker(Dictionaries);
  TfrmCreativeEditorSpell window(nullptr, checker);
  WhenShown<TfrmCreativeEditorSpell>([](auto& shown) {
    QTest::keyClicks(shown.edtSpell, "Som");
    shown.close();
    EXPECT_TRUE(shown.isVisible()) << "closing the question is no answer";
    QTest::keyClick(shown.edtSpell, Qt::Key_Escape);
  });
  EXPECT_EQ(window.Correct("mer"), "Sommer");
}

}  // namespace

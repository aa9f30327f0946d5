/*
 * Lays out questions and screenshots as rows of widgets and carries the entries back into the XML.
 * Each input is stored beside the node it was filled from, in FRatings or FNotes, and StoreAnswers
 * walks these pairs. The rows are built once, in the constructor; after a change to the list of
 * screenshots the owner has to make a new sheet. A click on a remove button is therefore just
 * passed on as a signal.
 */
#include "basket/feedback/FeedbackSheet.h"

#include "basket/customer/FormControls.h"
#include "basket/feedback/FeedbackFiles.h"
#include "basket/feedback/RatingGroup.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QPlainTextEdit>
#include <QToolButton>

TFeedbackSheet::TFeedbackSheet(TFeedbackFiles& files, const QString& language)
    : FFiles(files), FRows(new QVBoxLayout(this)) {
  FRows->setContentsMargins(10, 6, 10, 8);
  FRows->setSpacing(4);
  const QList<TXmlNode> questions = files.Questions(), screenshots = files.Screenshots();
  for (const TXmlNode question : questions) AddQuestion(question, language);
  // The screenshots take the number after the last question: with 5 questions the heading starts
  // with "6." and the pictures are "6.1.", "6.2." and so on.
  const QString section = QString::number(questions.size() + 1);
  if (!screenshots.isEmpty()) AddHeading("lblScreenshots", section + _(". Bildschirmfotos."));
  for (int number = 1; const TXmlNode screenshot : screenshots)
    AddScreenshot(screenshot, QString("%1.%2.").arg(section).arg(number++));
  // Takes up the spare height, so that a few rows stay together at the top.
  FRows->addStretch();
}

void TFeedbackSheet::AddHeading(const QString& name, const QString& text) {
  // The first heading needs no gap above it.
  if (FRows->count() > 0) FRows->addSpacing(14);
  QLabel* heading = FormControls::NewLabel(name, {}, "STRONG");
  heading->setText(text);
  heading->setWordWrap(true);
  FRows->addWidget(heading);
}

// The attribute named after the language holds the text, for the question as for its options.
// Rating and note are both optional. The note gets a label of its own when a rating stands between
// it and the question.
void TFeedbackSheet::AddQuestion(TXmlNode question, const QString& language) {
  const QString id = question.AttributeOr("id");
  AddHeading("QT_" + id, id + ". " + question.AttributeOr(language));
  const TXmlNode rating = question.Child("rating");
  if (rating) {
    QStringList options;
    for (const TXmlNode item : rating) options << item.AttributeOr(language);
    // A missing or unreadable index becomes 0, which leaves every option unchecked.
    auto* group = new TRatingGroup(options, rating.AttributeOr("index").toInt());
    group->setObjectName("QR_" + id);
    FRows->addWidget(group);
    FRatings.emplace_back(rating, group);
  }
  if (question.Child("note")) AddNote(question, "QN_" + id, bool(rating));
}

void TFeedbackSheet::AddScreenshot(TXmlNode screenshot, const QString& number) {
  const QString name = screenshot.AttributeOr("file"), id = ChangeExtension(name, {});
  auto* open = new QToolButton;
  open->setObjectName("Open_" + id);
  SetSkinSection(*open, "FILELINK");
  // A single "&" would mark a shortcut key and vanish from the text. The replacement works on a
  // copy, as the plain name is needed again for the tooltip.
  open->setText(QString(name).replace('&', "&&"));
  open->setIcon(QPixmap::fromImage(LoadPicture(ResourcesFolder() + "Icons/IMAGE.png")));
  open->setIconSize({21, 19});
  open->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
  open->setCursor(Qt::PointingHandCursor);
  QPushButton* remove = FormControls::NewButton("Remove_" + id, "Entfernen");

  auto* row = new QHBoxLayout;
  FRows->addSpacing(4);
  FRows->addLayout(row);
  row->addWidget(FormControls::NewLabel("Number_" + id, number));
  row->addWidget(open);
  row->addStretch();
  row->addWidget(remove);
  AddNote(screenshot, "Shot_" + id, true);
  for (QWidget* each : std::initializer_list<QWidget*>{open, remove}) each->setToolTip(name);

  // Holds the path as it was when the row was built, so the click does not have to read the node.
  connect(open, &QToolButton::clicked, this, [file = TFeedbackFiles::FileOf(screenshot)] {
    MainApp.GetUIServices()->ShellExecute(file, svOpen);
  });
  connect(remove, &QPushButton::clicked, this, [this, screenshot] { emit RemoveClicked(screenshot); });
}

void TFeedbackSheet::AddNote(TXmlNode owner, const QString& name, bool withLabel) {
  if (withLabel) FRows->addWidget(FormControls::NewLabel({}, "Anmerkungen:", "FORMHINT"));
  auto* note = new QPlainTextEdit(TFeedbackFiles::ReadNote(owner));
  note->setObjectName(name);
  note->setFixedHeight(60);
  note->setTabChangesFocus(true);
  // From here on the flag stands for input by the customer, and StoreAnswers relies on that.
  note->document()->setModified(false);
  FRows->addWidget(note);
  // The order is that of the rows, which makes the last entry the lowest note; LastNote depends on
  // it.
  FNotes.emplace_back(owner, note);
}

// Writes every rating and note back, changed or not, but sets the flag just for real changes. It
// does not clear the flag, since answers from an earlier session may still wait.
void TFeedbackSheet::StoreAnswers() {
  for (auto& [rating, group] : FRatings) {
    if (group->IsChanged()) FFiles.SetModify();
    rating.SetAttribute("index", QString::number(group->Index()));
  }
  for (const auto& [owner, note] : FNotes) {
    if (note->document()->isModified()) FFiles.SetModify();
    TFeedbackFiles::WriteNote(owner, note->toPlainText());
  }
}

QWidget* TFeedbackSheet::LastNote() const { return FNotes.empty() ? nullptr : FNotes.back().second; }

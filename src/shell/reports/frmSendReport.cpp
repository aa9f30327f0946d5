/*
 * Builds the window that shows an error text and takes in the user's account of it. The
 * constructor stacks labels and two text fields in a scrolling area and sets the buttons below it,
 * outside the scrolling. AddLabel and AddMemo create the parts; the window's size is worked out
 * last, because it depends on how the finished text wraps. Callers fill it through
 * SetExceptionText, run it modally and then fetch the answer with GetReproduceText.
 */
#include "shell/reports/frmSendReport.h"

#include "platform/text/Text.h"
#include "shell/state/Translation.h"

#include <QLabel>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QScreen>
#include <QScrollArea>
#include <QVBoxLayout>

#include <algorithm>

namespace {
constexpr int Width = 620, Margin = 20;
// Allowances in pixels: one is taken off the screen's height, the other off the width in which the
// text wraps.
constexpr int TitleBar = 40, ScrollBar = 16;

enum class TLook { Text, Headline, Question };

// The label is created without a parent; the layout hands it to the widget it is installed on,
// which then owns it. Headlines and questions are both bold with extra space above, but only
// headlines grow: 10 points become 16.
QLabel* AddLabel(QVBoxLayout& layout, const char* name, const QString& text, TLook look = TLook::Text) {
  auto* label = new QLabel(ToDisplayLines(_(text)));
  label->setObjectName(name);
  label->setWordWrap(true);
  QFont font = label->font();
  font.setBold(look != TLook::Text);
  if (look == TLook::Headline) font.setPointSizeF(font.pointSizeF() * 1.6);
  label->setFont(font);
  if (look != TLook::Text) layout.addSpacing(6);
  layout.addWidget(label);
  return label;
}

QPlainTextEdit* AddMemo(QVBoxLayout& layout, const char* name, int lines) {
  auto* memo = new QPlainTextEdit;
  memo->setObjectName(name);
  // Tab moves on to the next control instead of typing a tab into the field.
  memo->setTabChangesFocus(true);
  // With a line spacing of 15, four lines need at least 4 * 15 + 12 = 72 pixels.
  memo->setMinimumHeight(memo->fontMetrics().lineSpacing() * lines + 12);
  // The field's own preferred height is ignored. Together with the stretch of 1 below, both fields
  // share whatever height is left over.
  memo->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Ignored);
  layout.addWidget(memo, 1);
  return memo;
}
}  // namespace

TfrmSendReport::TfrmSendReport(QWidget* owner) : TForm(owner) {
  setObjectName("frmSendReport");
  setWindowTitle(_("Fehlerbericht senden"));
  auto* text = new QWidget;
  auto* layout = new QVBoxLayout(text);
  layout->setContentsMargins(Margin, 14, Margin, 6);
  layout->setSpacing(8);

  AddLabel(*layout, "lblHeadline", "Jetzt brauchen wir Ihre Hilfe!", TLook::Headline);
  AddLabel(*layout, "lblDescription",
           "Es trat ein Fehler auf. Wo, wann und warum - das möchten wir gerne klären.\r\n\r\n"
           "Helfen Sie uns, die Anwendung zu verbessern.\r\n\r\n"
           "Senden Sie uns den automatisch erzeugten Fehlerbericht.\r\n\r\n"
           "Er enthält die Beschreibung des Fehlers, technische Angaben zu Ihrem System, die Protokolle der "
           "Anwendung, eine Liste der Dateien im Programmordner, einige Einstellungsdateien und bis zu sechs "
           "Ihrer zuletzt bearbeiteten Projekte mit deren Texten und kleinen Ansichten der Seiten. "
           "All das wird erst zusammengestellt, wenn Sie auf \"Fehlerbericht senden\" klicken, und nur "
           "verwendet, um den Fehler zu finden.\r\n\r\n"
           "Mit Übersendung des Fehlerberichts erklären Sie die Kenntnisnahme und Akzeptanz der "
           "Datenschutzerklärung.\r\n\r\n"
           "Die Fehlermeldung lautet:");
  memErrorMessage = AddMemo(*layout, "memErrorMessage", 4);
  memErrorMessage->setReadOnly(true);
  AddLabel(*layout, "lblReproduceTextHeadline", "Welche Aktion führten Sie gerade durch?", TLook::Question);
  memReproduceText = AddMemo(*layout, "memReproduceText", 4);
  AddLabel(*layout, "lblService", "Der Fehlerbericht wird an unsere Softwareentwicklung übermittelt.",
           TLook::Question);
  AddLabel(
      *layout, "lblSubService",
      "Leider können wir Ihnen deshalb über dieses Formular keinen Kundenservice\r\nzur Verfügung stellen.");
  AddLabel(*layout, "lblHelp", "Sie haben ein Problem und benötigen Hilfe?", TLook::Question);
  AddLabel(*layout, "lblSubHelp",
           "Unser Kundendienst ist gerne für Sie da. Sie finden die Kontaktinformationen unter\r\n"
           "\"Service\" auf der Startseite der Bestellsoftware.");

  // Small screens show less of the text, but always the buttons.
  auto* scroller = new QScrollArea;
  scroller->setFrameShape(QFrame::NoFrame);
  // Lets the text widget follow the size of the viewport; without it the fields would not grow
  // with the window. Labels wrap, so no horizontal bar is needed.
  scroller->setWidgetResizable(true);
  scroller->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  scroller->setWidget(text);
  // Must come after setWidget, which switches the filling on; otherwise the area would cover the
  // form's background.
  text->setAutoFillBackground(false);
  scroller->viewport()->setAutoFillBackground(false);

  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(8);
  buttons->setContentsMargins(Margin, 8, Margin, 16);
  buttons->addStretch();
  // The result ties a button to what ShowModal returns, and callers read mrOk as consent to
  // sending.
  const auto addButton = [&](const char* name, const QString& text, TModalResult result) {
    auto* button = new QPushButton(_(text));
    button->setObjectName(name);
    button->setMinimumSize(button->sizeHint() + QSize(24, 8));
    buttons->addWidget(button);
    SetButtonResult(*button, result);
    return button;
  };
  addButton("btnCancel", "Nicht senden", mrCancel);
  addButton("btnSend", "Fehlerbericht senden", mrOk)->setDefault(true);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  // The stretch gives spare height to the scrolling area, while the row of buttons keeps its own.
  rows->addWidget(scroller, 1);
  rows->addLayout(buttons);
  memReproduceText->setFocus();
  // The least height of all: both fields grow with the window.
  text->setMinimumHeight(layout->minimumHeightForWidth(Width - ScrollBar));
  setMinimumWidth(Width);
  // If the text needs 700 and the buttons 50, a screen with 768 available gives min(750, 728) =
  // 728, and the text scrolls by the missing 22.
  resize(Width, std::min(text->minimumHeight() + buttons->sizeHint().height(),
                         screen()->availableSize().height() - TitleBar));
}

// Set as plain text, so markup characters in a message appear as they are.
void TfrmSendReport::SetExceptionText(const QStringList& lines) {
  memErrorMessage->setPlainText(ToDisplayLines(lines.join('\n')));
}

QString TfrmSendReport::GetReproduceText() const { return memReproduceText->toPlainText(); }

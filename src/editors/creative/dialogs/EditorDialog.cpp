#include "editors/creative/dialogs/EditorDialog.h"

#include "platform/controls/Panel.h"
#include "platform/text/Text.h"
#include "shell/skin/DesignTools.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>

QLabel* NewLabel(const QString& name, const QString& text, const QString& section) {
  auto* label = NewControl<QLabel>(name, ToDisplayLines(text));
  label->setTextFormat(Qt::PlainText);
  label->setWordWrap(true);
  if (!section.isEmpty()) SetSkinSection(*label, section);
  return label;
}

TEditorDialog::TEditorDialog(QWidget* owner, const QString& name, const QString& caption)
    : TForm(owner),
      pnlFooter(NewControl<TPanel>("pnlFooter")),
      Body(new QVBoxLayout),
      Footer(new QHBoxLayout(pnlFooter)) {
  setObjectName(name);
  setWindowTitle(caption);
  SetKeyPreview(true);
  SetSkinSection(*this, "DIALOG");
  SetSkinSection(*pnlFooter, "FOOTER");
  Body->setContentsMargins(24, 20, 24, 20);
  Body->setSpacing(12);
  Footer->setContentsMargins(24, 10, 24, 10);
  Footer->setSpacing(8);
  Footer->addStretch();
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addLayout(Body, 1);
  rows->addWidget(pnlFooter);
}

QPushButton* TEditorDialog::AddButton(const QString& name, const QString& caption, TModalResult result) {
  auto* button = NewControl<QPushButton>(name, caption);
  Footer->addWidget(button);
  if (result != mrNone) SetButtonResult(*button, result);
  return button;
}

QPushButton* TEditorDialog::AddMainButton(const QString& name, const QString& caption, TModalResult result) {
  QPushButton* button = AddButton(name, caption, result);
  SetSkinSection(*button, "BUTTONPREF");
  button->setDefault(true);
  return button;
}

void TEditorDialog::BeforeShow() {
  LoadDesign(*this);
  // Wrapped texts decide on the height of a dialog whose width is given.
  if (minimumWidth() == maximumWidth() && layout()->hasHeightForWidth())
    setFixedHeight(std::max(minimumHeight(), layout()->totalHeightForWidth(width())));
}

bool TEditorDialog::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}

#include "editors/creative/dialogs/EditorDialog.h"

#include "platform/controls/Panel.h"
#include "platform/controls/PlainScroller.h"
#include "platform/forms/ScreenRoom.h"
#include "platform/text/Text.h"
#include "shell/skin/DesignTools.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>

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
  KeepButtonsInSight();
}

/// On a screen that is too low for the content, this scrolls.
void TEditorDialog::KeepButtonsInSight() {
  const QSize room = RoomOnScreen(*this), wanted = layout()->totalSizeHint();
  if (layout()->totalMinimumSize().height() <= room.height()) return;
  auto* content = new QWidget;
  layout()->removeItem(Body);
  Body->setParent(nullptr);
  content->setLayout(Body);
  QScrollArea* scroller = NewPlainScroller(*content);
  static_cast<QVBoxLayout*>(layout())->insertWidget(0, scroller, 1);
  layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
  setMinimumSize(0, 0);
  setMaximumSize(QWIDGETSIZE_MAX, QWIDGETSIZE_MAX);
  resize(wanted.width() + scroller->verticalScrollBar()->sizeHint().width(), room.height());
}

bool TEditorDialog::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}

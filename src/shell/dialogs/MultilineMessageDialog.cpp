/*
 * Shows a warning with a headline, a scrollable list of lines and a text above and below it, and
 * can print the list. TMultilineDialogView collects texts, captions and visibilities in its own
 * fields, and CreateForm copies them into a new window. They therefore have to be set before the
 * form is created; of the view's methods that change its content, only ClearLines reaches an
 * existing window.
 */
#include "shell/dialogs/MultilineMessageDialog.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/Picture.h"
#include "platform/text/Text.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/dialogs/Printing.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QGridLayout>
#include <QLabel>
#include <QPlainTextEdit>
#include <QPushButton>

namespace {
// A hidden label takes no room in the layout, so an empty text leaves no gap.
void SetTextOrHide(QLabel& label, const QString& text) {
  label.setText(ToDisplayLines(text));
  label.setVisible(!text.isEmpty());
}
}  // namespace

TfrmMultilineDialog::TfrmMultilineDialog(QWidget* owner)
    : TForm(owner),
      imgWarning(new TPicture(this)),
      lblHeadline(new QLabel(this)),
      lblTextAbove(new QLabel(this)),
      lblTextBelow(new QLabel(this)),
      memMessage(new QPlainTextEdit(this)),
      btnOK(new QPushButton(_("Ok"), this)),
      btnPrint(new QPushButton(_("Drucken"), this)) {
  setObjectName("frmMultilineDialog");
  setMinimumSize(250, 200);
  resize(560, 420);
  imgWarning->setObjectName("imgWarning");
  imgWarning->setFixedSize(66, 66);
  imgWarning->SetImage(DrawMessageSign(TMessageSign::Warning, 66, 2));
  lblHeadline->setObjectName("lblHeadline");
  // The bold font is derived from the label's own, two points larger, so it keeps the family.
  QFont bold = lblHeadline->font();
  bold.setBold(true);
  bold.setPointSizeF(bold.pointSizeF() + 2);
  lblHeadline->setFont(bold);
  lblTextAbove->setObjectName("lblTextAbove");
  lblTextBelow->setObjectName("lblTextBelow");
  memMessage->setObjectName("memMessage");
  // The lines can still be selected and copied.
  memMessage->setReadOnly(true);
  btnOK->setObjectName("btnOK");
  btnOK->setDefault(true);
  SetSkinSection(*btnOK, "BUTTONPREF");
  btnPrint->setObjectName("btnPrint");
  for (auto* label : {lblHeadline, lblTextAbove, lblTextBelow}) label->setWordWrap(true);

  auto* content = new QVBoxLayout;
  content->setSpacing(8);
  // The casts give the list one element type; labels and a text edit side by side would not
  // compile in it.
  for (auto* widget : {static_cast<QWidget*>(lblHeadline), static_cast<QWidget*>(lblTextAbove),
                       static_cast<QWidget*>(memMessage), static_cast<QWidget*>(lblTextBelow)})
    content->addWidget(widget);
  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(8);
  // The stretch takes the free width and pushes the buttons to the right.
  buttons->addStretch();
  buttons->addWidget(btnPrint);
  buttons->addWidget(btnOK);
  auto* grid = new QGridLayout(this);
  grid->setContentsMargins(16, 16, 16, 16);
  grid->setHorizontalSpacing(18);
  grid->setVerticalSpacing(14);
  grid->addWidget(imgWarning, 0, 0, Qt::AlignTop);
  grid->addLayout(content, 0, 1);
  // The button row spans both columns, so it starts beneath the sign and not beside it.
  grid->addLayout(buttons, 1, 0, 1, 2);
  SetButtonResult(*btnOK, mrOk);
  // The button has no modal result, so printing leaves the window open.
  connect(btnPrint, &QPushButton::clicked, this, [this] { PrintMessage(*memMessage); });
}

TMultilineDialogView::TMultilineDialogView(IDesignToolsFactory& factory)
    : TDetailFormView(factory), FCaptionOkButton(_("Ok")), FCaptionPrintButton(_("Drucken")) {}

// The captions set here replace the defaults from the form's constructor. A button that is
// switched off is only hidden and still exists.
TForm* TMultilineDialogView::CreateForm(QWidget* owner) {
  auto* form = new TfrmMultilineDialog(owner);
  form->setWindowTitle(ProgramTitle());
  form->btnOK->setText(FCaptionOkButton);
  form->btnOK->setVisible(FVisibilityOkButton);
  form->btnPrint->setText(FCaptionPrintButton);
  form->btnPrint->setVisible(FVisibilityPrintButton);
  SetTextOrHide(*form->lblHeadline, FHeadline);
  SetTextOrHide(*form->lblTextAbove, FTextAbove);
  SetTextOrHide(*form->lblTextBelow, FTextBelow);
  // Each entry of FLines starts a line of its own, and an empty entry gives an empty line.
  form->memMessage->setPlainText(ToDisplayLines(FLines.join('\n')));
  return form;
}

void TMultilineDialogView::ClearLines() {
  FLines.clear();
  // Without a form, or with one of another class, the cast yields null and only the stored lines
  // are cleared.
  if (auto* form = qobject_cast<TfrmMultilineDialog*>(GetForm())) form->memMessage->clear();
}

std::shared_ptr<TMultilineDialogView> TDialogViewFactory::CreateMultilineDialogView() {
  return std::make_shared<TMultilineDialogView>(*LegacyFactory());
}

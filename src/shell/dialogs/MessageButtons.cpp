/*
 * Creates every sign and button of a message box once, then shows the ones that suit the kind of
 * message and stretches the buttons over the window's width. The constructor puts signs and
 * buttons under the parents it is given, which may be the form itself or panels on it. SetKind has
 * to run before Place, because it sets FHasThree, from which Place works out how wide a button is.
 */
#include "platform/controls/ControlClass.h"
#include "platform/controls/Picture.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/dialogs/MsgDlg.h"
#include "shell/state/Translation.h"

#include <QPushButton>

namespace {
constexpr int SignSize = 66;
constexpr int Gap = 10;

TPicture* AddSign(QWidget& parent, const char* name, TMessageSign sign) {
  auto* picture = new TPicture(&parent);
  picture->setObjectName(name);
  picture->setGeometry(16, 16, SignSize, SignSize);
  // Ratio 2 gives an image of 132 x 132 pixels that still measures 66 x 66 on the form.
  picture->SetImage(DrawMessageSign(sign, SignSize, 2));
  return picture;
}

QPushButton* AddButton(TForm& form, QWidget& parent, const char* name, const QString& text,
                       TModalResult result) {
  auto* button = new QPushButton(text, &parent);
  button->setObjectName(name);
  form.SetButtonResult(*button, result);
  return button;
}
}  // namespace

TMessageButtons::TMessageButtons(TForm& form, QWidget& pictures, QWidget& buttons)
    : imgInformation(AddSign(pictures, "imgInformation", TMessageSign::Information)),
      imgConfirmation(AddSign(pictures, "imgConfirmation", TMessageSign::Confirmation)),
      imgWarning(AddSign(pictures, "imgWarning", TMessageSign::Warning)),
      btnOK(AddButton(form, buttons, "btnOK", _("Weiter"), mrOk)),
      btnYes(AddButton(form, buttons, "btnYes", _("Ja"), mrYes)),
      btnNo(AddButton(form, buttons, "btnNo", _("Nein"), mrNo)),
      btnAbort(AddButton(form, buttons, "btnAbort", _("Abbrechen"), mrAbort)) {
  SetSkinSection(*btnOK, "BUTTONPREF");
  SetSkinSection(*btnYes, "BUTTONPREF");
}

// Types are compared exactly, case included. A question and a plain message exclude each other
// here, so btnOK is never visible together with btnYes, btnNo or btnAbort.
void TMessageButtons::SetKind(const QString& messageType) {
  FHasThree = messageType == "ConfirmationAdvanced";
  const bool asks = messageType == "Confirmation" || FHasThree;
  const bool warns = messageType == "Warning", informs = messageType == "Information";
  imgConfirmation->setVisible(asks);
  imgWarning->setVisible(warns);
  imgInformation->setVisible(informs);
  btnYes->setVisible(asks);
  btnNo->setVisible(asks);
  btnAbort->setVisible(FHasThree);
  btnOK->setVisible(warns || informs);
  btnOK->setDefault(warns || informs);
  // A question that appears while somebody types must not take the next key for its answer.
  auto* dialog = btnYes->window();
  // The window is found through btnYes because the buttons may lie on a panel. For a question it
  // takes the focus itself, so that no button has it; a plain message gives it to btnOK, and Enter
  // confirms.
  dialog->setFocusPolicy(asks ? Qt::StrongFocus : Qt::NoFocus);
  asks ? dialog->setFocus() : btnOK->setFocus();
}

void TMessageButtons::Place(int top, int width) {
  const int full = width - 2 * Margin;
  // This button lies in the same place as the other three, which works because SetKind shows
  // either it or them.
  btnOK->setGeometry(Margin, top, full, Height);
  // At a width of 448 the row has 430 pixels: two buttons get (430 - 10) / 2 = 210 each, three get
  // (430 - 20) / 3 = 136, and the remainder stays free at the right. With two, btnAbort lands
  // beyond the right edge, where it is hidden anyway.
  const int part = FHasThree ? (full - 2 * Gap) / 3 : (full - Gap) / 2;
  int left = Margin;
  for (auto* button : {btnYes, btnNo, btnAbort}) {
    button->setGeometry(left, top, part, Height);
    left += part + Gap;
  }
}

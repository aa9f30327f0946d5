/*
 * Shows a plain text with a sign and buttons in a box that fits its size to the text. Initialize
 * chooses the kind and sets the text; sizes are worked out in BeforeShow, when text and design are
 * settled. The base class deals with the keys for this box and the HTML one.
 */
#include "shell/dialogs/MsgDlg.h"

#include "platform/controls/Picture.h"
#include "platform/text/Text.h"
#include "shell/dialogs/MessageArea.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"

#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>

#include <algorithm>

namespace {
constexpr int Width = 448, LargestWidth = 600;
constexpr int TextLeft = 100, TextTop = 24, TextMargin = 20;
constexpr int RoomForButtons = 90;

/// Most messages bring their own line breaks. Broken once more, their lines would leave single words behind.
int WidthForLinesOf(const QLabel& message) {
  // The label gets its final font from the style only when polished; measured earlier, the width
  // could be wrong.
  message.ensurePolished();
  // The text is measured with its own line breaks only. A widest line of 400 needs 100 + 400 + 2 +
  // 20 = 522, and the window becomes that wide. One of 200 needs 322 and gets the minimum of 448.
  // One of 500 needs 622, more than 600, so the window falls back to 448 and the text wraps.
  const int needed = TextLeft + message.fontMetrics().size(0, message.text()).width() + 2 + TextMargin;
  return needed <= LargestWidth ? std::max(needed, Width) : Width;
}
}  // namespace

TMessageForm::TMessageForm(QWidget* owner) : TForm(owner) {
  setWindowTitle(ProgramTitle());
  setWindowFlag(Qt::WindowStaysOnTopHint);
  SetKeyPreview(true);
}

// True means that the key is used up, false that it takes its normal way.
bool TMessageForm::PreviewKey(QKeyEvent& event) {
  // Enter that is still held down from before must not dismiss what nobody has read.
  if (event.isAutoRepeat() && (event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter)) return true;
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}

// lblMessage is made without a parent and handed to scbMessage, so it has to stay declared before
// it in the class.
TfrmMsgDlg::TfrmMsgDlg(QWidget* owner)
    : TMessageForm(owner),
      lblMessage(new QLabel),
      scbMessage(new TMessageArea(*this, *lblMessage)),
      Buttons(*this, *this, *this) {
  setObjectName("frmMsgDlg");
  lblMessage->setObjectName("lblMessage");
  lblMessage->setWordWrap(true);
  lblMessage->setTextFormat(Qt::PlainText);
  lblMessage->setAlignment(Qt::AlignLeft | Qt::AlignTop);
  lblMessage->setTextInteractionFlags(Qt::TextSelectableByMouse);
}

void TfrmMsgDlg::Initialize(const QString& messageType, const QString& message) {
  Buttons.SetKind(messageType);
  lblMessage->setText(ToDisplayLines(message));
}

void TfrmMsgDlg::Initialize(const QString& messageType, const QString& message, const QString& caption) {
  Initialize(messageType, message);
  setWindowTitle(caption);
}

// An empty title keeps the program's title from the base constructor.
void TfrmMsgDlg::InitializeForPageDelete(const QString& title, const QString& yesCaption,
                                         const QString& noCaption, const QString& message) {
  Initialize("Confirmation", message);
  Buttons.btnYes->setText(yesCaption);
  Buttons.btnNo->setText(noCaption);
  if (!title.isEmpty()) setWindowTitle(title);
}

// The design is loaded first, since fonts decide the measures that follow.
void TfrmMsgDlg::BeforeShow() {
  LoadDesign(*this);
  const int width = WidthForLinesOf(*lblMessage);
  scbMessage->Place({TextLeft, TextTop}, width - TextLeft - TextMargin);
  const int text_bottom = scbMessage->y() + scbMessage->height();
  // The signs share one rectangle, so imgInformation stands for whichever is visible.
  const int sign_bottom = Buttons.imgInformation->y() + Buttons.imgInformation->height();
  // A short text leaves the sign in charge: it ends at 16 + 66 = 82, which gives a height of 82 +
  // 30 + 90 = 202 and puts the buttons at 202 - 9 - 40 = 153.
  const int height = std::max(text_bottom, sign_bottom + 30) + RoomForButtons;
  setFixedSize(width, height);
  Buttons.Place(height - TMessageButtons::Margin - TMessageButtons::Height, width);
}

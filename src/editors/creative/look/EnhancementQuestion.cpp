/*
 * Asks in a modal window whether a photo edited elsewhere shall still be enhanced. The portal's
 * HTML page serves as a template: the photo's path and display size are filled in, and a thumbnail
 * made beforehand stands in for the photo. The dialog is a general HTML viewer whose buttons and
 * tick box get new captions and places, and its modal result is turned into the answer. Without
 * the page, or without a click on one of the two buttons, the result is empty and the caller must
 * choose.
 */
#include "editors/creative/look/EnhancementQuestion.h"

#include "editors/creative/context/HelpPage.h"
#include "foundation/config/Settings.h"
#include "foundation/core/LoggedObject.h"
#include "foundation/imaging/ImageTools.h"
#include "platform/application/Messages.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/Panel.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/ControlLayout.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/Translation.h"

#include <QCheckBox>
#include <QPushButton>
#include <QScopeGuard>

namespace {

constexpr int AskedPhotoSide = 150;

struct TAskedPhoto {
  QSize Size{AskedPhotoSide, AskedPhotoSide};
  QImage Picture;  ///< sharp at double density too
};

// The longer side becomes 150 and the other follows: 3000 x 2000 gives 150 x 100. If the header
// cannot be read, the square default stays; if just the thumbnail fails, the size is right but the
// picture is null. Neither stops the question.
TAskedPhoto AskedPhoto(const QString& file) {
  TAskedPhoto photo;
  try {
    const TImageFileInfo info = ReadImageInfo(file);
    const auto side = [&info](int length) {
      return static_cast<int>(Round(1.0 * length / std::max({info.Width, info.Height, 1}) * AskedPhotoSide));
    };
    if (info.Width > 0 && info.Height > 0) photo.Size = {side(info.Width), side(info.Height)};
    TBitmap32 small = ImageTools::GetThumbnailBitmap(file, 2 * AskedPhotoSide, 2 * AskedPhotoSide,
                                                     ImageTools::TThumbnailFilter::Lanczos);
    // The deep copy lets the picture outlive the local bitmap.
    photo.Picture = small.AsImage().copy();
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "IsImageEnhancementActivated", error, eaRemoved, file, llWarn);
  }
  return photo;
}

QString AsAttribute(const QString& text) { return text.toHtmlEscaped().replace('\'', "&#39;"); }

/// A tick box breaks no lines by itself.
QString InTwoLines(QString text) {
  // The first blank from the middle on becomes the break: "Remember my choice" has 18 characters,
  // so the search starts at 9 and breaks before "choice".
  if (const qsizetype blank = text.indexOf(' ', text.size() / 2); blank >= 0) text[blank] = '\n';
  return text;
}

}  // namespace

std::optional<TEnhancementAnswer> AskAboutEnhancement(QWidget* owner, const QString& photo) {
  const QString page = HtmlPageFile("IMAGEENHANCEMENTINFO/ImageEnhancementInfo");
  if (!FileExists(page)) return {};
  const TAskedPhoto shown = AskedPhoto(photo);
  const QString html = DecodeText(ReadFile(page))
                           .replace("{IMAGEWIDTH}", QString::number(shown.Size.width()))
                           .replace("{IMAGEHEIGHT}", QString::number(shown.Size.height()))
                           .replace("{DIR}", AsAttribute(ProgramFolder()))
                           .replace("{IMAGE}", AsAttribute(photo));

  auto& form = *new TfrmViewerHtmlMessage(owner);
  const auto release = qScopeGuard([&] { ReleaseWindow(form); });
  form.setFixedSize(520, 430);
  ControlLayout::Arrange(form);  // now, or the anchors would move the controls from their places below
  form.scbHtmlViewer->setGeometry(16, 10, 488, 312);
  form.btnOk->setText(_("Bildoptimierung ausschalten"));
  form.btnOk->setGeometry(30, 330, 210, 38);
  form.btnOk->show();
  form.btnClose->setText(_("Bildoptimierung einschalten"));
  form.btnClose->setGeometry(275, 330, 210, 38);
  form.chbDisable->setText(
      InTwoLines(_("Entscheidung merken und für alle bearbeiteten Bilder, die in diesem Projekt platziert "
                   "werden, anwenden.")));
  form.chbDisable->setGeometry(30, 374, 460, 48);
  form.HTMLViewer->LoadText(html, FolderOf(ResolvePath(page)));
  form.HTMLViewer->document()->addResource(QTextDocument::ImageResource, QUrl(photo), shown.Picture);
  form.btnOk->setFocus();
  const TModalResult result = form.ShowModal();
  // The captions turn the meaning round: mrNo stands for switching on, mrYes for switching off.
  // With any other result the tick is dropped too.
  if (result != mrYes && result != mrNo) return {};
  return TEnhancementAnswer{result == mrNo, form.chbDisable->isChecked()};
}

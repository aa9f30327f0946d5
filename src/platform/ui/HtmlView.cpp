/*
 * A text browser for old-style HTML that reports clicked links by signal and takes pictures from
 * the folder of the loaded file.
 */
#include "platform/ui/HtmlView.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "platform/ui/HtmlDialect.h"
#include "platform/ui/PictureFile.h"

#include <QUrl>

THtmlView::THtmlView(QWidget* parent) : QTextBrowser(parent) {
  setOpenLinks(false);
  document()->setDocumentMargin(12);
  connect(this, &QTextBrowser::anchorClicked, this,
          [this](const QUrl& link) { emit LinkActivated(link.toString()); });
}

void THtmlView::LoadText(const QString& html) {
  // The font and palette read next may come from a style sheet, which must be applied first.
  ensurePolished();
  document()->setDefaultFont(font());
  document()->setDefaultStyleSheet("a { color: " + palette().color(QPalette::Highlight).name() + "; }");
  SetOldHtml(*document(), html);
  moveCursor(QTextCursor::Start);
}

void THtmlView::LoadFile(const QString& file) {
  const QString found = ResolvePath(file);
  const QString html = DecodeText(ReadFile(found));
  // Set before the text, because its pictures are looked up in this folder.
  FFolder = FolderOf(found);
  LoadText(html);
}

QVariant THtmlView::loadResource(int type, const QUrl& name) {
  // Only pictures with relative addresses are served.
  if (type != QTextDocument::ImageResource || !name.isRelative()) return {};
  const QString file = PathInside(FFolder, name.path());
  return FileExists(file) ? QVariant(LoadPicture(file)) : QVariant();
}

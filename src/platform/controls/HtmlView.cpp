/*
 * Fills a text document from old-style HTML and gives clicks on its links back as text. Loading
 * stores the folder, sets font and link colour, fills the document and only then wraps the links,
 * since wrapping works on the finished text. A click comes back through anchorClicked, is decoded
 * and leaves as LinkActivated. Pictures are asked for through loadResource, which looks them up
 * from the stored folder.
 */
#include "platform/controls/HtmlView.h"

#include "platform/controls/HtmlDialect.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"

#include <QTextBlock>
#include <QTextCursor>
#include <QUrl>

#include <vector>

namespace {
constexpr char LinkScheme[] = "link";

/// The browser hands links out as addresses, and those that are none, like "MAIL;mailto:...", as nothing. So
/// they travel through it as the text of an address of our own.
void WrapLinks(QTextDocument& document) {
  // Collected first and changed afterwards, because a new format can split or join the very
  // fragments the loop walks over.
  std::vector<QTextCursor> links;
  for (auto block = document.begin(); block.isValid(); block = block.next())
    for (auto part = block.begin(); !part.atEnd(); ++part) {
      if (part.fragment().charFormat().anchorHref().isEmpty()) continue;
      links.emplace_back(&document);
      links.back().setPosition(part.fragment().position());
      links.back().setPosition(part.fragment().position() + part.fragment().length(),
                               QTextCursor::KeepAnchor);
    }
  for (auto& link : links) {
    QTextCharFormat format;
    // "MAIL;mailto:x" becomes "link:MAIL%3Bmailto%3Ax", a proper address whose decoded path is the
    // first text again.
    format.setAnchorHref(QString(LinkScheme) + ':' + QUrl::toPercentEncoding(link.charFormat().anchorHref()));
    link.mergeCharFormat(format);
  }
}
}  // namespace

THtmlView::THtmlView(QWidget* parent) : QTextBrowser(parent) {
  setOpenLinks(false);
  document()->setDocumentMargin(12);
  connect(this, &QTextBrowser::anchorClicked, this,
          [this](const QUrl& link) { emit LinkActivated(link.path(QUrl::FullyDecoded)); });
}

void THtmlView::LoadText(const QString& html, const QString& folder) {
  FFolder = folder;
  ensurePolished();
  document()->setDefaultFont(font());
  // A default style sheet counts only for HTML that is set after it, so it has to come before the
  // text.
  document()->setDefaultStyleSheet("a { color: " + palette().color(QPalette::Highlight).name() + "; }");
  SetOldHtml(*document(), html);
  WrapLinks(*document());
  moveCursor(QTextCursor::Start);
}

void THtmlView::LoadFile(const QString& file) {
  const QString found = ResolvePath(file);
  LoadText(DecodeText(ReadFile(found)), FolderOf(found));
}

QVariant THtmlView::loadResource(int type, const QUrl& name) {
  // An address with a scheme, such as "http:", gets nothing, and so does a style sheet.
  if (type != QTextDocument::ImageResource || !name.isRelative()) return {};
  const QString file = PathInside(FFolder, name.path());
  const QImage picture = LoadPicture(file);
  return picture.isNull() ? QVariant() : QVariant(picture);
}

/*
 * Shows a short HTML text whose links work by mouse and keyboard. Rebuild turns the stored HTML
 * into the document and has FindLinks list the links by their character positions. Painting uses
 * these ranges to highlight the focused link, and the keys use them to open it; the mouse asks the
 * document's layout instead. What is part of the document, such as font, link colour and
 * alignment, needs a Rebuild when it changes, while the text colour is supplied at painting.
 */
#include "platform/controls/HtmlLabel.h"

#include "platform/controls/HtmlDialect.h"

#include <QAbstractTextDocumentLayout>
#include <QEvent>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPainter>
#include <QTextBlock>
#include <QTextCursor>

#include <cmath>
#include <memory>
#include <utility>

THtmlLabel::THtmlLabel(QWidget* parent) : QWidget(parent) {
  // Without a margin, and painted without an offset, the document has the coordinates of the
  // widget, so LinkAt can take mouse positions as they are.
  FDocument.setDocumentMargin(0);
  FDocument.setUndoRedoEnabled(false);
  setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Minimum);
}

void THtmlLabel::SetHtml(const QString& html) {
  if (html == FHtml) return;
  ensurePolished();  // the skin's colours and font are read here
  FHtml = html;
  Rebuild();
}

void THtmlLabel::SetTextColor(const QColor& color) {
  FTextColor = color;
  update();
}

void THtmlLabel::SetLinkColor(const QColor& color) {
  FLinkColor = color;
  Rebuild();
}

void THtmlLabel::SetAlignment(Qt::Alignment alignment) {
  if (std::exchange(FAlignment, alignment) != alignment && !FHtml.isEmpty()) Rebuild();
}

void THtmlLabel::Rebuild() {
  FDocument.setDefaultFont(font());
  const QColor link = FLinkColor.isValid() ? FLinkColor : palette().color(QPalette::Highlight);
  // A document applies its default style sheet to HTML that is set afterwards, so this has to come
  // before SetOldHtml.
  FDocument.setDefaultStyleSheet("a { color: " + link.name() + "; }");
  SetOldHtml(FDocument, FHtml);
  // Without an alignment the HTML's own stays. Merging changes the alignment alone and keeps the
  // tab stops of the columns.
  if (FAlignment) {
    QTextCursor all(&FDocument);
    all.select(QTextCursor::Document);
    QTextBlockFormat aligned;
    aligned.setAlignment(FAlignment);
    all.mergeBlockFormat(aligned);
  }
  FDocument.setTextWidth(width());
  FindLinks();
  updateGeometry();
  update();
}

void THtmlLabel::FindLinks() {
  FLinks.clear();
  // The index belongs to the old list and may lie beyond the end of the new one.
  FFocused = -1;
  for (auto block = FDocument.begin(); block.isValid(); block = block.next())
    for (auto part = block.begin(); !part.atEnd(); ++part) {
      const auto fragment = part.fragment();
      const QString target = fragment.charFormat().anchorHref();
      if (target.isEmpty()) continue;
      const int end = fragment.position() + fragment.length();
      // A link whose format changes in its middle stays one.
      if (!FLinks.empty() && FLinks.back().End == fragment.position() && FLinks.back().Target == target)
        FLinks.back().End = end;
      else
        FLinks.push_back({target, fragment.position(), end});
    }
  setFocusPolicy(FLinks.empty() ? Qt::NoFocus : Qt::StrongFocus);
  setMouseTracking(!FLinks.empty());
}

QSize THtmlLabel::sizeHint() const {
  // Measured on a copy, for the document on display must keep its line breaks. A width of -1 means
  // no wrapping, and rounding up keeps the last word from slipping to a new line.
  const std::unique_ptr<QTextDocument> copy(FDocument.clone());
  copy->setTextWidth(-1);
  const int ideal = static_cast<int>(std::ceil(copy->idealWidth()));
  return {ideal, heightForWidth(ideal)};
}

int THtmlLabel::heightForWidth(int width) const {
  // At the width already laid out, the height is known and no copy is needed.
  if (width == static_cast<int>(FDocument.textWidth()))
    return static_cast<int>(std::ceil(FDocument.size().height()));
  const std::unique_ptr<QTextDocument> copy(FDocument.clone());
  copy->setTextWidth(width);
  return static_cast<int>(std::ceil(copy->size().height()));
}

QString THtmlLabel::LinkAt(const QPointF& position) const {
  return FDocument.documentLayout()->anchorAt(position);
}

void THtmlLabel::changeEvent(QEvent* event) {
  QWidget::changeEvent(event);
  if (event->type() == QEvent::FontChange && !FHtml.isEmpty()) Rebuild();
}

void THtmlLabel::resizeEvent(QResizeEvent*) { FDocument.setTextWidth(width()); }

void THtmlLabel::paintEvent(QPaintEvent* event) {
  QPainter painter(this);
  QAbstractTextDocumentLayout::PaintContext context;
  context.clip = event->rect();
  context.palette = palette();
  context.palette.setColor(QPalette::Text,
                           FTextColor.isValid() ? FTextColor : palette().color(foregroundRole()));
  if (hasFocus() && FFocused >= 0) {
    const auto& link = FLinks.at(static_cast<size_t>(FFocused));
    // The focus is painted as a selection, so the document itself does not change.
    QAbstractTextDocumentLayout::Selection focus;
    focus.cursor = QTextCursor(&FDocument);
    focus.cursor.setPosition(link.Begin);
    focus.cursor.setPosition(link.End, QTextCursor::KeepAnchor);
    focus.format.setBackground(palette().brush(QPalette::Highlight));
    focus.format.setForeground(palette().brush(QPalette::HighlightedText));
    context.selections.append(focus);
  }
  painter.setClipRect(event->rect());
  FDocument.documentLayout()->draw(&painter, context);
}

void THtmlLabel::mouseMoveEvent(QMouseEvent* event) {
  if (LinkAt(event->position()).isEmpty())
    unsetCursor();
  else
    setCursor(Qt::PointingHandCursor);
}

void THtmlLabel::mousePressEvent(QMouseEvent* event) {
  FPressed = event->button() == Qt::LeftButton ? LinkAt(event->position()) : QString();
  // Qt passes a double click on to this handler by default, so the event's type tells the second
  // press from the first.
  FIsSecondPress = event->type() == QEvent::MouseButtonDblClick;
  if (FPressed.isEmpty()) event->ignore();
}

void THtmlLabel::mouseReleaseEvent(QMouseEvent* event) {
  const QString pressed = std::exchange(FPressed, {});
  // The button must come up over the same target; dragging off the link calls the click off.
  if (pressed.isEmpty() || LinkAt(event->position()) != pressed) return event->ignore();
  // A double click opens a page once.
  if (!FIsSecondPress) emit LinkActivated(pressed);
}

void THtmlLabel::focusInEvent(QFocusEvent* event) {
  // Shift+Tab enters at the last link, any other way in at the first.
  const bool backwards = event->reason() == Qt::BacktabFocusReason;
  FFocused = FLinks.empty() ? -1 : backwards ? static_cast<int>(FLinks.size()) - 1 : 0;
  QWidget::focusInEvent(event);
}

bool THtmlLabel::focusNextPrevChild(bool next) {
  // Tab moves from link to link before it leaves the label. With two links and the second focused,
  // the next index would be 2, which is out of range, so the focus goes on to another widget.
  const int wanted = FFocused + (next ? 1 : -1);
  if (!hasFocus() || wanted < 0 || wanted >= static_cast<int>(FLinks.size()))
    return QWidget::focusNextPrevChild(next);
  FFocused = wanted;
  update();
  return true;
}

void THtmlLabel::keyPressEvent(QKeyEvent* event) {
  const int key = event->key();
  if (FFocused >= 0 && (key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Space))
    emit LinkActivated(FLinks.at(static_cast<size_t>(FFocused)).Target);
  else
    QWidget::keyPressEvent(event);
}

#pragma once

#include <QTextDocument>
#include <QWidget>

/// Shows a short text in old-style HTML, wrapped to its width and without ground of its own; light enough for
/// hundreds on a page. Links are followed by mouse and keyboard.
class THtmlLabel : public QWidget {
  Q_OBJECT
 public:
  explicit THtmlLabel(QWidget* parent = nullptr);

  QString Html() const { return FHtml; }
  void SetHtml(const QString& html);
  void SetTextColor(const QColor& color);
  void SetLinkColor(const QColor& color);
  const QTextDocument& Document() const { return FDocument; }

  QSize sizeHint() const override;
  bool hasHeightForWidth() const override { return true; }
  int heightForWidth(int width) const override;

 signals:
  void LinkActivated(const QString& link);

 protected:
  void changeEvent(QEvent* event) override;
  void focusInEvent(QFocusEvent* event) override;
  bool focusNextPrevChild(bool next) override;
  void keyPressEvent(QKeyEvent* event) override;
  void leaveEvent(QEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void paintEvent(QPaintEvent* event) override;

 private:
  void Rebuild();
  QString LinkAt(const QPoint& position) const;

  QString FHtml, FPressedLink;
  QColor FTextColor, FLinkColor;
  QStringList FLinks;
  int FFocusedLink = -1;
  mutable QTextDocument FDocument;
};

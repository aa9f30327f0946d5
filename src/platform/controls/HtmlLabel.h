#pragma once

#include <QTextDocument>
#include <QWidget>

#include <vector>

/// Shows a short text in old-style HTML, wrapped to its width and without ground of its own; light enough for
/// hundreds on a page. Links are followed by mouse and keyboard.
class THtmlLabel : public QWidget {
  Q_OBJECT
  Q_PROPERTY(Qt::Alignment alignment MEMBER FAlignment WRITE SetAlignment)
 public:
  explicit THtmlLabel(QWidget* parent = nullptr);

  QString Html() const { return FHtml; }
  void SetHtml(const QString& html);
  /// Goes before the skin's.
  void SetTextColor(const QColor& color);
  void SetLinkColor(const QColor& color);
  /// For the skin; goes before what the text says.
  void SetAlignment(Qt::Alignment alignment);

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
  void mouseMoveEvent(QMouseEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;

 private:
  struct TLink {
    QString Target;
    int Begin = 0, End = 0;  ///< positions in the text
  };

  void Rebuild();
  void FindLinks();
  QString LinkAt(const QPointF& position) const;

  QString FHtml, FPressed;
  QColor FTextColor, FLinkColor;
  Qt::Alignment FAlignment;
  std::vector<TLink> FLinks;
  int FFocused = -1;
  bool FIsSecondPress = false;
  QTextDocument FDocument;
};

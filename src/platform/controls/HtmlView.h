#pragma once

#include <QTextBrowser>

/// Shows a short page in old-style HTML with scroll bars where needed. It never leaves its page: a click on a
/// link is only told.
class THtmlView : public QTextBrowser {
  Q_OBJECT
 public:
  explicit THtmlView(QWidget* parent = nullptr);

  /// The pictures of the text are looked for in the folder.
  void LoadText(const QString& html, const QString& folder = {});
  /// The pictures of the page are looked for beside it. Raises EFileError.
  void LoadFile(const QString& file);

 signals:
  void LinkActivated(const QString& link);

 protected:
  QVariant loadResource(int type, const QUrl& name) override;

 private:
  QString FFolder;
};

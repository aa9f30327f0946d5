#pragma once

#include <QLineEdit>
#include <QValidator>

#include <algorithm>

/// Takes out of what is typed or pasted into a field what does not belong there, rather than refuse it all.
class TTidyInput : public QValidator {
 public:
  /// `tidy` gives what stays of a text.
  TTidyInput(QLineEdit& field, QString (*tidy)(QString text)) : QValidator(&field), FTidy(tidy) {}

  State validate(QString& text, int& caret) const override {
    const QString before = FTidy(text.left(caret));
    text = FTidy(text);
    caret = static_cast<int>(std::min(before.size(), text.size()));
    return Acceptable;
  }

 private:
  QString (*const FTidy)(QString);
};

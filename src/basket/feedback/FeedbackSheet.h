#pragma once

#include "platform/xml/Xml.h"

#include <QWidget>

class QPlainTextEdit;
class QVBoxLayout;
class TFeedbackFiles;
class TRatingGroup;

/// The questions with their ratings and notes, and below them the screenshots with theirs.
class TFeedbackSheet : public QWidget {
  Q_OBJECT
 public:
  /// The files must outlive it.
  TFeedbackSheet(TFeedbackFiles& files, const QString& language);

  /// Takes what the customer has entered into the files, without saving them.
  void StoreAnswers();
  /// The note of the last screenshot or question; null without any.
  QWidget* LastNote() const;

 signals:
  void RemoveClicked(TXmlNode screenshot);

 private:
  void AddQuestion(TXmlNode question, const QString& language);
  void AddScreenshot(TXmlNode screenshot, const QString& number);
  void AddHeading(const QString& name, const QString& text);
  void AddNote(TXmlNode owner, const QString& name, bool withLabel);

  TFeedbackFiles& FFiles;
  QVBoxLayout* const FRows;
  std::vector<std::pair<TXmlNode, TRatingGroup*>> FRatings;
  std::vector<std::pair<TXmlNode, QPlainTextEdit*>> FNotes;
};

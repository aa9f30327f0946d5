#pragma once

#include "platform/xml/Xml.h"

#include <QStringList>

class QImage;

/// The questionnaire with the answers so far, and the screenshots that go with it, as they wait on the disk
/// to be sent. What writes raises EFileError.
class TFeedbackFiles {
 public:
  /// Raises when "Feedback.xml" is missing or damaged. A damaged list of screenshots counts as empty.
  TFeedbackFiles();

  /// Their elements: a sheet writes the answers and notes into them.
  QList<TXmlNode> Questions() const;
  /// Only those whose file is there.
  QList<TXmlNode> Screenshots() const;
  /// Empty for a name that leads out of the folder "Screenshots".
  static QString FileOf(TXmlNode screenshot);

  static QString ReadNote(TXmlNode owner);
  /// Empty lines are left out.
  static void WriteNote(TXmlNode owner, const QString& text);

  /// Whether something waits to be sent.
  bool IsModify() const { return FModify; }
  void SetModify() { FModify = true; }

  /// Writes its file at once, and gives the path of that.
  QString AddScreenshot(const QImage& picture);
  /// The screenshot leaves the list; its file stays until the list is saved.
  void RemoveScreenshot(TXmlNode screenshot);

  /// Does nothing unless something waits.
  void Save(bool withScreenshots);
  /// A document of its own with the answers and the list of screenshots.
  std::shared_ptr<TXmlDocument> CopyForSending() const;
  /// After sending: no answers and no screenshots.
  void Reset();

 private:
  std::shared_ptr<TXmlDocument> FFeedback, FScreenshots;
  bool FModify;
  QStringList FDeleteFileList;
};

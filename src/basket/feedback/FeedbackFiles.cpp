/*
 * Holds two XML documents in memory, the questionnaire with its answers and the list of
 * screenshots, and keeps them in step with the disk. Callers get live nodes and write straight
 * into them; Save then brings the changes to the disk, provided FModify is set. Picture files
 * follow another rhythm: a new one is written at once, a removed one is deleted after the
 * shortened list is saved. Reset empties both documents and the picture folder.
 */
#include "basket/feedback/FeedbackFiles.h"

#include "foundation/core/Exceptions.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"

namespace {

QString QuestionnaireFile() { return ResourcesFolder() + "Feedback.xml"; }
QString ScreenshotListFile() { return ResourcesFolder() + "Screenshots.xml"; }
QString ScreenshotsFolder() { return ProgramFolder() + "Screenshots/"; }

// A missing file, a read error and a foreign root element all end in a new, empty "screenshots"
// document, so a lost list does not keep the questionnaire from opening.
std::shared_ptr<TXmlDocument> LoadScreenshotList() {
  try {
    if (FileExists(ScreenshotListFile()))
      if (auto list = TXmlDocument::FromFile(ScreenshotListFile()); list->Root().HasName("screenshots"))
        return list;
  } catch (const std::exception& error) {
    LogExceptAction("TFeedbackFiles", "Create", error, eaRemoved, {}, llWarn);
  }
  return TXmlDocument::Create("screenshots");
}

}  // namespace

// FModify is read from FFeedback, so it has to stay declared after it: members are initialised in
// the order of their declaration. The attribute brings back the flag of an earlier session.
TFeedbackFiles::TFeedbackFiles()
    : FFeedback(TXmlDocument::FromFile(QuestionnaireFile())),
      FScreenshots(LoadScreenshotList()),
      FModify(TDomXmlWrapper().ReadAttributeBool(FFeedback->Root(), "modify", false)) {
  // Questions() walks this node without a check of its own.
  if (!FFeedback->Root().Child("questions"))
    Raise(EReadException("Node \"questions\" missing", TSource(QuestionnaireFile())));
}

QList<TXmlNode> TFeedbackFiles::Questions() const {
  QList<TXmlNode> questions;
  for (const TXmlNode each : FFeedback->Root().Child("questions"))
    if (each.HasName("question")) questions << each;
  return questions;
}

QList<TXmlNode> TFeedbackFiles::Screenshots() const {
  QList<TXmlNode> screenshots;
  for (const TXmlNode each : FScreenshots->Root())
    if (each.HasName("screenshot") && FileExists(FileOf(each))) screenshots << each;
  return screenshots;
}

QString TFeedbackFiles::FileOf(TXmlNode screenshot) {
  const QString name = screenshot.AttributeOr("file");
  return IsPlainName(name) ? ScreenshotsFolder() + name : QString();
}

QString TFeedbackFiles::ReadNote(TXmlNode owner) {
  QStringList lines;
  for (const TXmlNode item : owner.Child("note"))
    if (!item.Text().isEmpty()) lines << item.Text();
  return lines.join('\n');
}

// The text "a\n\nb" becomes two items, "a" and "b", which ReadNote joins to "a\nb".
void TFeedbackFiles::WriteNote(TXmlNode owner, const QString& text) {
  TXmlNode note = owner.ChildOrAppend("note");
  note.Clear();
  for (const QString& line : text.split('\n', Qt::SkipEmptyParts)) note.Append("item").SetText(line);
}

QString TFeedbackFiles::AddScreenshot(const QImage& picture) {
  const QString name = FormatDateTime("yyyymmddhhnnsszzz", Now()) + ".jpg";
  TJpegOptions options;
  options.Quality = 80;
  CreateFolder(ScreenshotsFolder());
  // The file comes before its entry: if saving raises, the list names no picture that is not
  // there.
  SaveImageFile(TBitmap32::FromImage(picture), ScreenshotsFolder() + name, options);
  FScreenshots->Root().Append("screenshot").SetAttribute("file", name);
  FModify = true;
  return ScreenshotsFolder() + name;
}

void TFeedbackFiles::RemoveScreenshot(TXmlNode screenshot) {
  // The path is read while the node still stands in the list.
  FDeleteFileList << FileOf(screenshot);
  FScreenshots->Root().Remove(screenshot);
  FModify = true;
}

void TFeedbackFiles::Save(bool withScreenshots) {
  if (!FModify) return;
  // Goes into the file too, so that the next start knows that answers wait.
  TDomXmlWrapper().WriteAttributeBool(FFeedback->Root(), "modify", true);
  FFeedback->SaveToFile(QuestionnaireFile());
  // Without screenshots the old list and the files queued for deletion stay on the disk, so a
  // removal can still be abandoned.
  if (!withScreenshots) return;
  // The list is saved first. If that raises, no picture has been deleted yet. The exchange empties
  // the queue, so a later Save does not try the same files again.
  FScreenshots->SaveToFile(ScreenshotListFile());
  for (const QString& file : std::exchange(FDeleteFileList, {})) RemoveFile(file);
}

std::shared_ptr<TXmlDocument> TFeedbackFiles::CopyForSending() const {
  // Going through bytes gives a separate document: what is added for sending does not get into the
  // saved questionnaire.
  auto copy = TXmlDocument::FromBytes(FFeedback->ToBytes());
  copy->Root().AppendCopy(FScreenshots->Root());
  return copy;
}

void TFeedbackFiles::Reset() {
  for (const TXmlNode question : Questions()) {
    // Back to the first option, not to 0, which would leave none checked.
    question.Child("rating").SetAttribute("index", "1");
    question.Child("note").Clear();
  }
  FModify = false;
  TDomXmlWrapper().WriteAttributeBool(FFeedback->Root(), "modify", false);
  FScreenshots->Root().Clear();
  FFeedback->SaveToFile(QuestionnaireFile());
  FScreenshots->SaveToFile(ScreenshotListFile());
  // Clears the whole folder, and with it pictures that no entry names.
  for (const QString& name : ListFiles(ScreenshotsFolder())) RemoveFile(ScreenshotsFolder() + name);
}

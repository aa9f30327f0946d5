#include "editors/creative/extras/SpellChecker.h"

#include "foundation/core/LoggedObject.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"

#include <QFile>
#include <QRegularExpression>

#include <hunspell.hxx>

namespace {

std::unique_ptr<Hunspell> OpenDictionary(const QString& name) {
  if (!FileExists(name + ".aff") || !FileExists(name + ".dic")) return nullptr;
  return std::make_unique<Hunspell>(QFile::encodeName(ResolvePath(name + ".aff")).constData(),
                                    QFile::encodeName(ResolvePath(name + ".dic")).constData());
}

QStringList ReadAddedWords(const QString& file) {
  return FileExists(file) ? DecodeText(ReadFile(file)).simplified().split(' ', Qt::SkipEmptyParts)
                          : QStringList();
}

}  // namespace

TSpellChecker::TSpellChecker(const QString& folder, const QString& fallback)
    : FAddedFile(WithTrailingSlash(folder) + "German.txt"),
      FDictionary(OpenDictionary(WithTrailingSlash(folder) + "German")) {
  if (!FDictionary) FDictionary = OpenDictionary(fallback);
  if (!FDictionary) return;
  const QByteArray encoding =
      QByteArray::fromStdString(FDictionary->get_dict_encoding()).replace("microsoft-cp", "windows-");
  FEncoder = QStringEncoder(encoding.constData(), QStringConverter::Flag::Stateless);
  FDecoder = QStringDecoder(encoding.constData(), QStringConverter::Flag::Stateless);
  if (!FEncoder.isValid()) FDictionary.reset();
  try {
    for (const QString& word : ReadAddedWords(FAddedFile)) FAdded << word;
  } catch (const EFileError& error) {
    LogExceptAction("TSpellChecker", "Create", error, eaRemoved, FAddedFile, llWarn);
  }
}

TSpellChecker::~TSpellChecker() = default;

std::optional<std::string> TSpellChecker::Encoded(const QString& word) const {
  const QByteArray bytes = FEncoder(word);
  if (QString(FDecoder(bytes)) != word) return {};
  return bytes.toStdString();
}

bool TSpellChecker::IsKnown(const QString& word) const {
  const QString lower = word.toLower();
  return std::ranges::any_of(
      QStringList{word, lower, lower.left(1).toUpper() + lower.mid(1)}, [this](const QString& form) {
        if (FAdded.contains(form)) return true;
        const auto bytes = Encoded(form.normalized(QString::NormalizationForm_C).replace(u'’', u'\''));
        return bytes && FDictionary->spell(*bytes);
      });
}

std::vector<TSpellCheckHighlight> TSpellChecker::Check(const QString& text) const {
  static const QRegularExpression Word(R"([\p{L}\p{M}\p{N}]+(?:['’][\p{L}\p{M}\p{N}]+)*)"), Digit(R"(\p{N})");
  std::vector<TSpellCheckHighlight> words;
  if (!FDictionary) return words;
  for (const QRegularExpressionMatch& match : Word.globalMatch(text)) {
    const QString word = match.captured();
    if (word.contains(Digit)) continue;
    // Abbreviations are known with their dot, and first halves such as "Geburts-" with their hyphen.
    const QString next = text.mid(match.capturedEnd(), 1);
    words.push_back({static_cast<int>(match.capturedStart()), static_cast<int>(word.size()),
                     IsKnown(word) || ((next == "." || next == "-") && IsKnown(word + next))});
  }
  return words;
}

QStringList TSpellChecker::Suggestions(const QString& word) const {
  QStringList suggestions;
  if (const auto bytes = FDictionary ? Encoded(word) : std::nullopt)
    for (const std::string& each : FDictionary->suggest(*bytes))
      suggestions << FDecoder(QByteArray::fromStdString(each));
  return suggestions;
}

void TSpellChecker::Add(const QString& word) {
  FAdded << word;
  QStringList kept = ReadAddedWords(FAddedFile);
  if (kept.contains(word)) return;
  kept << word;
  CreateFolder(FolderOf(FAddedFile));
  WriteFileSafely(FAddedFile, (kept.join('\n') + '\n').toUtf8());
}

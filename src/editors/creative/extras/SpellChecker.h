#pragma once

#include <QSet>
#include <QStringConverter>
#include <QStringList>

#include <memory>
#include <optional>
#include <vector>

class Hunspell;

/// One word of a text.
struct TSpellCheckHighlight {
  int Start = 0, Length = 0;
  bool IsValid = true;
};

/// Knows the German words: those of a dictionary, and those that the customer has added.
class TSpellChecker {
 public:
  static constexpr auto SystemDictionary = "/usr/share/hunspell/de_DE";

  /// Reads "German.aff" and "German.dic" of the folder, or else the files of `fallback`. Added words lie in
  /// "German.txt" of the folder either way.
  explicit TSpellChecker(const QString& folder, const QString& fallback = SystemDictionary);
  ~TSpellChecker();

  bool HasDictionary() const { return FDictionary != nullptr; }
  /// All its words in their order; none without a dictionary. What holds a digit is no word.
  std::vector<TSpellCheckHighlight> Check(const QString& text) const;
  QStringList Suggestions(const QString& word) const;
  /// Raises EFileError when it cannot be kept for later runs; this one knows it all the same.
  void Add(const QString& word);

 private:
  bool IsKnown(const QString& word) const;
  /// Nothing for a word that the dictionary's encoding cannot hold.
  std::optional<std::string> Encoded(const QString& word) const;

  const QString FAddedFile;
  std::unique_ptr<Hunspell> FDictionary;
  mutable QStringEncoder FEncoder;
  mutable QStringDecoder FDecoder;
  QSet<QString> FAdded;
};

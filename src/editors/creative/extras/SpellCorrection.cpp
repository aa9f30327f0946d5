#include "editors/creative/extras/SpellCorrection.h"

TSpellCorrection::TSpellCorrection(const TSpellChecker& checker, const QString& text)
    : FText(text), FFaults(checker.Check(text)) {
  std::erase_if(FFaults, [](const TSpellCheckHighlight& word) { return word.IsValid; });
}

void TSpellCorrection::Change(const QString& replacement, bool everywhere) {
  const QString word = Word();
  std::vector<TSpellCheckHighlight> left;
  size_t next = 0;
  int shift = 0;
  for (size_t index = 0; index < FFaults.size(); ++index) {
    TSpellCheckHighlight fault = FFaults[index];
    fault.Start += shift;
    if (index == FCurrent) next = left.size();
    if (index == FCurrent || (everywhere && WordOf(fault) == word)) {
      FText.replace(fault.Start, fault.Length, replacement);
      shift += static_cast<int>(replacement.size()) - fault.Length;
    } else {
      left.push_back(fault);
    }
  }
  FFaults = std::move(left);
  FCurrent = next < FFaults.size() ? next : 0;
}

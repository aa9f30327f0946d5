#pragma once

#include "editors/creative/extras/SpellChecker.h"

/// The walk through the unknown words of a text. Whatever settles one leads on to the next, and from the end
/// back to those that were passed over.
class TSpellCorrection {
 public:
  TSpellCorrection(const TSpellChecker& checker, const QString& text);

  const QString& Text() const { return FText; }
  bool IsDone() const { return FFaults.empty(); }
  /// The fault at hand; this and all that follow only while the correction is not done.
  TSpellCheckHighlight Fault() const { return FFaults.at(FCurrent); }
  QString Word() const { return WordOf(Fault()); }

  bool HasNext() const { return FCurrent + 1 < FFaults.size(); }
  bool HasPrevious() const { return FCurrent > 0; }
  void Next() { FCurrent += HasNext(); }
  void Previous() { FCurrent -= HasPrevious(); }
  /// With `everywhere` also wherever else the same word stands.
  void Change(const QString& replacement, bool everywhere);
  void Ignore(bool everywhere) { Change(Word(), everywhere); }

 private:
  QString WordOf(TSpellCheckHighlight fault) const { return FText.mid(fault.Start, fault.Length); }

  QString FText;
  std::vector<TSpellCheckHighlight> FFaults;
  size_t FCurrent = 0;
};

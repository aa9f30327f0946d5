// A long text against the German dictionary.

#include "Rounds.h"
#include "editors/creative/extras/SpellChecker.h"

#include <QTemporaryDir>

namespace {

/// Every tenth word is misspelt; those are looked up in all their forms.
void CheckWords(benchmark::State& state) {
  static const QTemporaryDir folder;
  static const TSpellChecker checker(folder.path());
  const QString text =
      QString(
          "Am frühen Morgen wanderten wir mit den Großeltern zum Leuchturm, wo die Kinder Muschelschalen "
          "sammelten und Sandburgen bauten, bis plözlich ")
          .repeated(25);
  for (auto _ : state)
    if (checker.Check(text).size() != 500) return state.SkipWithError("no dictionary");
}
BENCHMARK(CheckWords)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  return RunRounds(argc, argv, {Below("Spelling: check 500 words", "CheckWords", 100)});
}

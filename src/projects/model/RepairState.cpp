#include "projects/model/RepairState.h"

#include "foundation/core/EnumTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

namespace {
const char* const Words[] = {"", "backupimported", "allbackupsdamaged"};
}

TProjectRepairState TProjectRepairStateHelper::Parse(const QString& text) {
  return FindWord<TProjectRepairState>(Words, text, Qt::CaseInsensitive).value_or(prsOk);
}

QString TProjectRepairStateHelper::ToString(TProjectRepairState state) { return Words[state]; }

QString TProjectRepairStateHelper::ToUserMessageString(TProjectRepairState state) {
  switch (state) {
    case prsOk:
      return {};
    case prsBackupImported:
      return _(
          "Es tut uns leid:<br>Ihr Projekt war beschädigt.<br><br>Keine Sorge. Wir haben es "
          "wiederhergestellt.<br>Jedoch kann es sein, dass Ihre letzten Änderungen fehlen.<br>Sehen Sie "
          "bitte nach.<br><br>Bei Fragen wenden Sie sich gerne an unseren Kundenservice.");
    case prsAllBackupsDamaged:
      return _(
          "Es tut uns leid:<br>Ihr Projekt ist beschädigt.<br><br>Es war uns nicht möglich, es "
          "wiederherzustellen.<br><br>Bitte wenden Sie sich an unseren Kundenservice.<br>Gemeinsam "
          "finden wir eine Lösung.");
  }
  Raise(EUnexpectedCaselabel(Format("Called with unexpected case-label %d", {qint64{state}})));
}

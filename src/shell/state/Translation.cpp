/*
 * Looks a text up in the translations that the context holds, and falls back to the text itself
 * when there are none yet, when the key is missing or when the lookup raises.
 */
#include "shell/state/Translation.h"

#include "foundation/core/Context.h"
#include "foundation/core/LoggedObject.h"

QString _(const QString& text) {
  if (!TContext<ITranslations>::GetInitialized()) return text;
  try {
    return TContext<ITranslations>::GetInstance()->GetTranslations().value(text, text);
  } catch (const std::exception& error) {
    LogExceptAction("TranslationFunction", "_", error, eaRemoved, {}, llError);
    return text;
  }
}

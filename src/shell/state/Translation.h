#pragma once

#include "foundation/core/Types.h"

#include <QHash>
#include <QString>

/// The translations of the user's language, by the built-in German texts.
class ITranslations : public IBaseInterface {
 public:
  virtual const QHash<QString, QString>& GetTranslations() = 0;
};

/// Every text that users see passes through here. It is its own key, misspellings and line breaks (CR)
/// included, and comes back as it is where there is no translation. Never fails.
QString _(const QString& text);

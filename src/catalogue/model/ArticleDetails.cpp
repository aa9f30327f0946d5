/*
 * Looks up and adds the layout configurations of an article by kind of page, with errors that name
 * the kind.
 */
#include "catalogue/model/ArticleDetails.h"

#include "platform/text/Format.h"

const TDefVeririZadudeConfig& TDefArticleVeririZadude::GetConfig(TPageType key) const {
  const TDefVeririZadudeConfig* config = FConfigs.Find(key);
  const QString name = KeyText(key);
  if (!config)
    Raise(EKeyNotFoundException(Format("\"%s\" not found in layout-auto-configurations", {name}),
                                TKeyName(name)));
  return *config;
}

void TDefArticleVeririZadude::AddConfig(TPageType key, const TDefVeririZadudeConfig& config) {
  const QString name = KeyText(key);
  // Checked before Add, so that the error speaks of the configuration and its key.
  if (HasConfigKey(key))
    Raise(EKeyDuplicatedException(Format("Veririzadude-config with key \"%s\" exists already", {name}),
                                  TKeyName(name)));
  FConfigs.Add(key, config);
}

#pragma once

#include "foundation/core/LoggedObject.h"
#include "projects/model/ImageCollection.h"

class TSettings;

/// Makes the files of a project whose photos lie in its folders already, for the article in
/// Variables::Select. It is Variables::Project afterwards.
class TLegacyProjectCreator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TLegacyProjectCreator)
 public:
  explicit TLegacyProjectCreator(const TSettings& settings) : FSettings(settings) {}

  /// Gives the full name of the page document; nothing, and makes nothing, for a project that is there.
  QString ProjectCreate(const QString& projectId, const QList<TImageCollection::TImage>& imageInfos) const;

 private:
  const TSettings& FSettings;
};

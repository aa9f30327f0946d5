#pragma once

#include "projects/readers/ProjectConverters.h"

/// Turns a calendar of version 2 into one of version 3: its own days and backgrounds give way to a design
/// that the customer has yet to choose, and a note says so.
class TProjectConverterV3Cal : public TLoggedInterfacedObject, public IProjectConverter {
  LOGGED_CLASS(TProjectConverterV3Cal)
 public:
  TProjectConverterV3Cal(std::shared_ptr<const TDefArticle> article, TSettings& settings,
                         std::shared_ptr<IUIServices> services);
  void Convert(const QString& projectFilename) override;

 private:
  void ConvertInternal(const QString& projectFilename) const;
  void ShowConvertMessage() const;

  const std::shared_ptr<const TDefArticle> FDefArticle;
  const TSettings& FSettings;
  const std::shared_ptr<IUIServices> FUIServices;
};

void RegisterCalendarConverter(IProjectConverterRegistry& registry);

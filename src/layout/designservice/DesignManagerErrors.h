#pragma once

#include "catalogue/types/PageType.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

/// What the manager of designs raises, unless the network or the service itself has failed.
EXCEPTION_CLASS(EDesignServiceManagerError, ESystemException);
EXCEPTION_CLASS(EHolidayCountryNotFoundError, EDesignServiceManagerError);
EXCEPTION_CLASS(EFetchCalendarHolidayCountriesError, EDesignServiceManagerError);

class EFetchDesignsForProductError : public EDesignServiceManagerError {
 public:
  EFetchDesignsForProductError(const QString& message, const QString& foreign)
      : EDesignServiceManagerError(Format("%s | Foreign: %s", {message, foreign})), Foreign(foreign) {}
  QString Foreign;
};

/// The article lacks something for one of its kinds of pages.
class EPageTypeIncomplete : public EDesignServiceManagerError {
 public:
  EPageTypeIncomplete(const QString& message, TPageType type)
      : EDesignServiceManagerError(Format("%s | PageType: %s", {message, TPageTypeHelper::ToString(type)})) {}
};
EXCEPTION_CLASS(EPageInfoNotFoundError, EPageTypeIncomplete);
EXCEPTION_CLASS(EVeririZadudeConfigNotFoundError, EPageTypeIncomplete);

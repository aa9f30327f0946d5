#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/text/DateTime.h"

/// The current date, as a service: tests put their own day in its place.
class IDateTools : public IBaseInterface {
 public:
  virtual TDateTime CurrentDateTime() = 0;
  virtual quint16 GetYearFromDate(TDateTime Date) = 0;
  virtual quint16 GetMonthFromDate(TDateTime Date) = 0;
};

class TDateTools : public TLoggedInterfacedObject, public IDateTools {
  LOGGED_CLASS(TDateTools)
 public:
  TDateTime CurrentDateTime() override { return Now(); }
  quint16 GetYearFromDate(TDateTime Date) override {
    return static_cast<quint16>(FromDateTime(Date).date().year());
  }
  quint16 GetMonthFromDate(TDateTime Date) override {
    return static_cast<quint16>(FromDateTime(Date).date().month());
  }
};

#include "editors/creative/calendar/CalendarSettingsPresenter.h"
#include "editors/creative/calendar/fraCalendarSettings.h"
#include "editors/creative/calendar/fraDesign.h"
#include "editors/creative/calendar/frmCalendarSettings.h"
#include "layout/designservice/DesignReaders.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"

#include <QAbstractItemView>
#include <QPushButton>
#include <QTest>

namespace {

TCalendarSettingsHelper HelperOn(QDate day) {
  struct TFixedDay : TDateTools {
    TDateTime CurrentDateTime() override { return ToDateTime(Day.startOfDay()); }
    QDate Day;
  };
  const auto tools = std::make_shared<TFixedDay>();
  tools->Day = day;
  return TCalendarSettingsHelper(tools);
}

TEST(CalendarStart, IsTheNextMonthButJanuaryAroundTheTurnOfTheYear) {
  const std::pair<QDate, TCalendarSettingsHelper::TYearAndMonth> cases[] = {{{2030, 3, 31}, {2030, 1}},
                                                                            {{2030, 4, 1}, {2030, 5}},
                                                                            {{2030, 9, 30}, {2030, 10}},
                                                                            {{2030, 10, 1}, {2031, 1}},
                                                                            {{2030, 12, 31}, {2031, 1}}};
  for (const auto& [day, start] : cases)
    EXPECT_EQ(HelperOn(day).GetDefaultYearAndMonth(), start) << day.month();
}

class CalendarSettings : public TNewProjectFixture {
 protected:
  CalendarSettings() {
    Parts.Settings().SetCalendarCountryCode("DE");
    Parts.Settings().SetCalendarRegionCode("DE-ALL");
  }
  static void Pick(TChoiceBox& box, const QString& text) {
    box.setCurrentText(text);
    emit box.activated(box.currentIndex());
  }
  std::optional<TCalendarSettings> Ask() {
    return TCalendarSettingsPresenter(&Owner,
                                      std::make_shared<TDesignCalendarModel>(Parts.Settings(), Countries))
        .Execute(nullptr);
  }

  // Years that are past, so that the dialog's own clock decides nothing.
  const std::shared_ptr<const TCalendarHolidayCountries> Countries =
      TCalendarHolidayCountriesJsonReader().Read(R"([
    {"name":"Österreich","code":"AT","years":[2011,2012],"regions":[{"name":"Alle","code":"AT-ALL"},
      {"name":"Keine","code":"NONE"}]},
    {"name":"Deutschland","code":"DE","years":[2010,2011],"regions":[{"name":"Bayern","code":"DE-BY"},
      {"name":"Bundesweit","code":"DE-ALL"},{"name":"Keine","code":"NONE"}]},
    {"name":"Nirgendwo","code":"XX","years":[2010],"regions":[]}])");
  QWidget Owner;
};

TEST_F(CalendarSettings, SelectsWhatIsOfferedElseTheUsual) {
  const struct {
    TCalendarSettings Current;
    int Year;
    TCalendarSettings Selected;
  } cases[] = {{{2011, 9, "DE", "DE-BY"}, 2010, {2011, 9, "DE", "DE-BY"}},
               {{}, 2010, {2010, 7, "DE", "DE-ALL"}},
               {{2009, 9, "CH", "CH-ZH"}, 2010, {2009, 9, "DE", "DE-ALL"}},
               {{2012, 40, "AT", "DE-BY"}, 2010, {2012, 1, "AT", "AT-ALL"}},
               {{}, 2005, {2010, 1, "DE", "DE-ALL"}}};
  for (const auto& [current, year, selected] : cases) {
    TfraCalendarSettings frame(Countries, Parts.Settings(), HelperOn({year, 6, 1}));
    frame.Select(current);
    EXPECT_EQ(frame.GetSelection().ForLog(), selected.ForLog());
  }
}

TEST_F(CalendarSettings, AnotherCountryKeepsTheStartWhereItCan) {
  TfraCalendarSettings frame(Countries, Parts.Settings(), HelperOn({2012, 6, 1}));
  QObject::connect(&frame, &TfraCalendarSettings::OnCountryChange, [&] { frame.FollowCountry(); });
  const auto after = [&](const TCalendarSettings& current, const QString& country) {
    frame.Select(current);
    Pick(*frame.cbCountries, country);
    return frame.GetSelection();
  };
  EXPECT_EQ(after({2011, 9, "DE", "DE-BY"}, "Österreich"), (TCalendarSettings{2011, 9, "AT", "AT-ALL"}))
      << "with the holidays of the whole country";
  EXPECT_EQ(after({2010, 9, "DE", "DE-BY"}, "Österreich"), (TCalendarSettings{2010, 9, "AT", "AT-ALL"}))
      << "a calendar that has begun keeps its year";
  frame.Select({2012, 9, "AT", "NONE"});
  frame.cbStartYears->setCurrentIndex(0);
  Pick(*frame.cbCountries, "Deutschland");
  EXPECT_TRUE(frame.cbStartYears->Choose("2012")) << "though another one was chosen meanwhile";
  EXPECT_EQ(after({2010, 9, "DE", "DE-BY"}, "Deutschland"), (TCalendarSettings{2010, 9, "DE", "DE-BY"}));
}

TEST_F(CalendarSettings, TheDialogGivesTheChoiceAndTakesOnlyArrows) {
  WhenShown<TfrmCalendarSettings>([](TfrmCalendarSettings& dialog) {
    SaveShot(dialog, "calendar-settings");
    TChoiceBox* months = dialog.Frame->cbStartMonths;
    months->setFocus();
    QTest::keyClicks(months, "d2");
    QTest::keyClick(months, Qt::Key_End);
    EXPECT_EQ(months->currentText(), "Januar");
    QTest::keyClick(months, Qt::Key_2, Qt::KeypadModifier);
    QTest::keyClick(months, Qt::Key_Down);
    months->showPopup();
    QTest::keyClick(months->view(), Qt::Key_Down);
    QTest::keyClick(months->view(), Qt::Key_D);
    QTest::keyClick(months->view(), Qt::Key_Return);
    EXPECT_TRUE(dialog.isVisible());
    Pick(*dialog.Frame->cbRegions, "Bayern");
    QTest::keyClick(months, Qt::Key_Return);
  });
  EXPECT_EQ(Ask().value().ForLog(), (TCalendarSettings{2010, 4, "DE", "DE-BY"}).ForLog());
}

TEST_F(CalendarSettings, EscapeGivesThePreselection) {
  WhenShown<TfrmCalendarSettings>([](TfrmCalendarSettings& dialog) {
    Pick(*dialog.Frame->cbCountries, "Österreich");
    QTest::keyClick(dialog.Frame->cbCountries, Qt::Key_Escape);
  });
  EXPECT_EQ(Ask(), (TCalendarSettings{2010, 1, "DE", "DE-ALL"}));
}

TEST_F(CalendarSettings, ACountryWithoutRegionsGivesAnErrorAndNoChoice) {
  const auto errorOf = [](const std::function<void()>& work) {
    try {
      work();
    } catch (const EUserException& error) {
      return error.Usercode();
    }
    return 0;
  };
  WhenShown<TfrmCalendarSettings>([&](TfrmCalendarSettings& dialog) {
    EXPECT_EQ(errorOf([&] { Pick(*dialog.Frame->cbCountries, "Nirgendwo"); }), 74);
  });
  EXPECT_FALSE(Ask());
  Parts.Settings().SetCalendarCountryCode("XX");
  EXPECT_EQ(errorOf([&] { Ask(); }), 74);
}

TEST_F(CalendarSettings, APreviewThatKeepsFailingGivesWayToTheDefaultOne) {
  int tries = 0, columns = 1;
  TfraDesign frame([&](int, QSize) -> TBitmap32 { throw std::runtime_error(std::to_string(++tries)); },
                   columns);
  TDesign design;
  design.SetId(TThumbnailItem::LastTileTag);
  frame.AddItem(design);
  frame.SelectDesign(design.GetId());
  frame.resize(240, 400);
  SaveShot(frame, "design-without-preview");
  frame.grab();
  EXPECT_EQ(frame.GetSelectedDesignId(), design.GetId());
  EXPECT_EQ(tries, 5);
  EXPECT_EQ(Log.Count("Loading default-preview"), 0);
}

}  // namespace

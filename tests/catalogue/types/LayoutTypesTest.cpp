#include "catalogue/types/CalendarHolidays.h"
#include "catalogue/types/Design.h"
#include "catalogue/types/ImageFilenameResolver.h"
#include "catalogue/types/PageTypeLayerTypes.h"
#include "foundation/core/Context.h"

TEST(LayoutTypes, PageKindsHaveNamesAndTags) {
  EXPECT_EQ(TPageTypeHelper::ParseFromString("photobookpage"), ptPhotobookPage);
  EXPECT_EQ(TPageTypeHelper::ParseFromString(""), ptUnknown);
  EXPECT_THROW(TPageTypeHelper::ParseFromString("CALENDARMONTHSHEET"), EConversionError);
  EXPECT_EQ(TPageTypeHelper::ParseFromPageTag(0), ptImage);
  EXPECT_EQ(TPageTypeHelper::ParseFromPageTag(-1), ptUnknown);
  EXPECT_EQ(TPageTypeHelper::ParseFromPageTag(112), ptPhotobookFirstPage);
  EXPECT_THROW(TPageTypeHelper::ParseFromPageTag(100), EConversionError);
  EXPECT_EQ(TPageTypeHelper::ConvertTagToString(181), "CARDBACKSHEET");
  EXPECT_EQ(TPageTypeHelper::ConvertStringToTag("cardinsidesheet"), 182);
}

TEST(LayoutTypes, BoxesMayDifferByOne) {
  const TLayoutBoxInfo box{0, {0, 0, 100, 50}, 1};
  EXPECT_EQ(box, (TLayoutBoxInfo{0, {0, 0, 101, 50}, 1}));
  EXPECT_NE(box, (TLayoutBoxInfo{0, {0, 0, 102, 50}, 1}));
  EXPECT_NE(box, (TLayoutBoxInfo{0, {0, 0, 100, 50}, 2}));
  EXPECT_THROW((TInputImage{10, 0, 0}).AspectRatio(), EDivisionByZero);
}

TEST(LayoutTypes, BoxesGetTheirPhotos) {
  TImageFilenameResolver resolver;
  resolver.AddImageInfo(4, {QSize(3, 2), "a.jpg", 7, nullptr});
  EXPECT_THROW(resolver.AddImageInfo(4, {}), EKeyDuplicatedException);
  resolver.UpdateImageInfo("A.JPG", 9);
  resolver.UpdateImageInfo("b.jpg", 1);
  ASSERT_EQ(resolver.GetInputImageArray().size(), 1);
  EXPECT_EQ(resolver.GetInputImageArray()[0].AspectRatio(), 1.5);
  const TBoxLayout layout =
      TLayoutBoxInfosHelper::GetBoxLayout({{5, {1, 2, 3, 4}, 4}, {0, {}, -1}}, resolver);
  EXPECT_EQ(layout[0], (TImageBoxInfo{5, {1, 2, 3, 4}, "a.jpg", 0}));
  EXPECT_EQ(layout[0].ShapeTag, 9);
  EXPECT_EQ(layout[1], TImageBoxInfo());
  EXPECT_THROW(TLayoutBoxInfosHelper::GetBoxLayout({{0, {}, 5}}, resolver), EKeyNotFoundException);
}

TEST(LayoutTypes, CalendarsTakeLayersOfDesigns) {
  EXPECT_EQ(TLayerTypeHelper::Parse("calendar"), ltCalendar);
  EXPECT_EQ(TLayerTypeHelper::Parse("CALENDARS"), ltUnknown);
  EXPECT_EQ(TLayerTypeHelper::ParseFromShapeName("designcovermemo"), ltCoverCustomerText);

  const auto registry = std::make_shared<TPageTypeLayerTypesFactory>();
  TContext<TPageTypeLayerTypesFactory>::SetInstance(registry);
  TPageTypeLayerPositionsConfiguration().Init();
  EXPECT_THROW(TPageTypeLayerPositionsConfiguration().Init(), EKeyDuplicatedException);
  TContext<TPageTypeLayerTypesFactory>::SetInstance(nullptr);
  using namespace TLayerTypesHelper;
  EXPECT_EQ(GetVeririZadudeLayerType(registry->GetAllowedDesignLayerTypes(ptCalendarCoverSheet)),
            ltCoverVeririZadude);
  EXPECT_EQ(GetVeririZadudeLayerType(registry->GetAllowedDesignLayerTypes(ptCalendarMonthSheet)),
            ltVeririZadude);
  EXPECT_EQ(GetVeririZadudeLayerType({ltCalendar}), ltUnknown);
  EXPECT_THROW(GetVeririZadudeLayerType({ltVeririZadude, ltCoverVeririZadude}), EInternalError);
  EXPECT_THROW(registry->GetAllowedDesignLayerTypes(ptPhotobookPage), EKeyNotFoundException);
}

TEST(LayoutTypes, HolidaysAreListedForPeople) {
  const auto germany = std::make_shared<TCalendarHolidayCountry>("DE", "Deutschland");
  const std::pair<const char*, const char*> regions[] = {
      {"DE-BY", "bayern"}, {"DE-ALL", "Alle"}, {"DE-BE", "Berlin"}, {"NONE", "keine"}, {"DE-HB", "Bremen"}};
  for (const auto& [code, name] : regions)
    germany->AddRegion(std::make_shared<TCalendarHolidayRegion>(code, name));
  EXPECT_EQ(germany->GetRegionKeysOrdered(), QList<QString>({"NONE", "DE-ALL", "DE-BE", "DE-HB", "DE-BY"}));
  EXPECT_EQ(germany->GetRegionByName("BERLIN")->GetCode(), "DE-BE");
  EXPECT_THROW(germany->GetRegion("DE-XX"), EKeyNotFoundException);
  EXPECT_THROW(germany->AddRegion(std::make_shared<TCalendarHolidayRegion>("NONE", "x")),
               EKeyDuplicatedException);
  for (const int year : {2026, 2024, 2025}) germany->AddStartYear(year);
  EXPECT_EQ(germany->GetStartYear(0), 2024);
  EXPECT_THROW(germany->GetStartYear(3), ERangeCheckException);

  TCalendarHolidayCountries countries;
  countries.Add(std::make_shared<TCalendarHolidayCountry>("AT", "Österreich"));
  countries.Add(germany);
  EXPECT_EQ(countries.GetKeysOrdered(), QList<QString>({"DE", "AT"}));
  EXPECT_THROW(countries.Add(germany), EKeyDuplicatedException);
}

TEST(LayoutTypes, DesignsKeepTheOrderOfTheirLayers) {
  TDesign design;
  EXPECT_THROW(design.AddLayer(nullptr), EParamNotAssignedException);
  for (const TLayerType type : {ltForeground, ltBackground}) {
    const auto layer = std::make_shared<TDesignLayer>();
    layer->SetLayerType(type);
    layer->AddParameter("x", "1");
    EXPECT_THROW(layer->AddParameter("x", "2"), EKeyDuplicatedException);
    EXPECT_THROW(layer->GetParameter("y"), EKeyNotFoundException);
    design.AddLayer(layer);
  }
  EXPECT_EQ(design.GetLayer(1)->GetLayerType(), ltBackground);
  EXPECT_THROW(design.GetLayer(2), ERangeCheckException);
}

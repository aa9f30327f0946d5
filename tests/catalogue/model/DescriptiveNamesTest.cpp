#include "catalogue/model/DescriptiveNames.h"
#include "foundation/core/Exceptions.h"

namespace {

struct TProject : ICaptionedProject {
  std::optional<TDateTime> GetCalendarStartDate() const override { return Start; }
  bool HasCoverSheet() const override { return true; }
  std::optional<TDateTime> Start;
};

}  // namespace

TEST(DescriptiveNames, CountAsPeopleDo) {
  TProject project;
  project.Start = TextToDateTime(u"30.11.2024");
  const struct {
    TProductGroup Group;
    int Page, Count;
    QString Name;
  } cases[] = {
      {prgPhotobook, 0, 21, "Einband"},
      {prgPhotobook, 1, 21, "Seite 1-2"},
      {prgPhotobook, 20, 21, "Seite 39-40"},
      {prgDigitalPhotoBook, 0, 12, "Einband"},
      {prgDigitalPhotoBook, 1, 12, "Seite 1"},
      {prgDigitalPhotoBook, 2, 12, "Seite 2-3"},
      {prgDigitalPhotoBook, 10, 12, "Seite 18-19"},
      {prgDigitalPhotoBook, 11, 12, "Seite 20"},
      {prgCalendar, 0, 13, "Deckblatt"},
      {prgCalendar, 1, 13, "11.2024"},
      {prgCalendar, 3, 13, "01.2025"},
      {prgCalendar, 4, 13, "02.2025"},
      {prgCard, 0, 2, "Vorderseite"},
      {prgCard, 1, 2, "Rückseite"},
      {prgCard, 1, 3, "Innenseite"},
      {prgCard, 2, 3, "Rückseite"},
      {prgCard, 0, 1, ""},
      {prgCard, 0, 4, ""},
      {prgPoster, 5, 1, ""},
  };
  const TDescriptiveNamesFactory factory;
  for (const auto& each : cases)
    EXPECT_EQ(factory.CreateInstance(each.Group)->GetName(project, each.Page, each.Count), each.Name)
        << each.Group << " " << each.Page;

  project.Start.reset();
  EXPECT_EQ(factory.CreateInstance(prgCalendar)->GetName(project, 3, 13), "");
  EXPECT_THROW(factory.CreateInstance(prgCard)->GetName(project, 4, 4), EInvalidParamException);
}

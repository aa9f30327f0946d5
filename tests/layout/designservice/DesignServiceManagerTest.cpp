#include "catalogue/model/MasterdataTools.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/effects/dtpColorEffects.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/PageSnapshot.h"
#include "document/tools/ShapeWalks.h"
#include "layout/designservice/DesignServiceManager.h"
#include "layout/designservice/DesignedPage.h"
#include "operations/shapes/PictureShapes.h"
#include "support/FullDisk.h"
#include "support/NewProjectFixture.h"
#include "support/SmallDesignService.h"

namespace {

class DesignManager : public TNewProjectFixture, public IDesignServiceUI {
 protected:
  DesignManager() {
    Manager.SetForeign("KA-A4-GLO");
    Data.SetCurrentDesignName("hell");
    Data.SetCurrentCalendarSettings({2030, 11, "DE", "DE-BY"});
  }
  void IncrementProgressbar() override {
    if (++Position == FailingStep) throw std::runtime_error("halfway");
  }
  void SetProgressbarMax(int value) override { Max = value; }
  void SetProgressbarPosition(int value) override { Position = value; }

  void Apply() { Manager.ApplyDesign(*Document, Configs, Infos); }
  void Refresh() { Manager.RefreshCalendarDependantLayers(*Document, Configs, Infos); }
  TdtpPage& Page(int index = 1) const { return *Document->GetLoadedPages(index); }

  std::unique_ptr<TdtpShape> Photo(int number) const {
    auto box = CreativeEditorTools::NewPhotoBox(150, {10.F * float(number), 250, 30, 20}, 0,
                                                ProjectFolder + Format("Thumbnails/IMG%d.JPG", {number}));
    box->SetName("IMAGE");
    box->SetTag(1);
    return box;
  }
  static std::unique_ptr<TdtpShape> Text() {
    auto text = std::make_unique<TdtpPolygonMemo>();
    text->SetName("memo");
    text->SetDocBounds(20, 20, 60, 20);
    return text;
  }
  static std::unique_ptr<TdtpShape> Group(const QString& name, std::unique_ptr<TdtpShape> one,
                                          std::unique_ptr<TdtpShape> other) {
    auto group = std::make_unique<TdtpGroupShape>();
    group->SetName(name);
    group->ShapeAdd(std::move(one));
    group->ShapeAdd(std::move(other));
    return group;
  }
  void Put(std::unique_ptr<TdtpShape> shape) const {
    Page().ShapeInsert(int(Shapes().size()), std::move(shape));
  }

  /// From the bottom up, without the furniture.
  std::vector<TdtpShape*> Shapes(int page = 1) const {
    std::vector<TdtpShape*> shapes = ShapesOf(Page(page));
    std::erase_if(shapes, [](const TdtpShape* shape) { return shape->Tag() >= 10000; });
    return shapes;
  }
  QString Stack(int page = 1) const {
    QStringList names;
    for (const TdtpShape* shape : Shapes(page)) names << shape->GetName();
    return names.join(' ');
  }
  QString Shown(int page, size_t shape = 0) const {
    return TSmallDesignService::Meaning(
        *dynamic_cast<TdtpBitmapShape&>(*Shapes(page)[shape]).Image().GetBitmap());
  }
  std::map<QString, QByteArray> Files() const {
    std::map<QString, QByteArray> files;
    for (const QString& file : ListFilesDeep(ProjectFolder)) files[file] = ReadFile(file);
    return files;
  }
  std::vector<TPageSnapshot> Pages() const {
    std::vector<TPageSnapshot> pages;
    for (int index = 0; index < Document->GetPageCount(); ++index) pages.emplace_back(Page(index));
    return pages;
  }

  const QString File = NewProject("CAL000001", 4), ProjectFolder = ChangeExtension(File, "") + '/';
  const std::unique_ptr<TdtpDocument> Document = OpenDocument(File);
  const std::shared_ptr<const TDefDesignArticle> Article =
      TMasterdataTools(MainApp.GetContainer()->GetMasterdata()).GetDesignArticle(prgCalendar, "CAL000001");
  TVeririZadudeConfigs Configs = GetVeririZadudeConfigs(*Article);
  TPageInfos Infos = GetPageInfos(*Article);
  TSmallDesignService Service;
  TProxySettings Proxy;
  TDesignServiceManager Manager{*this, Service.Config(), Proxy, ProgramFolder(), ProjectFolder, 150};
  TDesignServiceManagerData& Data = Manager.GetData();
  int Position = 0, Max = 0, FailingStep = -1;
};

TEST_F(DesignManager, KeepsTheCatalogueAndTriesAFailedKeyAgain) {
  Service.Server.ForgetCalls();
  Manager.SetForeign("KA-A4-GLO");
  EXPECT_TRUE(Service.Server.Calls().empty());
  EXPECT_EQ(
      Data.GetHolidayCountryByIndex(0)->GetCode() + Data.GetHolidayCountryByName("österreich")->GetCode(),
      "DEAT");
  EXPECT_THROW(Data.SetCurrentDesignName("Bunt"), EDesignNotFoundException);
  EXPECT_EQ(Data.GetCurrentDesignName(), "Hell");

  TDesignServiceManager other(*this, Service.Config(), Proxy, ProgramFolder(), ProjectFolder, 150);
  EXPECT_THROW(other.SetForeign("unknown"), EFetchDesignsForProductError);
  Service.Serve("/designs/2/teaser", {503});
  EXPECT_THROW(other.SetForeign("KA-A4-GLO"), EServiceUnavailable);
  EXPECT_EQ(other.GetForeign(), "");
  EXPECT_EQ(other.GetData().GetDesignCount(), 1);
  EXPECT_EQ(other.GetData().GetHolidayCountryCount(), 0);
}

TEST_F(DesignManager, ShrinksAndFramesAPreview) {
  const TBitmap32 preview = Manager.FetchScaledDesignPreview(1, 200, 160);
  EXPECT_EQ(preview.Bounds().size(), QSize(190, 142));
  EXPECT_EQ(preview.Pixel(189, 70).Value, 0xFF000000);
  EXPECT_EQ(preview.Pixel(188, 70).Green(), 220);
  EXPECT_EQ(Manager.FetchScaledDesignPreview(1, 900, 900).Bounds().size(), QSize(400, 300));
  EXPECT_THROW(Manager.FetchScaledDesignPreview(9, 200, 160), EDesignServiceManagerError);
}

TEST_F(DesignManager, GivesEachSheetItsMonthAndEachLayerItsPlace) {
  Apply();
  EXPECT_EQ(Max, 1 + 36 + 13);
  EXPECT_EQ(Position, Max);
  EXPECT_EQ((QStringList{Shown(0), Shown(1), Shown(2), Shown(3, 2), Shown(12)}),
            (QStringList{"16 2030-11", "11 2030-11", "11 2030-12", "13 2031-01", "11 2031-10"}));
  EXPECT_EQ(ReadFile(ProjectFolder + "Images/003_CALENDAR.png"),
            ReadFile(ProjectFolder + "Thumbnails/003_CALENDAR.png"));
  EXPECT_EQ(Stack(0), "DESIGNCOVERBACKGROUND IMAGE");
  ASSERT_EQ(Stack(), "DESIGNBACKGROUND IMAGE DESIGNCALENDAR DESIGNFOREGROUND");

  const auto near = [](const TFloatRect& rect, QList<double> wanted, double tolerance) {
    for (const float edge : {rect.Left, rect.Top, rect.Right, rect.Bottom})
      EXPECT_NEAR(edge, wanted.takeFirst() * 25.4 / 300, tolerance);
  };
  near(Shapes()[1]->RealRect(), {200, 300, 2300, 1800}, 1.5);
  near(Shapes()[2]->RealRect(), {200, 2300, 2300, 3300}, 0.01);
  near(Shapes()[3]->RealRect(), {150, -150, 450, 450}, 0.01);
  EXPECT_EQ(Shapes()[3]->DocAngle(), 90);
  EXPECT_FALSE(Shapes()[2]->AllowSelect() || Shapes()[2]->AllowDelete());

  near(Manager.GetTextBoxPosition(Page(), Infos.Get(ptCalendarMonthSheet)).value(), {300, 1800, 1800, 2100},
       0.01);
  EXPECT_FALSE(Manager.GetTextBoxPosition(Page(0), Infos.Get(ptCalendarCoverSheet)));
  Put(Text());
  EXPECT_FALSE(Manager.GetTextBoxPosition(Page(), Infos.Get(ptCalendarMonthSheet)));
}

TEST_F(DesignManager, NewMonthsLeaveTheCustomersWorkAsItIs) {
  Apply();
  Put(Text());
  Put(Group("PHOTOS", Photo(1), Photo(2)));
  Put(Group("MIXED", Photo(3), Text()));
  Put(Photo(4));
  auto background = Photo(1);
  background->SetName("BACKGROUND");
  Put(std::move(background));
  const TdtpShape* photo = Shapes()[7];
  const float left = photo->DocLeft();

  Data.SetCurrentCalendarSettings({2031, 3, "DE", "DE-BY"});
  Refresh();
  ASSERT_EQ(Stack(),
            "DESIGNBACKGROUND BACKGROUND IMAGE PHOTOS IMAGE DESIGNCALENDAR DESIGNFOREGROUND memo MIXED");
  EXPECT_EQ(Shown(1, 5), "13 2031-03");
  EXPECT_EQ(Shapes()[4], photo);
  EXPECT_EQ(photo->DocLeft(), left);
}

TEST_F(DesignManager, AnotherDesignLaysThePhotosOutInItsArea) {
  Apply();
  Put(Text());
  auto title = std::make_unique<TdtpPolygonText>();
  title->SetName("TEXT");
  Put(Group("TITLED", Group("PHOTOS", Photo(1), Photo(2)), std::move(title)));
  Data.SetCurrentDesignName("Dunkel");
  Apply();
  ASSERT_EQ(Stack(), "DESIGNBACKGROUND IMAGE IMAGE IMAGE DESIGNCALENDAR memo TEXT");
  QStringList photos;
  for (const size_t index : {1, 2, 3}) {
    auto& box = dynamic_cast<TdtpCropBitmap&>(*Shapes()[index]);
    if (box.Tag() == 1) photos << FileNameOf(box.Image().GetFileName());
    EXPECT_GT(box.Top(), 126);
  }
  photos.sort();
  EXPECT_EQ(photos.join(' '), "IMG1.JPG IMG2.JPG");
  EXPECT_EQ(Shown(1), "21 2030-11");
}

TEST_F(DesignManager, PhotosSideBySideFillTheNextAreaAsTheyAreArranged) {
  Apply();
  TdtpShape &large = *Shapes(0)[1], &small = Page(0).ShapeAddNew(Photo(1));
  large.SetDocBounds(20, 30, 120, 190);
  small.SetDocBounds(139, 30, 51, 190);
  Data.SetCurrentDesignName("Dunkel");
  Apply();
  EXPECT_NEAR(large.DocLeft(), 16.9, 0.1);
  EXPECT_NEAR(large.DocWidth(), 125.5, 0.1);
  EXPECT_NEAR(small.DocRight(), 194.7, 0.1);
}

TEST_F(DesignManager, PhotosKeepTheirCutsAndEffectsThroughOtherDesigns) {
  Apply();
  const auto photo = [this](int number, const QString& hint, const TCropRect& cut = {}) {
    auto box = Photo(number);
    auto& made = dynamic_cast<TdtpCropBitmap&>(*box);
    made.SetHint(hint);
    if (cut.IsSet()) made.SetCropRect(cut);
    made.EffectAddClass<TdtpSepiaEffect>();
    return box;
  };
  Put(photo(1, "cut", {300, 100, 600, 300}));
  Put(photo(1, "whole"));
  auto photos =
      Group("PHOTOS", photo(2, "grouped", {300, 100, 600, 300}), photo(3, "away", {100, 400, 400, 600}));
  for (TdtpShape* shape : ShapesOf(*photos)) shape->SetAllowSelect(false);
  photos->GetShapes(0)->SetMirrored(true);
  Put(Group("MIXED", std::move(photos), Text()));
  ASSERT_TRUE(RemoveFile(ProjectFolder + "Thumbnails/IMG3.JPG"));

  for (const char* name : {"Dunkel", "Hell", "Dunkel", "Hell"}) {
    Data.SetCurrentDesignName(name);
    Apply();
    EXPECT_EQ(Shapes().back()->GetName(), "memo") << "no group lies over the photos";
    QStringList seen;
    for (TdtpShape* shape : Shapes()) {
      auto* box = dynamic_cast<TdtpCropBitmap*>(shape);
      if (!box || box->Tag() != 1) continue;
      const QString hint = box->Hint();
      SCOPED_TRACE(name + (": " + hint).toStdString());
      seen << hint;
      EXPECT_TRUE(box->AllowSelect() && box->EffectByClass<TdtpSepiaEffect>());
      EXPECT_EQ(box->Mirrored(), hint == "grouped");
      EXPECT_NEAR(box->AspectRatio(), box->DocWidth() / box->DocHeight(), 0.01) << "it is pulled in that";
      const TCropRect& cut = box->CropRect();
      EXPECT_NEAR(cut.Width() / box->DocWidth(), cut.Height() / box->DocHeight(), 0.1);
      if (hint == "whole") {
        EXPECT_EQ(cut, box->GetDefaultCropRect());
        continue;
      }
      EXPECT_NEAR(cut.Left + cut.Right, hint == "away" ? 500 : 900, 8);
      EXPECT_NEAR(cut.Top + cut.Bottom, hint == "away" ? 1000 : 400, 8);
    }
    seen.sort();
    EXPECT_EQ(seen.join(' '), "away cut grouped whole");
  }
}

TEST_F(DesignManager, SmallPhotosStayOnTheirDaysWhereBothDesignsHaveThem) {
  const auto design = [](int id, const QString& name, double daysTop) {
    return TSmallDesignService::Design(
        id, name,
        {TSmallDesignService::Layer(10 * id + 1, "BACKGROUND"),
         TSmallDesignService::Layer(10 * id + 2, "LAYOUT_AUTO", {200, 300, 2100, 1500}),
         TSmallDesignService::Layer(10 * id + 3, "CALENDAR", {200, daysTop, 2100, 1000})});
  };
  Service.Offer({design(3, "Oben", 300), design(4, "Unten", 2300), design(5, "Tiefer", 2400)});
  TDesignServiceManager other(*this, Service.Config(), Proxy, ProgramFolder(), ProjectFolder, 150);
  other.SetForeign("KA-A4-GLO");
  other.GetData().SetCurrentCalendarSettings(Data.GetCurrentCalendarSettings());
  const auto apply = [&](const char* name) {
    other.GetData().SetCurrentDesignName(name);
    other.ApplyDesign(*Document, Configs, Infos);
  };
  apply("Unten");
  Page().ShapeRemove(Shapes()[1]);  // the empty box
  Put(Photo(1));
  auto month = Photo(2);
  month->SetDocBounds(40, 40, 90, 60);
  Put(std::move(month));
  Put(Group("BIRTHDAY", Photo(3), Text()));
  TdtpShape& birthday = *Shapes().back();
  birthday.SetDocBounds(60, 230, 30, 20);
  const TFloatRect place = birthday.DocRect();
  const auto photo = [this](int number) -> TdtpShape& {
    for (TdtpShape* shape : Shapes())
      if (auto* box = dynamic_cast<TdtpCropBitmap*>(shape);
          box && box->Image().GetFileName().endsWith(Format("IMG%d.JPG", {number})))
        return *shape;
    throw std::runtime_error("The photo is gone");
  };

  apply("Tiefer");
  EXPECT_EQ(photo(1).DocRect(), (TFloatRect{10, 250, 40, 270}));
  EXPECT_GT(photo(2).DocWidth(), 90) << "it has the month's area for itself";
  EXPECT_EQ(Shapes().back(), &birthday);
  EXPECT_EQ(birthday.DocRect(), place);
  EXPECT_EQ(Stack(), "DESIGNBACKGROUND IMAGE IMAGE DESIGNCALENDAR BIRTHDAY");

  apply("Oben");
  EXPECT_LT(photo(1).DocTop(), 160) << "there is no day below it any more";
  EXPECT_EQ(Shapes().back()->GetName(), "memo");
}

TEST_F(DesignManager, ANameIsOnTheDaysWhereItsWordsStandHoweverLongAndTurnedItsBox) {
  struct {
    float Left, Top, Angle;
    bool IsOnDays;
  } const names[] = {{180, 200, 0, true}, {20, 200, 0, false}, {120, 250, 45, true}, {60, 280, 45, false}};
  auto made = std::make_unique<TdtpPolygonMemo>();
  made->SetWordWrap(true);
  made->SetFontHeight(4);
  made->SetText("Oma");
  Put(std::move(made));
  TdtpShape& text = *Shapes().back();
  for (const auto& [left, top, angle, isOnDays] : names) {
    text.SetDocBoundsAndAngle(left, top, 190, text.DocHeight(), angle);
    EXPECT_EQ(LiesOnDays(text, {110, 150, 200, 260}), isOnDays) << left << ' ' << angle;
  }
}

TEST_F(DesignManager, WithoutALayoutThePhotosKeepTheirPlaces) {
  Put(Photo(1));
  TDefVeririZadudeConfig config = Configs.Get(ptCalendarMonthSheet);
  config.LayoutTypes.clear();
  Configs.Set(ptCalendarMonthSheet, config);
  Apply();
  ASSERT_EQ(Stack(), "DESIGNBACKGROUND IMAGE IMAGE DESIGNCALENDAR DESIGNFOREGROUND");
  EXPECT_EQ(Shapes()[2]->DocTop(), 250);
}

TEST_F(DesignManager, ACoverWithoutAnAreaDoesNotKeepTheMonthsFromTheirs) {
  const auto area = TSmallDesignService::Layer(32, "LAYOUT_AUTO", {1000, 700, 1000, 600});
  Service.Offer({TSmallDesignService::Design(3, "Leer", {TSmallDesignService::Layer(31, "STICKER"), area})});
  TDesignServiceManager other(*this, Service.Config(), Proxy, ProgramFolder(), ProjectFolder, 150);
  other.SetForeign("KA-A4-GLO");
  other.GetData().SetCurrentDesignId(3);
  const TMargins cover = Configs.Get(ptCalendarCoverSheet).MarginsLayout;
  other.ApplyDesign(*Document, Configs, Infos);
  EXPECT_EQ(Configs.Get(ptCalendarCoverSheet).MarginsLayout, cover);
  EXPECT_EQ(Configs.Get(ptCalendarMonthSheet).MarginsLayout, (TMargins{847, 593, 467, 1929}));
}

TEST_F(DesignManager, AFailureAtAnyPointLeavesPagesAndFilesAsTheyWere) {
  Apply();
  Put(Text());
  Put(Group("PHOTOS", Photo(1), Photo(2)));
  Manager.ProjectSaved();
  const auto files = Files();
  const auto pages = Pages();
  Data.SetCurrentCalendarSettings({2031, 5, "AT", "NONE"});

  std::optional<TFullDisk> disk;
  const std::pair<const char*, std::function<void()>> faults[] = {
      {"halfway through the pages", [&] { FailingStep = Max - 3; }},
      {"a picture that is none", [&] { Service.Serve("/layers/13/render", Service.WithChecksum("<html>")); }},
      {"a full disk", [&] { disk.emplace(10); }}};
  for (const auto& [name, cause] : faults) {
    for (const bool applies : {true, false}) {
      SCOPED_TRACE(name + std::string(applies ? ", applying" : ", refreshing"));
      cause();
      EXPECT_THROW(applies ? Apply() : Refresh(), EDesignServiceManagerError);
      disk.reset();
      FailingStep = -1;
      Service.ServeLayer(13);
      EXPECT_TRUE(Pages() == pages);
      EXPECT_EQ(Shown(2), "11 2030-12");
      Manager.ProjectSaved();
      EXPECT_TRUE(Files() == files);
    }
  }
}

TEST_F(DesignManager, KnowsOfAChangeThatWasNeverSaved) {
  Apply();
  TDesignServiceManager next(*this, Service.Config(), Proxy, ProgramFolder(), ProjectFolder, 150);
  next.ProjectSaved();
  EXPECT_TRUE(next.AreLayersInDoubt());
  EXPECT_TRUE(
      TDesignServiceManager(*this, Service.Config(), Proxy, {}, ProjectFolder, 150).AreLayersInDoubt());
  Manager.ProjectSaved();
  EXPECT_FALSE(
      TDesignServiceManager(*this, Service.Config(), Proxy, {}, ProjectFolder, 150).AreLayersInDoubt());
}

TEST_F(DesignManager, RefusesADesignThatNoPageCanTake) {
  using S = TSmallDesignService;
  Service.Offer({S::Design(3, "Doppelt", {S::Layer(31, "CALENDAR"), S::Layer(32, "CALENDAR")}),
                 S::Design(4, "Flach", {S::Layer(41, "LAYOUT_AUTO", {0, 0, 100, 0})}),
                 S::Design(5, "Endlos", {S::Layer(51, "BACKGROUND", {0, 0, 1e300, 100})})});
  TDesignServiceManager other(*this, Service.Config(), Proxy, ProgramFolder(), ProjectFolder, 150);
  other.SetForeign("KA-A4-GLO");
  Service.Server.ForgetCalls();
  for (const int id : {3, 4, 5}) {
    other.GetData().SetCurrentDesignId(id);
    EXPECT_THROW(other.ApplyDesign(*Document, Configs, Infos), EDesignServiceManagerError) << id;
  }
  EXPECT_TRUE(Service.Server.Calls().empty());
  EXPECT_EQ(Stack(), "IMAGE");
}

}  // namespace

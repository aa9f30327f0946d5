#include "projects/model/CalendarArticle.h"
#include "projects/model/PrintProject.h"

namespace {

std::shared_ptr<TSpecArticle> SpecArticle(const QString& id, std::shared_ptr<const TSpecArticlePrice> price) {
  auto article = std::make_shared<TSpecArticle>();
  article->SetId(id);
  article->SetArticleDescription("A4");
  article->SetBulky(true);
  article->SetPrice(price);
  return article;
}

std::unique_ptr<TArticle> Print(const QString& id, const QString& fileId, int quantity) {
  auto print = std::make_unique<TBasePrintArticle>();
  print->SetId(id);
  print->SetFileId(fileId);
  print->SetQuantity(quantity);
  return print;
}

}  // namespace

TEST(PagedArticle, KeepsAdditivesByIdsInAnyCase) {
  TPagedArticle article;
  article.AddOrSetAdditive("Pages", "24");
  article.AddOrSetAdditive("COVER", "BLUE");
  article.AddOrSetAdditive("pages", "26");
  EXPECT_EQ(article.GetAdditive("PAGES"), "26");
  EXPECT_EQ(article.GetAdditivesKeysOrdered(), QList<QString>({"pages", "cover"}));
  EXPECT_THROW(article.GetAdditive("surface"), EKeyNotFoundException);
}

TEST(PagedArticle, TakesPriceAndTextsOfItsVariant) {
  auto price = std::make_shared<TSpecArticleBasePrice>();
  price->SetValue(1000);
  price->AddSubKey("pages");
  price->AddSubKey("paper");
  price->AddItem("26;matt", 2600);
  TSpecAdditives texts;
  texts.AddItem({"PAGES", "Seiten", "26", "26 Seiten"});
  texts.AddItem({"PAPER", "Papier", "matt", "seidenmatt"});
  TSpecDesignProduct spec;
  spec.SetDescription("Fotobuch");
  spec.SetAdditives(texts);
  spec.AddArticle(SpecArticle("ALB000001", price));

  auto catalogueArticle = std::make_shared<TDefDesignArticle>();
  catalogueArticle->SetId("ALB000001");
  catalogueArticle->SetForeign("100");
  catalogueArticle->AddSubKey("paper");
  catalogueArticle->AddForeignMapping("matt", "101");
  TDefDesignProduct product;
  product.AddArticle(catalogueArticle);

  const auto resolve = [&](TPagedArticle& article) {
    article.SetId("ALB000001");
    article.ResolvePrice(spec);
    article.ResolveDescription(spec);
    article.ResolveGroupDescription(spec);
    article.ResolveForeign(product);
    article.ResolveBulky(spec);
    return QString::number(article.GetPrice()) + '/' + article.GetGroupDescription() + '/' +
           article.GetDescription() + '/' + article.GetForeign();
  };
  TPagedArticle plain, variant, unknown;
  EXPECT_EQ(resolve(plain), "1000/Fotobuch/A4/100");
  EXPECT_TRUE(plain.GetBulky());
  variant.AddOrSetAdditive("PAGES", "26");
  variant.AddOrSetAdditive("PAPER", "matt");
  EXPECT_EQ(resolve(variant), "2600/Fotobuch/A4 | Seiten 26 Seiten | Papier seidenmatt/101");
  unknown.AddOrSetAdditive("PAGES", "26");
  EXPECT_THROW(resolve(unknown), EKeyNotFoundException);
}

TEST(PagedArticle, CopiesItsCrosssellings) {
  TCrossselling item;
  item.SetId(7);
  item.SetQuantity(2);
  TPagedArticle article, other;
  article.AddCrossselling(item);
  EXPECT_THROW(article.AddCrossselling(item), EKeyException);
  item.SetQuantity(9);
  EXPECT_EQ(article.GetCrossselling(7).GetQuantity(), 2);

  item.SetId(3);
  other.AddCrossselling(item);
  other.Assign(article);
  EXPECT_EQ(other.GetCrosssellingsKeysOrdered(), QList<int>({7}));
  other.DeleteCrossselling(7);
  EXPECT_THROW(other.DeleteCrossselling(7), EKeyException);
  EXPECT_EQ(article.GetCrosssellingsKeysOrdered(), QList<int>({7}));
}

TEST(CalendarArticle, CopiesItsMonths) {
  TCalendarMonth month;
  month.SetId(3);
  month.SetMonthFontColor(cceSunday, TColor{255});
  month.GetMonthFill().SetOpacity(90);
  TCalendarArticle calendar;
  calendar.SetStartDate(45000);
  calendar.AddMonth(month);
  EXPECT_THROW(calendar.AddMonth(month), EKeyException);
  calendar.GetHoliday().SetState(gsBayern);

  const auto copy = calendar.Copy();
  const auto& copied = dynamic_cast<const TCalendarArticle&>(*copy);
  EXPECT_EQ(copied.GetMonth(3).GetMonthFontColors(cceSunday).Value, 255u);
  EXPECT_EQ(copied.GetMonth(3).GetMonthFill().GetOpacity(), 90);
  EXPECT_EQ(copied.GetHoliday().GetState(), gsBayern);
  EXPECT_EQ(copied.GetStartDate(), 45000);
}

TEST(PrintArticle, CostsLessInLargeOrders) {
  auto scale = std::make_shared<TSpecArticleScalePrice>();
  for (const auto& [min, max, value] : {std::tuple(1, 9, 30), {10, 49, 20}, {50, 999, 10}}) {
    TSpecArticleScaleRangeItem range;
    range.SetMin(min);
    range.SetMax(max);
    range.SetValue(value);
    scale->AddItem(range);
  }
  TSpecProduct spec;
  spec.AddArticle(SpecArticle("PHO000001", scale));

  const struct { int First, Second, Price; } cases[] = {{7, 5, 20}, {4, 5, 30}, {50, 0, 10}};
  for (const auto& [first, second, price] : cases) {
    TPrintProject project;
    project.AddArticle(Print("PHO000001", "a", first));
    project.AddArticle(Print("PHO000001", "b", second));
    project.AddArticle(Print("PHO000002", "c", 500));
    project.GetArticle(0).ResolvePrice(spec);
    EXPECT_EQ(project.GetArticle(0).GetPrice(), price);
    EXPECT_EQ(project.GetPrice(), price * first);
  }
  TPrintProject huge;
  huge.AddArticle(Print("PHO000001", "a", 1000));
  EXPECT_THROW(huge.GetArticle(0).ResolvePrice(spec), EInvalidParamException);
  TBasePrintArticle alone;
  alone.SetId("PHO000001");
  EXPECT_THROW(alone.ResolvePrice(spec), EInvalidParentException);
}

TEST(PrintArticle, IsOrderedWithItsSurface) {
  auto catalogueArticle = std::make_shared<TDefPrintArticle>();
  catalogueArticle->SetId("PHO000001");
  catalogueArticle->SetForeign("P10");
  TDefProductSurface surface;
  surface.SetId("MAT");
  surface.SetForeign("M");
  TDefPrintProduct product;
  product.AddArticle(catalogueArticle);
  product.AddDefProductSurface(surface);

  TPrintProject photos;
  photos.SetSurface("MAT");
  TBasePrintProject decorposters;
  for (const auto& [project, foreign] :
       {std::pair<TBasePrintProject*, QString>(&photos, "P10M"), {&decorposters, "P10"}}) {
    project->AddArticle(Print("PHO000001", "a", 1));
    project->GetArticle(0).ResolveForeign(product);
    EXPECT_EQ(project->GetArticle(0).GetForeign(), foreign);
  }
}

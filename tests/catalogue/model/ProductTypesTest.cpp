#include "catalogue/model/ProductTypes.h"
#include "foundation/core/Exceptions.h"

TEST(ProductTypes, ParseTheirWords) {
  EXPECT_EQ(StrToProductGroup("ALB"), prgPhotobook);
  EXPECT_EQ(ProjectGroupToStr(prgMagicPoster) + ProjectGroupToStr(prgDigitalPhotoBook), "POMDPB");
  EXPECT_THROW(StrToProductGroup("alb"), EConversionError);
  EXPECT_EQ(TTileTypeHelper::Parse("small"), ttSmall);
  EXPECT_EQ(TTileTypeHelper::Parse("LARGE"), ttDefault);
  EXPECT_EQ(TArticleActionHelper::Parse("link"), aaLink);
  EXPECT_EQ(TArticleActionHelper::Parse("other"), aaNone);
}

TEST(ProductTypes, ModulesCountTheirCase) {
  const struct {
    const char* Text;
    bool IsKnown;
    TProjectModule Module;
  } cases[] = {{"PHOTOWALL", true, prmPhotowall}, {"book", false, prmUnknown}, {"", true, prmUnknown}};
  for (const auto& each : cases) {
    TProjectModule module = prmLaser;
    EXPECT_EQ(TryStrToProjectModule(each.Text, module), each.IsKnown) << each.Text;
    EXPECT_EQ(module, each.Module) << each.Text;
  }
}

#include "foundation/config/Settings.h"
#include "projects/readers/ProjectConverters.h"
#include "shell/state/NullUiServices.h"

namespace {

struct TConverter : IProjectConverter {
  explicit TConverter(const QString& name) : Name(name) {}
  void Convert(const QString&) override {}
  const QString Name;
};

// The returned function joins its own name with the id of the article it receives, so "one
// CAL000003" proves both the choice and the argument.
TProjectConverterClass Named(const QString& name) {
  return [name](std::shared_ptr<const TDefArticle> article, TSettings&, std::shared_ptr<IUIServices>) {
    return std::make_shared<TConverter>(name + ' ' + article->GetId());
  };
}

}  // namespace

TEST(ProjectConverters, AreFoundForTheArticleOrForItsGroup) {
  TSettings settings;
  TProjectConverterFactory factory(settings);
  IProjectConverterRegistry& registry = factory;
  registry.RegisterConverter(2, prgCalendar, Named("all"));
  registry.RegisterConverter(2, prgCalendar, Named("one"), "CAL000003");
  // A general entry and one for a single article can stand side by side, but a second general
  // entry for the same version and group is refused.
  EXPECT_THROW(registry.RegisterConverter(2, prgCalendar, Named("twice")), EKeyDuplicatedException);
  EXPECT_THROW(registry.RegisterConverter(1, prgCalendar, nullptr), EParamNotAssignedException);

  const struct {
    int Version;
    TProductGroup Group;
    QString Article, Found;
  } cases[] = {
      {2, prgCalendar, "CAL000001", "all CAL000001"},
      {2, prgCalendar, "CAL000003", "one CAL000003"},
      {2, prgPhotobook, "ALB000001", ""},
      {1, prgCalendar, "CAL000001", ""},
  };
  const auto services = std::make_shared<TNullUiServices>();
  // The entry for the article goes before the general one. Where neither exists, GetConverter
  // returns null, which is compared here as an empty name.
  for (const auto& [version, group, id, found] : cases) {
    const auto article = std::make_shared<TDefArticle>();
    article->SetId(id);
    const auto converter = factory.GetConverter(version, group, services, article);
    EXPECT_EQ(converter ? dynamic_cast<TConverter&>(*converter).Name : QString(), found);
  }
  EXPECT_THROW(factory.GetConverter(2, prgCalendar, nullptr, nullptr), EParamNotAssignedException);
}

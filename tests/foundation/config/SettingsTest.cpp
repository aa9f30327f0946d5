#include "foundation/config/CryptingTools.h"
#include "foundation/config/Payments.h"
#include "foundation/config/SettingsReference.h"

#include <gtest/gtest.h>

namespace {

struct TCounter {
  explicit TCounter(TEntity& entity) : Subscription(entity.OnChange().Add([this](TEntity&) { ++Count; })) {}
  int Count = 0;
  TSubscription Subscription;
};

}  // namespace

TEST(Settings, TellChangesOnlyWhenAValueDiffers) {
  TSettings settings;
  const TCounter told(settings);
  settings.SetProjectsPath("/home/anna/Projects/");
  settings.SetProjectsPath("/home/anna/Projects/");
  EXPECT_EQ(told.Count, 1);
  settings.SetProjectsPath("/home/anna/projects/");
  EXPECT_EQ(told.Count, 2);
  settings.SetAllowHiddenPickpointSearch(true);
  EXPECT_EQ(told.Count, 2);
  settings.GetProxySettings().SetServer("proxy");
  EXPECT_EQ(told.Count, 3) << "the proxy is part of them";
}

TEST(Settings, TakeTheUsersPartInOneChange) {
  TUserSettings user;
  user.SetLanguageId("de");
  user.SetProjectsPath("/home/anna/");
  user.SetPool({false, "/photos/", pisHardDrive});
  user.GetProxySettings().SetMode(pmManual);
  user.GetProxySettings().SetServer("proxy");

  TSettings settings;
  const TCounter told(settings);
  settings.Assign(user);
  EXPECT_EQ(told.Count, 1);
  EXPECT_EQ(settings.GetPoolPath(), "/photos/");
  EXPECT_EQ(settings.GetPoolImageSource(), pisHardDrive);
  EXPECT_EQ(settings.GetProxySettings().GetServer(), "proxy");

  TSettings copy;
  settings.SetCompany("Bildhaus");
  copy.Assign(settings);
  EXPECT_EQ(copy.GetCompany(), "Bildhaus");
  EXPECT_EQ(copy.GetProjectsPath(), "/home/anna/");
  EXPECT_EQ(copy.GetPoolPath(), "") << "the image pool's place stays its own";
  EXPECT_EQ(copy.GetPoolImageSource(), pisUnknown);
}

TEST(SettingsReference, HandsThemOutWhileTheyLive) {
  TSettingsReference reference;
  int told = 0;
  reference.SetOnChange([&] { ++told; });
  EXPECT_THROW(reference.GetReference(), EObjectMissing);
  {
    TSettings settings;
    reference.SetReference(&settings);
    reference.SetReference(&settings);
    EXPECT_EQ(&reference.GetReference(), &settings);
    EXPECT_EQ(told, 2);
  }
  EXPECT_THROW(reference.GetReference(), EObjectMissing);
}

TEST(PoolImageSource, IsReadExactly) {
  EXPECT_EQ(StrToPoolImageSource("harddrive"), pisHardDrive);
  EXPECT_EQ(StrToPoolImageSource("HardDrive"), pisUnknown);
  EXPECT_EQ(PoolImageSourceToStr(pisUnknown), "");
}

TEST(ProxySettings, AnswerByTheirMode) {
  TProxySettings proxy(nullptr, pmNone, {"manual", 8080, "anna", "geheim"});
  EXPECT_EQ(proxy.GetProxy(), TProxyInfoRec());
  proxy.SetMode(pmManual);
  EXPECT_EQ(proxy.GetServer(), "manual");
  EXPECT_EQ(proxy.GetPort(), 8080);

  qputenv("https_proxy", "http://karl:pass@Desktop.invalid:3128/");
  qputenv("http_proxy", "http://other.invalid:1/");
  proxy.SetMode(pmSystem);
  EXPECT_EQ(proxy.GetProxy(), TProxyInfoRec({"desktop.invalid", 3128, "karl", "pass"}));
  proxy.SetServer("changed");
  EXPECT_EQ(proxy.GetServer(), "desktop.invalid");
  EXPECT_EQ(proxy.GetManualProxy().Server, "changed");

  qputenv("https_proxy", "ftp=host:21");
  proxy.SetMode(pmSystem);
  EXPECT_EQ(proxy.GetServer(), "desktop.invalid") << "asked only when the mode is chosen";
  proxy.SetMode(pmNone);
  proxy.SetMode(pmSystem);
  EXPECT_EQ(proxy.GetProxy(), TProxyInfoRec()) << "no HTTP proxy";
  qunsetenv("https_proxy");
  qunsetenv("http_proxy");
}

TEST(CryptingTools, HideTextsAndGiveThemBack) {
  const TCryptingTools tools;
  for (const QString& text : {QString(), QString("https://dienst.invalid/api"), QString("Schlüssel € 𝄞")}) {
    const QString scrambled = tools.GetEncrypt(text);
    EXPECT_EQ(scrambled.size(), 2 * text.toUtf8().size());
    EXPECT_EQ(tools.GetDecrypt(scrambled), text);
    EXPECT_EQ(tools.GetDecrypt(scrambled.toLower() + "A"), text);
  }
  // Shipped and stored files hold it so.
  EXPECT_EQ(tools.GetEncrypt("Velmora"), "EE2E2623C42555");
  EXPECT_THROW(tools.GetDecrypt("4G"), ECryptingException);
  EXPECT_THROW(tools.GetDecrypt("+1"), ECryptingException);
}

TEST(PortalTypes, HaveTheirCodes) {
  EXPECT_EQ(TPaymentOptionHelper::Parse("paypal"), poPayPal);
  EXPECT_EQ(TPaymentOptionHelper::Parse("BAR"), poUnknown);
  EXPECT_EQ(TPaymentOptionHelper::ToString(poKlarna), "KLARNA");
  EXPECT_EQ(TBasketGroupSplittingHelper::TryParse("VAT"), bgsVat);
  EXPECT_EQ(TBasketGroupSplittingHelper::TryParse("vat"), std::nullopt);
}

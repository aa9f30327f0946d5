#include "basket/customer/BonusSystemChecker.h"
#include "basket/customer/CustomerValidator.h"
#include "support/BasketProgram.h"

#include <gtest/gtest.h>

TEST(CustomerChecks, NameTheFieldsThatAreMissingOrMalformed) {
  const TBasketProgram program;
  program.SetCustomer();
  const struct {
    const char* Name;
    std::function<void(TCustomer&, TAddress&)> Change;
    TBasketCustomerFields Invalid;
  } cases[] = {
      {"complete", [](auto&, auto& a) { a.SetZip(" 12345 "); }, {}},
      {"no salutation", [](auto&, auto& a) { a.SetTitle("Dr."); }, {bcfTitle}},
      {"a company without a name", [](auto&, auto& a) { a.SetTitle("Firma"); }, {bcfCompany}},
      {"blanks",
       [](auto&, auto& a) { a.SetLastname(" "), a.SetStreetnumber(""); },
       {bcfLastname, bcfStreetnumber}},
      {"too short", [](auto&, auto& a) { a.SetZip("1234"); }, {bcfZip}},
      {"too long", [](auto&, auto& a) { a.SetCountryID("AT"); }, {bcfZip}},
      {"any length", [](auto&, auto& a) { a.SetCountryID("NL"), a.SetZip("1011 AB"); }, {}},
      {"an unknown country has no rules",
       [](auto&, auto& a) { a.SetCountryID("XX"), a.SetZip("1"); },
       {bcfCountry}},
      {"no e-mail address", [](auto& c, auto&) { c.SetEmail("anna@"); }, {bcfEMail}},
  };
  for (const auto& each : cases) {
    TCustomer customer;
    customer.Assign(program.Basket().GetCustomer());
    each.Change(customer, customer.GetBillingAddress());
    EXPECT_EQ(
        TShoppingBasketCustomerValidator::GetCustomerInvalidFields(customer, *program.Data().GetCountries()),
        each.Invalid)
        << each.Name;
  }
}

TEST(CustomerChecks, KnowTheNumbersOfLoyaltyCards) {
  using namespace TBonusSystemChecker;
  const std::pair<const char*, QString> cases[] = {
      {"4539578763621486", "PB PBAT"}, {"1111222233334444", "PB"}, {"4539578763621487", ""},
      {"453957876362148", ""},         {"4539 57876362148", ""},   {"9000000000001", "VL"},
      {"9000000000002", ""},           {"90000000000A1", ""},      {"2130000000002", "TM"},
      {"2131234567897", "TM"},         {"4006381333931", ""},      {"", ""}};
  for (const auto& [number, expected] : cases) {
    QStringList kinds;
    if (IsValidPointback(number)) kinds << "PB";
    if (IsValidPointbackAT(number, "453")) kinds << "PBAT";
    if (IsValidVelunis(number)) kinds << "VL";
    if (IsValidTamborin(number)) kinds << "TM";
    EXPECT_EQ(kinds.join(' '), expected) << number;
  }
}

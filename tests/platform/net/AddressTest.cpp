#include "platform/net/Address.h"

#include <gtest/gtest.h>

namespace {
TEST(Address, IsLoggedWithoutSecrets) {
  const struct {
    const char* Address;
    const char* Logged;
  } cases[] = {
      {"https://shop.example/api/order?apikey=1&session=2", "https://shop.example/api/order"},
      {"https://anna:word@shop.example:8443/a@b#part", "https://shop.example:8443/a@b"},
      {"http://[::1]:80/x?y", "http://[::1]:80/x"},
      {"shop.example/news?mail=a@b.example", "shop.example/news"},
      {"http://anna:wo?rd@shop.example/", "(unreadable address)"},
      {"http://anna:wo/rd@shop.example/", "(unreadable address)"},
      {"", ""},
  };
  for (const auto& [address, logged] : cases)
    EXPECT_EQ(AddressForLog(address).toStdString(), logged) << address;
}

TEST(Address, KnowsTheSameServer) {
  EXPECT_TRUE(IsSameServer("https://Shop.example/a", "https://shop.example:443/b?c"));
  EXPECT_FALSE(IsSameServer("https://shop.example/", "http://shop.example/"));
  EXPECT_FALSE(IsSameServer("https://shop.example/", "https://shop.example:8443/"));
  EXPECT_FALSE(IsSameServer("https://shop.example/", "https://shop.example.invalid/"));
  EXPECT_FALSE(IsSameServer("", ""));
}

TEST(Address, EncodesForms) {
  EXPECT_EQ(EncodeForm({{"name", "Jörg & Söhne"}, {"sum", "1+1=2"}}),
            "name=J%C3%B6rg+%26+S%C3%B6hne&sum=1%2B1%3D2");
}
}  // namespace

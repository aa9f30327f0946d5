/*
 * Checks how compiler-made function and type names are cut down to short ones. The sample
 * functions return what Here makes of their own name, and the tests compare that with the expected
 * text.
 */
#include "foundation/core/TypeName.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <vector>

namespace shop {
// A default argument is evaluated at the call, so place names the calling function and not Here.
QString Here(std::source_location place = std::source_location::current()) {
  return FunctionName(place.function_name());
}

template <class T>
struct TShelf {
  static QString Where() { return Here(); }
};

struct TOrder {
  QString Named;
  TOrder() : Named(Here()) {}
  // The templates, commas and brackets in this signature must not end up in the name.
  std::map<int, QString> Load(const std::function<void(int)>&, const QString&) const { return {{1, Here()}}; }
  QString FromLambda() const {
    // A lambda is reported under the method around it.
    return [](int) { return Here(); }(1);
  }
  const QString* Pointer() {
    Named = Here();
    return &Named;
  }
};

QString Plain() { return Here(); }
}  // namespace shop

namespace {
struct THidden {
  static QString Where() { return shop::Here(); }
};
}  // namespace

TEST(TypeName, FunctionsAreNamedByClassAndMethod) {
  shop::TOrder order;
  EXPECT_EQ(order.Named, "TOrder.TOrder");
  EXPECT_EQ(order.Load({}, {}).at(1), "TOrder.Load");
  EXPECT_EQ(order.FromLambda(), "TOrder.FromLambda");
  EXPECT_EQ(*order.Pointer(), "TOrder.Pointer");
  EXPECT_EQ(shop::TShelf<std::vector<int>>::Where(), "TShelf.Where");
  EXPECT_EQ(shop::Plain(), "shop.Plain");
  EXPECT_EQ(THidden::Where(), "THidden.Where");
}

// Unlike function names, type names keep their template arguments.
TEST(TypeName, TypesLoseTheirNamespaces) {
  EXPECT_EQ(TypeName<shop::TOrder>(), "TOrder");
  EXPECT_EQ(TypeName<THidden>(), "THidden");
  EXPECT_EQ(TypeName<shop::TShelf<int>>(), "TShelf<int>");
  EXPECT_EQ(TypeName<int>(), "int");
  EXPECT_EQ(QualifiedName<shop::TOrder>("Load"), "TOrder.Load");
}

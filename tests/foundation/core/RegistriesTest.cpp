#include "foundation/core/Broker.h"
#include "foundation/core/Context.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

namespace {

class IScales : public IBaseInterface {};
class TScales : public IScales {};

class TRegisteredBox : public TEntity {
  LOGGED_CLASS(TRegisteredBox)
 public:
  void Assign(const TEntity&) override {}
};
class TSmallBox : public TRegisteredBox {
  LOGGED_CLASS(TSmallBox)
};

class TBoxBroker : public IBroker {
 public:
  std::unique_ptr<TEntity> GetObject(TEntityClass, const QString& id) override {
    Log << "load " + id;
    return std::make_unique<TRegisteredBox>();
  }
  void SaveObject(TEntity&, const QString& id) override { Log << "save " + id; }
  void DeleteObject(TEntity&, const QString& id) override { Log << "delete " + id; }
  QStringList Log;
};

}  // namespace

TEST(Context, HoldsOneInstanceOfEachService) {
  EXPECT_FALSE(TContext<IScales>::GetInitialized());
  const auto scales = std::make_shared<TScales>();
  TContext<IScales>::SetInstance(scales);
  EXPECT_EQ(TContext<IScales>::GetInstance(), scales);
  TContext<IScales>::SetInstance(nullptr);
  try {
    TContext<IScales>::GetInstance();
    FAIL();
  } catch (const EInitializationMissing& error) {
    EXPECT_EQ(error.Message(), "Instance of type IScales has not yet been initialized");
    EXPECT_EQ(error.RaisedIn(), "TContext<IScales>.GetInstance");
    EXPECT_EQ(error.Source(), "");
  }
}

TEST(Broker, ServesExactlyItsClass) {
  const auto first = std::make_shared<TBoxBroker>(), second = std::make_shared<TBoxBroker>();
  TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TRegisteredBox>(), first);
  TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TRegisteredBox>(), second);

  TDefaultBroker broker;
  const std::unique_ptr<TRegisteredBox> box = broker.Load<TRegisteredBox>("a");
  broker.SaveObject(*box, "b");
  broker.DeleteObject(*box, "c");
  EXPECT_EQ(second->Log, QStringList({"load a", "save b", "delete c"}));
  EXPECT_TRUE(first->Log.isEmpty()) << "replaced";

  TSmallBox small;
  try {
    broker.SaveObject(small, "d");
    FAIL();
  } catch (const EBrokerNotFound& error) {
    EXPECT_STREQ(error.what(), "Broker nicht gefunden");
  }
}

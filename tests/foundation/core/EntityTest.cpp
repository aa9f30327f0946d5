#include "foundation/core/Entity.h"
#include "foundation/core/Exceptions.h"
#include "platform/application/Application.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QCoreApplication>

namespace {

class TBox : public TEntity {
  LOGGED_CLASS(TBox)
 public:
  void Assign(const TEntity&) override {}
};

class TLid : public TChildEntity {
  LOGGED_CLASS(TLid)
 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity&) override {}
};

}  // namespace

TEST(Entity, GathersChangesUntilTheOutermostBracketCloses) {
  TBox box;
  int told = 0;
  const TSubscription subscription = box.OnChange().Add([&](TEntity& sender) {
    EXPECT_EQ(&sender, &box);
    ++told;
  });
  {
    auto outer = box.BeginEvent();
    auto inner = box.BeginEvent();
    box.Change();
    box.Change();
    inner.EndEvent();
    EXPECT_EQ(told, 0);
    EXPECT_FALSE(box.GetChanged());
    outer.EndEvent();
    EXPECT_EQ(told, 1);
    outer.EndEvent();
    EXPECT_FALSE(box.IsUpdating());
  }
  EXPECT_TRUE(box.GetChanged());
  box.BeginEvent().EndEvent();
  EXPECT_EQ(told, 1) << "a bracket without changes tells nothing";
  box.ResetChange();
  EXPECT_FALSE(box.GetChanged());
  box.Change();
  EXPECT_EQ(told, 2);
}

TEST(Entity, RefusesToForgetChangesInsideABracket) {
  TBox box;
  auto token = box.BeginEvent();
  try {
    box.ResetChange();
    FAIL();
  } catch (const ESourceException& error) {
    EXPECT_EQ(error.Message(), "Changes cannot be resetted while in Update");
    EXPECT_EQ(error.Source(), "TBox");
  }
}

TEST(Entity, AChildSpeaksThroughItsParent) {
  TBox box;
  TLid lid(&box), loose;
  int told = 0, toldByLid = 0;
  const auto one = box.OnChange().Add([&](TEntity&) { ++told; });
  const auto two = lid.OnChange().Add([&](TEntity&) { ++toldByLid; });
  lid.Change();
  EXPECT_EQ(told, 1);
  EXPECT_EQ(toldByLid, 0);
  EXPECT_TRUE(box.GetChanged() && lid.GetChanged());
  lid.ResetChange();
  EXPECT_FALSE(box.GetChanged() || lid.GetChanged());

  loose.Change();
  loose.ResetChange();
  EXPECT_FALSE(loose.GetChanged());
}

TEST(Entity, AForgottenTokenClosesItsBracketAndReportsWhatFails) {
  const TRecordingLog log;
  TBox box;
  const auto subscription =
      box.OnChange().Add([](TEntity&) { Raise(EWriteException("disk full", TSource("UserSettings.xml"))); });

  QStringList reported;
  const auto hook =
      SetExceptionHook([&](const std::exception_ptr& error) { reported << ExceptionText(error); });
  {
    const auto token = box.BeginEvent();
    box.Change();
  }
  QCoreApplication::processEvents();
  SetExceptionHook(hook);
  EXPECT_FALSE(box.IsUpdating());
  EXPECT_EQ(reported, QStringList("disk full"));
  EXPECT_EQ(log.Count("TUpdateToken.Destroy: Fallback for missing call of IToken.EndEvent"), 1);

  auto token = box.BeginEvent();
  box.Change();
  EXPECT_THROW(token.EndEvent(), EWriteException) << "whoever closes the bracket himself learns of it";
}

TEST(Entity, ATokenMayOutliveItsEntity) {
  auto box = std::make_unique<TBox>();
  auto token = box->BeginEvent();
  auto other = box->BeginEvent();
  int gone = 0;
  const TEntity* raw = box.get();
  const auto subscription = box->OnDelete().Add([&](TEntity& sender) {
    EXPECT_EQ(&sender, raw);
    ++gone;
  });
  box.reset();
  EXPECT_EQ(gone, 1);
  token.EndEvent();
}

TEST(Event, HandlersMayComeAndGoWhileItIsTold) {
  TMulticastEvent<int> event;
  QString order;
  TSubscription second, third;
  const TSubscription first = event.Add([&](int) {
    order += '1';
    second.End();
    third = event.Add([&](int) { order += '3'; });
  });
  second = event.Add([&](int) { order += '2'; });
  event.Call(0);
  EXPECT_EQ(order, "1");
  event.RemoveAll();
  event.Call(0);
  EXPECT_EQ(order, "1");
}

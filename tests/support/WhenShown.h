#pragma once

#include "platform/application/Messages.h"
#include "platform/forms/Form.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QPointer>
#include <QScopedValueRollback>
#include <QTimer>

#include <algorithm>
#include <functional>
#include <list>
#include <source_location>

/// The actions that wait for their modal windows. A test that ends with one still waiting fails.
class TWindowActions : public QObject, public testing::EmptyTestEventListener {
 public:
  struct TAction {
    std::function<bool(TForm*)> IsFor;
    std::function<void(TForm&)> Act;
    std::source_location Place;
    int Depth = 0;  ///< how many actions were running when it was laid ready
  };

  static TWindowActions& Instance() {
    static auto* const actions = new TWindowActions;  // the test framework owns its listeners
    return *actions;
  }

  /// What a running action lays ready is for a window that it opens itself, so it comes first.
  void Add(TAction action) {
    action.Depth = FDepth;
    const auto later =
        std::ranges::find_if(FWaiting, [this](const TAction& other) { return other.Depth < FDepth; });
    FWaiting.insert(later, std::move(action));
    LookSoon();
  }

 private:
  TWindowActions() { testing::UnitTest::GetInstance()->listeners().Append(this); }

  /// A timer of its own each time, for one does not fire again inside the loops that its action opens.
  void LookSoon() {
    if (!FWaiting.empty() && !std::exchange(FWillLook, true)) QTimer::singleShot(5, this, [this] { Look(); });
  }

  void Look() {
    FWillLook = false;
    const QPointer form = qobject_cast<TForm*>(QApplication::activeModalWidget());
    if (!form || FWaiting.empty() || FTaken.contains(form.data()) || !FWaiting.front().IsFor(form))
      return LookSoon();
    const TAction action = std::move(FWaiting.front());
    FWaiting.pop_front();
    FTaken << form.data();
    form->installEventFilter(this);
    LookSoon();
    const QScopedValueRollback running(FDepth, FDepth + 1);
    ProcessMessages();
    if (form) action.Act(*form);
  }

  /// A window that is shown once more is there for the next action.
  bool eventFilter(QObject* watched, QEvent* event) override {
    if (event->type() == QEvent::Hide) FTaken.removeAll(watched);
    return false;
  }

  void OnTestEnd(const testing::TestInfo&) override {
    for (const TAction& action : std::exchange(FWaiting, {}))
      ADD_FAILURE_AT(action.Place.file_name(), static_cast<int>(action.Place.line()))
          << "the window that this action waits for never appeared";
    FTaken.clear();
  }

  std::list<TAction> FWaiting;
  QList<QPointer<QObject>> FTaken;
  int FDepth = 0;
  bool FWillLook = false;
};

/// Acts on the next modal window once it has appeared, inside its loop; `WhenShown<TfrmPriceList>` lets
/// others pass. The action must close it. Several actions take their windows in the order of the calls.
template <class TWindow = TForm>
void WhenShown(const std::type_identity_t<std::function<void(TWindow&)>>& act,
               std::source_location place = std::source_location::current()) {
  TWindowActions::Instance().Add({[](TForm* form) { return dynamic_cast<TWindow*>(form) != nullptr; },
                                  [act](TForm& form) { act(static_cast<TWindow&>(form)); }, place});
}

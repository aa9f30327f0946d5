#pragma once

#include <functional>
#include <map>
#include <memory>

/// Keeps a handler on its event; when it goes, the handler goes. It may outlive the event.
class TSubscription {
 public:
  TSubscription() = default;
  explicit TSubscription(std::function<void()> end) : FEnd(std::move(end)) {}
  TSubscription(TSubscription&& other) noexcept : FEnd(std::exchange(other.FEnd, nullptr)) {}
  TSubscription& operator=(TSubscription&& other) noexcept {
    if (this != &other) {
      End();
      FEnd = std::exchange(other.FEnd, nullptr);
    }
    return *this;
  }
  ~TSubscription() { End(); }

  void End() {
    if (auto end = std::exchange(FEnd, nullptr)) end();
  }

 private:
  std::function<void()> FEnd;
};

/// Calls any number of handlers, in the order in which they were added. Handlers may add and remove handlers,
/// and may even end the event's owner. For one thread.
template <class... Args>
class TMulticastEvent {
 public:
  using THandler = std::function<void(Args...)>;

  [[nodiscard]] TSubscription Add(THandler handler) {
    const int key = ++FLastKey;
    if (!FHandlers) FHandlers = std::make_shared<THandlers>();
    FHandlers->emplace(key, std::make_shared<THandler>(std::move(handler)));
    return TSubscription([handlers = std::weak_ptr(FHandlers), key] {
      if (const auto alive = handlers.lock()) alive->erase(key);
    });
  }

  void RemoveAll() {
    if (FHandlers) FHandlers->clear();
  }
  bool IsEmpty() const { return !FHandlers || FHandlers->empty(); }

  void Call(Args... args) const {
    if (IsEmpty()) return;
    const auto handlers = FHandlers;
    for (const auto& [key, handler] : std::map(*handlers))
      if (handlers->contains(key)) (*handler)(args...);
  }

 private:
  using THandlers = std::map<int, std::shared_ptr<THandler>>;
  std::shared_ptr<THandlers> FHandlers;  ///< none until someone listens: projects hold thousands of entities
  int FLastKey = 0;
};

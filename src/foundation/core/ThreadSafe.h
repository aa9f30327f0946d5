#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

/// One value that several threads read and write.
template <class T>
class TThreadSafeProp {
 public:
  TThreadSafeProp() = default;
  explicit TThreadSafeProp(T value) : FValue(std::move(value)) {}

  T GetValue() const {
    const std::lock_guard lock(FLock);
    return FValue;
  }
  void SetValue(T value) {
    const std::lock_guard lock(FLock);
    // The old value ends after the lock is open again.
    std::swap(FValue, value);
  }

 private:
  mutable std::mutex FLock;
  T FValue{};
};

/// First in, first out, between threads.
template <class T>
class TThreadSafeQueue {
 public:
  int GetCount() const {
    const std::lock_guard lock(FLock);
    return static_cast<int>(FQueue.size());
  }
  void Clear() { DequeueAll(); }
  void Enqueue(T item) {
    const std::lock_guard lock(FLock);
    FQueue.push_back(std::move(item));
  }
  /// Everything at once, in order: nothing that is added meanwhile is lost or given twice.
  std::vector<T> DequeueAll() {
    std::deque<T> taken;
    {
      const std::lock_guard lock(FLock);
      taken.swap(FQueue);
    }
    return {std::make_move_iterator(taken.begin()), std::make_move_iterator(taken.end())};
  }
  std::optional<T> TryDequeue() {
    const std::lock_guard lock(FLock);
    if (FQueue.empty()) return std::nullopt;
    std::optional<T> item = std::move(FQueue.front());
    FQueue.pop_front();
    return item;
  }

 private:
  mutable std::mutex FLock;
  std::deque<T> FQueue;
};

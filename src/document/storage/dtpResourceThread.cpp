#include "document/storage/dtpResourceThread.h"

#include "document/storage/dtpResource.h"

#include <algorithm>
#include <chrono>
#include <mutex>
#include <tuple>
#include <vector>

#ifdef Q_OS_LINUX
#include <unistd.h>
#endif

namespace {
constexpr qint64 MemoryBudget = 400 * 1024 * 1024;
constexpr size_t MostResources = 1000;
constexpr int UpdatesBeforeCheck = 200;
constexpr std::chrono::milliseconds TimeBetweenChecks(2000);
constexpr int Pause = 10;

/// Never destroyed, for resources in program-wide objects may go after everything else.
struct TResources {
  std::recursive_mutex Lock;
  std::vector<TdtpResource*> ByLastUse;
  std::atomic<int> UpdateCount = 0;
};
TResources& Resources() {
  static auto* resources = new TResources;
  return *resources;
}
}  // namespace

void glResourceLockEnter() { Resources().Lock.lock(); }
void glResourceLockLeave() { Resources().Lock.unlock(); }

void glResourceAdd(TdtpResource& resource) {
  const TdtpResourceLock lock;
  auto& list = Resources().ByLastUse;
  list.insert(list.begin(), &resource);
}

void glResourceRemove(TdtpResource& resource) {
  const TdtpResourceLock lock;
  std::erase(Resources().ByLastUse, &resource);
}

void glResourceUpdate(TdtpResource& resource) {
  const TdtpResourceLock lock;
  auto& list = Resources().ByLastUse;
  const auto found = std::ranges::find(list, &resource);
  if (found == list.end() || found == list.begin()) return;
  std::rotate(list.begin(), found, found + 1);
  ++Resources().UpdateCount;
}

void glCheckAndDropResources() {
  const TdtpResourceLock lock;
  qint64 total = 0;
  const auto& list = Resources().ByLastUse;
  for (size_t i = 0; i < list.size(); ++i) {
    if (total <= MemoryBudget && i < MostResources) {
      total += list[i]->GetApproximateSize();
      continue;
    }
    try {
      list[i]->Drop();
    } catch (const std::exception& error) {
      // What cannot be put away stays in memory.
      LogExceptAction("dtpResourceThread", "glCheckAndDropResources", error, eaRemoved, {}, llWarn);
    }
  }
}

int TdtpResourceThread::GetResourceCount() {
  const TdtpResourceLock lock;
  return static_cast<int>(Resources().ByLastUse.size());
}

void TdtpResourceThread::Run() {
#ifdef Q_OS_LINUX
  std::ignore = nice(1);  // here that holds for this thread alone: whatever people wait for comes first
#endif
  auto lastCheck = std::chrono::steady_clock::now();
  while (Sleep(Pause)) {
    const auto now = std::chrono::steady_clock::now();
    if (now - lastCheck < TimeBetweenChecks || Resources().UpdateCount <= UpdatesBeforeCheck) continue;
    glCheckAndDropResources();
    lastCheck = now;
    Resources().UpdateCount = 0;
  }
}

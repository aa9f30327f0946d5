#pragma once

#include "foundation/core/BaseThread.h"

class TdtpResource;

/// The lock that resource operations, the resource thread and the loading and saving of documents share. The
/// same thread may take it again.
void glResourceLockEnter();
void glResourceLockLeave();
class TdtpResourceLock {
 public:
  TdtpResourceLock() { glResourceLockEnter(); }
  ~TdtpResourceLock() { glResourceLockLeave(); }
  TdtpResourceLock(const TdtpResourceLock&) = delete;
  TdtpResourceLock& operator=(const TdtpResourceLock&) = delete;
};

/// The program-wide list of all resources, the most recently used first. Resources join and leave by
/// themselves.
void glResourceAdd(TdtpResource& resource);
void glResourceRemove(TdtpResource& resource);
void glResourceUpdate(TdtpResource& resource);

/// Keeps what was used last, up to 400 MiB and 1000 resources, and drops the rest.
void glCheckAndDropResources();

/// Does that now and then in the background. The program has one, from its start to its end.
class TdtpResourceThread : public TBaseThread {
  LOGGED_CLASS(TdtpResourceThread)

 public:
  static int GetResourceCount();

 protected:
  void Run() override;
};

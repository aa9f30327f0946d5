/*
 * Counts nested update brackets and holds back the change notice while one is open. A notice sets
 * the entity's changed flag and calls its listeners, while a child hands it to its parent.
 */
#include "foundation/core/Entity.h"

#include "foundation/core/Exceptions.h"
#include "foundation/core/UserInterfaceThread.h"
#include "platform/text/Format.h"

TBaseEntity::TUpdateToken::~TUpdateToken() {
  if (FSource.expired()) return;
  TDefaultLogger::GetInstance()->Debug(QualifiedName<TUpdateToken>("Destroy"),
                                       "Fallback for missing call of IToken.EndEvent");
  try {
    EndEvent();
  } catch (...) {
    ReportLater(std::current_exception(), QualifiedName<TUpdateToken>("Destroy"));
  }
}

void TBaseEntity::TUpdateToken::EndEvent() {
  const auto source = FSource.lock();
  // Reset before the call, so that the destructor finds the token expired and does not close the
  // bracket twice, even if the notice throws.
  FSource.reset();
  if (source) (*source)->EndEvent();
}

TBaseEntity::TUpdateToken TBaseEntity::BeginEvent() {
  ++FUpdateCount;
  LogCall("BeginEvent");
  if (!FSelf) FSelf = std::make_shared<TBaseEntity*>(this);
  return TUpdateToken(FSelf);
}

void TBaseEntity::EndEvent() {
  LogCall("EndEvent", Format("with FUpdateCount %d", {qint64{FUpdateCount}}));
  --FUpdateCount;
  // With two brackets open, closing the inner one lowers the count to 1, so Change only sets the
  // flag again; closing the outer one brings it to 0 and tells once.
  if (std::exchange(FPendingChanges, false)) Change();
}

void TBaseEntity::Change() {
  if (IsUpdating())
    FPendingChanges = true;
  else
    DoChange();
}

void TBaseEntity::ResetChange() {
  if (IsUpdating())
    Raise(ESourceException("Changes cannot be resetted while in Update", TSource(ClassName())));
  DoResetChange();
}

TEntity::~TEntity() {
  try {
    TEntity::NotifyDelete();
  } catch (...) {
    ReportLater(std::current_exception(), QualifiedName<TEntity>("Destroy"));
  }
}

void TEntity::NotifyDelete() {
  if (FDeleteEvent.IsEmpty()) return;
  // Taken out first, so that a second call finds nothing left to tell.
  const TEntityChangeEvent event = std::exchange(FDeleteEvent, {});
  event.Call(*this);
}

void TEntity::DoChange() {
  FChanged = true;
  FChangeEvent.Call(*this);
}

void TChildEntity::DoChange() {
  if (FParent) FParent->Change();
}

void TChildEntity::DoResetChange() {
  if (FParent) FParent->ResetChange();
}

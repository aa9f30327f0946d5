#pragma once

#include "foundation/core/Event.h"
#include "foundation/core/LoggedObject.h"

/// Data that is stored and watched: knows whether it was changed, and can gather the changes of a group of
/// edits into one notice. For the user-interface thread.
class TBaseEntity : public TLoggedObject {
 public:
  /// Holds an update bracket open. Call EndEvent when the edits are done: the notice may save a file, and
  /// only then can a failure reach the caller. A token that merely goes out of scope closes the bracket too,
  /// but what fails then goes to the log and to the application object. It may outlive its entity.
  class [[nodiscard]] TUpdateToken {
   public:
    explicit TUpdateToken(const std::shared_ptr<TBaseEntity*>& source) : FSource(source) {}
    TUpdateToken(TUpdateToken&&) noexcept = default;
    TUpdateToken& operator=(TUpdateToken&&) = delete;
    ~TUpdateToken();
    void EndEvent();

   private:
    std::weak_ptr<TBaseEntity*> FSource;
  };

  TBaseEntity() = default;
  TBaseEntity(const TBaseEntity&) = delete;
  TBaseEntity& operator=(const TBaseEntity&) = delete;

  TUpdateToken BeginEvent();
  bool IsUpdating() const { return FUpdateCount > 0; }

  /// Records a change: tells it now, or when the outermost bracket closes.
  void Change();
  /// Nothing counts as changed any more. Raises ESourceException while a bracket is open.
  virtual void ResetChange();
  virtual bool GetChanged() const = 0;

 protected:
  virtual void DoChange() = 0;
  virtual void DoResetChange() = 0;

 private:
  void EndEvent();

  std::shared_ptr<TBaseEntity*> FSelf;  ///< for the tokens; none before the first
  int FUpdateCount = 0;
  bool FPendingChanges = false;
};

class TEntity;
using TEntityChangeEvent = TMulticastEvent<TEntity&>;

/// Keeps its own changed state and tells its listeners.
class TEntity : public TBaseEntity {
 public:
  ~TEntity() override;

  bool GetChanged() const override { return FChanged; }
  TEntityChangeEvent& OnChange() { return FChangeEvent; }
  TEntityChangeEvent& OnDelete() { return FDeleteEvent; }
  void RemoveChangeEventHandlers() { FChangeEvent.RemoveAll(); }

  /// A deep copy of the other's data; what kind of entity it takes is up to each class.
  virtual void Assign(const TEntity& source) = 0;

 protected:
  /// Calls the handlers of OnDelete, once. A class whose listeners still want to see its data calls it in its
  /// own destructor, where that data still stands.
  virtual void NotifyDelete();
  void DoChange() override;
  void DoResetChange() override { FChanged = false; }

 private:
  bool FChanged = false;
  TEntityChangeEvent FChangeEvent, FDeleteEvent;
};

/// Part of a larger entity: changes and resets go to the parent, whose state is also its own.
class TChildEntity : public TEntity {
 public:
  explicit TChildEntity(TEntity* parent = nullptr) : FParent(parent) {}
  TEntity* GetParent() const { return FParent; }
  void SetParent(TEntity* parent) { FParent = parent; }
  bool GetChanged() const override { return FParent && FParent->GetChanged(); }

 protected:
  void DoChange() override;
  void DoResetChange() override;

 private:
  TEntity* FParent;
};

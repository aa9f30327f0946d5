#pragma once

#include "document/model/dtpDocument.h"
#include "document/tools/PageSnapshot.h"

#include <deque>
#include <map>
#include <optional>
#include <utility>

/// What a step may change: selected shapes, the current page, or any page.
enum TEditorUndoType { undoGlobal, undoPage, undoSelected };

/// What becomes of the steps when the project is saved. They are kept where the customer has not asked for
/// it, such as before a look at the preview: he may still refuse what was saved.
enum class TUndoSteps { Dropped, Kept };

class TUndoBracket;

/// The editor's memory of what the customer did. A step holds the pages that it changed, before and after, so
/// no shape is ever mistaken for another; what changed nothing is no step.
///
/// Commands put a TUndoBracket around their work. What mouse and keys do to shapes directly is compared with
/// the page as the log last saw it.
class TEditorUndo {
 public:
  static constexpr size_t UndoCount = 20;

  explicit TEditorUndo(TdtpDocument& document) : FDocument(document) {}

  /// Looks at the current page: what changes from here on is a new step.
  void ShapesSelect();
  /// Records what has changed since. Until the next ShapesSelect further changes join that step.
  void AddUndoSel();
  /// What was typed so far into a text that stays open becomes a step of its own.
  void AddTyped();
  /// The same before marked words are replaced: undo brings back all that was typed until then. A prompt is
  /// worth no step.
  void AddMarked();
  bool IsInBracket() const { return FBracket != nullptr; }

  bool CanUndo() const { return FInEffect > 0; }
  bool CanReddo() const { return FInEffect < FSteps.size(); }
  /// How many pages the next Undo and the next Reddo restore; 0 where there is no such step.
  size_t PagesToUndo() const { return CanUndo() ? FSteps[FInEffect - 1].Before.size() : 0; }
  size_t PagesToReddo() const { return CanReddo() ? FSteps[FInEffect].After.size() : 0; }
  /// Undo and redo show a page that the step has changed. End a text edit first.
  void Undo();
  void Reddo();
  /// Brackets that are open record nothing afterwards. The customer's own state stays known.
  void ForgetSteps();
  /// ForgetSteps and TakeAsOwn.
  void UndoClear();

  /// Takes the pages as they are for the customer's own state. Where he takes back steps that led to it, or
  /// repeats them, his own state goes along.
  void TakeAsOwn();
  /// Whether the pages are as in the customer's own state.
  bool HasOwnState() const;
  /// Brings the customer's own state back, as a step. End a text edit first.
  void RestoreOwnState();

  /// After a step was recorded, undone or redone, or a bracket has put its pages back.
  std::function<void(const std::vector<int>& pages)> OnPagesEdited;
  /// After each page that is put back.
  std::function<void(int done, int total)> OnProgress;
  /// The name of a card's design locks pages, so each step brings it back with them.
  std::function<QString()> ReadDesignName;
  std::function<void(const QString& name)> WriteDesignName;
  /// When the pages as they are have become the customer's own state.
  std::function<void()> OnOwned;

  /// For hunting a fault: when it names a file, the log is written there after each recorded step.
  QString UndoXmlName;

 private:
  friend class TUndoBracket;
  using TPages = std::map<int, TPageSnapshot>;
  struct TStep {
    TEditorUndoType Kind;
    int ShownPage;
    TPages Before, After;
    QString DesignBefore, DesignAfter;
  };

  /// False when the pages and the design's name are as they were.
  bool Record(TEditorUndoType kind, int shownPage, const TPages& before, const QString& designBefore);
  void Show(const TStep& step, const TPages& pages, const QString& design);
  void Restore(const TPages& pages, const QString& design);
  QString DesignName() const { return ReadDesignName ? ReadDesignName() : QString(); }
  void Tell(const TPages& pages) const;
  /// Whether no step is in effect but those that led to the customer's own state.
  bool IsInOwnSteps() const { return std::cmp_less_equal(FInEffect, FOwnSteps); }
  void OwnShownPages();
  void WriteLog() const;

  TdtpDocument& FDocument;
  std::deque<TStep> FSteps;
  size_t FInEffect = 0;
  /// How many led to the customer's own state, also when he has taken them back. Negative when the log no
  /// longer reaches back to it.
  ptrdiff_t FOwnSteps = 0;
  TPages FLastSeen;  ///< the current page
  TPages FOwnPages;  ///< of the customer's own state, those that have changed since
  QString FOwnDesign;
  bool FLastStepIsOpen = false, FIsRestoring = false;
  TUndoBracket* FBracket = nullptr;  ///< the innermost
};

/// Makes one step of all that happens while it lives; one inside another joins the outer one's step. Left by
/// an exception it puts the pages back. At the end of the step the thumbnails, the use counts and the hint on
/// empty pages follow by themselves.
class TUndoBracket {
 public:
  explicit TUndoBracket(TEditorUndo& log, TEditorUndoType kind = undoPage);
  ~TUndoBracket();
  TUndoBracket(const TUndoBracket&) = delete;
  TUndoBracket& operator=(const TUndoBracket&) = delete;

  /// Before a page is changed that is not the current one.
  void Cover(int pageIndex);
  /// The work completes the newest step, and is undone and redone with it.
  void JoinLastStep() { FJoinsLastStep = true; }

 private:
  friend class TEditorUndo;
  void End();

  TEditorUndo& FLog;
  TUndoBracket* const FOuter;
  const TEditorUndoType FKind;
  const int FExceptions, FShownPage;
  TEditorUndo::TPages FBefore;
  QString FDesignBefore = FLog.DesignName();
  bool FJoinsLastStep = false;
};

#pragma once

#include "editors/creative/pages/PageRules.h"

class TBookPages;
class TEditorContext;
class TPagePictures;

/// Adds, deletes and moves the pages of a book. None of it can be undone: each command ends with a save, and
/// where it fails, project and document are as they were. Nothing happens while the editor is busy.
class TPageCommands {
 public:
  TPageCommands(TEditorContext& context, TPagePictures& pictures) : FContext(context), FPictures(pictures) {}

  TPageRules Rules() const;

  /// The buttons ask how many and which pages; the strip's tile takes one interval.
  enum class TSender { Button, Tile };
  /// The button adds behind the current page, the tile at the end of the book.
  void AddPages(TSender sender);
  void DeletePages(TSender sender);
  void MoveCurrentPage(int newIndex);

  /// Pages have come, gone or moved, and nobody else has heard of it yet.
  std::function<void()> OnRearranged;

 private:
  int AskHowMany(const TPageRules& rules) const;
  std::vector<int> AskWhich(const TPageRules& rules) const;
  bool ConfirmDeleting(int count) const;
  void Run(const std::function<void()>& command);
  void Rearrange(int steps, const std::function<int(TBookPages&)>& change);

  TEditorContext& FContext;
  TPagePictures& FPictures;
};

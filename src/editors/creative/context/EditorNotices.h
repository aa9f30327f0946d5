#pragma once

#include "foundation/core/Event.h"

#include <vector>

class TdtpPage;
class TdtpShape;

/// What the controllers of an editor may hear (TEditorController::Hear), each in the order in which the
/// controllers were made. The document's own events belong to the context: nobody else sets them.
struct TEditorNotices {
  // Opening and closing, in this order. ---------------------------------------------------------------------
  /// The project file is read, the document not yet. Again when the book assistant has rewritten it.
  TMulticastEvent<> ProjectRead;
  /// Once, with the first page current and `Busy` set: time to fill strip and lists.
  TMulticastEvent<> Loaded;
  /// Once: the window is ready for the customer.
  TMulticastEvent<> Opened;
  /// Once, while document and project are still there, and before the settings are written.
  TMulticastEvent<> Closing;

  // The document. None of these comes inside a TDetachedEvents. ---------------------------------------------
  /// Another page is current, whoever turned it; also when the same one has another index now.
  TMulticastEvent<int /*oldIndex*/, int /*newIndex*/> PageTurned;
  /// The engine's own notice: the page has a new thumbnail, was added, or is being left or entered.
  TMulticastEvent<TdtpPage*> PageChanged;
  TMulticastEvent<> SelectionChanged;
  TMulticastEvent<TdtpShape*> FocusShape;
  /// Null for several at once. Comes for every typed letter, and in the middle of commands: be quick.
  TMulticastEvent<TdtpShape*> ShapeChanged;
  TMulticastEvent<TdtpShape*> EditStarted, EditClosed;

  // The work. -----------------------------------------------------------------------------------------------
  TMulticastEvent<TdtpShape*> ShapeDestroy;  ///< forget it
  /// A step was recorded, undone or redone; the thumbnails of the pages with these indexes are out of date.
  TMulticastEvent<const std::vector<int>&> PagesEdited;
  TMulticastEvent<> UndoneOrRedone;  ///< after PagesEdited
  TMulticastEvent<> UseCountsChanged;
  /// Called by whoever has added or removed pages.
  TMulticastEvent<> PageCountChanged;
  /// The project has another article or other options; all its pages may look different.
  TMulticastEvent<> ArticleChanged;
  /// All pages are other ones: a failed change was taken back, or the assistant has made a new book.
  TMulticastEvent<> DocumentReplaced;
  /// Document and project file are on the disk; what fails in a handler is only logged.
  TMulticastEvent<> Saved;
  /// Enable your commands and show the selection's values. `Updating` is set meanwhile.
  TMulticastEvent<> UpdateMenu;
};

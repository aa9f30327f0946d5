#pragma once

#include "document/model/dtpPage.h"

#include <QByteArray>

#include <functional>
#include <memory>
#include <vector>

class QMimeData;
class TThumbnailList;

/// Something was dropped on the current page.
struct TPageDrop {
  QPoint Pos;         ///< pixels of the view
  TFloatPoint Place;  ///< the same in millimetres of the page
  // What the source answers.
  bool HasPoorQuality = false;  ///< a photo is too small for its box now
  bool MarksModified = true;    ///< false when it has saved the project itself
};

/// The lists from which things are dragged onto the page. Each says what its selected items do there; who
/// takes the drop on the view calls that with `Busy` and `Updating` set, after the drop event has ended.
class TDropSources {
 public:
  using THandler = std::function<void(TPageDrop&)>;

  /// Lets the list's items be dragged, but for its last tile.
  void Add(TThumbnailList& list, THandler handler);
  /// Empty for what does not come from one of the lists.
  THandler HandlerOf(const QMimeData& data) const;
  /// What a drag from the list carries.
  std::unique_ptr<QMimeData> MimeDataOf(const TThumbnailList& list) const;
  void Clear() { FSources.clear(); }

 private:
  std::vector<std::pair<QByteArray, THandler>> FSources;
};

#pragma once

#include "platform/controls/Panel.h"
#include "platform/graphics/Color.h"

#include <QBasicTimer>
#include <QImage>

#include <vector>

class TPicture;

/// A row of product pictures from which one is chosen. A row that is wider than the carousel is scrolled by
/// one picture at a time. Signals tell what the user did, not what code did.
class TProductSelector : public TPanel {
  Q_OBJECT
 public:
  explicit TProductSelector(QWidget* parent = nullptr);
  ~TProductSelector() override;

  // The place within the parent, and the pictures in it.
  void SetClientLeft(int value);
  void SetClientWidth(int value);
  void SetClientHeight(int value);
  int GetClientWidth() const { return FClientWidth; }
  void SetImageWidth(int value);
  void SetImageHeight(int value) { FImageHeight = value; }  ///< of the pictures that are added from now on
  void SetImageOffset(int value);                           ///< free on each side of a picture
  void SetBackground(const QString& file);                  ///< stretched; nothing happens without the file

  // The mark of the chosen picture: a frame for "RECTANGLE", else a bar that begins at a point of it.
  void SetBorderType(const QString& value) { FBorderType = value; }
  void SetBorderColor(TColor value) { FBorderColor = value; }
  void SetBorderFocusWidth(int value) { FBorderFocusWidth = value; }
  void SetBorderLeftTop(QPoint value) { FBorderLeftTop = value; }

  /// A file that does not exist adds nothing.
  void AddItem(const QString& imageFile, const QString& key);
  /// Lays the row out after items were added.
  void ShowSelector();
  void Clear();
  int GetItemCount() const { return static_cast<int>(FItems.size()); }
  QStringList Keys() const;

  /// Marks an item and scrolls to it. Items count from 1.
  void SelectItem(int index);
  void Deselect();

  /// Scroll by one item, unless a scroll is under way or there is nothing more on that side.
  void Next();
  void Prior();
  bool CanScrollNext() const;
  bool CanScrollPrior() const { return FLeftButtonNumber > 0; }
  /// Of the whole row, to compare it with the room that it has.
  int RequiredWidth() const { return GetItemCount() * Pitch(); }

 signals:
  void ItemClicked(const QString& key);
  /// CanScrollNext or CanScrollPrior may have changed.
  void ScrollRangeChanged();

 protected:
  void timerEvent(QTimerEvent* event) override;

 private:
  class TItem;

  int Pitch() const { return FImageWidth + 2 * FImageOffset; }
  int VisibleCount() const;
  int IndexOf(const TItem& item) const;
  void FitToWholePictures();
  void PlaceInClient();
  void PlaceItems();
  void Mark(int item);
  void Click(TItem& item);
  void ShowItem(int index);
  void ScrollTo(int firstItem);

  std::vector<TItem*> FItems;
  TPicture* FBackground;
  int FClientWidth = 0, FClientLeft = 0;
  int FImageWidth = 0, FImageHeight = 0, FImageOffset = 0;
  QString FBorderType;
  TColor FBorderColor{0xE8C152};
  int FBorderFocusWidth = 2;
  QPoint FBorderLeftTop;
  int FLeftButtonNumber = 0;      ///< the first item in sight
  int FFocusedButtonNumber = -1;  ///< none
  QBasicTimer FDragTimer;
  int FOffset = 0;        ///< how far the row has been scrolled
  int FCurrentDelta = 0;  ///< still to scroll
  int FDragDelta = 0;     ///< in each tick
};

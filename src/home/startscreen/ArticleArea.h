#pragma once

#include "platform/graphics/Color.h"

#include <QScrollArea>

class TPanel;

/// The area of the article tiles. It scrolls up and down when they need more height than it has.
class TArticleArea : public QScrollArea {
  Q_OBJECT
 public:
  explicit TArticleArea(QWidget* parent = nullptr);

  /// The tiles' parent. It is as wide as the area and as high as its controls reach; one that is aligned to
  /// the bottom ends it.
  TPanel& Content() const { return *FContent; }
  void SetColor(TColor color);
  /// To be called after controls were placed or removed.
  void UpdateRange();
  bool IsScrollBarVisible() const;

 protected:
  void resizeEvent(QResizeEvent* event) override;

 private:
  TPanel* FContent;
};

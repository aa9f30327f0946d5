#pragma once

#include "platform/controls/Panel.h"
#include "platform/forms/Frame.h"

class QBoxLayout;
class QStackedWidget;
class QToolButton;
class TChoiceBox;
class TThumbnailListView;

/// What both panels of the layouts sheet have: a choice of the number of photos over a list of tiles, and
/// buttons below it. What they do is the controller's.
class TListFrame : public TFrame {
  Q_OBJECT
 public:
  TChoiceBox* cbbImages;
  TThumbnailListView* List;
  QToolButton* btnSave;

 protected:
  /// Keeps `columns` current.
  TListFrame(const QString& name, int& columns, int zoomError);
  /// With its caption, in a row of its own.
  QToolButton* InsertButton(int row, const QString& name, const QString& icon, const QString& caption);

  QBoxLayout* FBar;

 private:
  QBoxLayout* FButtons;
};

/// The suggestions.
class TfraVeririZadude : public TListFrame {
  Q_OBJECT
 public:
  explicit TfraVeririZadude(int& columns);
  QToolButton* btnReload;
};

/// The pages that the customer has kept.
class TfraLayoutFavorites : public TListFrame {
  Q_OBJECT
 public:
  explicit TfraLayoutFavorites(int& columns);
  void ItemSelectionsChanged();
  QToolButton* btnDelete;
};

/// The editor's sheet of layouts: two buttons that switch between the two frames.
class TLayoutsSheet : public TPanel {
  Q_OBJECT
 public:
  TLayoutsSheet(int& suggestionColumns, int& favoriteColumns);
  bool ShowsSuggestions() const;

  TfraVeririZadude* fraVeririZadude;
  TfraLayoutFavorites* fraLayoutFavorites;
  QToolButton *btnLayoutsAuto, *btnLayoutsFavorites;

 signals:
  /// One of the two buttons was clicked, and its frame is in front.
  void FrameChosen();

 private:
  void btnLayoutsAutoClick(const QToolButton* sender);

  QStackedWidget* pgcLayouts;
};

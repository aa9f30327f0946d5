#pragma once

#include "editors/creative/context/EditorController.h"

class TfraLayoutFavorites;

/// Lists the pages that the customer has kept for this article and kind of page, and serves saving, using and
/// deleting them. A favourite is a template of their own, with a picture beside it.
class TLayoutFavorites : public TEditorController {
 public:
  TLayoutFavorites(TEditorContext& context, TfraLayoutFavorites& frame);

  /// Reads them anew, and shows all.
  void RefreshFavorites();
  /// Does that when the current page is of another kind than the listed ones.
  void FollowPage();
  void SaveFavorite();

 private:
  struct TFavorite {
    QString Thumbnail;
    int ImageCount = 0;
  };

  TPageType FavoritesPageType() const;
  /// In the order of their making. What is damaged is logged and left out.
  std::vector<TFavorite> ReadFavorites() const;
  void FillLayoutFavoritesComboboxImages();
  void GetFavorites();
  void DeleteFavorites();
  void FavoritesThumbnailListViewDblClick(const QString& thumbnail);

  TfraLayoutFavorites& FFrame;
  std::vector<TFavorite> FFavorites;
  TPageType FPageType = ptUnknown;
};

#pragma once

#include "catalogue/model/ProductTypes.h"
#include "home/startscreen/TileVideo.h"
#include "platform/xml/Xml.h"

#include <QHash>
#include <QImage>
#include <QSet>

#include <optional>

class QLabel;
class QWidget;
class TArticleTile;
class TChoiceBox;
class THtmlLabel;
class TPicture;
class TProductStart;
class TStartScreen;

/// Builds the tiles of one category from the cells of the portal's data and the catalogue. Each control is
/// found under the cell's id and its role: "BOOK01PRICE", "BOOK01CONFIRMATION".
class TTileBuilder {
 public:
  TTileBuilder(TStartScreen& screen, TProductStart& productStart, const QString& categoryKey,
               TXmlNode layout);

  /// A tile that cannot be built is taken back, and the error goes on.
  TArticleTile& Build(TXmlNode cell, QWidget& parent);
  /// The video of the last tile that has one for a window of its own; empty without such a tile.
  const QString& PendingVideo() const { return FPendingVideo; }

 private:
  /// The cell at work.
  struct TCell {
    TXmlNode Node;
    QString Id, Type, Product, Article;
    TArticleTile* Tile = nullptr;
    TileVideo::TKind Video = TileVideo::TKind::None;
    bool Is(std::initializer_list<const char*> types) const;
  };

  TileVideo::TKind VideoOf(TXmlNode cell);
  void Fill();

  // What is seen: TileBuilder.cpp
  void AddArticleEntries();
  void WarnOfUnknownArticle(const QString& product, const QString& article) const;
  void AddBackground();
  void AddTilePreview();
  void ShowVideoStill(TPicture& preview, TXmlNode place);
  void AddVideo();
  void AddTileTitle();
  void AddTileText();
  void AddTag();
  void AddConfirmation();
  THtmlLabel& AddHtml(const QString& role, TXmlNode place, const QString& html);
  TPicture& AddPicture(const QString& role, TXmlNode place);
  /// False, and the picture stays, when there is no such file in the folder of the articles.
  bool LoadArticlePicture(TPicture& picture, const QString& name) const;
  const QImage& SharedImage(const QString& file, const QString& warning);

  // What can be chosen: TileChoices.cpp
  void AddLayoutComponent();
  void AddArticleBox(TXmlNode component);
  void AddStartDateBox(TXmlNode component);
  void AddSelections();
  void AddGroup();
  void AddAdditiveBox(TXmlNode component);
  void AddGroupText(TXmlNode component);
  TChoiceBox& AddBox(const QString& role, TXmlNode component);

  // What it costs: TilePrices.cpp
  void AddPrices();
  void AddQuantityPrices(TXmlNode quantities);
  /// Of all that the tile leads to, though its own article may be gone; 0 when nothing of it is sold.
  int LowestPrice(TXmlNode article) const;
  QString TextBeforePrice(TXmlNode place) const;
  void AddPrice(TXmlNode article);
  void AddMappingPrice();
  QLabel& AddLabel(const QString& role, TXmlNode place);

  TStartScreen& FScreen;
  TProductStart& FProductStart;
  const QString FCategoryKey;
  const TXmlNode FLayout;
  const TTileType FTileType;
  /// The names in the folder of the articles' pictures, in lower case. Asked for one by one, each missing
  /// file would cost a look at the whole folder.
  QSet<QString> FArticleFiles;
  QHash<QString, QImage> FImages;  ///< that many tiles share
  TCell FCell;
  QString FPendingVideo;
  std::optional<bool> FIsOnline;
};

/// The lowest prices, in hundredths of the currency: of the articles offered in place of one, and of those
/// that a mapping tile leads to.
int GetArticleUpsellingMinPrice(TXmlNode upselling);
int GetMappingCellMinPrice(TXmlNode mappings);

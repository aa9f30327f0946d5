#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "platform/controls/Panel.h"

#include <QStringList>

#include <vector>

class QLabel;
class TChoiceBox;
class TPicture;
class TProductStart;
class TStartScreen;

/// A tile of the article area, and what the user does on it: choosing an article and its additives, and
/// starting it. TTileBuilder fills it.
class TArticleTile : public TPanel {
  Q_OBJECT
 public:
  TArticleTile(QWidget* parent, const TStartScreen& screen, TProductStart& productStart)
      : TPanel(parent), FScreen(screen), FProductStart(productStart) {}

  /// A box, and the id of the additive or selection that is chosen in it.
  struct TOption {
    QString Id;
    TChoiceBox* Box;
  };

  QString CategoryKey, CellId;
  /// What can be chosen: product codes, each directly followed by the id of an article.
  QStringList Articles;
  /// Where there are several and nobody can choose, the tile stands for this one.
  QString DescribedArticle;
  TPicture* Preview = nullptr;
  QLabel* Price = nullptr;
  /// Of an article that is sold in packs: the price of each, by the id of its quantity.
  std::vector<std::pair<QString, QLabel*>> PackPrices;
  TChoiceBox *ArticleBox = nullptr, *StartDateBox = nullptr;
  std::vector<TOption> Additives, Selections;

  // After a choice: the price, and the picture of what was chosen.
  void ArticleComboBoxChange();
  void ArticleGroupComboBoxChange();
  void ArticleMappingComboBoxChange();
  void ShowPackPrices();

  /// Fills Variables::Select with what is chosen here and starts it. Whatever is still to be chosen is
  /// marked.
  void ArticleConfirmationClick();
  void ShowPriceScaleInfo() const;

 private:
  /// Whether one of several is still to be chosen.
  bool IsArticleOpen() const;
  /// The chosen one, else the one for which the tile stands.
  QString OwnArticle() const;
  void MappingCellConfirmationClick();
  /// What the button orders: the choice in the boxes, empty while there is none, and the usual additives of
  /// which the tile has no box.
  TAdditiveChoice ChosenAdditives(const QString& productId, const QString& articleId) const;
  TChoiceBox* FindAdditiveBox(const QString& additiveId) const;

  const TStartScreen& FScreen;
  TProductStart& FProductStart;
};

#pragma once

#include "operations/newproject/Upselling.h"
#include "platform/forms/Form.h"

class QLabel;
class QPushButton;
class TfrmUpsellingTile;

/// Shows the articles that the catalogue offers in place of a chosen one. A click on a tile ends it with
/// mrOk.
class TfrmUpselling : public TForm {
  Q_OBJECT
 public:
  TfrmUpselling(const QString& product, const QString& article);
  const QString& GetArticle() const { return FArticle; }

  QLabel* const lblTitle;
  QList<TfrmUpsellingTile*> Tiles;
  QPushButton* const btnBackward;

 private:
  QString FArticle;
};

class TUpselling : public IUpselling {
 public:
  std::optional<QString> Open(const QString& productId, const QString& articleId) override;
};

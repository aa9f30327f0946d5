#include "basket/offers/frmUpselling.h"

#include "basket/customer/FormControls.h"
#include "basket/offers/UpsellingTile.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"

#include <QBoxLayout>
#include <QScrollArea>

namespace {
constexpr int UpsellingHeight = 525, LeastUpsellingWidth = 400, MostUpsellingWidth = 1038,
              UpsellingMargin = 5;
}

TfrmUpselling::TfrmUpselling(const QString& product, const QString& article)
    : lblTitle(FormControls::NewLabel("lblTitle", {}, "FORMHEADING")),
      btnBackward(FormControls::NewButton("btnBackward", "Abbrechen")),
      FArticle(article) {
  setObjectName("frmUpselling");
  setWindowTitle(ProgramTitle());
  const TXmlNode offers = CatalogueDocuments::DefArticle(product, article).Child("upselling");
  lblTitle->setText(CatalogueDocuments::NameOf(offers));

  auto* content = new QWidget;
  auto* row = new QHBoxLayout(content);
  row->setContentsMargins(UpsellingMargin, 0, UpsellingMargin, 0);
  row->setSpacing(1);
  row->setAlignment(Qt::AlignHCenter);
  for (const TXmlNode offer : offers) {
    if (!PortalTools::IsSold(product, offer.AttributeOr("id"))) continue;
    auto* tile = new TfrmUpsellingTile(product, offer.AttributeOr("id"));
    connect(tile, &TOfferTile::Clicked, this, [this, tile] {
      FArticle = tile->GetArticle();
      SetModalResult(mrOk);
    });
    row->addWidget(tile);
    Tiles << tile;
  }
  auto* scbTiles = new QScrollArea;
  scbTiles->setObjectName("scbTiles");
  SetSkinSection(*scbTiles, "SCROLLBOXARTICLE");
  scbTiles->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  scbTiles->setWidgetResizable(true);
  scbTiles->setWidget(content);
  content->setAutoFillBackground(false);

  auto* pnlTop = new QWidget;
  pnlTop->setObjectName("pnlTop");
  pnlTop->setFixedHeight(46);
  (new QHBoxLayout(pnlTop))->addWidget(lblTitle, 0, Qt::AlignCenter);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(pnlTop);
  rows->addWidget(scbTiles, 1);
  rows->addWidget(FormControls::NewBottomBar({btnBackward}, {}));
  setFixedSize(std::clamp(row->sizeHint().width(), LeastUpsellingWidth, MostUpsellingWidth), UpsellingHeight);
  SetButtonResult(*btnBackward, mrCancel);
}

std::optional<QString> TUpselling::Open(const QString& productId, const QString& articleId) {
  TfrmUpselling form(productId, articleId);
  // None of them is sold any more. Whether the chosen one is, its start will say.
  if (form.Tiles.isEmpty()) return articleId;
  LoadDesign(form);
  if (form.ShowModal() != mrOk) return std::nullopt;
  return form.GetArticle();
}

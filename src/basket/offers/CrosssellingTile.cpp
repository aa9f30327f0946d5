#include "basket/offers/CrosssellingTile.h"

#include "basket/customer/FormControls.h"
#include "platform/files/Paths.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"

#include <QBoxLayout>
#include <QCheckBox>

TfrmCrosssellingTile::TfrmCrosssellingTile(const QString& product, const QString& article)
    : TOfferTile("TILE", product, article),
      imgPreview(new TFittedPicture("imgPreview")),
      lblDescriptionHeader(FormControls::NewLabel("lblDescriptionHeader", {}, "STRONG")),
      lblDescription(FormControls::NewLabel("lblDescription", {})),
      chbSelected(new QCheckBox) {
  imgPreview->setFixedSize(56, 56);
  lblDescription->setWordWrap(true);
  chbSelected->setObjectName("chbSelected");
  auto* texts = new QVBoxLayout;
  texts->setSpacing(0);
  texts->addStretch();
  texts->addWidget(lblDescriptionHeader);
  texts->addWidget(lblDescription);
  texts->addStretch();
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(10, 2, 4, 2);
  row->setSpacing(10);
  row->addWidget(imgPreview);
  row->addLayout(texts, 1);
  row->addWidget(chbSelected);
  connect(chbSelected, &QCheckBox::clicked, this, &TOfferTile::Clicked);

  imgPreview->LoadFile(ResourcesFolder() + "Articles/" + article + "_DLG.jpg");
  LoadPreviewDescription();
}

void TfrmCrosssellingTile::LoadPreviewDescription() {
  QString header = PortalTools::GetDescriptionByType(Description(), "HEADER");
  QString text = PortalTools::GetDescriptionByType(Description(), "DESCRIPTION");
  if (text.isEmpty()) text = std::exchange(header, {});
  if (const int price = PortalTools::GetArticlePrice(GetProduct(), GetArticle()); price > 0)
    text += "  " + PriceLists::PriceText(price, CatalogueDocuments::Settings().GetCurrencySymbol());
  lblDescriptionHeader->setText(header.replace('\r', '\n'));
  lblDescriptionHeader->setHidden(header.isEmpty());
  lblDescription->setText(text.replace('\r', '\n'));
}

void TfrmCrosssellingTile::SetSelected(bool value) {
  chbSelected->setChecked(value);
  SetHighlighted(value);
}

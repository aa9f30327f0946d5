#include "basket/offers/UpsellingTile.h"

#include "basket/customer/FormControls.h"
#include "foundation/tools/StringTools.h"
#include "operations/newproject/ProductStart.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/files/Paths.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QBoxLayout>

namespace {

THtmlLabel* NewTileText(const QString& name) {
  auto* label = new THtmlLabel;
  label->setObjectName(name);
  label->setAttribute(Qt::WA_TransparentForMouseEvents);
  return label;
}

/// "BOOK_{COLOR}.jpg" becomes the picture of the colour that the customer has chosen.
QString WithChosenAdditives(QString path) {
  const QStringList names = StringTools::Split(Variables::Select.Additives.Attributes, ';');
  const QStringList values = StringTools::Split(Variables::Select.Additives.Values, ';');
  if (names.size() == values.size())
    for (qsizetype i = 0; i < names.size(); ++i) path.replace('{' + names[i].toUpper() + '}', values[i]);
  return path;
}

}  // namespace

TfrmUpsellingTile::TfrmUpsellingTile(const QString& product, const QString& article)
    : TOfferTile("GROUP", product, article),
      lblDescriptionHeader(NewTileText("lblDescriptionHeader")),
      lblDescriptionText(NewTileText("lblDescriptionText")),
      imgPreview(new TFittedPicture("imgPreview")),
      lblPrice(FormControls::NewLabel("lblPrice", {}, "FORMHEADING")),
      btnForward(FormControls::NewButton("btnForward", "Auswählen", "BUTTONPREF")) {
  setFixedWidth(247);
  setMaximumHeight(411);
  setContentsMargins(4, 0, 4, 0);
  lblDescriptionHeader->setMinimumHeight(48);
  lblPrice->setAlignment(Qt::AlignCenter);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(12, 12, 12, 14);
  rows->setSpacing(8);
  rows->addWidget(lblDescriptionHeader);
  rows->addWidget(imgPreview, 1);
  rows->addWidget(lblDescriptionText);
  rows->addStretch();
  rows->addWidget(lblPrice);
  rows->addWidget(btnForward);
  connect(btnForward, &QPushButton::clicked, this, &TOfferTile::Clicked);
  LoadSettings();
  GetFrameDesign(*this, "frmUpsellingTile");
}

void TfrmUpsellingTile::LoadSettings() {
  constexpr QSize LargestPicture(215, 200);
  const QString picture = CatalogueDocuments::DefArticle(GetProduct(), GetArticle()).AttributeOr("image");
  imgPreview->LoadFile(ResourcesFolder() + WithChosenAdditives(picture));
  imgPreview->setMaximumHeight(
      imgPreview->Image().size().scaled(LargestPicture, Qt::KeepAspectRatio).height());
  if (const TXmlNode description = Description()) {
    lblDescriptionHeader->SetHtml(PortalTools::GetHtmlDescriptionByType(description, "HEADER"));
    lblDescriptionText->SetHtml(PortalTools::GetHtmlDescriptionByType(description, "TEXT"));
  }
  // One piece does not cost the lowest price of a scale.
  const int price =
      PortalTools::IsPriceScaled(GetProduct(), GetArticle())
          ? PortalTools::GetArticlePrice(GetProduct(), GetArticle())
          : PortalTools::GetArticleMinPriceWithMapping(
                GetProduct(), GetArticle(), TProductStart::SelectedAdditivesFor(GetProduct(), GetArticle()));
  lblPrice->setText(_("nur ") +
                    PriceLists::PriceText(price, CatalogueDocuments::Settings().GetCurrencySymbol()));
}

#include "basket/offers/frmCrossselling.h"

#include "basket/customer/FormControls.h"
#include "basket/offers/CrosssellingTile.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/PriceLists.h"
#include "shell/skin/Skin.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QGridLayout>

namespace {

constexpr QSize CrosssellingSize(1032, 590);
constexpr int TileRowHeight = 85, TileGap = 4;

QString StarredPrice(int price) {
  return PriceLists::PriceText(price, CatalogueDocuments::Settings().GetCurrencySymbol()) + '*';
}

}  // namespace

TfrmCrossselling::TfrmCrossselling(QWidget* owner)
    : TForm(owner),
      imgTeaser(new TFittedPicture("imgTeaser")),
      scbTiles(new QWidget),
      pnlDescription(new QWidget),
      lblCrosssellingTitle(
          FormControls::NewLabel("lblCrosssellingTitle", "Text Ihres Rückenetiketts", "STRONG")),
      lblArticleDescription(FormControls::NewLabel("lblArticleDescription", {})),
      lblArticlePrice(FormControls::NewLabel("lblArticlePrice", {})),
      lblCrosssellingDescription(FormControls::NewLabel("lblCrosssellingDescription", {})),
      lblCrosssellingPrice(FormControls::NewLabel("lblCrosssellingPrice", {})),
      lblTotalPrice(FormControls::NewLabel("lblTotalPrice", {}, "STRONG")),
      edtCrosssellingTitle(
          FormControls::NewEdit("edtCrosssellingTitle", ICrosssellingParam::MostTitleCharacters)),
      btnBackward(FormControls::NewButton("btnBackward", "Abbrechen")),
      btnForward(FormControls::NewButton("btnForward", "In den Warenkorb", "BUTTONPREF")) {
  setObjectName("frmCrossselling");
  setWindowTitle(ProgramTitle());
  setFixedSize(CrosssellingSize);
  scbTiles->setObjectName("scbTiles");
  scbTiles->setFixedHeight(TileRowHeight);
  auto* tiles = new QHBoxLayout(scbTiles);
  tiles->setContentsMargins(TileGap, TileGap, 2 * TileGap, TileGap);
  tiles->setSpacing(TileGap);
  pnlDescription->setObjectName("pnlDescription");
  SetSkinSection(*edtCrosssellingTitle, "EDITWARNING");
  btnForward->setDefault(true);

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(4);
  rows->addWidget(imgTeaser, 1);
  rows->addWidget(scbTiles);
  rows->addWidget(LayOutDetails());
  rows->addWidget(FormControls::NewBottomBar({btnBackward}, {btnForward}));

  connect(btnForward, &QPushButton::clicked, this, &TfrmCrossselling::SaveAndClose);
  connect(btnBackward, &QPushButton::clicked, this, [this] { CloseWith(mrAbort); });
}

QWidget* TfrmCrossselling::LayOutDetails() {
  auto* prices = new QGridLayout(pnlDescription);
  prices->setContentsMargins({});
  prices->setVerticalSpacing(3);
  const std::pair<QLabel*, QLabel*> lines[] = {
      {lblArticleDescription, lblArticlePrice},
      {lblCrosssellingDescription, lblCrosssellingPrice},
      {FormControls::NewLabel("lblTotalPriceDescription", "Gesamtpreis", "STRONG"), lblTotalPrice}};
  for (int row = 0; const auto& [description, price] : lines) {
    prices->addWidget(description, row, 0);
    prices->addWidget(price, row++, 1, Qt::AlignRight);
  }
  pnlDescription->setFixedWidth(400);

  auto* panel = new QWidget;
  panel->setObjectName("pnlCrossselingDetails");
  panel->setFixedHeight(84);
  edtCrosssellingTitle->setFixedWidth(492);
  auto* label = new QVBoxLayout;
  label->addStretch();
  label->addWidget(lblCrosssellingTitle);
  label->addWidget(edtCrosssellingTitle);
  label->addStretch();
  auto* row = new QHBoxLayout(panel);
  row->setContentsMargins(16, 6, 16, 8);
  row->addLayout(label);
  row->addStretch();
  row->addWidget(pnlDescription);
  return panel;
}

void TfrmCrossselling::SetParams(const TActionParam& param) {
  FParam = std::dynamic_pointer_cast<ICrosssellingParam>(param);
}

void TfrmCrossselling::BeforeShow() {
  if (!FParam) Raise(EParamNotAssignedException("param"));
  FProject.emplace(*FParam);
  FSelected = FProject->GetOfferOfEntry();
  edtCrosssellingTitle->setText(FParam->GetTitle());
  const QList<TCrosssellingOffer> offers = FProject->GetOffers();
  LoadTiles(offers);
  RefreshCrosssellingDetails();
  if (!offers.isEmpty())
    imgTeaser->LoadFile(ResourcesFolder() + "Articles/" + offers[0].Product + "_TEASER.jpg");
  btnForward->setFocus();
}

void TfrmCrossselling::LoadTiles(const QList<TCrosssellingOffer>& offers) {
  const bool hasChoice = !FSelected.Product.isEmpty() && !FSelected.Article.isEmpty();
  for (const TCrosssellingOffer& offer : offers) {
    auto* tile = new TfrmCrosssellingTile(offer.Product, offer.Article);
    scbTiles->layout()->addWidget(tile);
    tile->SetSelected(hasChoice ? offer == FSelected : Tiles.isEmpty() && offer.GetPrice() <= 0);
    connect(tile, &TOfferTile::Clicked, this, [this, tile] { TileClick(*tile); });
    Tiles << tile;
  }
}

void TfrmCrossselling::TileClick(const TfrmCrosssellingTile& clicked) {
  for (TfrmCrosssellingTile* tile : Tiles) tile->SetSelected(tile == &clicked);
  FSelected = {clicked.GetProduct(), clicked.GetArticle()};
  RefreshCrosssellingDetails();
}

void TfrmCrossselling::RefreshCrosssellingDetails() {
  const int offerPrice = FSelected.GetPrice();
  const bool isChosen = offerPrice > 0;
  lblCrosssellingTitle->setEnabled(isChosen);
  edtCrosssellingTitle->setEnabled(isChosen);
  if (!isChosen) return pnlDescription->hide();
  const int projectPrice = FProject->GetPrice();
  lblArticleDescription->setText(FProject->GetDescription());
  lblArticlePrice->setText(StarredPrice(projectPrice));
  lblCrosssellingDescription->setText(PortalTools::GetProductDescription("BOX"));
  lblCrosssellingPrice->setText(StarredPrice(offerPrice));
  lblTotalPrice->setText(StarredPrice(projectPrice + offerPrice));
  pnlDescription->show();
}

void TfrmCrossselling::SaveAndClose() {
  try {
    FProject->Save(FSelected, edtCrosssellingTitle->text());
  } catch (const EFileError& error) {
    LogExceptAction("TfrmCrossselling", "SaveAndClose", error, eaRemoved, {}, llError);
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Ihre Auswahl konnte nicht gespeichert werden.\rBitte prüfen Sie, ob im Projektverzeichnis noch "
          "Platz ist."));
    return;
  }
  CloseWith(mrOk);
}

void TfrmCrossselling::CloseWith(TModalResult result) {
  FParam->SetModalResult(result);
  SetModalResult(result);
}

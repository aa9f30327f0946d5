#include "editors/creative/questions/AdditivesChoice.h"

#include "operations/shapes/EditorHelpers.h"
#include "platform/files/Paths.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Variables.h"

namespace {
constexpr auto QuantityId = "QUANTITY", SurfaceId = "SURFACE";
/// A finish that follows the design, so it needs one.
constexpr auto DimSurface = "DIM";

TXmlNode OfferedAdditive(const QString& id) {
  return CreativeEditorTools::AdditiveOf(
      CatalogueDocuments::DefArticle(Variables::Select.Product, Variables::Select.Article), id);
}

std::vector<TAdditivesChoice::TOffer> OffersOf(const QString& additiveId) {
  using namespace CatalogueDocuments;
  const TXmlNode texts = CreativeEditorTools::AdditiveOf(SpecProduct(Variables::Select.Product), additiveId);
  std::vector<TAdditivesChoice::TOffer> offers;
  for (const TXmlNode item : OfferedAdditive(additiveId)) {
    const QString id = item.AttributeOr("id");
    const TXmlNode text = ById(texts, "item", id);
    QStringList lines;
    for (const TXmlNode line : ById(text.Child("descriptions"), "description", Settings().GetLanguageId()))
      lines.append(line.AttributeOr("value"));
    offers.push_back(
        {id, NameOf(text), PathInside(ResourcesFolder(), item.AttributeOr("image")), lines, bool(text)});
  }
  return offers;
}
}  // namespace

TAdditivesChoice::TAdditivesChoice(const TXmlDocument& project) {
  using namespace CatalogueDocuments;
  const TXmlNode quantity = CreativeEditorTools::AdditiveOf(project.Root(), QuantityId),
                 surface = CreativeEditorTools::AdditiveOf(project.Root(), SurfaceId);
  for (const TXmlNode additive : project.Root().Child("additives")) {
    if (additive == quantity || additive == surface) continue;
    FOtherNames << additive.AttributeOr("id");
    FOtherValues << additive.AttributeOr("value");
  }
  QuantityType = quantity.AttributeOr("value");
  if (QuantityType.isEmpty()) QuantityType = OfferedAdditive(QuantityId).AttributeOr("default");
  if (!surface) return;
  const TXmlNode front = CreativeEditorTools::SectionOf(project.Root(), ptCardFrontSheet);
  FShowsDimSurface = !front.AttributeOr("templatename").isEmpty();
  SurfaceType = surface.AttributeOr("value");
  const TXmlNode offered = OfferedAdditive(SurfaceId);
  if (offered && (!ById(offered, "item", SurfaceType) || (SurfaceType == DimSurface && !FShowsDimSurface)))
    SurfaceType = offered.AttributeOr("default");
}

std::vector<TAdditivesChoice::TOffer> TAdditivesChoice::Quantities() const { return OffersOf(QuantityId); }

std::vector<TAdditivesChoice::TOffer> TAdditivesChoice::Surfaces() const {
  auto offers = OffersOf(SurfaceId);
  if (!FShowsDimSurface) std::erase_if(offers, [](const TOffer& offer) { return offer.Id == DimSurface; });
  return offers;
}

int TAdditivesChoice::PriceWith(const QString& surface) const {
  QStringList names, values;
  if (!QuantityType.isEmpty()) names << "quantity", values << QuantityType;
  if (!surface.isEmpty()) names << "surface", values << surface;
  if (names.isEmpty()) return 0;
  return PortalTools::GetArticlePriceAdditive(Variables::Select.Product, Variables::Select.Article,
                                              (names + FOtherNames).join(';'),
                                              (values + FOtherValues).join(';'));
}

void TAdditivesChoice::SaveAdditives(TXmlDocument& project) const {
  if (!QuantityType.isEmpty())
    CreativeEditorTools::AdditiveOf(project.Root(), QuantityId).SetAttribute("value", QuantityType);
  if (!SurfaceType.isEmpty())
    CreativeEditorTools::AdditiveOf(project.Root(), SurfaceId).SetAttribute("value", SurfaceType);
}

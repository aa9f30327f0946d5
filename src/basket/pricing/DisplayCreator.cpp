#include "basket/pricing/DisplayCreator.h"

#include "basket/pricing/BasketContents.h"
#include "basket/pricing/BasketPricing.h"
#include "basket/pricing/PricingErrors.h"
#include "platform/files/Paths.h"
#include "products/lookups/PriceLists.h"
#include "projects/model/NonPrintProject.h"
#include "shell/state/Translation.h"

namespace {

constexpr const char* IdSuffixes[] = {"Item",     "Group",    "Hint",      "Crossselling", "Sum",
                                      "Delivery", "Handling", "BonusCard", "Voucher",      "OutOfReach"};

TShoppingBasketDisplayGroup OutOfReachGroup(const TBasket& basket, const QStringList& projectIds) {
  // No sub-order has an empty id.
  TShoppingBasketDisplayGroup group({});
  for (const QString& id : projectIds) {
    TShoppingBasketDisplayItem item;
    item.Id = id + '_' + IdSuffixes[bitOutOfReach];
    item.ItemType = bitOutOfReach;
    item.ProjectId = id;
    item.ItemId = basket.GetProjectReference(id).GetObstacleBox();
    item.Description = TShoppingBasketDisplayCreator::OutOfReachText(basket.GetProjectReference(id));
    item.ItemActions = {biaDelete};
    group.AddItem(item);
  }
  return group;
}

/// They lead to no more boxes than books, and out of that when the customer has typed a smaller number of
/// books.
TBasketEnabledButton ButtonsOf(const TBasketProjectReference& entry, const TBasketSplitItem& line) {
  qint64 extras = 0;
  for (const TCrossselling* crossselling : CrosssellingsOf(*entry.GetItem()))
    extras += crossselling->GetQuantity();
  const int quantity = line.GetQuantity();
  TBasketEnabledButton buttons;
  if (line.GetIsCrossselling()) {
    if (extras < entry.GetQuantity()) buttons.Add(bebQuantityPlus);
    if (quantity > 1) buttons.Add(bebQuantityMinus);
  } else {
    buttons.Add(bebQuantityPlus);
    if (extras < quantity) buttons.Add(bebCrossselling);
    if (extras < quantity && quantity > 1) buttons.Add(bebQuantityMinus);
  }
  return buttons;
}

}  // namespace

TShoppingBasketDisplayCreator::TShoppingBasketDisplayCreator(
    const TSettings& settings, std::shared_ptr<const TDefProductList> masterdata)
    : FSettings(settings), FMasterdata(std::move(masterdata)) {
  if (!FMasterdata) Raise(EParamNotAssignedException("Masterdata"));
}

QString TShoppingBasketDisplayCreator::OutOfReachText(const TBasketProjectReference& entry) {
  if (!entry.GetObstacle().isEmpty()) return entry.GetObstacle();
  return Format(_("Das Projekt \"%s\" ist zurzeit nicht erreichbar."), {entry.GetId()});
}

TShoppingBasketDisplayContent TShoppingBasketDisplayCreator::Get(const TBasket& basket,
                                                                 const TDispatchInfo& dispatchInfo) {
  TShoppingBasketDisplayContent content;
  try {
    for (int i = 0; i < basket.GetSplitGroupsCount(); ++i) content.AddGroup(GroupOf(basket, i, dispatchInfo));
    if (const QStringList ids = IdsOutOfReach(basket); !ids.isEmpty())
      content.AddGroup(OutOfReachGroup(basket, ids));
  } catch (const EProductMissing& error) {
    LogExceptAction("Get", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("Get", error, eaWrapped);
    Raise(DisplayContentError(error));
  }
  FPreviews.DropUnused();
  content.TotalCaption = _("Gesamtbetrag (inkl. MwSt.): ") + PriceText(BasketPricing::AmountToPay(basket));
  content.IsVoucherActive = basket.GetVoucher().Active && basket.GetVoucherValue().Value != 0;
  return content;
}

TShoppingBasketDisplayGroup TShoppingBasketDisplayCreator::GroupOf(const TBasket& basket, int index,
                                                                   const TDispatchInfo& dispatchInfo) {
  const TBasketSplitGroup& subOrder = basket.GetSplitGroup(index);
  const int count = basket.GetSplitGroupsCount();
  TGroup group(subOrder.GetGroupID());
  if (count > 1 && index == 0)
    AddSimpleLine(
        group, bitHint, 0,
        _("Lieber Kunde, \rdie von Ihnen gestalteten Produkte werden in {COUNT} Teilaufträgen bearbeitet und "
          "ausgeliefert.\rSie erhalten für jeden Teilauftrag eine separate Auftragsnummer und "
          "Auftragsbestätigung.")
            .replace("{COUNT}", QString::number(count)));
  if (count > 1) AddSimpleLine(group, bitGroup, 0, Format(_("%d. Auftrag"), {qint64{index + 1}}));

  QString lastProject;
  for (int i = 0; i < subOrder.GetItemsCount(); ++i) {
    const TBasketSplitItem& line = subOrder.GetItem(i);
    if (line.GetIsCrossselling() || line.GetFileID() != lastProject)
      group.AddItem(ResolveItem(basket, subOrder, line));
    lastProject = line.GetFileID();
  }
  AddBonusCard(group, basket);
  AddCharge(group, basket, subOrder, dispatchInfo);

  if (count > 1)
    AddSimpleLine(group, bitSum, 0, _("Summe (inkl. MwSt.): ") + PriceText(subOrder.GetTotalGross()));
  if (index == count - 1 && basket.GetVoucher().Active)
    AddSimpleLine(group, bitVoucher, basket.GetVoucherValue().Value, basket.GetVoucherValue().Hint);
  return group;
}

void TShoppingBasketDisplayCreator::AddSimpleLine(TGroup& group, TBasketItemTypes type, int amount,
                                                  const QString& text) const {
  TItem item;
  item.Id = group.GetGroupID() + '_' + IdSuffixes[type];
  item.ItemType = type;
  item.Description = text;
  item.QuantityCaption = "1";
  item.PriceCaption = item.TotalCaption = PriceText(amount);
  group.AddItem(item);
}

void TShoppingBasketDisplayCreator::AddBonusCard(TGroup& group, const TBasket& basket) const {
  const TBonusSystem& card = basket.GetBonusSystem();
  if (card.Id == bsiNone || card.Id == bsiTamborin || card.CardId.isEmpty() || !basket.GoesHome()) return;
  AddSimpleLine(group, bitBonus, 0,
                Format(_("%s Kartennummer %s"), {FSettings.GetBonusDescription(), card.CardId}));
}

/// The one that is in the total, whatever the portal's flags say.
void TShoppingBasketDisplayCreator::AddCharge(TGroup& group, const TBasket& basket,
                                              const TBasketSplitGroup& subOrder,
                                              const TDispatchInfo& dispatchInfo) const {
  const bool goesHome = basket.GoesHome();
  const int shipping = subOrder.GetDeliveryCost(), handling = subOrder.GetHandlingCost();
  if (goesHome && shipping > 0) AddSimpleLine(group, bitDelivery, shipping, _("Versandkosten"));
  if (!goesHome && handling > 0) AddSimpleLine(group, bitHandling, handling, _("Versandgebühr"));

  if ((shipping > 0 && dispatchInfo.HasDelivery != goesHome) ||
      (handling > 0 && dispatchInfo.HasHandling == goesHome))
    GetLogger()->Warn(QualifiedName("Get", this),
                      Format("The portal's flags for delivery \"%s\" name other charges than the total holds",
                             {TDeliveryOptionHelper::ToString(basket.GetDelivery())}));
}

TShoppingBasketDisplayItem TShoppingBasketDisplayCreator::ResolveItem(const TBasket& basket,
                                                                      const TBasketSplitGroup& subOrder,
                                                                      const TBasketSplitItem& line) {
  const TBasketProjectReference& entry = basket.GetProjectReference(line.GetFileID());
  const TBaseProject* project = entry.GetItem();
  if (!project)
    Raise(EInternalError(
        Format("Item of basket-project-reference with file-id \"%s\" is not assigned", {line.GetFileID()})));
  const auto* product = FMasterdata->Find(project->GetProduct());
  if (!product) {
    const QString code = TProductGroupHelper::ToString(project->GetProduct());
    Raise(EProductMissing(Format("No configuration for product %s", {code}), TSource(code)));
  }

  TItem item;
  item.Id = line.GetFileID() + '_' + line.GetID();
  item.ItemId = line.GetID();
  item.ProjectId = line.GetFileID();
  item.QuantityCaption = QString::number(line.GetQuantity());
  item.PriceCaption = PriceText(line.GetUnitGross());
  item.TotalCaption = PriceText(line.GetTotalGross());
  item.EnabledButtons = ButtonsOf(entry, line);
  item.ItemActions = {biaEdit, biaDelete};

  const QString& module = (*product)->GetModule();
  if (module == "PRINT" || module == "DECORPOSTER")
    DescribePrints(item, subOrder);
  else
    item.ItemActions.Add(biaPreview);
  if (module == "BOOK" || module == "PHOTOWALL" || module == "LASER") item.VisibleElements.Add(bveQuantity);

  if (line.GetIsCrossselling())
    DescribeCrossselling(item, *project);
  else
    DescribeProject(item, *project, **product);
  return item;
}

/// All sizes of a project stand in one line.
void TShoppingBasketDisplayCreator::DescribePrints(TItem& item, const TBasketSplitGroup& subOrder) const {
  int total = 0;
  for (int i = 0; i < subOrder.GetItemsCount(); ++i) {
    const TBasketSplitItem& size = subOrder.GetItem(i);
    if (size.GetFileID() != item.ProjectId) continue;
    item.Description += '\r' + Format(_("%dx | %s je %s"), {qint64{size.GetQuantity()}, size.GetDescription(),
                                                            PriceText(size.GetUnitGross())});
    total += size.GetTotalGross();
  }
  item.PriceCaption = item.TotalCaption = PriceText(total);
}

void TShoppingBasketDisplayCreator::DescribeProject(TItem& item, const TBaseProject& project,
                                                    const TDefProduct& product) {
  item.Description.prepend(project.GetDescription());
  if (const auto* designed = dynamic_cast<const TNonPrintProject*>(&project)) {
    item.ProjectTitle = Format(_("Projekt: \"%s\""), {designed->GetTitle()});
    item.Description += '\r' + item.ProjectTitle;
  }
  item.Preview = FPreviews.Get(WithTrailingSlash(FSettings.GetProjectsPath()) + item.ProjectId +
                               "/Previews/PREVIEW000.JPG");

  // The article that prints and walls were begun with need not be among those that they hold now.
  if (!product.GetArticleKeys().contains(project.GetArticleId())) return;
  const auto* article =
      dynamic_cast<const TDefDesignArticle*>(product.GetDefArticle(project.GetArticleId()).get());
  if (!article || !article->GetCrossselling() || article->GetCrossselling()->GetCrosssellingItemCount() == 0)
    return;
  item.VisibleElements.Add(bveCrossselling);
  item.CrosssellingCaption = Format(_("%s hinzufügen"), {article->GetCrossselling()->GetDescription()});
}

void TShoppingBasketDisplayCreator::DescribeCrossselling(TItem& item, const TBaseProject& project) {
  const TCrossselling& crossselling = CrosssellingOf(project, item.ItemId);
  const TArticle& article = crossselling.GetArticle();
  item.ItemType = bitCrossselling;
  item.Description = article.GetGroupDescription() + '\r' + article.GetDescription();
  item.ProjectTitle = Format(_("Titel: \"%s\""), {crossselling.GetTitle()});
  item.Preview = FPreviews.Get(ResourcesFolder() + "Articles/" + article.GetId() + ".PNG");
}

QString TShoppingBasketDisplayCreator::PriceText(int amount) const {
  return PriceLists::PriceText(amount, FSettings.GetCurrencySymbol());
}

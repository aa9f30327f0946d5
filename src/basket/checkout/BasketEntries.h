#pragma once

#include "basket/context/DisplayContent.h"
#include "basket/model/ProjectRemover.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/modules/ModelViewTypes.h"

/// Keeps the basket's entries in step with their files, and does what the customer asks for on their lines.
/// Every module that it opens may change the basket, so it knows entries by their id alone.
class TBasketEntries : public TLoggedObject {
  LOGGED_CLASS(TBasketEntries)

 public:
  /// Runs a change of the basket, and has the basket priced and shown anew afterwards.
  using TChangeBasket = std::function<void(const std::function<void()>& change)>;

  TBasketEntries(IApplicationServices& services, IPresenterNavigation& navigation,
                 TChangeBasket changeBasket);

  /// Whether something has been added that was not looked at yet.
  bool HasNewEntries() const;
  /// When the window opens or something was added: drops the entries that are gone or beyond repair, and
  /// mends stored quantities. Returns what the customer has to read of those that were only just added: else
  /// they would stand before an empty basket, and not know why.
  QStringList ValidateBasket();
  /// Reads the projects anew whose files have changed, and drops those that hold nothing any more.
  void ReloadProjectReferences();

  /// Tells of projects that came back from a backup: they may lack the customer's last changes. False when he
  /// was told only now.
  bool AreRepairsKnown();

  void ChangeQuantity(const TShoppingBasketDisplayItem& item, int newQuantity);
  /// Any but biaBonusRemove.
  void Execute(const TShoppingBasketDisplayItem& item, TBasketItemActions action);

 private:
  /// What the catalogue calls a project's product and article.
  struct TProduct {
    TProductGroup Group;
    QString Article;
  };

  void DropLostEntries();
  QString NotOrderableText(const QString& id);
  void Edit(const QString& id, const TProduct& product);
  void Preview(const QString& id);
  void Delete(const QString& id);
  void EditCrossselling(const QString& id, int crosssellingId);
  /// The file first: when that cannot be written, nothing has changed.
  void ChangeProjectFile(const QString& id, const std::function<void(const QString& file)>& change);

  /// False when the customer was told of a repair, and whatever was to follow it has happened.
  bool CanContinueAfterRepairProject(const QString& id);
  void OpenEditor(const QString& productId, const QString& file);
  void ReloadEntry(const QString& id);
  void RemoveEntry(const QString& id);

  /// Null when it has left the basket; its project also when that is out of reach.
  TBasketProjectReference* FindEntry(const QString& id) const;
  const TBaseProject* ProjectOf(const QString& id) const;
  QString FileOf(const QString& id) const { return TProjectFinder(FData->GetSettings()).FileOf(id); }

  const std::shared_ptr<IAppDataContainer> FData;
  IApplicationServices& FServices;
  IPresenterNavigation& FNavigation;
  const TChangeBasket FChangeBasket;
  TBasket& FBasket = FData->GetBasket();
  TProjectRemover FProjectRemover{FData->GetSettings()};
  TProjectXmlHelper FProjectXmlHelper;
};

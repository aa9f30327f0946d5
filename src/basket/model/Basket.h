#pragma once

#include "basket/model/BasketSplitGroup.h"
#include "basket/model/BasketTypes.h"
#include "basket/model/Customer.h"
#include "basket/model/OrderNotes.h"
#include "basket/model/VoucherTypes.h"
#include "projects/readers/ProjectReference.h"

/// A project in the basket. Its id is that of the project.
class TBasketProjectReference : public TProjectReference {
  LOGGED_CLASS(TBasketProjectReference)
  ENTITY_VALUE(int, Quantity)  ///< of copies

 public:
  using TProjectReference::TProjectReference;
  void Assign(const TEntity& source) override;

  /// Why a project that was read cannot be ordered, as the customer is told; empty when it can. Found
  /// whenever the basket is priced, and not stored.
  const QString& GetObstacle() const { return FObstacle; }
  /// The id of the cross-selling entry that is the obstacle; empty when the project itself is.
  const QString& GetObstacleBox() const { return FObstacleBox; }
  void SetObstacle(const QString& value, const QString& box = {}) {
    FObstacle = value;
    FObstacleBox = box;
  }
  /// Whether it is read and can be ordered.
  bool IsInReach() const { return GetItem() && FObstacle.isEmpty(); }

  /// The customer has put it in since the basket was last checked.
  bool IsNew = false;

 private:
  QString FObstacle, FObstacleBox;
};

/// The one basket of the program: what is ordered, by whom, and how it is delivered and paid. Any change
/// inside it raises its change event, upon which the data container saves it.
///
/// Sub-orders and totals are those of the last time that prices were computed. Money is in hundredths.
class TBasket : public TEntity {
  LOGGED_CLASS(TBasket)
  ENTITY_VALUE(TDeliveryOption, Delivery)
  ENTITY_VALUE(QString, TransferId)  ///< goes into the order in place of the transfer's code, unless empty
  ENTITY_VALUE(int, Pickpoint)       ///< 0 for none
  ENTITY_VALUE(TVoucherInfo, Voucher)
  ENTITY_VALUE(TBonusSystem, BonusSystem)
  ENTITY_VALUE(int, TotalGross)
  ENTITY_VALUE(int, TotalVat)
  ENTITY_VALUE(int, VatRate)
  ENTITY_VALUE(int, TotalNet)
  ENTITY_VALUE(TVoucherValue, VoucherValue)
  ENTITY_VALUE(TPaymentOption, Payment)
  ENTITY_VALUE(QString, PaymentId)       ///< of a payment that was made elsewhere, unless empty
  ENTITY_VALUE(TOrderNotes, OrderNotes)  ///< changed by OrderNotes::Change

 public:
  /// Listeners to its end still see its data; being torn down changes nothing any more.
  ~TBasket() override;
  void Assign(const TEntity& source) override;

  /// To the customer's address, or to a shop that hands it out; neither while no delivery is chosen.
  bool GoesHome() const { return FDelivery == doHome; }
  bool GoesToShop() const { return FDelivery == doShop; }
  TTransferOption GetTransfer() const { return FTransfer; }
  void SetTransfer(TTransferOption value);
  TCustomer& GetCustomer() { return FCustomer; }
  const TCustomer& GetCustomer() const { return FCustomer; }
  void SetCustomer(const TCustomer& value) { FCustomer.Assign(value); }

  /// Projects are known by the name of their file, without folder and extension.
  bool IsProjectAdded(const QString& fileName) const;
  int GetQuantityOf(const QString& fileName) const;  ///< 0 for one that is not added
  /// Sets the quantity of a project that is there already.
  void AddProjectFile(const QString& fileName, int quantity);
  /// Adds a copy. Raises EKeyDuplicatedException.
  void AddProjectReference(const TBasketProjectReference& reference);
  void DeleteProjectReference(const QString& id);  ///< raises EKeyNotFoundException
  void ClearProjectReferences();
  TBasketProjectReference& GetProjectReference(const QString& id) const;  ///< raises EKeyNotFoundException
  const QList<QString>& GetProjectReferenceKeys() const { return FProjectReferences.Keys(); }
  int GetProjectReferencesCount() const { return FProjectReferences.Count(); }
  /// Reads those that are not loaded yet. One that cannot be read now, because its folder is away or its file
  /// locked, stays without a project (GetItem gives null) until a later call: show it as out of reach, and do
  /// not order it. One that is there but damaged raises, after the others have been read.
  void LoadProjects(const TSettings& settings, const std::shared_ptr<const TDefProductList>& defProducts);
  /// Whether any article of the loaded projects needs a larger parcel.
  bool GetBulky() const;

  void AddSplitGroup(const TBasketSplitGroup& group);  ///< adds a copy
  void ClearSplitGroups();
  TBasketSplitGroup& GetSplitGroup(int index) const { return *FSplitGroups.at(index); }
  int GetSplitGroupsCount() const { return static_cast<int>(FSplitGroups.size()); }

  void RemoveBonusSystem();
  void ClearVoucher();

 private:
  TTransferOption FTransfer = toOnline;
  TCustomer FCustomer{this};
  TDictionary<QString, std::unique_ptr<TBasketProjectReference>> FProjectReferences;
  std::vector<std::unique_ptr<TBasketSplitGroup>> FSplitGroups;
};

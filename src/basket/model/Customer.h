#pragma once

#include "foundation/core/Entity.h"
#include "foundation/core/EntityValue.h"

class TAddress : public TChildEntity {
  LOGGED_CLASS(TAddress)
  ENTITY_VALUE(QString, Title)
  ENTITY_VALUE(QString, Company)
  ENTITY_VALUE(QString, Firstname)
  ENTITY_VALUE(QString, Lastname)
  ENTITY_VALUE(QString, Street)
  ENTITY_VALUE(QString, Streetnumber)
  ENTITY_VALUE(QString, Zip)
  ENTITY_VALUE(QString, City)
  ENTITY_VALUE(QString, CountryID)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;
};

class TCustomer : public TChildEntity {
  LOGGED_CLASS(TCustomer)
  ENTITY_VALUE(QString, Email)
  ENTITY_VALUE(QString, Phone)
  ENTITY_VALUE(QString, Fax)
  ENTITY_VALUE(QString, Mobile)
  ENTITY_VALUE(bool, DeliveryAddressActive)  ///< else the order goes to the billing address

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;

  TAddress& GetBillingAddress() { return FBillingAddress; }
  const TAddress& GetBillingAddress() const { return FBillingAddress; }
  void SetBillingAddress(const TAddress& value) { FBillingAddress.Assign(value); }
  TAddress& GetDeliveryAddress() { return FDeliveryAddress; }
  const TAddress& GetDeliveryAddress() const { return FDeliveryAddress; }
  void SetDeliveryAddress(const TAddress& value) { FDeliveryAddress.Assign(value); }

  /// The delivery address was chosen for what is in the basket now, and is not left from an earlier order.
  /// Not stored.
  bool HasChosenDeliveryAddress = false;

 private:
  TAddress FBillingAddress{this}, FDeliveryAddress{this};
};

#pragma once

#include "basket/context/CustomerFields.h"

#include <QWidget>

class TCountries;
class QGridLayout;
class QLineEdit;
class TAddress;
class TChoiceBox;
class TCustomer;
class TPhoneFields;
class TSettings;

/// The fields of an address with their labels, for every form that asks for one. It shows, reads and marks
/// them; which are invalid is the validator's business. Texts are read trimmed. Those that are set are cut
/// to what their fields take, but for telephone numbers.
class TAddressFields : public QWidget {
  Q_OBJECT
 public:
  enum TPurpose {
    Billing,       ///< all fields, in two columns of five low rows; the last row of the second is free
    Registration,  ///< all but the mobile number
    Delivery,      ///< the address alone, whose country is fixed
    Contact        ///< name and e-mail address
  };
  explicit TAddressFields(TPurpose purpose, QWidget* parent = nullptr);

  /// Before anything is set, except for Contact. The countries must outlive the fields. For Delivery it
  /// raises EKeyNotFoundException when they lack the country that is delivered to.
  void Initialize(const TCountries& countries, const TSettings& settings);

  /// Setting and getting an address or a customer touches only what the purpose shows.
  void SetAddress(const TAddress& address);
  void GetAddress(TAddress& target) const;
  void SetCustomer(const TCustomer& customer);  ///< its billing address
  void GetCustomer(TCustomer& target) const;

  /// Another text than the three salutations leaves the list without a choice.
  void SetTitle(const QString& title);
  /// Applies the country's rules to the postal code, so set that afterwards. An id that is not known is kept,
  /// has no rules, and leaves the list without a choice.
  void SetCountryId(const QString& id);
  const QString& GetCountryId() const { return FCountryId; }
  void SetPhone(const QString& phone);
  QString GetPhone() const;

  void MarkInvalidFields(const TBasketCustomerFields& invalid);
  /// Below the other rows, in the last column.
  void AddRow(QWidget* label, QWidget* field);
  void AddRow(QWidget* labelAndField);

  TChoiceBox *const cbbTitle, *const cbbCountry;
  QLineEdit *const edtCompany,
      *const edtFirstname, *const edtLastname,
                               *const edtStreet, *const edtStreetnumber,
                                                     *const edtZip, *const edtCity, *const edtCountry,
                                                                                        *const edtEmail,
                                                                                            *const edtMobile;
  TPhoneFields* const Phone;

 signals:
  /// By the user; the rules for the postal code are applied by then.
  void CountryChanged();
  /// The user has left a marked field or chosen from a marked list: time to check again.
  void MarkedFieldLeft();

 private:
  void LayOut();
  void AddFields(const QString& labelName, const QString& caption, const QList<QWidget*>& fields);
  void ConnectFields();
  std::vector<std::pair<TBasketCustomerField, QWidget*>> RequiredFields() const;
  void UpdateTitleFields();
  void ApplyCountry();

  const TPurpose FPurpose;
  QGridLayout* const FGrid;
  int FRow = 0, FColumn = 0;
  const TCountries* FCountries = nullptr;
  QString FCountryId;
};

#pragma once

#include <QWidget>

class QLineEdit;
class TChoiceBox;

/// A phone number in its parts: dialling code, area code where the portal wants one, and number. Without the
/// separator of the string tools, reading and setting raise user error 33.
class TPhoneFields : public QWidget {
  Q_OBJECT
 public:
  TPhoneFields();

  void Initialize(const QStringList& countryCodes, bool showAreaCodeField);
  /// Is chosen when the customer types a number without having chosen a code.
  void SetUsualCountryCode(const QString& code) { FUsualCountryCode = code; }
  void SetPhone(const QString& phone);
  /// Empty unless the parts make a number; where there is no area code, `takesAnyTwoParts` takes all but
  /// none.
  QString GetPhone(bool takesAnyTwoParts) const;

  TChoiceBox* const cbbPhoneCountryCode;
  QLineEdit *const edtPhoneAreaCode, *const edtPhoneExtension;

 private:
  /// A number that fits no fields stays until another one is typed, or it is deleted.
  void KeepUnsplit(const QString& phone);
  /// The fields are empty then, so they tell of no edit when the customer deletes what he sees there.
  bool eventFilter(QObject* watched, QEvent* event) override;

  QString FUsualCountryCode, FUnsplit;
};

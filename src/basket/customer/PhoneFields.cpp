#include "basket/customer/PhoneFields.h"

#include "basket/customer/FormControls.h"
#include "foundation/core/Context.h"
#include "foundation/tools/IStringTools.h"
#include "platform/controls/ChoiceBox.h"
#include "shell/state/ErrorHandler.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QRegularExpression>

namespace {

class TPhoneNumberSeparatorErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TPhoneNumberSeparatorErrorHandler)
 protected:
  int GetDefaultUserErrorCode() const override { return 33; }
};

std::shared_ptr<IPhoneNumberSeparator> PhoneNumberSeparator() {
  try {
    return TContext<IStringToolsFactory>::GetInstance()->CreatePhoneNumberSeparator();
  } catch (const std::exception& error) {
    THandler<TPhoneNumberSeparatorErrorHandler>::Process(error);
  }
}

/// Those zeros are dialled only within the country.
QString WithoutZerosBefore(const QString& number) {
  static const QRegularExpression zeros("^0+");
  return QString(number).remove(zeros);
}

}  // namespace

TPhoneFields::TPhoneFields()
    : cbbPhoneCountryCode(new TChoiceBox),
      edtPhoneAreaCode(FormControls::NewEdit("edtPhoneAreaCode", 6)),
      edtPhoneExtension(FormControls::NewEdit("edtPhoneExtension", 10)) {
  cbbPhoneCountryCode->setObjectName("cbbPhoneCountryCode");
  cbbPhoneCountryCode->SetPrompt("+");
  cbbPhoneCountryCode->setFixedWidth(76);
  edtPhoneAreaCode->setFixedWidth(76);
  edtPhoneAreaCode->setPlaceholderText(_("Vorwahl"));
  edtPhoneAreaCode->setToolTip(_("Vorwahl ohne die 0 am Anfang"));
  KeepUnsplit({});
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins({});
  row->setSpacing(4);
  row->addWidget(cbbPhoneCountryCode);
  for (QLineEdit* edit : {edtPhoneAreaCode, edtPhoneExtension}) {
    FormControls::SetDigitsOnly(*edit);
    row->addWidget(edit);
    edit->installEventFilter(this);
    connect(edit, &QLineEdit::textEdited, this, [this] {
      KeepUnsplit({});
      if (!cbbPhoneCountryCode->HasChoice()) cbbPhoneCountryCode->Choose(FUsualCountryCode);
    });
  }
}

void TPhoneFields::Initialize(const QStringList& countryCodes, bool showAreaCodeField) {
  cbbPhoneCountryCode->clear();
  for (const QString& code : countryCodes) cbbPhoneCountryCode->AddLine(code, code);
  edtPhoneAreaCode->setHidden(!showAreaCodeField);
  // Alone, the field holds the area code as well.
  edtPhoneExtension->setMaxLength(showAreaCodeField ? 10 : 16);
}

void TPhoneFields::SetPhone(const QString& phone) {
  QString countryCode, areaCode, extension;
  if (edtPhoneAreaCode->isHidden())
    PhoneNumberSeparator()->SplitParts(phone, countryCode, extension);
  else
    PhoneNumberSeparator()->SplitParts(phone, countryCode, areaCode, extension);
  // "0911/123456" begins with no country's code.
  if (!countryCode.isEmpty() && cbbPhoneCountryCode->findData(countryCode) < 0)
    countryCode = areaCode = extension = QString();
  cbbPhoneCountryCode->setCurrentIndex(cbbPhoneCountryCode->findData(countryCode));
  FormControls::ShowWhole(*edtPhoneAreaCode, areaCode);
  FormControls::ShowWhole(*edtPhoneExtension, extension);
  KeepUnsplit(countryCode.isEmpty() && extension.isEmpty() ? phone : QString());
}

bool TPhoneFields::eventFilter(QObject*, QEvent* event) {
  if (event->type() != QEvent::KeyPress) return false;
  const int key = static_cast<const QKeyEvent*>(event)->key();
  if (key == Qt::Key_Backspace || key == Qt::Key_Delete) KeepUnsplit({});
  return false;
}

void TPhoneFields::KeepUnsplit(const QString& phone) {
  FUnsplit = phone;
  edtPhoneExtension->setPlaceholderText(phone.isEmpty() ? _("Nummer") : phone);
}

QString TPhoneFields::GetPhone(bool takesAnyTwoParts) const {
  if (!FUnsplit.isEmpty()) return FUnsplit;
  const auto separator = PhoneNumberSeparator();
  const QString code = cbbPhoneCountryCode->ChosenId(),
                areaCode = WithoutZerosBefore(edtPhoneAreaCode->text().trimmed());
  QString extension = edtPhoneExtension->text().trimmed();
  if (!edtPhoneAreaCode->isHidden())
    return separator->ValidateParts(code, areaCode, extension)
               ? separator->CombineParts(code, areaCode, extension)
               : QString();
  extension = WithoutZerosBefore(extension);
  const bool isNumber =
      takesAnyTwoParts ? !code.isEmpty() || !extension.isEmpty() : separator->ValidateParts(code, extension);
  return isNumber ? separator->CombineParts(code, extension) : QString();
}

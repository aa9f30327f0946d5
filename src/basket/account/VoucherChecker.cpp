#include "basket/account/VoucherChecker.h"

#include "foundation/core/Exceptions.h"
#include "foundation/tools/StringTools.h"
#include "platform/net/Address.h"
#include "platform/text/Format.h"

TVoucherChecker::TVoucherChecker(std::shared_ptr<INetTransfer> netTransfer)
    : FNetTransfer(std::move(netTransfer)) {
  if (!FNetTransfer) Raise(EInvalidParamException("Param not assigned", TParamName("netTransfer")));
}

QString TVoucherChecker::GetVoucher(const TVoucherInput& inputRec) {
  const auto part = [](const QString& text, int length) {
    return StringTools::SetStrLength(text, length, '0');
  };
  const QString stamp = part(inputRec.customerZip, 5) + part(inputRec.customerLastname, 4) +
                        part(inputRec.customerFirstname, 4) + part(inputRec.customerStreet, 3);
  return FNetTransfer->Get(Format(
      "%s/velmoravoucher.php?command=VOUCHER&portal=%s&code=%s&stamp=%s&email=%s&language=%s",
      {inputRec.portalDb, EncodeForAddress(inputRec.portalId), EncodeForAddress(inputRec.code.trimmed()),
       stamp, EncodeForAddress(inputRec.customerEmail), EncodeForAddress(inputRec.language.toUpper())}));
}

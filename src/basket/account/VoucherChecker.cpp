#include "basket/account/VoucherChecker.h"

#include "basket/model/CustomerStamp.h"
#include "foundation/core/Exceptions.h"
#include "platform/net/Address.h"
#include "platform/text/Format.h"

TVoucherChecker::TVoucherChecker(std::shared_ptr<INetTransfer> netTransfer)
    : FNetTransfer(std::move(netTransfer)) {
  if (!FNetTransfer) Raise(EInvalidParamException("Param not assigned", TParamName("netTransfer")));
}

QString TVoucherChecker::GetVoucher(const TVoucherInput& inputRec) {
  const QString stamp = CustomerStamp(inputRec.customerZip, inputRec.customerLastname,
                                      inputRec.customerFirstname, inputRec.customerStreet);
  return FNetTransfer->Get(Format(
      "%s/velmoravoucher.php?command=VOUCHER&portal=%s&code=%s&stamp=%s&email=%s&language=%s",
      {inputRec.portalDb, EncodeForAddress(inputRec.portalId), EncodeForAddress(inputRec.code.trimmed()),
       stamp, EncodeForAddress(inputRec.customerEmail), EncodeForAddress(inputRec.language.toUpper())}));
}

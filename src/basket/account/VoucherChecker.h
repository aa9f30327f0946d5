#pragma once

#include "basket/model/VoucherTypes.h"
#include "foundation/net/NetTransfer.h"

/// Asks the shop what a voucher code is worth; IVoucherParser understands the answer.
class IVoucherChecker : public IBaseInterface {
 public:
  /// The answer as it came, scrambled. Raises what the transfer raises.
  virtual QString GetVoucher(const TVoucherInput& inputRec) = 0;
};

class TVoucherChecker : public TLoggedInterfacedObject, public IVoucherChecker {
  LOGGED_CLASS(TVoucherChecker)
 public:
  explicit TVoucherChecker(std::shared_ptr<INetTransfer> netTransfer);
  QString GetVoucher(const TVoucherInput& inputRec) override;

 private:
  std::shared_ptr<INetTransfer> FNetTransfer;
};

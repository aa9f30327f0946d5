#pragma once

#include "basket/model/VoucherTypes.h"
#include "foundation/core/LoggedObject.h"
#include "foundation/core/Types.h"

/// Understands the answers of the voucher service.
class IVoucherParser : public IBaseInterface {
 public:
  /// An empty text gives a voucher with the reply "INVALID". Raises EReadException for what it does not
  /// understand.
  virtual TVoucherInfo GetInfo(const QString& voucherText) = 0;
  /// For the customer; lines end with CR.
  virtual QString GetMessage(const TVoucherInfo& info) = 0;
};

class TVoucherParser : public TLoggedInterfacedObject, public IVoucherParser {
  LOGGED_CLASS(TVoucherParser)
 public:
  TVoucherInfo GetInfo(const QString& voucherText) override;
  QString GetMessage(const TVoucherInfo& info) override;
};

class IVoucherParserFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IVoucherParser> CreateParser() = 0;
};

class TVoucherParserFactory : public TLoggedInterfacedObject, public IVoucherParserFactory {
  LOGGED_CLASS(TVoucherParserFactory)
 public:
  std::shared_ptr<IVoucherParser> CreateParser() override { return std::make_shared<TVoucherParser>(); }
};

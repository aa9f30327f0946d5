#pragma once

#include "foundation/net/NetTransfer.h"

class INewsletter : public IBaseInterface {
 public:
  /// False without an address, when the portal names no service, or when that cannot be reached. A portal
  /// without the entry raises.
  virtual bool Subscribe(const QString& email) = 0;
};

class TNewsletter : public TLoggedInterfacedObject, public INewsletter {
  LOGGED_CLASS(TNewsletter)
 public:
  explicit TNewsletter(std::shared_ptr<INetTransfer> netTransfer) : FNetTransfer(std::move(netTransfer)) {}
  bool Subscribe(const QString& email) override;

 private:
  std::shared_ptr<INetTransfer> FNetTransfer;
};

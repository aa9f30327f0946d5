#pragma once

#include "foundation/net/NetTransfer.h"

/// Answers the question whether the program is online. Store it as the INetTransferFactory.
struct TTestNetwork : INetTransferFactory, IOnlineChecker, std::enable_shared_from_this<TTestNetwork> {
  std::shared_ptr<INetTransfer> CreateHttpTransfer() override { return nullptr; }
  std::shared_ptr<IOnlineChecker> CreateOnlineChecker() override { return shared_from_this(); }
  bool CanConnect() override { return ++Questions, IsOnline; }
  bool IsOnline = true;
  int Questions = 0;
};

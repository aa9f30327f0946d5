#pragma once

#include "sampleshop/Purchases.h"
#include "sampleshop/Service.h"

#include <memory>
#include <thread>
#include <vector>

/// The stand-in for all services of the sample portal's shop: an HTTP server on 127.0.0.1, in threads of its
/// own, from its creation to its end. It prints nothing and charges nothing.
///
/// It shares the platform and the scrambler with the program, but no request, reader or price rule: it would
/// agree with their mistakes.
class TSampleShop {
 public:
  static constexpr int AnyPort = 0;

  /// Learns its portal from the folder "Resources" and keeps what it receives in the other one. When the port
  /// is taken it takes a free one; the portal is then to be pointed at it. Raises when it cannot start.
  TSampleShop(const QString& resources, const QString& folder, int port = AnyPort);
  ~TSampleShop();

  int Port() const { return FPort; }
  QString Address(const QString& path = {}) const { return FShop.Address + path; }
  const QString& Folder() const { return FShop.Folder; }

  TPurchases& Purchases() { return FPurchases; }

  /// For tests that want to know what a service has received.
  template <class T>
  T& Service() const {
    for (const auto& service : FServices)
      if (auto* found = dynamic_cast<T*>(service.get())) return *found;
    throw std::logic_error("The shop has no such service");
  }

 private:
  void Bind(int port);
  void AddServices();
  void Listen();

  const std::unique_ptr<httplib::Server> FServer;
  TShop FShop;
  TRoutes FRoutes;
  TPurchases FPurchases{FShop.Folder};
  std::vector<std::unique_ptr<TShopService>> FServices;
  int FPort = 0;
  std::thread FListener;
};

#include "sampleshop/SampleShop.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "sampleshop/AccountService.h"
#include "sampleshop/CalendarDesignService.h"
#include "sampleshop/DesignSelectionService.h"
#include "sampleshop/FeedbackService.h"
#include "sampleshop/KlarnaService.h"
#include "sampleshop/NewsletterService.h"
#include "sampleshop/OrderService.h"
#include "sampleshop/PageService.h"
#include "sampleshop/PayPalService.h"
#include "sampleshop/UsageService.h"
#include "sampleshop/VoucherService.h"

#include <httplib.h>

#include <atomic>

TSampleShop::TSampleShop(const QString& resources, const QString& folder, int port)
    : FServer(std::make_unique<httplib::Server>()),
      FShop{TShopPortal(resources), WithTrailingSlash(folder), {}},
      FRoutes(*FServer, FShop.Folder) {
  if (!CreateFolder(FShop.Folder))
    throw std::runtime_error("The folder " + folder.toStdString() + " cannot be created");
  Bind(port);
  AddServices();
  Listen();
}

TSampleShop::~TSampleShop() {
  FServer->stop();
  FListener.join();
}

void TSampleShop::AddServices() {
  FServices.push_back(std::make_unique<TAccountService>(FShop, FRoutes));
  FServices.push_back(std::make_unique<TVoucherService>(FShop, FRoutes));
  FServices.push_back(std::make_unique<TOrderService>(FShop, FRoutes, FPurchases));
  FServices.push_back(std::make_unique<TKlarnaService>(FShop, FRoutes, FPurchases));
  FServices.push_back(std::make_unique<TPayPalService>(FShop, FRoutes, FPurchases));
  FServices.push_back(std::make_unique<TCalendarDesignService>(FShop, FRoutes));
  FServices.push_back(std::make_unique<TDesignSelectionService>(FShop, FRoutes));
  FServices.push_back(std::make_unique<TNewsletterService>(FShop, FRoutes));
  FServices.push_back(std::make_unique<TFeedbackService>(FShop, FRoutes));
  FServices.push_back(std::make_unique<TUsageService>(FShop, FRoutes));
  FServices.push_back(std::make_unique<TPageService>(FShop, FRoutes));
}

void TSampleShop::Bind(int port) {
  constexpr auto Host = "127.0.0.1";
  const auto listening = std::make_shared<int>(-1);
  // The library's own options would let two shops share a port without a word.
  FServer->set_socket_options([listening](int socket) {
    const int on = 1;
    setsockopt(*listening = socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  });
  FServer->set_tcp_nodelay(true);
  // A connection that is kept would hold a thread, and the end of the shop with it.
  FServer->set_keep_alive_max_count(1);
  FPort = port;
  if (port == AnyPort || !FServer->bind_to_port(Host, port)) {
    FServer->stop();  // or one that could not have its port would take no other
    FPort = FServer->bind_to_any_port(Host);
  }
  if (FPort <= 0) throw std::runtime_error("No port is free on 127.0.0.1");
  // The library lets five callers wait, fewer than a browser sends for the pictures of a page.
  listen(*listening, SOMAXCONN);
  FShop.Address = ShopAddress(FPort);
}

void TSampleShop::Listen() {
  const auto hasEnded = std::make_shared<std::atomic<bool>>(false);
  FListener = std::thread([this, hasEnded] {
    FServer->listen_after_bind();
    *hasEnded = true;
  });
  // A stop that comes before the server runs would be lost.
  while (!FServer->is_running() && !*hasEnded) std::this_thread::sleep_for(std::chrono::microseconds(200));
}

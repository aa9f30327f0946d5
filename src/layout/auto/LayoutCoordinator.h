#pragma once

#include "catalogue/types/ImageFilenameResolver.h"
#include "catalogue/types/VeririZadudeConfig.h"

#include <stop_token>

/// One job of the editor: the page for each layout type, on other threads. They post what they find and never
/// wait for the user-interface thread. When the coordinator goes, nothing more arrives, and its tasks stop at
/// their next attempt; nobody waits for them.
class TLayoutCoordinator {
 public:
  /// Called in the user-interface thread; what they raise is logged.
  struct TReceiver {
    /// In the order of the types, so the first is the one that the shop prefers; never empty. Where no type
    /// finds a good layout, one comes that need not suit the photos.
    std::function<void(const QList<TLayoutBoxInfo>&)> LayoutBoxFinished;
    std::function<void()> LayoutCreationFinished;  ///< once, after all results
  };

  explicit TLayoutCoordinator(TReceiver receiver) : FReceiver(std::move(receiver)) {}
  ~TLayoutCoordinator() { FStop.request_stop(); }
  TLayoutCoordinator(const TLayoutCoordinator&) = delete;
  TLayoutCoordinator& operator=(const TLayoutCoordinator&) = delete;

  /// Returns at once. Of a page that can be laid out in several ways, those for the first of them come first.
  /// When a result arrives, the small pictures of the resolver's photos are ready.
  void GenerateLayout(const TDefVeririZadudeConfig& config, const QList<TPageInfo>& pages,
                      const TImageFilenameResolver& photos, const TOptions& options);

 private:
  TReceiver FReceiver;
  std::stop_source FStop;
};

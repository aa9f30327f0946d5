#pragma once

#include "basket/account/KavResponseReader.h"
#include "basket/model/BasketTypes.h"
#include "foundation/core/Types.h"
#include "foundation/net/RestConnection.h"
#include "foundation/tools/WaitingTools.h"
#include "ordering/upload/KavOrderTypes.h"

class TBasket;
class TSettings;

/// The order service's calls for orders. They block, and let the windows breathe meanwhile.
///
/// The four that make an order are tried five times, five seconds apart; once the customer has asked to stop,
/// a failed one ends with EAbort instead. The two cancellations are tried once and never raise.
class TKavOrder : public TLoggedInterfacedObject {
  LOGGED_CLASS(TKavOrder)
 public:
  /// The first three must outlive it.
  TKavOrder(const TBasket& basket, const TSettings& settings, const IAbortable& abortRequest,
            std::shared_ptr<IWaitingTools> waitingTools = std::make_shared<TWaitingTools>());

  /// A try has failed, and the pause before the next one begins.
  std::function<void(int nextTry, int mostTries)> OnRetry;

  TKavOrderInfo NewOrder(int splitGroupIndex, bool isSplitOrder,
                         const OnlineTransfer::TOrderFiles& orderFiles, const QString& paymentId);
  void SendFile(const TUploadFileInfo& file, const TKavOrderInfo& order);
  TKavOrderStatus GetOrderStatus(const TKavOrderInfo& order);
  /// The parts of a split order are printed only after this.
  void ReleaseOrders(const std::vector<TKavOrderInfo>& orders);

  void Cancel(const TKavOrderInfo& order);
  /// Does nothing unless it was made online.
  void CancelPayment(TPaymentOption paymentOption, const QString& purchaseId);

 private:
  /// What the log and the caller hear when a try has failed.
  struct TCallTexts {
    QString Method, Failure, Unexpected;
  };

  TRestConnection& Connection();
  TRestCallResponse Execute(const TRestCallParams& params);
  TKavResponse Ask(const QString& call, const TRestCallParams& params);
  void WithRetries(const TCallTexts& texts, const std::function<void()>& call);
  void TryOnce(const TCallTexts& texts, const std::function<void()>& call);
  void WaitForNextTry();
  void LogResponse(const QString& method) const;

  const TBasket& FBasket;
  const TSettings& FSettings;
  const IAbortable& FAbortRequest;
  const std::shared_ptr<IWaitingTools> FWaitingTools;
  const TKavResponseReader FKavResponseReader;
  std::shared_ptr<TRestConnection> FConnection;
  std::optional<TRestCallResponse> FResponse;  ///< of the try under way
};

#pragma once

#include "basket/account/KavResponseReader.h"
#include "basket/model/BasketTypes.h"
#include "foundation/core/Types.h"
#include "foundation/net/RestConnection.h"
#include "foundation/tools/WaitingTools.h"
#include "ordering/upload/KavOrderTypes.h"

class TBasket;
class TSettings;

/// How the order calls let time pass; a test is in a hurry.
struct TOrderPace {
  std::shared_ptr<IWaitingTools> WaitingTools = std::make_shared<TWaitingTools>();
  double Factor = 1;  ///< for every span that a call or a pause may take
};

/// What the shop has said to a request that may come too late for it.
enum TShopAnswer {
  saNone,  ///< it was not reached, or somebody else has answered: ask again later
  saDone,
  saRefused
};

/// The order service's calls for orders. They block, and let the windows breathe meanwhile.
///
/// The four that make an order are tried five times, five seconds apart. Once the customer has asked to stop,
/// a file under way is broken off, and whichever call fails ends with EAbort. The others wait ten seconds
/// at most for an answer, and never raise.
class TKavOrder : public TLoggedInterfacedObject {
  LOGGED_CLASS(TKavOrder)
 public:
  /// The first three must outlive it.
  TKavOrder(const TBasket& basket, const TSettings& settings, const IAbortable& abortRequest,
            TOrderPace pace = {});

  /// A try has failed, and the pause before the next one begins.
  std::function<void(int nextTry, int mostTries)> OnRetry;

  TKavOrderInfo NewOrder(int splitGroupIndex, bool isSplitOrder,
                         const OnlineTransfer::TOrderFiles& orderFiles, const QString& paymentId);
  void SendFile(const TUploadFileInfo& file, const TKavOrderInfo& order);
  /// Raises EGetOrderStatusFailed when the shop has refused to say, and else what WithRetries does.
  TKavOrderStatus GetOrderStatus(const TKavOrderInfo& order);
  /// The parts of a split order are printed only after this.
  void ReleaseOrders(const std::vector<TKavOrderInfo>& orders);

  /// Whether the shop has all their files: refused when it lacks one.
  TShopAnswer AreWhole(const std::vector<TKavOrderInfo>& orders);
  /// For orders that were whole when the program ended.
  TShopAnswer ReleaseAgain(const std::vector<TKavOrderInfo>& orders);
  /// An order that the shop does not know any more is as good as cancelled.
  TShopAnswer Cancel(const TKavOrderInfo& order);
  /// Does nothing unless it was made online.
  TShopAnswer CancelPayment(TPaymentOption paymentOption, const QString& purchaseId);

 private:
  /// What the log and the caller hear when a try has failed.
  struct TCallTexts {
    QString Method, Failure, Unexpected;
  };

  TRestConnection& Connection();
  void BreatheDuringCalls();
  /// For calls that may be made again. Only the service's own XML is the shop's word, for anybody may answer
  /// in its place: a proxy, its notice of maintenance, a hotel's log-in page. After any other answer it is
  /// asked for an order that it cannot know. When it says so, the call is made once more, and the status of
  /// an answer without XML counts, too; then the result has no code. This second answer never takes back a
  /// yes to a cancellation. Raises when only others answer.
  TKavResponse AskTheShop(const QString& call, const TRestCallParams& params);
  /// Nothing if it is not the service's XML. What cannot be read in that names no status, which is a refusal.
  std::optional<TKavResponse> OwnWord(const QString& call, const QString& content) const;
  /// Gives up after ten seconds, and takes no click.
  TRestCallResponse ExecuteInBrief(const TRestCallParams& params);
  int Paced(double milliseconds) const;
  TRestCallResponse Execute(const TRestCallParams& params);
  TKavResponse Ask(const QString& call, const TRestCallParams& params);
  void WithRetries(const TCallTexts& texts, const std::function<void()>& call);
  void TryOnce(const TCallTexts& texts, const std::function<void()>& call);
  void WaitForNextTry();
  void LogResponse(const QString& method) const;

  const TBasket& FBasket;
  const TSettings& FSettings;
  const IAbortable& FAbortRequest;
  const TOrderPace FPace;
  const TKavResponseReader FKavResponseReader;
  std::shared_ptr<TRestConnection> FConnection;
  std::optional<TRestCallResponse> FResponse;  ///< of the try under way
  bool FIsSendingFile = false;
};

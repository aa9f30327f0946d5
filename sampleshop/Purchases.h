#pragma once

#include "sampleshop/Journal.h"

/// The money that customers have had the payment providers reserve. The providers enter it, and the order
/// service draws on it. A purchase is known by its provider's code, "KL" or "PP", and its id. Any thread may
/// use it.
class TPurchases {
 public:
  explicit TPurchases(const QString& folder)
      : FConfirmed(folder + "Purchases.txt"), FCancelled(folder + "CancelledPayments.txt") {}

  void Confirm(const QString& code, const QString& id, qint64 amount);
  /// Is noted also for one that nobody has confirmed.
  void Cancel(const QString& code, const QString& id);
  /// In hundredths; below 0 when it is unknown or cancelled.
  qint64 ReservedAmount(const QString& code, const QString& id) const;

  QByteArrayList Confirmed() const { return FConfirmed.Lines(); }  ///< "PP 4711 3990"
  QByteArrayList Cancelled() const { return FCancelled.Lines(); }  ///< "PP 4711"

 private:
  TJournal FConfirmed, FCancelled;
};

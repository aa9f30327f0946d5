#pragma once

#include "ordering/generation/OrderFolders.h"
#include "support/BasketProgram.h"

struct TTestAbortRequest : IAbortable {
  bool GetAborted() const override { return Aborted; }
  void SetAborted(bool value) override { Aborted = value; }
  bool Aborted = false;
};

/// Puts a file where the order generation would.
inline void PutIntoSubOrder(const QString& subOrder, const QString& name, const QByteArray& content) {
  const QString file = SubOrderFolder(TBasketProgram::Settings(), subOrder) + name;
  CreateFolder(FolderOf(file));
  WriteFileSafely(file, content);
}

/// A priced basket with a book, and with a canvas that another plant makes; each sub-order has its order
/// file.
inline std::vector<TOrderSplitGroupInfo> PrepareOrder(bool withCanvas = false) {
  TBasketProgram::SetCustomer();
  TBasketProgram::Basket().SetDelivery(doHome);
  TBasketProgram::Basket().SetPayment(poInvoice);
  TBasketProgram::AddDesigned("a", "ALB000020");
  if (withCanvas) TBasketProgram::AddDesigned("c", "LIN000001");
  TBasketProgram::Price();
  std::vector<TOrderSplitGroupInfo> subOrders;
  for (int i = 0; i < TBasketProgram::Basket().GetSplitGroupsCount(); ++i) {
    subOrders.push_back({SubOrderId("ORDER", i), i});
    PutIntoSubOrder(subOrders.back().Identifier, "ORDER.INF", "<order/>");
  }
  return subOrders;
}

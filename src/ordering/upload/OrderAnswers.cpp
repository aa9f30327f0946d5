/*
 * Turns the data of the order service's answers into typed values. CreateOrderResponseReader ties
 * a node reader to the path of each call in OrderCalls, so the path decides which reader gets an
 * answer's data node. The status call yields a TKavOrderStatus, the others a TKavOrderInfo, and
 * whoever takes the value out has to expect that type.
 */
#include "ordering/upload/OrderAnswers.h"

#include "ordering/upload/KavOrderTypes.h"

namespace {
class TKavOrderInfoReader : public TKavBaseResponseNodeReader {
  LOGGED_CLASS(TKavOrderInfoReader)
 protected:
  std::shared_ptr<IValue> ReadData(TXmlNode data) override {
    const TXmlNode order = RequiredChild(data, "order");
    return std::make_shared<TKavValue<TKavOrderInfo>>(TKavOrderInfo{
        FXmlWrapper.ReadChildString(order, "id"), FXmlWrapper.ReadChildString(order, "transmitted")});
  }
};

// Ignores its node and yields an empty order info, so a release or a cancellation tells nothing
// through its data.
class TKavReleaseOrdersReader : public TKavBaseResponseNodeReader {
  LOGGED_CLASS(TKavReleaseOrdersReader)
 protected:
  std::shared_ptr<IValue> ReadData(TXmlNode) override {
    return std::make_shared<TKavValue<TKavOrderInfo>>(TKavOrderInfo());
  }
};

class TKavOrderStatusReader : public TKavBaseResponseNodeReader {
  LOGGED_CLASS(TKavOrderStatusReader)
 protected:
  // The flag is an attribute of orders/order/images, whereas an order info is read from child
  // elements.
  std::shared_ptr<IValue> ReadData(TXmlNode data) override {
    const TXmlNode images = RequiredChild(RequiredChild(RequiredChild(data, "orders"), "order"), "images");
    return std::make_shared<TKavValue<TKavOrderStatus>>(
        TKavOrderStatus{FXmlWrapper.ReadAttributeBool(images, "satisfied")});
  }
};
}  // namespace

TKavResponseReader CreateOrderResponseReader() {
  const auto readers = std::make_shared<TResponseNodeReaderFactory>();
  readers->RegisterReader<TKavOrderInfoReader>(TPathBuilder::BuildPath(OrderCalls::NewOrder));
  readers->RegisterReader<TKavOrderInfoReader>(TPathBuilder::BuildPath(OrderCalls::SendFile));
  for (const char* call : {OrderCalls::Release, OrderCalls::Cancel, OrderCalls::CancelPayment})
    readers->RegisterReader<TKavReleaseOrdersReader>(TPathBuilder::BuildPath(call));
  readers->RegisterReader<TKavOrderStatusReader>(TPathBuilder::BuildPath(OrderCalls::Status));
  return TKavResponseReader(readers);
}

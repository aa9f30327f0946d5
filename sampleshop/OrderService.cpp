#include "sampleshop/OrderService.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/xml/Xml.h"
#include "sampleshop/Envelope.h"
#include "sampleshop/OrderDocument.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QFile>

#include <algorithm>

namespace {
constexpr char OrderLetters[] = "VELM";
constexpr int FirstOrderNumber = 100001;
constexpr char Incomplete[] = "incomplete", Waiting[] = "waiting for release", Accepted[] = "accepted",
               Cancelled[] = "cancelled";

void StoreState(TOrderService::TOrder order, const QString& state) {
  const auto document = TXmlDocument::Create("order");
  document->Root().SetAttribute("transmitted", order.Transmitted);
  document->Root().SetAttribute("split", order.IsSplit ? "1" : "0");
  document->Root().SetAttribute("state", state);
  document->SaveToFile(order.Folder + "State.xml");
}

bool HasAllFiles(const TOrderService::TOrder& order) {
  const auto document = order.Document();
  for (const TXmlNode file : document->Root().Child("files"))
    if (!QFile::exists(order.File(file.AttributeOr("name")))) return false;
  return true;
}

void AnswerWithOrder(TCall& call, const QString& code, const TOrderService::TOrder& order) {
  const auto data = TXmlDocument::Create("order");
  data->Root().Append("id").SetText(order.Id);
  data->Root().Append("transmitted").SetText(order.Transmitted);
  Envelope::Succeed(call, code, data->Root());
}

QByteArray Md5OfFile(const QString& name) {
  QFile file(name);
  QCryptographicHash hash(QCryptographicHash::Md5);
  if (!file.open(QIODevice::ReadOnly) || !hash.addData(&file)) throw TRefusal{500, "The file cannot be read"};
  return hash.result().toHex();
}
}  // namespace

std::shared_ptr<TXmlDocument> TOrderService::TOrder::Document() const {
  return TXmlDocument::FromFile(Folder + "Order.xml");
}

TOrderService::TOrderService(const TShop& shop, TRoutes& routes, TPurchases& purchases)
    : TShopService(shop), FFolder(shop.Folder + "Orders/"), FPurchases(purchases) {
  const auto add = [&](TRoutes::TMethod method, const char* pattern, auto handler) {
    const auto checked = [this, handler](TCall& call) {
      Envelope::CheckAccess(call, FShop.Portal, "KAVORDER");
      const std::lock_guard lock(FLock);
      (this->*handler)(call);
    };
    routes.Add(method, pattern, checked, Envelope::Refuse);
  };
  add(TRoutes::Post, "/api/order", &TOrderService::Create);
  add(TRoutes::Get, "/api/order/status", &TOrderService::TellStatus);
  add(TRoutes::Put, "/api/order/release", &TOrderService::Release);
  add(TRoutes::Put, "/api/order/([^/]+)/([^/]+)/cancel", &TOrderService::Cancel);
  add(TRoutes::Put, "/api/order/([^/]+)/cancelPayment", &TOrderService::CancelPayment);
  routes.AddUpload(
      "/api/order/([^/]+)/([^/]+)/file",
      [this](TCall& call, const TUpload& upload) { Receive(call, upload); }, Envelope::Refuse);
}

std::vector<TOrderService::TOrder> TOrderService::Orders() const {
  const std::lock_guard lock(FLock);
  std::vector<TOrder> orders;
  for (const QString& id : ListFolders(FFolder))
    if (FileExists(FFolder + id + "/State.xml")) orders.push_back(Find(id));
  return orders;
}

TOrderService::TOrder TOrderService::Find(const QString& id) const {
  const QString folder = FFolder + id + '/';
  if (!IsPlainName(id) || !FileExists(folder + "State.xml"))
    throw TRefusal{404, "Unknown order", "InvalidOrderNotFound"};
  const auto state = TXmlDocument::FromFile(folder + "State.xml");
  const TXmlNode root = state->Root();
  return {id, root.AttributeOr("transmitted"), root.AttributeOr("state"), root.AttributeIs("split", "1"),
          folder};
}

TOrderService::TOrder TOrderService::Find(const QString& id, const QString& transmitted) const {
  TOrder order = Find(id);
  if (order.Transmitted != transmitted) throw TRefusal{404, "Unknown order", "InvalidOrderNotFound"};
  return order;
}

void TOrderService::CheckPayment(TXmlNode basket) const {
  const QString code = basket.Child("payment").AttributeOr("code"),
                id = basket.Child("payment").AttributeOr("info");
  if (code != "KL" && code != "PPAC") return;
  qint64 left = FPurchases.ReservedAmount(code == "KL" ? "KL" : "PP", id);
  if (left < 0) throw TRefusal{400, "The purchase is unknown or cancelled", "InvalidOrderData"};
  const auto total = [](TXmlNode order) { return order.Child("items").AttributeOr("total").toLongLong(); };
  for (const TOrder& order : Orders()) {
    const auto other = order.Document();
    if (order.State != Cancelled && other->Root().Child("payment").AttributeOr("info") == id)
      left -= total(other->Root());
  }
  if (total(basket) > left) throw TRefusal{400, "The orders exceed their purchase", "InvalidAmount"};
}

void TOrderService::Create(TCall& call) {
  const auto document = Envelope::ReadBody(call, "basket", "InvalidOrderData");
  CheckOrderDocument(document->Root(), FShop.Portal);
  CheckPayment(document->Root());
  int number = FirstOrderNumber;
  for (const QString& id : ListFolders(FFolder))
    number = std::max(number, id.mid(qstrlen(OrderLetters)).toInt() + 1);
  const QString id = OrderLetters + QString::number(number);
  const TOrder order{id, QDateTime::currentDateTime().toString("yyyyMMddHHmmss"), Incomplete,
                     call.Parameter("splitOrder") == "true", FFolder + id + '/'};
  CreateFolder(order.Folder);
  WriteFileSafely(order.Folder + "Order.xml", call.Body());
  StoreState(order, Incomplete);
  AnswerWithOrder(call, "PushedOrderSuccessfully", order);
}

void TOrderService::Receive(TCall& call, const TUpload& upload) {
  Envelope::CheckAccess(call, FShop.Portal, "KAVORDER");
  if (upload.Field != "file" || !call.HasParameter("filePath"))
    throw TRefusal{400, "The file or its path is missing"};
  const QByteArray hash = Md5OfFile(upload.File);
  const std::lock_guard lock(FLock);
  const TOrder order = Find(call.PathPart(1), call.PathPart(2));
  const QString path = call.Parameter("filePath"),
                name = path.isEmpty() ? upload.Name : path + '/' + upload.Name;
  const auto document = order.Document();
  TXmlNode announced;
  for (const TXmlNode file : document->Root().Child("files"))
    if (file.AttributeOr("name") == name) announced = file;
  const QString target = PathInside(order.File({}), name);
  if (!announced || target.isEmpty())
    throw TRefusal{400, "The file was not announced", "InvalidFilenameForOrder"};
  if (announced.AttributeOr("size") != QString::number(FileSize(upload.File)) ||
      call.RequiredParameter("hash") != hash)
    throw TRefusal{400, "Size or checksum differ", "ChecksumMismatch"};
  if (!CreateFolder(FolderOf(target)) || !MoveFileTo(upload.File, target, true))
    throw TRefusal{500, "The file could not be stored"};
  if (order.State == Incomplete && HasAllFiles(order)) StoreState(order, order.IsSplit ? Waiting : Accepted);
  AnswerWithOrder(call, "OrderImagePushed", order);
}

void TOrderService::TellStatus(TCall& call) const {
  const QString key = call.RequiredParameter("orderids");
  const TOrder order = Find(key.section('_', 0, 0), key.section('_', 1));
  const auto data = TXmlDocument::Create("orders");
  data->Root().Append("order").Append("images").SetAttribute("satisfied",
                                                             HasAllFiles(order) ? "true" : "false");
  Envelope::Succeed(call, "OrderStatusFetchedSuccessfully", data->Root());
}

void TOrderService::Release(TCall& call) {
  std::vector<TOrder> orders;
  for (const QString& id : call.RequiredParameter("orderIds").split(',')) orders.push_back(Find(id));
  for (const TOrder& order : orders)
    if (order.State != Waiting && order.State != Accepted)
      throw TRefusal{409, "An order is " + order.State, "ReleaseFailed"};
  for (const TOrder& order : orders) StoreState(order, Accepted);
  Envelope::Succeed(call, "PushedOrderSuccessfully");
}

void TOrderService::Cancel(TCall& call) {
  StoreState(Find(call.PathPart(1), call.PathPart(2)), Cancelled);
  Envelope::Succeed(call, "OrderCanceled");
}

void TOrderService::CancelPayment(TCall& call) {
  Envelope::CheckPortalId(call.PathPart(1), FShop.Portal);
  const QString code = call.RequiredParameter("paymentCode");
  if ((code != "KL" && code != "PP") || !call.HasParameter("paymentInfo"))
    throw TRefusal{400, "Unknown payment"};
  FPurchases.Cancel(code, call.Parameter("paymentInfo"));
  Envelope::Succeed(call, "OrderCanceled");
}

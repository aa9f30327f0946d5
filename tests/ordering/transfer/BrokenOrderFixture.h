#pragma once

#include "../../basket/ui/BasketFixture.h"
#include "basket/context/TransferParams.h"
#include "basket/pricing/BasketPricing.h"
#include "ordering/transfer/OnlineTransferModule.h"
#include "ordering/transfer/OrderSettlement.h"
#include "sampleshop/OrderService.h"
#include "support/OrderProgram.h"
#include "support/Pictures.h"
#include "support/StandInMainForm.h"
#include "support/UnreliableLine.h"

#include <QRegularExpression>

struct TNoWaiting : IWaitingTools {
  void Wait(int, quint32) override {}
};

/// How an order is paid, and how many sub-orders it has.
struct TWay {
  const char* Name;
  TPaymentOption Payment;
  bool IsPaidElsewhere;
  size_t SubOrders;
};

inline void PrintTo(const TWay& way, std::ostream* out) { *out << way.Name; }

/// What happens at one call for an order.
struct TAccident {
  using TFault = TUnreliableLine::TFault;
  const char* Name;
  TFault Fault;
  enum { None, Program, Shop } Restarts = None;
};

/// The basket's window and the real transfer, with a line to the shop that fails where a test says.
class BrokenOrder : public TBasketFixture {
 protected:
  BrokenOrder() {
    for (const char* name : {"Connections.xml", "Portal.xml"})
      CopyFileTo(QString("portal/") + name, ResourcesFolder() + name);
    PointPortalAt(ResourcesFolder(), Line.Port());
    // The pages of the transfer would only take time.
    QFile::remove(ResourcesFolder() + "Html");
    Restart();
    WriteProjects();
    User->WhileTold = [this] { ExpectTruth(User->Told.last()); };
  }
  ~BrokenOrder() override { TContext<IOrderSettlement>::SetInstance(nullptr); }

  void Prepare(const TWay& way, double paceFactor = 1) {
    FWay = way;
    CloseProgram();
    Shop.Clear();
    Line.Mend();
    Line.ForgetCalls();
    CopyFolder(ProgramFolder() + "Kept", Settings().GetProjectsPath(), TExisting::Replace);
    auto update = Basket().BeginEvent();
    Basket().ClearProjectReferences();
    Basket().AddProjectFile(FileOf("p"), 1);
    if (way.SubOrders > 1) Basket().AddProjectFile(FileOf("a"), 1);
    Basket().SetOrderNotes({});
    Basket().SetDelivery(doHome);
    Basket().SetPayment(way.Payment);
    Basket().SetPaymentId({});
    update.EndEvent();
    if (way.IsPaidElsewhere) {
      Price();
      Basket().SetPaymentId(Pay(way.Payment));
    }
    OpenProgram(paceFactor);
    ASSERT_EQ(Basket().GetPayment(), way.Payment) << "is not offered for this basket";
  }
  void OpenProgram(double paceFactor = 1) {
    TMvpRegistry modules;
    const TOrderPace pace{std::make_shared<TNoWaiting>(), paceFactor};
    TContext<IOrderSettlement>::SetInstance(std::make_shared<TOrderSettlement>(TWasPaid(), pace));
    RegisterBasketModules(modules);
    RegisterOnlineTransferModule(modules, pace);
    // The tiles of the real one would only take time.
    modules.Add(std::make_shared<TMainFormAdapterBuilder>(FormClass<TStandInMainForm>()));
    for (int i = 0; i < modules.GetCount(); ++i) Controller().AddModule(*modules.GetItems(i));
    Controller().GetMainModule()->Show(nullptr, {});
    AddModule("EXTERNALPAYMENT", [this](const TActionParam& param) {
      const auto params = std::dynamic_pointer_cast<IOnlineTransferParams>(param);
      params->SetPurchaseId(Pay(Basket().GetPayment()));
      OrderNotes::NotePayment(Basket(), {Basket().GetPayment(), params->GetPurchaseId(), true});
      Controller().ExecuteOnTop("ONLINETRANSFER", param);
      Controller().Back();
    });
    OpenBasket();
    Click("chbTerms");
  }

  /// Once, for an order deletes prints: each one gets them back from the folder "Kept".
  void WriteProjects() {
    AddPrints("p", {{Print, 60}});
    WriteFileSafely(FileOf("p"), ReadFile(FileOf("p")).replace("3000", "600").replace("2000", "400"));
    TOrderProgram::Put("p", "Images/IMG0.JPG", EncodeJpeg(PhotoLike(600, 400)));
    AddDesigned("a", Canvas);
    TOrderProgram::Save(*TOrderProgram::NewDocument(), "a");
    CopyFolder(Settings().GetProjectsPath(), ProgramFolder() + "Kept", TExisting::Replace);
    SetCustomer();
  }

  QString Pay(TPaymentOption payment) {
    const QString id = "PAID" + QString::number(Shop->Purchases().Confirmed().size());
    // Not a cent more: the shop refuses an order for which another one has left too little.
    Shop->Purchases().Confirm(TPaymentOptionHelper::ToLaborString(payment), id,
                              BasketPricing::AmountToPay(Basket()));
    return id;
  }

  /// What a killed program leaves behind is what lay on the disk at that moment; the shop hears no more of
  /// it.
  void Kill() {
    CloseProgram();
    Line.Mend();
    CopyFolder(ProgramFolder() + "Kept", Settings().GetProjectsPath(), TExisting::Replace);
    WriteFileSafely(ResourcesFolder() + "Basket.xml", FSaved);
    Restart();
    TakeTold();
    OpenProgram();
  }
  /// Of the calls with `part` in their path, the accident happens at the `call`-th. Tells whether it did.
  bool BuyWith(const TAccident& accident, int call, const QByteArray& part = {}) {
    Line.FailAt(
        call, accident.Fault,
        [this, what = accident.Restarts] {
          if (what == TAccident::Shop) Shop.Restart();
          if (what == TAccident::Program) FSaved = ReadFile(ResourcesFolder() + "Basket.xml");
        },
        part);
    Click("btnForward");
    const bool happened =
        std::ranges::count_if(Line.Calls(), [&](const auto& path) { return path.contains(part); }) >= call;
    if (accident.Restarts == TAccident::Program) {
      Kill();
    } else if (accident.Fault.IsSilent) {
      CloseProgram();
      OpenProgram();
    }
    return happened;
  }

  QString StateOf(const QString& number) {
    for (const auto& order : Shop->Service<TOrderService>().Orders())
      if (order.Id.endsWith(number)) return order.State;
    return "unknown";
  }
  std::vector<TOrderService::TOrder> Accepted() {
    auto orders = Shop->Service<TOrderService>().Orders();
    std::erase_if(orders, [](const auto& order) { return order.State != "accepted"; });
    return orders;
  }
  QByteArrayList ChargedPurchases() {
    QByteArrayList charged;
    for (const QByteArray& line : Shop->Purchases().Confirmed()) {
      const QByteArray purchase = line.left(line.lastIndexOf(' '));
      if (!Shop->Purchases().Cancelled().contains(purchase)) charged << purchase;
    }
    return charged;
  }
  /// Called for each message while it stands there.
  void ExpectTruth(const QString& message) {
    if (message.contains("wird automatisch storniert") ||
        message.contains(QRegularExpression("Ihre Zahlung über \\w+ ist storniert"))) {
      EXPECT_TRUE(ChargedPurchases().isEmpty()) << qPrintable(message);
    }
    static const QRegularExpression cancelled(
        "(?:Ihr Auftrag|Ihre Aufträge) ([\\d, ]+) (?:ist|sind) storniert");
    for (const QString& number : cancelled.match(message).captured(1).split(", ", Qt::SkipEmptyParts))
      EXPECT_EQ(StateOf(number), "cancelled") << qPrintable(message);
    static const QRegularExpression placed("Ihre Auftragsnummern?(?: lauten)?: ([\\d, ]+)");
    for (const QString& number : placed.match(message).captured(1).split(", ", Qt::SkipEmptyParts))
      EXPECT_EQ(StateOf(number), "accepted") << qPrintable(message);
  }
  /// What is going to be printed or charged has been named.
  void ExpectNothingHidden(const QString& told) {
    const auto accepted = Accepted();
    for (const auto& order : accepted)
      EXPECT_TRUE(told.contains(order.Id.mid(4))) << qPrintable(told + " says nothing of " + order.Id);
    // A payment goes with its order, if that is named.
    if (accepted.empty() && !ChargedPurchases().isEmpty()) {
      EXPECT_TRUE(told.contains("Ihre Zahlung über") || told.contains("angekommen")) << qPrintable(told);
    }
  }
  /// A payment is cancelled last.
  void ExpectWholeOrdersPaid() {
    if (FWay.Payment == poInvoice) return;
    for (const auto& order : Shop->Service<TOrderService>().Orders()) {
      if (order.State == "cancelled" || order.State == "incomplete") continue;
      const QString payment = TPaymentOptionHelper::ToLaborString(FWay.Payment) + ' ' +
                              order.Document()->Root().Child("payment").AttributeOr("info");
      EXPECT_TRUE(ChargedPurchases().contains(payment.toUtf8())) << qPrintable(order.Id);
    }
  }
  void ExpectOneOrder() {
    EXPECT_EQ(Accepted().size(), FWay.SubOrders);
    EXPECT_EQ(ChargedPurchases().size(), FWay.Payment == poInvoice ? 0 : 1);
    ExpectWholeOrdersPaid();
    EXPECT_TRUE(Basket().GetOrderNotes().IsEmpty());
  }

  TUnreliableLine Line{Shop->Address()};

 private:
  TWay FWay{};
  QByteArray FSaved;  ///< the basket's file at the moment when the program was killed
};

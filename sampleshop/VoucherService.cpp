#include "sampleshop/VoucherService.h"

#include "foundation/config/CryptingTools.h"

TVoucherService::TVoucherService(const TShop& shop, TRoutes& routes) : TShopService(shop) {
  routes.Add(TRoutes::Get, R"(/daten/velmoravoucher\.php)", [this](TCall& call) { Check(call); });
}

std::span<const TSampleVoucher> TVoucherService::Vouchers() {
  static constexpr TSampleVoucher vouchers[] = {
      {.Code = "WILLKOMMEN",
       .Description = "5,00 € ab 20,00 € Warenwert",
       .Value = 500,
       .BasketMinValue = 2000},
      {.Code = "BUCH10",
       .Description = "10 % auf Fotobücher",
       .Type = "PCT",
       .Value = 1000,
       .Products = "ALB DPB"},
      {.Code = "ALLES15",
       .Description = "15 % auf alles, auch den Versand",
       .Type = "PCT",
       .Value = 1500,
       .CoversCharges = true},
      {.Code = "FILIALE", .Description = "3,00 € von der Filiale Berlin", .Value = 300, .PickPoint = "1"},
      {.Code = "BENUTZT", .Description = "wurde schon eingelöst", .Result = "USED"},
      {.Code = "BALD", .Description = "gilt noch nicht", .Result = "NOTACTIVE"},
      {.Code = "VORBEI", .Description = "ist abgelaufen", .Result = "EXPIRED"},
  };
  return vouchers;
}

void TVoucherService::Check(TCall& call) const {
  if (call.Parameter("command") != "VOUCHER") throw TRefusal{400, "Unknown command"};
  if (call.Parameter("portal") != FShop.Portal.Id()) throw TRefusal{403, "Unknown portal"};
  if (call.Parameter("stamp").size() != 16) throw TRefusal{400, "The stamp has not 16 characters"};
  if (!call.HasParameter("email")) throw TRefusal{400, "The parameter email is missing"};
  call.RequiredParameter("language");
  const QString code = call.RequiredParameter("code").toUpper();

  const auto answer = TXmlDocument::Create("voucher");
  answer->Root().SetAttribute("result", "NOTFOUND");
  for (const TSampleVoucher& voucher : Vouchers())
    if (code == voucher.Code) Describe(voucher, answer->Root());
  // Voucher services declare no version, and the program must cope with that.
  const QString xml = QString::fromUtf8(answer->ToBytes(TXmlLayout::Compact)).section("?>", 1);
  call.Answer(TCryptingTools().GetEncrypt(R"(<?xml encoding="UTF-8"?>)" + xml).toLatin1(), "text/plain");
}

void TVoucherService::Describe(const TSampleVoucher& voucher, TXmlNode node) const {
  node.SetAttribute("result", voucher.Result);
  if (!node.AttributeIs("result", "VALID")) return;
  node.SetAttribute("active", "true");
  node.SetAttribute("code", voucher.Code);
  node.SetAttribute("type", voucher.Type);
  node.SetAttribute("value", QString::number(voucher.Value));
  node.SetAttribute("basketminvalue", QString::number(voucher.BasketMinValue));
  node.SetAttribute("basketminpositions", "0");
  node.SetAttribute("basketposition", "0");
  node.SetAttribute("resellerid", FShop.Portal.Id());
  node.SetAttribute("foreignid", "GUTSCHEIN");
  for (const char* charges : {"shippingcharges", "handlingcharges"})
    node.SetAttribute(charges, voucher.CoversCharges ? "true" : "false");
  node.SetAttribute("description", voucher.Description);
  if (voucher.PickPoint) node.SetAttribute("pickpointid", voucher.PickPoint);
  for (const QString& id : QString(voucher.Products).split(' ', Qt::SkipEmptyParts))
    node.Append("product").SetAttribute("id", id);
}

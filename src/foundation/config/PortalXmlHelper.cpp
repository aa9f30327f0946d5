#include "foundation/config/PortalXmlHelper.h"

#include "foundation/config/ConfigItems.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "platform/text/Format.h"

#include <array>

namespace {

constexpr std::array<const char*, 5> ModuleNames = {"burning", "shop", "home", "voucher", "customercard"};

}  // namespace

QString PortalModuleToStr(TPortalModule module) { return ModuleNames.at(module); }

TBasketGroupSplitting TPortalXmlHelper::GetBasketSplittingType() const {
  const TDomXmlWrapper wrapper;
  const TXmlNode node = Section("ordersplitting");
  if (!wrapper.ReadAttributeBool(node, "enabled", false)) return bgsNone;
  return TBasketGroupSplittingHelper::TryParse(node.AttributeOr("type")).value_or(bgsNone);
}

TPortalModules TPortalXmlHelper::GetEnabledPortalModules() const {
  const TDomXmlWrapper wrapper;
  const TXmlNode modules = Section("modules");
  TPortalModules result;
  if (!modules) return result;
  for (size_t index = 0; index < ModuleNames.size(); ++index) {
    const TXmlNode node = wrapper.NodeByAttributeValue(modules, "module", "id", ModuleNames[index]);
    if (wrapper.ReadAttributeBool(node, "enabled", false)) result.insert(static_cast<TPortalModule>(index));
  }
  return result;
}

std::map<QString, QString> TPortalXmlHelper::GetReplaceVariables(const QString& languageId) const {
  std::map<QString, QString> result;
  for (const TXmlNode variable : Section("variables")) {
    const QString id = variable.AttributeOr("id");
    if (!result.emplace(id, variable.AttributeOr(languageId)).second)
      Raise(EKeyDuplicatedException(Format("Key \"%s\" already exists", {id}), TKeyName(id)));
  }
  return result;
}

QString TPortalXmlHelper::GetVariable(const QString& id) const {
  const TXmlNode variables = Section("variables");
  if (!variables) return {};
  return TDomXmlWrapper()
      .NodeByAttributeValue(variables, "variable", "id", id)
      .AttributeOr(FSettings.GetLanguageId())
      .trimmed();
}

QString TPortalXmlHelper::GetCustomerServiceMail() const { return GetVariable("{CUSTOMERSERVICEMAIL}"); }

QString TPortalXmlHelper::GetCustomerServicePhone() const {
  const QString phone = GetVariable("{CUSTOMERSERVICEPHONE}");
  if (phone.isEmpty() && Section("variables"))
    GetLogger()->Warn(QualifiedName("GetCustomerServicePhone", this),
                      "Customer service phone-number is missing in Portal.xml");
  return phone;
}

QStringList TPortalXmlHelper::GetCustomerServiceInfo() const {
  QStringList lines;
  if (const QString mail = GetCustomerServiceMail(); !mail.isEmpty()) lines << Format("E-Mail: %s", {mail});
  if (const QString phone = GetCustomerServicePhone(); !phone.isEmpty())
    lines << Format("Telefon: %s", {phone});
  return lines;
}

TDispatchInfo TPortalXmlHelper::GetDispatch(const QString& dispatch) const {
  const TDomXmlWrapper wrapper;
  const TXmlNode deliveries = Section("deliveries");
  const TXmlNode node =
      deliveries ? wrapper.NodeByAttributeValue(deliveries, "delivery", "id", dispatch) : TXmlNode();
  return {wrapper.ReadAttributeString(node, "portal", FSettings.GetPortalId()),
          wrapper.ReadAttributeString(node, "dealer", ""), wrapper.ReadAttributeBool(node, "handling", false),
          wrapper.ReadAttributeBool(node, "delivery", false)};
}

TPayments TPortalXmlHelper::GetPaymentMethods() const {
  try {
    TPayments::TMethods methods;
    for (const TXmlNode node : Section("payments")) {
      if (!TDomXmlWrapper().ReadAttributeBool(node, "enabled", true)) continue;
      const auto payment = ReadPayment(node);
      if (!methods.emplace(payment->GetId(), payment).second) {
        const QString id = TPaymentOptionHelper::ToString(payment->GetId());
        Raise(EKeyDuplicatedException(Format("Key \"%s\" already exists", {id}), TKeyName(id)));
      }
    }
    return TPayments(std::move(methods));
  } catch (const std::exception& error) {
    LogExceptAction("GetPaymentMethods", error, eaReRaised);
    throw;
  }
}

std::shared_ptr<const TPayment> TPortalXmlHelper::ReadPayment(TXmlNode node) const {
  const TDomXmlWrapper wrapper;
  const auto id = node.Attribute("id");
  if (!id)
    Raise(
        EReadException(Format("Attribute \"%s\" is missing in payment-node", {"id"}), TSource(node.Name())));
  const TPaymentOption option = TPaymentOptionHelper::Parse(*id);
  if (option == poUnknown || option == poNone)
    Raise(EInvalidReferenceData(Format("Invalid payment \"%s\" in Portal.xml", {*id})));
  if (!node.HasAttribute("showonemptybasket"))
    Raise(EXmlAttributeNotFound(
        Format("Attribute \"%s\" not found for payment \"%s\" in Portal.xml", {"showonemptybasket", *id}),
        TNodeName(node.Name()), TAttrName("showonemptybasket")));
  const TPayment::TLimits limits = {wrapper.ReadAttributeInteger(node, "minbasketvalue", 0),
                                    wrapper.ReadAttributeInteger(node, "maxbasketvalue", -1),
                                    wrapper.ReadAttributeBool(node, "showonemptybasket")};
  return std::make_shared<TPayment>(option, limits, ReadScrambledConfigItems(node));
}

std::shared_ptr<IReadOnlyDictionary<QString>> TPortalXmlHelper::GetCustomerAccountInfo() const {
  const TXmlNode node = Section("customeraccount");
  if (!node || !TDomXmlWrapper().ReadAttributeBool(node, "enabled", true)) return nullptr;
  try {
    return std::make_shared<TReadOnlyDictionary<QString>>(ReadConfigItems(node));
  } catch (const std::exception& error) {
    LogExceptAction("GetCustomerAccountInfo", error, eaReRaised);
    throw;
  }
}

#include "foundation/config/XmlFileChecks.h"

#include "foundation/xml/XmlTools.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"

#include <QRegularExpression>

namespace {

/// The document of a file in "Resources"; null, and the reason among the problems, when it cannot be used.
std::shared_ptr<TXmlDocument> LoadFile(const QString& name, QStringList& problems) {
  const QString file = ResourcesFolder() + name;
  if (!FileExists(file)) {
    problems << name + " does not exist.";
    return nullptr;
  }
  try {
    auto document = XmlFileChecks::ReadDataFile(file);
    if (!document->Root())
      problems << name + " is empty.";
    else if (!ValidXmlFile(*document))
      problems << name + " is not valid.";
    return problems.isEmpty() ? document : nullptr;
  } catch (const std::exception&) {
    problems << name + " is not valid.";
    return nullptr;
  }
}

QStringList CheckLoaded(const TXmlDocument& document, const QString& name) {
  if (!document.Root()) return {name + " is empty."};
  if (!ValidXmlFile(document)) return {name + " is not valid."};
  return {};
}

QString MissingNode(const QString& name) { return "Node <" + name + "> does not exist."; }

QString MissingId(const QString& name) { return "Attribute \"id\" does not exist in Node <" + name + ">."; }

/// The first problem that `check` finds among the children of that name.
template <class TCheck>
QStringList FirstProblem(TXmlNode parent, const char* name, TCheck check) {
  for (const TXmlNode node : parent) {
    if (!node.HasName(name)) continue;
    const QStringList problems = node.HasAttribute("id") ? check(node) : QStringList(MissingId(name));
    if (!problems.isEmpty()) return problems;
  }
  return {};
}

QStringList CheckPricedProduct(TXmlNode product) {
  if (!product.Child("delivery"))
    return {"Node <product id=\"" + product.AttributeOr("id") + "\"><delivery> does not exist."};
  if (!product.Child("handling")) return {MissingNode("handling")};
  if (!product.Child("articles")) return {MissingNode("articles")};
  return FirstProblem(product.Child("articles"), "article", [](TXmlNode article) -> QStringList {
    if (article.Child("prices")) return {};
    return {"Node <article id=\"" + article.AttributeOr("id") + "\"><price> does not exist."};
  });
}

QStringList CheckCatalogueProduct(TXmlNode product) {
  if (!product.Child("articles")) return {MissingNode("articles")};
  return FirstProblem(product.Child("articles"), "article", [](TXmlNode article) -> QStringList {
    const TXmlNode sections = article.Child("sections");
    if (!sections || sections.FirstChild()) return {};
    return {"Node <article id=\"" + article.AttributeOr("id") + "\"><sections> 0 ChildNodes exist."};
  });
}

}  // namespace

bool XmlFileChecks::IsWebPage(const QByteArray& content) {
  constexpr qsizetype Beginning = 1 << 16;
  static const QRegularExpression page(
      "^[^<]*(<\\?[^>]*>\\s*|<!--.*?-->\\s*)*+<(!doctype\\s+)?html\\b",
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
  return page.match(DecodeText(content.left(Beginning))).hasMatch();
}

std::shared_ptr<TXmlDocument> XmlFileChecks::ReadDataFile(const QString& file) {
  const QByteArray content = ReadFile(ResolvePath(file));
  if (IsWebPage(content)) throw EXmlSyntaxError("A web page stands in its place");
  return TXmlDocument::FromBytes(content);
}

QStringList XmlFileChecks::CheckXmlPortal(const TXmlDocument& portal) {
  QStringList problems = CheckLoaded(portal, "Portal.xml");
  if (!problems.isEmpty()) return problems;
  for (const char* name : {"components", "startscreen", "design"}) {
    const TXmlNode node = portal.Root().Child(name);
    if (!node)
      problems << MissingNode(name);
    else if (!node.FirstChild())
      problems << QString("Node <%1> 0 ChildNodes exist.").arg(name);
  }
  return problems;
}

QStringList XmlFileChecks::CheckXmlSpecifications(const TXmlDocument& specifications) {
  const QStringList problems = CheckLoaded(specifications, "Specifications.xml");
  if (!problems.isEmpty()) return problems;
  const TXmlNode products = specifications.Root().Child("products");
  return products ? FirstProblem(products, "product", CheckPricedProduct)
                  : QStringList(MissingNode("products"));
}

QStringList XmlFileChecks::CheckXmlMasterdata(const TXmlDocument& masterdata) {
  const QStringList problems = CheckLoaded(masterdata, "Masterdata.xml");
  if (!problems.isEmpty()) return problems;
  const TXmlNode products = masterdata.Root().Child("products");
  return products ? FirstProblem(products, "product", CheckCatalogueProduct)
                  : QStringList(MissingNode("products"));
}

QStringList XmlFileChecks::CheckXmlBasket() {
  QStringList problems;
  const auto document = LoadFile("Basket.xml", problems);
  if (!document) return problems;
  const TXmlNode customer = document->Root().Find("customer");
  if (!customer) return {MissingNode("customer")};
  if (!customer.Find("country")) return {"Node <customer><country> does not exist."};
  return {};
}

QStringList XmlFileChecks::CheckXmlPickpoints(const TXmlDocument& portal) {
  bool hasShopDelivery = false;
  for (const TXmlNode delivery : portal.Root().Child("deliveries"))
    hasShopDelivery |= delivery.HasName("delivery") && SameText(delivery.AttributeOr("id"), u"SHOP");
  if (!hasShopDelivery) return {};

  QStringList problems;
  const auto document = LoadFile("Pickpoints.xml", problems);
  if (document && !document->Root().FirstChild()) return {"Node <pickpoints> 0 ChildNodes exist."};
  return problems;
}

QStringList XmlFileChecks::CheckXmlFile(const QString& name) {
  QStringList problems;
  LoadFile(name, problems);
  return problems;
}

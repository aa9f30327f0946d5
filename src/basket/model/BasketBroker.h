#pragma once

#include "basket/model/Basket.h"
#include "basket/model/ProjectFinder.h"
#include "basket/model/VoucherParser.h"
#include "foundation/xml/DomXmlBroker.h"

/// Keeps the basket in "Resources\Basket.xml", whatever the id.
///
/// One bad entry must not cost the customer the rest: what cannot be read is left out with a warning.
/// Projects that are gone are left out, too, but not those that are only out of reach (TProjectFinder).
class TBasketBroker : public TFixedXmlFileBroker<TBasket> {
  LOGGED_CLASS(TBasketBroker)
 public:
  TBasketBroker(const QString& filename, const TSettings& settings)
      : TFixedXmlFileBroker(filename), FProjects(settings) {}

 protected:
  std::shared_ptr<IReader<std::unique_ptr<TBasket>>> CreateReader(const QString& filename,
                                                                  const QString& objectId) override;
  std::shared_ptr<IWriter<TBasket>> CreateWriter(const QString& filename, const QString& objectId) override;

 private:
  const TProjectFinder FProjects;
  const std::shared_ptr<IVoucherParserFactory> FVoucherParserFactory =
      std::make_shared<TVoucherParserFactory>();
};

#pragma once

#include "basket/model/Basket.h"
#include "basket/model/VoucherParser.h"
#include "foundation/xml/DomXmlBroker.h"

/// Keeps the basket in "Resources\Basket.xml", whatever the id.
///
/// One bad entry must not cost the customer the rest: what cannot be read is left out with a warning.
/// Projects whose files are gone are left out, too, but not while the whole projects folder is out of reach.
class TBasketBroker : public TFixedXmlFileBroker<TBasket> {
  LOGGED_CLASS(TBasketBroker)
 public:
  TBasketBroker(const QString& filename, const QString& projectsPath)
      : TFixedXmlFileBroker(filename), FProjectsPath(projectsPath) {}

 protected:
  std::shared_ptr<IReader<std::unique_ptr<TBasket>>> CreateReader(const QString& filename,
                                                                  const QString& objectId) override;
  std::shared_ptr<IWriter<TBasket>> CreateWriter(const QString& filename, const QString& objectId) override;

 private:
  const QString FProjectsPath;
  const std::shared_ptr<IVoucherParserFactory> FVoucherParserFactory =
      std::make_shared<TVoucherParserFactory>();
};

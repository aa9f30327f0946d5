#pragma once

#include "catalogue/model/ProductTypes.h"
#include "foundation/core/Types.h"
#include "platform/xml/Xml.h"

#include <QRect>
#include <QStringList>

/// What the basket knows about its projects. The program has one, in TContext<IBasketProjects>.
class IBasketProjects : public IBaseInterface {
 public:
  /// The ids of the projects of that product, in the order of the basket.
  virtual QStringList GetProjectIds(TProductGroup group) = 0;
};

/// Questions about projects that need the catalogue or the basket. For the user-interface thread.
namespace PortalTools {

/// How photos fill the boxes of the project's article: "FIT" or "FILL".
QString GetArticleImagebox(const TXmlDocument& project);
/// The code of the project's product. Raises EXmlLoadError and EFileNotExists.
QString GetProjectProduct(const QString& projectFile);
/// The file of the prints project that is in the basket already, so that more prints can join it; the last
/// one when there are several. Raises EConversionError for an unknown product.
QString GetPostersProject(const QString& productId);

/// The part in the middle of a photo that is printed, in its pixels. `section` is that of the photo in a
/// prints project and names the ratio of the sides.
QRect GetCropRect(TXmlNode section, int imageWidth, int imageHeight);

}  // namespace PortalTools

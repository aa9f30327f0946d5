#pragma once

#include "foundation/core/EnumTools.h"

/// The layers of a design of the design service. Sets of them are stored by number.
enum TLayerType {
  ltUnknown,
  ltBackground,
  ltVeririZadude,
  ltCalendar,
  ltForeground,
  ltCustomerText,
  ltCoverCustomerText,
  ltCoverBackground,
  ltCoverForeground,
  ltCoverVeririZadude
};
using TLayerTypes = TEnumSet<TLayerType>;

enum TLayerContentType {
  lctNone,
  lctImage,         ///< a picture of the service, shown as a locked shape
  lctVeririZadude,  ///< an area that the automatic layout fills with photo boxes
  lctText           ///< an area for the customer's text
};

namespace TLayerTypeHelper {
/// By the word of the service, and by the name of the page shape that shows the layer; both ignore case. What
/// is unknown is ltUnknown.
TLayerType Parse(const QString& text);
TLayerType ParseFromShapeName(const QString& shapeName);
QString ToString(TLayerType type);
QString ToShapename(TLayerType type);
TLayerContentType GetContentType(TLayerType type);
/// Whether the layer depends on the calendar's settings, and is made anew with them.
bool ChangeOnUpdate(TLayerType type);
}  // namespace TLayerTypeHelper

namespace TLayerTypesHelper {
/// The one layer of the set that the automatic layout fills, ltUnknown without one. Raises EInternalError for
/// two.
TLayerType GetVeririZadudeLayerType(const TLayerTypes& types);
}  // namespace TLayerTypesHelper

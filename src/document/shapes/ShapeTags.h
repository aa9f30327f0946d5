#pragma once

#include <QString>

/// What the tag of a shape says about it. The tag of a page is something else: its kind.

constexpr int PlaceholderTag = -1;  ///< waits for a photo or a text; neither previewed nor printed
constexpr int ContentTag = 1;       ///< a text of the customer, a background, a photo that is enhanced
constexpr int PlainPictureTag = 2;  ///< a picture that is printed as it is
/// Of a photo of the customer, which is enhanced or left as it is.
constexpr int EnhancementTag(bool isEnhanced) { return isEnhanced ? ContentTag : PlainPictureTag; }

constexpr int InFrontTag = 100;        ///< from here on a shape stays in front of what is added or pasted
constexpr int FixedPictureTag = 1000;  ///< from here on a photo box gives no photo away and warns of none
constexpr int FurnitureTag = 10000;    ///< fold, spine and margins; from here on nothing is the customer's
constexpr int ComponentTag = 10001;    ///< of the catalogue, not printed
constexpr int PrintedComponentTag = 10099;
constexpr int NeverFilledTag = 20000;  ///< a picture that drops and the tool box leave alone

namespace TDtpShapeHelper {
/// Page furniture and cut marks never reach the printer, but for two kinds of catalogue texts.
bool IsShapePrintable(int tag, const QString& name);
}  // namespace TDtpShapeHelper

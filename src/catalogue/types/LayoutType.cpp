/*
 * Turns a layout word into its enum value by position, and raises for an unknown word instead of
 * choosing a default.
 */
#include "catalogue/types/LayoutType.h"

#include "foundation/core/EnumTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

TLayoutType TLayoutTypeHelper::Parse(const QString& text) {
  // The words must follow the order of TLayoutType: "rotatedpage" at index 4 becomes
  // ltRotatedPage.
  static constexpr const char* Words[] = {
      "formfitandrasterfill", "notrasterfill",   "widefullandnotrasterfill",
      "wideandnotrasterfill", "rotatedpage",     "rotatedimages",
      "fullwithgaps",         "fullwithoutgaps", "notrectangular"};
  if (const auto type = FindWord<TLayoutType>(Words, text)) return *type;
  Raise(EConversionError(Format("\"%s\" could not be converted", {text})),
        TRaisedIn("TLayoutTypeHelper.Parse"));
}

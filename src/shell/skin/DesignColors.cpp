/*
 * Turns a design value into a colour by following names through the colour table until an entry of
 * type "value" or a text that is no name turns up.
 */
#include "shell/skin/DesignColors.h"

#include "foundation/core/Exceptions.h"
#include "foundation/tools/ColorTools.h"
#include "platform/text/Text.h"

namespace {
/// More references than any real table needs: they go in a circle.
constexpr int MaximumSteps = 32;

// Ignores case. Of two entries with the same id the first one counts.
TXmlNode FindColor(TXmlNode colorTable, const QString& id) {
  for (const TXmlNode entry : colorTable)
    if (SameText(entry.AttributeOr("id"), id)) return entry;
  return {};
}
}  // namespace

TColor GetDesignColor(TXmlNode colorTable, const QString& value) {
  if (!colorTable) return {};
  QString wanted = value;
  // For example, "a" may refer to "b", whose type is "value": the second step converts b's colour.
  // If b refers back to "a", the loop ends after 32 steps.
  for (int step = 0; step < MaximumSteps; ++step) {
    if (wanted.trimmed().isEmpty()) return {};
    const TXmlNode entry = FindColor(colorTable, wanted);
    if (!entry) return ColorTools::StringToColor(wanted);
    wanted = entry.AttributeOr("color");
    if (entry.AttributeOr("type") == "value")
      return wanted.trimmed().isEmpty() ? TColor() : ColorTools::StringToColor(wanted);
  }
  return {};
}

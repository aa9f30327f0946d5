/*
 * Maps layer types to the words of the service, to the names of page shapes and to a kind of
 * content. Two parallel tables, indexed by the enum value, serve both directions of the text
 * conversions. The content type then decides which layers are renewed on an update and which one
 * the automatic layout fills.
 */
#include "catalogue/types/LayerType.h"

#include "foundation/core/Exceptions.h"
#include "foundation/core/ILogger.h"
#include "platform/text/Format.h"

namespace {

// The order must be that of TLayerType, because ToString indexes with the value and Parse turns a
// position back into a type. A new type needs its entry at the same place here and in ShapeNames.
constexpr const char* Words[] = {"",
                                 "BACKGROUND",
                                 "LAYOUT_AUTO",
                                 "CALENDAR",
                                 "FOREGROUND",
                                 "CUSTOMER_TEXT",
                                 "CUSTOMER_TEXT_COVER",
                                 "BACKGROUND_COVER",
                                 "FOREGROUND_COVER",
                                 "LAYOUT_AUTO_COVER"};
constexpr const char* ShapeNames[] = {"",
                                      "DESIGNBACKGROUND",
                                      "",
                                      "DESIGNCALENDAR",
                                      "DESIGNFOREGROUND",
                                      "DESIGNMEMO",
                                      "DESIGNCOVERMEMO",
                                      "DESIGNCOVERBACKGROUND",
                                      "DESIGNCOVERFOREGROUND",
                                      ""};

}  // namespace

TLayerType TLayerTypeHelper::Parse(const QString& text) {
  if (const auto type = FindWord<TLayerType>(Words, text, Qt::CaseInsensitive)) return *type;
  // An unknown word is only logged and does not raise, so the caller has to deal with ltUnknown.
  // ParseFromShapeName falls back the same way, but without a log entry.
  TDefaultLogger::GetInstance()->Debug(
      "TLayerTypeHelper.Parse", Format("No layertype for \"%s\" found. ltUnknown is returned", {text}));
  return ltUnknown;
}

TLayerType TLayerTypeHelper::ParseFromShapeName(const QString& shapeName) {
  return FindWord<TLayerType>(ShapeNames, shapeName, Qt::CaseInsensitive).value_or(ltUnknown);
}

QString TLayerTypeHelper::ToString(TLayerType type) { return Words[type]; }

QString TLayerTypeHelper::ToShapename(TLayerType type) { return ShapeNames[type]; }

TLayerContentType TLayerTypeHelper::GetContentType(TLayerType type) {
  switch (type) {
    case ltUnknown:
      return lctNone;
    case ltVeririZadude:
    case ltCoverVeririZadude:
      return lctVeririZadude;
    case ltCustomerText:
    case ltCoverCustomerText:
      return lctText;
    // Backgrounds, foregrounds and the calendar end here, those of the cover included. A type
    // added to the enum counts as a picture too, unless it gets a case of its own.
    default:
      return lctImage;
  }
}

bool TLayerTypeHelper::ChangeOnUpdate(TLayerType type) { return GetContentType(type) == lctImage; }

TLayerType TLayerTypesHelper::GetVeririZadudeLayerType(const TLayerTypes& types) {
  TLayerType found = ltUnknown;
  // Relies on the enum having no gaps and on ltCoverVeririZadude being its last value; a type
  // behind it would not be looked at.
  for (int value = ltUnknown; value <= ltCoverVeririZadude; ++value) {
    const auto type = static_cast<TLayerType>(value);
    if (!types.Contains(type) || TLayerTypeHelper::GetContentType(type) != lctVeririZadude) continue;
    // ltUnknown can serve as the mark for nothing found, since its content type is lctNone and the
    // line above skips it. A set with both ltVeririZadude and ltCoverVeririZadude finds the first
    // at 2 and raises at 9.
    if (found != ltUnknown)
      Raise(EInternalError("More than one layer-type with layout-auto content-type found."),
            TRaisedIn("TLayerTypesHelper.GetVeririZadudeLayerType"));
    found = type;
  }
  return found;
}

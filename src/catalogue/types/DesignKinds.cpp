/*
 * Translates small enums to and from words by their position in a table, and picks the extension
 * for a picture type.
 */
#include "catalogue/types/DesignKinds.h"

#include "foundation/core/EnumTools.h"

namespace {
// The enum value is the index, so the words must stand in the order of TDesignTextAlignment:
// "CENTER" at 2 is dtaCenter.
constexpr const char* Alignments[] = {"", "LEFT", "CENTER", "RIGHT"};
constexpr const char* ParamKeys[] = {"", "designId"};
}  // namespace

TDesignTextAlignment TDesignTextAlignmentHelper::Parse(const QString& text) {
  return FindWord<TDesignTextAlignment>(Alignments, text, Qt::CaseInsensitive).value_or(dtaUnknown);
}

QString TDesignTextAlignmentHelper::ToString(TDesignTextAlignment value) { return Alignments[value]; }

TDesignSelectionUrlParamKey TDesignSelectionUrlParamKeyHelper::Parse(const QString& text) {
  return FindWord<TDesignSelectionUrlParamKey>(ParamKeys, text, Qt::CaseInsensitive).value_or(dskUnknown);
}

QString TDesignSelectionUrlParamKeyHelper::ToString(TDesignSelectionUrlParamKey value) {
  return ParamKeys[value];
}

// Whatever is not ftPng gets the JPEG extension.
QString TFileTypeHelper::ToFileExtension(TFileType value) { return value == ftPng ? ".png" : ".jpg"; }

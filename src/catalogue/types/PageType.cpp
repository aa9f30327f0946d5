/*
 * Converts page types between three forms: the enum, the name in the files and the numeric tag.
 * Names and Tags are parallel tables with the enum value as index, so each conversion is either an
 * index access or a search for the position. Conversions between name and tag go through the enum.
 * Unknown names and tags raise EConversionError.
 */
#include "catalogue/types/PageType.h"

#include "foundation/core/EnumTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

#include <algorithm>
#include <iterator>

namespace {

// "CALENDER…" is how the files spell it.
constexpr const char* Names[] = {"",
                                 "PRINTBOOKCOVER",
                                 "PRINTBOOKPAGE",
                                 "PHOTOBOOKCOVER",
                                 "PHOTOBOOKPAGE",
                                 "CALENDERCOVERSHEET",
                                 "CALENDERMONTHSHEET",
                                 "CANVAS",
                                 "COLLAGE",
                                 "CARDFRONTSHEET",
                                 "CARDINSIDESHEET",
                                 "CARDBACKSHEET",
                                 "IMAGE",
                                 "PHOTOWALL",
                                 "PRINTBOOKSHEET",
                                 "FOLDINGCARD",
                                 "SIMPLEBOOKCOVER",
                                 "SIMPLEBOOKPAGE",
                                 "PHOTOBOOKFIRSTPAGE",
                                 "PHOTOBOOKLASTPAGE"};
// The tags follow the order of the enum and not their own: 182 stands before 181. No tag occurs
// twice, which keeps the search by tag unambiguous.
constexpr int Tags[] = {-1,  170, 171, 110, 111, 120, 121, 150, 130, 180,
                        182, 181, 0,   190, 172, 160, 140, 141, 112, 113};
// Catches a type added at the end without its name or tag. It compares lengths only, so two
// swapped entries would still compile.
static_assert(std::size(Names) == ptPhotobookLastPage + 1 && std::size(Tags) == std::size(Names));

}  // namespace

QString TPageTypeHelper::ToString(TPageType type) { return Names[type]; }

int TPageTypeHelper::ToPageTag(TPageType type) { return Tags[type]; }

TPageType TPageTypeHelper::ParseFromString(const QString& name) {
  if (const auto type = FindWord<TPageType>(Names, name, Qt::CaseInsensitive)) return *type;
  Raise(EConversionError(Format("No page-type found for value \"%s\"", {name})),
        TRaisedIn("Product.Types.ParseFromString"));
}

TPageType TPageTypeHelper::ParseFromPageTag(int tag) {
  // The distance from the start of the table is the enum value: tag 120 is found at index 5, where
  // Names holds "CALENDERCOVERSHEET". Tag 0 is an ordinary entry, and -1 gives the first type
  // instead of raising.
  if (const auto found = std::ranges::find(Tags, tag); found != std::end(Tags))
    return static_cast<TPageType>(found - Tags);
  Raise(EConversionError(Format("No page-type found for tag \"%d\"", {qint64(tag)})),
        TRaisedIn("Product.Types.ParseFromPageTag"));
}

// "collage" is found at index 8 whatever its case, and gives tag 130.
int TPageTypeHelper::ConvertStringToTag(const QString& name) { return ToPageTag(ParseFromString(name)); }

// The result has the spelling of the table, so a name sent to its tag and back comes out in
// capitals.
QString TPageTypeHelper::ConvertTagToString(int tag) { return ToString(ParseFromPageTag(tag)); }

#include "catalogue/model/ProductTypes.h"

#include "foundation/core/EnumTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

namespace {

constexpr const char* GroupCodes[] = {"DPB", "ALB", "LIN", "PHO", "PHS", "POS", "PPO", "DPO",
                                      "DPP", "GIF", "CAL", "ALD", "ADA", "PRD", "STR", "CRD",
                                      "SCA", "PWA", "PDS", "BOX", "LAS", "PRP", "POM"};
static_assert(std::size(GroupCodes) == prgMagicPoster + 1);
constexpr const char* TileWords[] = {"", "SMALL"};
constexpr const char* ActionWords[] = {"",     "BOOKASSISTANT", "EDITOR", "DESIGNSELECTION",
                                       "LINK", "TESSARY",       "POOL"};
constexpr const char* ModuleWords[] = {"", "BOOK", "PRINT", "PHOTOWALL", "LASER"};

}  // namespace

TProductGroup StrToProductGroup(const QString& code) {
  if (const auto group = FindWord<TProductGroup>(GroupCodes, code)) return *group;
  Raise(EConversionError(Format("No product-group found for key \"%s\"", {code})),
        TRaisedIn("Product.Types.StrToProductGroup"));
}

QString ProjectGroupToStr(TProductGroup group) { return GroupCodes[group]; }

TProductGroup TProductGroupHelper::Parse(const QString& code) { return StrToProductGroup(code); }

QString TProductGroupHelper::ToString(TProductGroup group) { return ProjectGroupToStr(group); }

TTileType TTileTypeHelper::Parse(const QString& text) {
  return FindWord<TTileType>(TileWords, text, Qt::CaseInsensitive).value_or(ttDefault);
}

QString TTileTypeHelper::ToString(TTileType type) { return TileWords[type]; }

TArticleAction TArticleActionHelper::Parse(const QString& text) {
  return FindWord<TArticleAction>(ActionWords, text, Qt::CaseInsensitive).value_or(aaNone);
}

bool TryStrToProjectModule(const QString& text, TProjectModule& module) {
  const auto found = FindWord<TProjectModule>(ModuleWords, text);
  module = found.value_or(prmUnknown);
  return found.has_value();
}

bool TProjectModuleHelper::TryParse(const QString& text, TProjectModule& module) {
  return TryStrToProjectModule(text, module);
}

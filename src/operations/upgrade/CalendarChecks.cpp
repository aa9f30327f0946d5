/*
 * Repairs the settings of a calendar project and then checks its page document. The spelling of
 * the holiday attributes is corrected first, because the later steps look them up by their exact
 * names. Missing month settings are then filled from the month's own old attributes, next from the
 * article's template and last from fixed values. An empty result means that there is nothing to
 * tell the customer, which also holds for other products and for a missing page document.
 */
#include "operations/upgrade/CalendarChecks.h"

#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/Translation.h"

namespace {
constexpr int CalendarSheets = 13;

// An attribute that already has the exact name wins, and other spellings beside it are left.
// Otherwise the first match in any case is renamed and keeps its value, as from "HolidayState" to
// "holidaystate".
void CorrectCALAttributeSpelling(TXmlNode node, const QString& name) {
  if (node.HasAttribute(name)) return;
  for (const auto& [spelling, value] : node.Attributes())
    if (spelling.compare(name, Qt::CaseInsensitive) == 0) {
      node.RemoveAttribute(spelling);
      // Leaves at once, since the attributes being looped over have just changed.
      return node.SetAttribute(name, value);
    }
}

void CheckCALAttributeSpelling(TXmlDocument& project) {
  for (const char* name : {"holidayactive", "holidaystate", "specialactive"})
    CorrectCALAttributeSpelling(project.Root().Find("holiday"), name);
}

/// Null, and a warning, when it is of no use.
std::shared_ptr<TXmlDocument> LoadCalendarTemplate(const QString& articleId) {
  const QString file = ResourcesFolder() + "Calendartemplates/" + articleId + ".xml";
  const auto refuse = [&](const char* reason) {
    UpgradeTools::LogWarning("CheckCALSettings", "Kalendertemplate " + file + reason);
    return nullptr;
  };
  // The article id comes from the project and becomes part of a path, so it must be a plain name
  // before the disk is asked for the file.
  if (!IsPlainName(articleId) || !FileExists(file)) return refuse(" does not exist");
  // An empty file is replaced by an empty document, so that it is refused below for its missing
  // root instead of being parsed.
  const auto calendar = HasContent(file) ? TXmlDocument::FromFile(file) : TXmlDocument::Create();
  if (!calendar->Root()) return refuse(" is empty");
  if (!calendar->Root().Find("styles")) return refuse(" is damaged");
  return calendar;
}

/// The states were counted without "all" before there were countries.
void AddHolidayCountry(TXmlNode holiday) {
  // The country also marks that the state has been shifted: without this test, a second run would
  // add 1 again.
  if (!holiday || holiday.HasAttribute("holidaycountry")) return;
  holiday.SetAttribute("holidaycountry", "DE");
  // State "3" becomes "4", while "0" stays. The sum is made in 64 bits so that the largest int
  // cannot overflow.
  if (!holiday.AttributeIs("holidaystate", "0"))
    holiday.SetAttribute("holidaystate",
                         QString::number(qint64{CatalogueDocuments::Integer(holiday, "holidaystate")} + 1));
}

// Adds only what the month lacks; a "fontcolor", "fill" or "outline" that exists is kept whole,
// even if incomplete.
void CompleteMonth(TXmlNode month, TXmlNode styles) {
  // `Name` is the new attribute, `OldName` the month's attribute it is taken from, and `Style` the
  // template style that steps in when that is absent. Saturday had no colour of its own: an old
  // "standard" of "112233" is used for both "standard" and "saturday".
  static const struct {
    const char *Name, *OldName, *Style;
  } FontColors[] = {{"header", "header", "HEADERMONTH"},
                    {"standard", "standard", "GRIDWEEKDAY"},
                    {"saturday", "standard", "GRIDWEEKDAYSATURDAY"},
                    {"sunday", "sunday", "GRIDWEEKDAYSUNDAY"},
                    {"legal", "holiday", "GRIDWEEKDAYLEGAL"},
                    {"regional", "", "GRIDWEEKDAYREGIONAL"},
                    {"special", "", "GRIDWEEKDAYSPECIAL"}};
  const auto styleOf = [styles](const char* type) {
    return CatalogueDocuments::Xml().NodeByAttributeValue(styles, "style", "type", type);
  };
  if (!month.HasAttribute("calendarium")) month.SetAttribute("calendarium", "1");
  if (!month.Find("fontcolor")) {
    TXmlNode colors = month.Append("fontcolor");
    for (const auto& [name, oldName, style] : FontColors)
      colors.SetAttribute(
          name, month.AttributeOr(oldName, styleOf(style).Find("font").AttributeOr("color", "000000")));
  }
  if (!month.Find("fill")) {
    const TXmlNode usual = styleOf("FRAMEMONTH").Find("fill");
    TXmlNode fill = month.Append("fill");
    fill.SetAttribute("active", "1");
    fill.SetAttribute("color", month.AttributeOr("background", usual.AttributeOr("color", "000000")));
    fill.SetAttribute("opacity", month.AttributeOr("opacity", usual.AttributeOr("opacity", "255")));
  }
  if (!month.Find("outline")) {
    TXmlNode outline = month.Append("outline");
    outline.SetAttribute("active", "1");
    outline.SetAttribute("color", "FFFFFF");
    outline.SetAttribute("width", "1");
  }
}

void CheckCALSettings(TXmlDocument& project) {
  const auto calendar = LoadCalendarTemplate(UpgradeTools::ArticleOf(project));
  // Without a usable template nothing is completed, not even the holiday country.
  if (!calendar) return;
  AddHolidayCountry(project.Root().Find("holiday"));
  for (const TXmlNode month : project.Root().Find("calender"))
    CompleteMonth(month, calendar->Root().Find("styles"));
}
}  // namespace

QString PortalTools::CheckCAL(TXmlDocument& project, const QString& file) {
  using namespace UpgradeTools;
  if (ProductOf(project) != "CAL") return {};
  CheckCALAttributeSpelling(project);
  CheckCALSettings(project);
  if (const QString datFile = ProjectPaths::DatFileOf(file); !FileExists(datFile)) {
    LogWarning("CheckCAL", datFile + "does not exist.");
    return {};
  }
  TStoredPages pages(file);
  // Returns before Save, so the page document on disk stays as it was, though the settings in
  // `project` have already been changed.
  if (pages.Document.GetPageCount() != CalendarSheets) {
    LogWarning("CheckCAL", "Project not repairable.");
    return _("Das Projekt ist beschädigt und kann leider\r\nnicht repariert werden.");
  }
  pages.Save();
  return {};
}

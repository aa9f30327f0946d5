/*
 * Converts a calendar project of file version 2, which means both its project file and the page
 * document beside it. Convert hands ConvertInternal to RunConversion and afterwards shows the
 * customer a note. ConvertInternal makes its checks on version, article and page file first, then
 * takes a backup, changes both documents in memory and writes them within one TProjectRewrite. The
 * order matters: whatever fails before the rewrite begins does so before either file is saved
 * here. RegisterCalendarConverter ties the class to version 2 and prgCalendar.
 */
#include "operations/upgrade/ProjectConverterV3Cal.h"

#include "document/model/dtpDocument.h"
#include "foundation/config/PortalXmlHelper.h"
#include "foundation/config/Settings.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "operations/books/ProjectEditor.h"
#include "operations/upgrade/CalendarProjectFile.h"
#include "operations/upgrade/ConversionFailure.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "projects/files/ProjectBackupManager.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"
#include "projects/model/ProjectTypes.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Variables.h"

namespace {
constexpr int OldCalendarVersion = 2;

// Parses the page's tag into a page type and returns the first template section of the article
// with that type; sections of another class are passed over. The reference points into the
// article, so it is valid only as long as the article is. A page without a matching section raises
// and so ends the whole conversion.
const TDefArticleTemplateSection& SectionOfCalendarPage(const TDefDesignArticle& article, TdtpPage& page) {
  const TPageType type = TPageTypeHelper::ParseFromPageTag(page.Tag());
  for (const auto& section : article.GetSections())
    if (const auto* found = dynamic_cast<const TDefArticleTemplateSection*>(section.get());
        found && found->GetTypeName() == type)
      return *found;
  Raise(ESectionNotFound("Section not found", TSource("PageType: " + TPageTypeHelper::ToString(type))));
}

// Deletes by exact name, from the last shape to the first, because a deletion moves up the shapes
// behind it. With matches at 1 and 3, shape 3 goes first and index 1 still means the same shape;
// counting upwards would skip the neighbour of each deleted one.
void RemoveOldCalendarShapes(TdtpPage& page) {
  static const QStringList Names = {"BACKGROUND", "BACKGROUNDLEFT",   "BACKGROUNDRIGHT",
                                    "CALENDER",   "CALENDERSETTINGS", "CALENDERHOLIDAYS"};
  for (int index = page.GetShapeCount() - 1; index >= 0; --index)
    if (Names.contains(page.GetShapes(index)->GetName())) page.ShapeDelete(index);
}

void AdaptDtpDocument(TdtpDocument& document, const TDefDesignArticle& article,
                      const QString& projectFilename) {
  const TProjectEditor editor;
  for (int index = 0; index < document.GetPageCount(); ++index) {
    document.SetCurrentPageIndex(index);
    TdtpPage& page = *document.GetLoadedPages(index);
    // Looked up before the page is touched, so a page of unknown type raises while it still has
    // its old shapes.
    const TDefArticleTemplateSection& section = SectionOfCalendarPage(article, page);
    // The old shapes go before the new components come, so the removal by name cannot hit a
    // component that has just been added.
    RemoveOldCalendarShapes(page);
    editor.AdaptMarginSizesOfDtpPage(page, section);
    editor.AddComponentsToDtpPage(page, document.GetPageCount(), article, projectFilename);
    page.SetModified(true);
  }
}
}  // namespace

// Refuses a null article or null services here, which lets the other methods use both without
// asking. The settings are kept as a reference and must outlive the converter.
TProjectConverterV3Cal::TProjectConverterV3Cal(std::shared_ptr<const TDefArticle> article,
                                               TSettings& settings, std::shared_ptr<IUIServices> services)
    : FDefArticle(std::move(article)), FSettings(settings), FUIServices(std::move(services)) {
  if (!FDefArticle) Raise(EParamNotAssignedException("DefArticle"));
  if (!FUIServices) Raise(EParamNotAssignedException("UIServices"));
}

void TProjectConverterV3Cal::Convert(const QString& projectFilename) {
  RunConversion(ClassName(), projectFilename, [&] { ConvertInternal(projectFilename); });
  try {
    // Reached only when RunConversion returns normally, so an exception from the conversion never
    // leads to the note.
    ShowConvertMessage();
  } catch (const std::exception& error) {
    // The calendar is converted, with or without its note.
    LogExceptAction("ShowConvertMessage", error, eaRemoved, {}, llWarn);
  }
}

void TProjectConverterV3Cal::ConvertInternal(const QString& projectFilename) const {
  const auto project = TXmlDocument::FromFile(projectFilename);
  // Only version 2 is accepted. A file that already says 3 raises with "Actual: 3 Expected: 2"
  // before a backup is made or anything is changed.
  if (const int version = TDomXmlWrapper().ReadAttributeInteger(project->Root(), "version");
      version != OldCalendarVersion)
    Raise(EProjectConversionError(Format("Version of project \"%s\" is wrong. Actual: %d Expected: %d",
                                         {projectFilename, version, OldCalendarVersion}),
                                  projectFilename));
  const QString place = QualifiedName("ConvertInternal", this);
  GetLogger()->Info(place,
                    Format("Beginning with conversion of project with filename \"%s\"", {projectFilename}));
  // The constructor takes any article, but the page sections come only with a TDefDesignArticle,
  // so another kind is refused here.
  const auto* article = dynamic_cast<const TDefDesignArticle*>(FDefArticle.get());
  if (!article)
    Raise(EWrongArticleType(
        Format("Article with id %s does not support IDefDesignArticle", {FDefArticle->GetId()}),
        TSource(FDefArticle->GetId())));
  const QString datFile = ProjectPaths::DatFileOf(projectFilename);
  // A backup of an empty one would take the place of a good one.
  if (!HasContent(datFile)) Raise(EFileNotExists("Dat-file does not exist", TSource(datFile)));
  TProjectBackupManager().BackupProject(projectFilename);

  AdaptCalendarPrjFile(project->Root(), *article);
  TdtpDocument document;
  document.LoadFromFile(datFile);
  AdaptDtpDocument(document, *article, projectFilename);

  // Opened only when both documents are ready in memory. Commit follows the second save, so an
  // exception in either one leaves the rewrite uncommitted and page file and project file are not
  // accepted singly.
  TProjectRewrite rewrite(projectFilename);
  document.SaveToFile(datFile);
  project->SaveToFile(projectFilename);
  rewrite.Commit();
  GetLogger()->Info(place, Format("Finished conversion of project with filename \"%s\"", {projectFilename}));
}

void TProjectConverterV3Cal::ShowConvertMessage() const {
  const QString place = QualifiedName("ShowConvertMessage", this);
  // The language id serves as the file extension: with an id of "de" the name ends in
  // "CalendarConversion.de". A language without such a file gets a warning in the log and no
  // window.
  const QString file =
      ResourcesFolder() + "Html/CALENDARCONVERSION/CalendarConversion." + FSettings.GetLanguageId();
  if (!FileExists(file)) {
    GetLogger()->Warn(
        place,
        Format("File \"%s\" which should contains a conversion info for the user does not exist", {file}));
    return;
  }
  GetLogger()->Info(place, Format("Conversion info for the user from file \"%s\" will be shown", {file}));
  QString service;
  // Each line is escaped before its break is added, since the text goes into HTML: "A & B" becomes
  // "A &amp; B<br/>".
  for (const QString& line : TPortalXmlHelper(FSettings, Variables::xmlPortal).GetCustomerServiceInfo())
    service += line.toHtmlEscaped() + "<br/>";
  FUIServices->ShowHtmlText(FSettings.GetTitle(),
                            DecodeText(ReadFile(file)).replace("{CUSTOMERSERVICEINFO}", service), 750, 470,
                            true);
}

void RegisterCalendarConverter(IProjectConverterRegistry& registry) {
  registry.RegisterConverter(
      OldCalendarVersion, prgCalendar, [](auto article, TSettings& settings, auto services) {
        return std::make_shared<TProjectConverterV3Cal>(std::move(article), settings, std::move(services));
      });
}

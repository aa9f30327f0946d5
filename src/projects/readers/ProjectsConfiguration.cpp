/*
 * Fills the shared registry with the functions that read the places of a project file, keyed by
 * path and version. The constructor fetches the registry from its context, Init enters the common
 * readers for versions 2 and 3 and adds those of calendars, and the resolver is published last. If
 * a registration fails, the resolver is therefore not set.
 */
#include "projects/readers/ProjectsConfiguration.h"

#include "foundation/core/Context.h"
#include "projects/model/ProjectImageFilenameResolver.h"
#include "projects/readers/NodeReaders.h"

TProjectsConfiguration::TProjectsConfiguration()
    : FReaderReg(TContext<IProjectsReaderRegistry>::GetInstance()) {}

void TProjectsConfiguration::Init() {
  try {
    RegisterCommonReaders(2);
    FReaderReg->RegisterReader(ProjectPath::Calendar, 2, {"TCalendarArticleReader", ReadCalendarArticle});
    FReaderReg->RegisterReader(R"(project\holiday)", 2, {"TCalendarHolidayReader", ReadCalendarHoliday});
    // Lookups compare the whole path, so this spelling must match the element names in the files;
    // the two readers below extend it, for example to project\calender\month\outline.
    const QString month = R"(project\calender\month)";
    FReaderReg->RegisterReader(month, 2, {"TCalendarMonthReader", ReadCalendarMonth});
    FReaderReg->RegisterReader(month + R"(\outline)", 2,
                               {"TCalendarMonthOutlineReader", ReadCalendarMonthOutline});
    FReaderReg->RegisterReader(month + R"(\fill)", 2, {"TCalendarMonthFillReader", ReadCalendarMonthFill});

    // Version 3 gets its own calendar reader and, here, none for holidays or months.
    RegisterCommonReaders(3);
    FReaderReg->RegisterReader(ProjectPath::Calendar, 3, {"TCalendarArticleReaderV3", ReadCalendarArticleV3});

    TContext<IProjectImageFilenameResolver>::SetInstance(std::make_shared<TProjectImageFilenameResolver>());
  } catch (const std::exception& error) {
    // Whatever was registered before a failure stays in the registry.
    LogExceptAction("Init", error, eaWrapped);
    Raise(EInitializationFailed("Initialization of project-configuration failed"));
  }
}

void TProjectsConfiguration::RegisterCommonReaders(int version) {
  // One table serves both versions: a new entry here applies to 2 and 3 alike, while a reader for
  // a single version belongs in Init.
  const struct {
    QString Path;
    TProjectNodeReaderClass Reader;
  } readers[] = {
      {ProjectPath::NonPrint, {"TNonPrintProjectReader", ReadNonPrintProject}},
      {ProjectPath::BasePrint, {"TBasePrintProjectReader", ReadBasePrintProject}},
      {ProjectPath::Print, {"TPrintProjectReader", ReadPrintProject}},
      {ProjectPath::Photowall, {"TPhotowallProjectReader", ReadPhotowallProject}},
      {ProjectPath::NonPhotowall, {"TNonPhotowallProjectReader", ReadNonPhotowallProject}},
      {R"(project\images\image)", {"TProjectImageReader", ReadProjectImage}},
      {R"(project\components\component)", {"TComponentReader", ReadComponent}},
      {R"(project\sections\section)", {"TSectionReader", ReadSection}},
      {ProjectPath::Article, {"TArticleReader", ReadArticle}},
      {ProjectPath::BasePrintSection, {"TBasePrintArticleReader", ReadBasePrintArticle}},
      {ProjectPath::PrintSection, {"TPrintArticleReader", ReadPrintArticle}},
      {ProjectPath::DecorposterSection, {"TDecorposterArticleReader", ReadDecorposterArticle}},
      {ProjectPath::Paged, {"TPagedArticleReader", ReadPagedArticle}},
      {R"(project\crosssellings\crossselling)", {"TCrosssellingReader", ReadCrossselling}},
  };
  for (const auto& [path, reader] : readers) FReaderReg->RegisterReader(path, version, reader);
}

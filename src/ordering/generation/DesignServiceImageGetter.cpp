#include "ordering/generation/DesignServiceImageGetter.h"

#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/core/Broker.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/WaitingTools.h"
#include "layout/designservice/CalendarPages.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/generation/StepProgress.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Png.h"
#include "projects/model/CalendarArticle.h"
#include "projects/model/NonPrintProject.h"

namespace {

constexpr int LayerTries = 5, LayerPauseMs = 500, LayerPauseSliceMs = 100;

std::unique_ptr<TBaseProject> LoadOrderedProject(const QString& file) {
  try {
    return TDefaultBroker().Load<TBaseProject>(file);
  } catch (const std::exception& error) {
    Raise(EProjectLoadError(
        Format("Loading project-entity failed with exception \"%s\"", {ExceptionClassName(error)}), file));
  }
}

/// None for any other project.
const TCalendarArticleV3* DesignCalendarOf(const TBaseProject& project, const QString& file,
                                           const QString& foreign) {
  if (project.GetProduct() != prgCalendar || !dynamic_cast<const TNonPrintProject*>(&project)) return nullptr;
  if (project.GetArticleCount() == 0)
    Raise(EDesignServiceImageGetterError(
        Format("Article-count of project \"%s\" with foreign \"%s\" is 0", {file, foreign})));
  return dynamic_cast<const TCalendarArticleV3*>(&project.GetArticle(0));
}

QList<TPageType> PageTypesOf(const TPagedArticle& article) {
  QList<TPageType> pages;
  for (int index = 0; index < article.GetSectionCount(); ++index) {
    const TDefArticleBaseSection& section = *article.GetSections(index);
    for (int page = 0; page < section.GetQuantity(); ++page) pages << section.GetTypeName();
  }
  return pages;
}

/// The fetching of one calendar's layers.
class TLayerDownload : public TLoggedObject {
  LOGGED_CLASS(TLayerDownload)
 public:
  TLayerDownload(const TProxySettings& proxySettings, TStepProgress& step, const IAbortable& abortable)
      : FService(TConnectionsXmlHelper().GetApiConfig("DESIGN"), proxySettings), FStep(step) {
    // A service that is silent must not keep the customer from cancelling.
    FService.GetConnection().SetOnProgress([&abortable](const TNetProgress&) {
      ProcessMessages();
      return !abortable.GetAborted();
    });
  }

  void Run(const TCalendarArticleV3& calendar, const QString& title, const QString& foreign,
           const QString& folder) {
    const TCalendarSettings settings{calendar.GetStartYear(), calendar.GetStartMonth(),
                                     calendar.GetHolidayCountry(), calendar.GetHolidayRegion()};
    if (!settings.IsSet())
      Raise(EDesignServiceImageGetterError(
          Format("The calendar-settings for foreign=\"%s\" are not set", {foreign})));
    const auto design = FindDesign(foreign, calendar.GetDesignName());
    if (!design)
      Raise(EDesignNotOffered(Format("No design found for foreign=\"%s\" and DesignName=\"%s\"",
                                     {foreign, calendar.GetDesignName()}),
                              title));
    const QList<TPageType> pages = PageTypesOf(calendar);
    const QList<TRenderParameters> parameters = RenderParametersOfPages(pages, settings);
    for (int index = 0; index < pages.size(); ++index) {
      FStep.Tell(index, static_cast<int>(pages.size()));
      GetLogger()->Info(QualifiedName("Run", this),
                        Format("Loading high-resolution images (design-id: %d) of page with index %d",
                               {design->GetId(), index}));
      for (const auto& layer : PictureLayersOf(*design, pages[index]))
        WriteFileSafely(folder + LayerFileName(index, layer->GetLayerType()),
                        GetRenderedLayer(layer->GetId(), parameters[index]));
    }
  }

 private:
  std::shared_ptr<const TDesign> FindDesign(const QString& foreign, const QString& name) {
    const auto designs = FService.GetDesignsForProduct(foreign);
    for (int index = 0; index < designs->GetCount(); ++index)
      if (designs->GetItem(index)->GetName().compare(name, Qt::CaseInsensitive) == 0)
        return designs->GetItem(index);
    return nullptr;
  }

  QByteArray GetRenderedLayer(int layerId, const TRenderParameters& parameters) {
    const QString method = QualifiedName("GetRenderedLayer", this);
    for (int tries = 1;; ++tries) {
      try {
        const QByteArray png = FService.GetRenderedLayerById(layerId, parameters, ftPng, false);
        // Raises for what could not be printed.
        LoadPng(png);
        return png;
      } catch (const std::exception& error) {
        FStep.Breathe();
        if (tries == LayerTries) {
          GetLogger()->Error(
              method, Format("Maximum retry-count of %d reached for method \"%s\" but exception of "
                             "type (%s) with message \"%s\" occured",
                             {LayerTries, method, ExceptionClassName(error), ExceptionMessage(error)}));
          throw;
        }
        GetLogger()->Warn(
            method, Format("Call from method \"%s\" failed after %d tries. Trying again.", {method, tries}));
      }
      TWaitingTools().Wait(LayerPauseMs, LayerPauseSliceMs);
    }
  }

  TDesignService FService;
  TStepProgress& FStep;
};

}  // namespace

EProjectLoadError::EProjectLoadError(const QString& message, const QString& projectFilename)
    : EDesignServiceImageGetterError(Format("%s | ProjectFilename: %s", {message, projectFilename})),
      FProjectFilename(projectFilename) {}

void TDesignServiceImageGetter::LoadHighResLayerImages(const QString& projectFile, const QString& foreign,
                                                       IAbortable& abortable, IUIProgress& progress) {
  const QString method = "LoadHighResLayerImages";
  try {
    GetLogger()->Info(
        QualifiedName(method, this),
        Format("Begin loading high-resolution images for project with filename \"%s\"", {projectFile}));
    const auto project = LoadOrderedProject(projectFile);
    const TCalendarArticleV3* calendar = DesignCalendarOf(*project, projectFile, foreign);
    if (!calendar) return;
    const QString folder = ChangeExtension(projectFile, "") + "/Images/";
    CreateOrderFolder(folder);

    IPelkoManager& events = *TDefaultPelkoManager::GetInstance();
    events.AddEvent(
        pecEvent, "cart.orderGeneration.loadHighResImages.start",
        std::make_shared<TPelkoData>(QStringList{"Product", "Article", "Design"},
                                     QStringList{TProductGroupHelper::ToString(project->GetProduct()),
                                                 project->GetArticleId(), calendar->GetDesignName()}));
    TStepProgress step(progress, abortable);
    TLayerDownload(FProxySettings, step, abortable)
        .Run(*calendar, static_cast<const TNonPrintProject&>(*project).GetTitle(), foreign, folder);
    events.AddEvent(pecEvent, "cart.orderGeneration.loadHighResImages.end");
    GetLogger()->Info(
        QualifiedName(method, this),
        Format("Finished loading high-resolution images for project with filename \"%s\"", {projectFile}));
  } catch (const std::exception& error) {
    const bool passes =
        dynamic_cast<const EAbort*>(&error) || dynamic_cast<const EDesignServiceImageGetterError*>(&error);
    LogExceptAction(method, error, passes ? eaReRaised : eaWrapped);
    if (passes) throw;
    // A call that was broken off for a cancel ends as a failure.
    CheckNotAborted(abortable);
    if (IsConnectionFailure(error))
      Raise(EDesignServiceImageGetterNetworkConnectionFailed(ExceptionMessage(error)));
    Raise(EDesignServiceImageGetterError(Format("Error (%s) with message \"%s\" occured",
                                                {ExceptionClassName(error), ExceptionMessage(error)})));
  }
}

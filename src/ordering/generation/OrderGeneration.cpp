#include "ordering/generation/OrderGeneration.h"

#include "layout/designservice/LayerPictures.h"
#include "ordering/generation/DocumentRepair.h"
#include "ordering/generation/ImageFinders.h"
#include "ordering/generation/Invoice.h"
#include "ordering/generation/OrderDocument.h"
#include "ordering/generation/OrderFile.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/generation/ProductionCopy.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <cerrno>

struct TOrderGeneration::TOrderedProject {
  int SplitGroupIndex;
  QString Id, Foreign;
  const TProjectReference& Reference;

  const TBaseProject& Project() const { return *Reference.GetItem(); }
};

TOrderGeneration::TOrderGeneration(const TBasket& basket, const TDispatchInfo& dispatchInfo,
                                   IAbortable& abortable, const TSettings& settings,
                                   std::shared_ptr<IDesignServiceImageGetter> layerImages)
    : FBasket(basket),
      FDispatchInfo(dispatchInfo),
      FAbortRequest(abortable),
      FSettings(settings),
      FDesignServiceImageGetter(std::move(layerImages)),
      FImageHandlers(std::make_unique<TOrderGenerationImageHandlers>()) {}

TOrderGeneration::~TOrderGeneration() = default;

void TOrderGeneration::RepairInvalidDtpDocuments(TOrderIssues& orderIssues, IUIProgress& progress) {
  RunIteration("RepairInvalidDtpDocuments", [&] {
    ForEachProject(
        TLines::WithoutCrosssellings, progress, [&](const TOrderedProject& ordered, TStepProgress& step) {
          if (!HasPageDocument(ordered.Project())) return;
          const QString pages = PageDocumentOf(FSettings, ordered.Id);
          // A calendar whose change of design was cut short: the editor puts it right on opening.
          if (TLayerPictures(FolderOf(pages)).AreSetAside())
            orderIssues.AddIssue({itFailed, pages, &ordered.Reference, 0, TOrderDocument(pages).PageCount()});
          else
            TDtpDocumentCropRepairer().RepairDocument(orderIssues, ordered.Reference, step, pages);
        });
  });
}

void TOrderGeneration::PrepareDtpDocumentsForProduction(IUIProgress& progress) {
  RunIteration("PrepareDtpDocumentsForProduction", [&] {
    ForEachProject(TLines::All, progress, [&](const TOrderedProject& ordered, TStepProgress& step) {
      if (HasPageDocument(ordered.Project()))
        WriteProductionCopy(ordered.Project(), PageDocumentOf(FSettings, ordered.Id),
                            CreateFolderInOrder(ordered) + ordered.Id + ".dat", step);
    });
  });
}

void TOrderGeneration::LoadHighResolutionLayerImages(IUIProgress& progress) {
  RunIteration("LoadHighResolutionLayerImages", [&] {
    // The number of an accessory names no design.
    ForEachProject(TLines::WithoutCrosssellings, progress,
                   [&](const TOrderedProject& ordered, TStepProgress&) {
                     FDesignServiceImageGetter->LoadHighResLayerImages(
                         ProjectFileOf(FSettings, ordered.Id), ordered.Foreign, FAbortRequest, progress);
                   });
  });
}

void TOrderGeneration::CheckOrderImages(TOrderIssues& orderIssues, IUIProgress& progress) {
  RunStep("CheckOrderImages", "Error while checking order-images", [&] {
    ForEachProject(TLines::WithoutCrosssellings, progress,
                   [&](const TOrderedProject& ordered, TStepProgress& step) {
                     CreateImageHandlers(ordered.Reference, ProjectFolderOf(FSettings, ordered.Id),
                                         CreateFolderInOrder(ordered), *FImageHandlers, step);
                   });
    TStepProgress step(progress, FAbortRequest);
    FImageHandlers->Validate(orderIssues, step);
  });
}

std::vector<TOrderSplitGroupInfo> TOrderGeneration::CreateOrders(IUIProgress& progress) {
  std::vector<TOrderSplitGroupInfo> orders;
  RunStep("CreateOrders", "Error while creating order-xml-files", [&] {
    TStepProgress step(progress, FAbortRequest);
    const int count = FBasket.GetSplitGroupsCount();
    step.Tell(0, count);
    for (int i = 0; i < count; ++i) {
      const QString id = SubOrderId(OrderId(), i), folder = SubOrderFolder(FSettings, id);
      CreateOrderFolder(folder);
      OrderGeneration::TOrderFile(FBasket, FSettings, FDispatchInfo)
          .Generate({folder + id + ".INF", OrderWorkspace(FSettings) + id + ".INF"}, i);
      orders.push_back({id, i});
      step.Tell(i + 1, count);
    }
  });
  return orders;
}

void TOrderGeneration::CopyProjectFiles(IUIProgress& progress) {
  RunStep("CopyProjectFiles", "Error while copying project-files", [&] {
    ForEachProject(TLines::All, progress, [&](const TOrderedProject& ordered, TStepProgress&) {
      const QString source = ProjectFileOf(FSettings, ordered.Id),
                    copy = CreateFolderInOrder(ordered) + ordered.Id + ".prj";
      if (CopyFileTo(source, copy)) return;
      const qint64 reason = errno;
      Raise(EFileException(
          Format("File could not be copied from %s to %s. Windows-Error-Code: %d", {source, copy, reason}),
          TSource(source)));
    });
  });
}

void TOrderGeneration::CreateOrderImages(IUIProgress& progress) {
  RunStep("CreateOrderImages", "Error while creating order-images", [&] {
    TStepProgress step(progress, FAbortRequest);
    FImageHandlers->Execute(step);
  });
}

void TOrderGeneration::ForEachProject(TLines lines, IUIProgress& progress, const TProjectAction& action) {
  std::vector<TOrderedProject> projects;
  for (int index = 0; index < FBasket.GetSplitGroupsCount(); ++index) {
    const TBasketSplitGroup& group = FBasket.GetSplitGroup(index);
    QStringList seen;
    for (int i = 0; i < group.GetItemsCount(); ++i) {
      const TBasketSplitItem& item = group.GetItem(i);
      const QString id = item.GetFileID();
      if (seen.contains(id) || (lines == TLines::WithoutCrosssellings && item.GetIsCrossselling())) continue;
      seen << id;
      projects.push_back({index, id, item.GetForeign(), LoadedProjectOf(FBasket, id)});
    }
  }
  TStepProgress step(progress, FAbortRequest);
  const int count = static_cast<int>(projects.size());
  int done = 0;
  step.Tell(done, count);
  for (const TOrderedProject& project : projects) {
    action(project, step);
    step.Tell(++done, count);
  }
}

void TOrderGeneration::RunStep(const QString& method, const QString& failure,
                               const std::function<void()>& step) const {
  try {
    step();
  } catch (const EAbort& error) {
    LogExceptAction(method, error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction(method, error, eaWrapped);
    Raise(EOrderGenerationError(failure));
  }
}

void TOrderGeneration::RunIteration(const QString& method, const std::function<void()>& step) const {
  try {
    step();
  } catch (const std::exception& error) {
    if (dynamic_cast<const EAbort*>(&error) || dynamic_cast<const EOrderGenerationError*>(&error) ||
        dynamic_cast<const EDesignServiceImageGetterError*>(&error)) {
      LogExceptAction(method, error, eaReRaised);
      throw;
    }
    LogExceptAction(method, error, eaWrapped);
    Raise(EOrderGenerationError(
        Format("Unexpected Exception %s while iterating shoppingbasket", {ExceptionClassName(error)})));
  }
}

QString TOrderGeneration::CreateFolderInOrder(const TOrderedProject& project) {
  const QString folder = SubOrderFolder(FSettings, SubOrderId(OrderId(), project.SplitGroupIndex)) +
                         ChangeExtension(project.Id, "") + '/';
  CreateOrderFolder(folder);
  return folder;
}

/// The first one stays, so that all sub-orders share it.
const QString& TOrderGeneration::OrderId() {
  if (FOrderId.isEmpty()) FOrderId = BuildOrderId(FBasket.GetCustomer(), Now());
  return FOrderId;
}

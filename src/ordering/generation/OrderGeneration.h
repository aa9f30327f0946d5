#pragma once

#include "basket/model/Basket.h"
#include "ordering/generation/IDesignServiceImageGetter.h"
#include "ordering/generation/IOrderGeneration.h"

class TOrderGenerationImageHandlers;
class TStepProgress;

/// Basket, abort flag and settings must outlive it.
class TOrderGeneration : public TLoggedInterfacedObject, public IOrderGeneration {
  LOGGED_CLASS(TOrderGeneration)
 public:
  TOrderGeneration(const TBasket& basket, const TDispatchInfo& dispatchInfo, IAbortable& abortable,
                   const TSettings& settings, std::shared_ptr<IDesignServiceImageGetter> layerImages);
  ~TOrderGeneration() override;

  void RepairInvalidDtpDocuments(TOrderIssues& orderIssues, IUIProgress& progress) override;
  void PrepareDtpDocumentsForProduction(IUIProgress& progress) override;
  void LoadHighResolutionLayerImages(IUIProgress& progress) override;
  void CheckOrderImages(TOrderIssues& orderIssues, IUIProgress& progress) override;
  std::vector<TOrderSplitGroupInfo> CreateOrders(IUIProgress& progress) override;
  void CopyProjectFiles(IUIProgress& progress) override;
  void CreateOrderImages(IUIProgress& progress) override;

 private:
  struct TOrderedProject;
  enum class TLines { All, WithoutCrosssellings };

  using TProjectAction = std::function<void(const TOrderedProject&, TStepProgress&)>;

  /// Once for each sub-order that holds it, however many lines it has there.
  void ForEachProject(TLines lines, IUIProgress& progress, const TProjectAction& action);
  /// What the step raises becomes an EOrderGenerationError with that text, but for a cancel.
  void RunStep(const QString& method, const QString& failure, const std::function<void()>& step) const;
  /// Runs a step whose own errors say enough.
  void RunIteration(const QString& method, const std::function<void()>& step) const;
  QString CreateFolderInOrder(const TOrderedProject& project);
  const QString& OrderId();

  const TBasket& FBasket;
  const TDispatchInfo FDispatchInfo;
  IAbortable& FAbortRequest;
  const TSettings& FSettings;
  const std::shared_ptr<IDesignServiceImageGetter> FDesignServiceImageGetter;
  const std::unique_ptr<TOrderGenerationImageHandlers> FImageHandlers;
  QString FOrderId;
};

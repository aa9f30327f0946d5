#include "ordering/transfer/OrderSteps.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/pricing/BasketContents.h"
#include "foundation/config/PortalXmlHelper.h"
#include "foundation/core/ILogger.h"
#include "ordering/generation/DesignServiceImageGetter.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/generation/OrderGeneration.h"
#include "ordering/generation/OrderIssueTexts.h"
#include "ordering/transfer/frmMsgImagesError.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"
#include "shell/state/Variables.h"

#include <cmath>

namespace {
constexpr int GenerationFailed = 34;

/// Another computer may save a project while the customer pays, or while the order is made from its files.
/// The program itself writes only pages and pictures then.
void CheckProjectsAreAsBought(const TBasket& basket, const TSettings& settings) {
  // Some disks round the time of a file later.
  constexpr TDateTime rounding = 3.0 / (24 * 60 * 60);
  for (const TBasketProjectReference* entry : EntriesInReach(basket)) {
    const QString file = ProjectFileOf(settings, entry->GetId());
    if (std::abs(FileTime(file) - entry->GetLastModified()) > rounding)
      Raise(EBasketChanged(Format("Project-file \"%s\" has changed since it was priced", {file})));
  }
}

void ShowOrderIssues(const TOrderIssues& issues, const QString& customerServicePhone) {
  const QStringList lines = OrderIssuesMessage(issues, customerServicePhone);
  if (lines.isEmpty()) return;
  TfrmMsgImagesError(lines).ShowModal();
  TDefaultLogger::GetInstance()->Warn("TOrderSteps.ShowOrderIssues",
                                      "Showed order-issues-message: " + lines.join(';'));
}
}  // namespace

void TOrderSteps::BeginStep(const QString& name) {
  FView.SetActionText(Format(_("Schritt %d/%d: %s"), {++FCurrentStep, FStepCount, name}));
}

std::vector<TOrderSplitGroupInfo> TOrderSteps::GenerateOrderFiles(const TBasket& basket,
                                                                  IAbortable& abortable,
                                                                  const TSettings& settings,
                                                                  const TFinish& finish) {
  CheckProjectsAreAsBought(basket, settings);
  if (const QString folder = OrderWorkspace(settings); !ClearTempDirectory(settings))
    Raise(EDirectoryException(
              Format("Directory \"%s\" for order-creation could not be recreated successfully", {folder}),
              TSource(folder)),
          TRaisedIn("TOrderSteps.ClearTempDirectory"));

  const TPortalXmlHelper portal(settings, Variables::xmlPortal);
  TOrderIssues issues;
  std::vector<TOrderSplitGroupInfo> subOrders;
  try {
    TOrderGeneration order(basket, portal.GetDispatch(TDeliveryOptionHelper::ToString(basket.GetDelivery())),
                           abortable, settings,
                           std::make_shared<TDesignServiceImageGetter>(settings.GetProxySettings()));
    IUIProgress& progress = FView.GetCurrentProgress();
    const std::pair<const char*, std::function<void()>> steps[] = {
        {"Projekte werden geprüft", [&] { order.RepairInvalidDtpDocuments(issues, progress); }},
        {"Projekte werden vorbereitet", [&] { order.PrepareDtpDocumentsForProduction(progress); }},
        {"Bilder werden nachgeladen", [&] { order.LoadHighResolutionLayerImages(progress); }},
        {"Bildüberprüfung", [&] { order.CheckOrderImages(issues, progress); }},
        {"Auftragsgenerierung", [&] { subOrders = order.CreateOrders(progress); }},
        {"Projektdateien werden kopiert", [&] { order.CopyProjectFiles(progress); }},
        {"Bilder werden kopiert", [&] { order.CreateOrderImages(progress); }}};
    for (const auto& [name, step] : steps) {
      BeginStep(_(name));
      step();
      if (issues.GetMaxType() != itNoError) break;
    }
    if (finish && issues.GetMaxType() == itNoError) finish(subOrders);
  } catch (const std::exception& error) {
    ShowOrderIssues(issues, portal.GetCustomerServicePhone());
    // These have messages of their own.
    const bool passes = IsOneOf<EAbort, EArchiveValidationError, EDesignServiceImageGetterError>(error);
    LogExceptAction("TOrderSteps", "GenerateOrderFiles", error, passes ? eaReRaised : eaWrapped);
    if (passes) throw;
    Raise(EUserException(UserError(GenerationFailed)), TRaisedIn("TOrderSteps.GenerateOrderFiles"));
  }
  if (issues.GetMaxType() == itNoError) {
    CheckProjectsAreAsBought(basket, settings);
    return subOrders;
  }
  ShowOrderIssues(issues, portal.GetCustomerServicePhone());
  Raise(EUserException(UserError(FDamagedError)), TRaisedIn("TOrderSteps.GenerateOrderFiles"));
}

bool TOrderSteps::ClearTempDirectory(const TSettings& settings) {
  const QString folder = OrderWorkspace(settings);
  RemoveFolder(folder);
  return CreateFolder(folder);
}

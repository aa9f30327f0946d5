#include "editors/assistant/AutoImageDistributionPresenter.h"

#include "editors/assistant/FrmBookAssistant.h"
#include "editors/assistant/fraAutoImageDistribution.h"
#include "foundation/core/UserInterfaceThread.h"
#include "shell/state/UserErrorCodes.h"

#include <QPointer>
#include <QThreadPool>

#include <algorithm>

namespace {
constexpr int AverageError = 39, ColorSchemeError = 40, PageSelectionError = 41;
}

TAutoImageDistributionPresenter::TAutoImageDistributionPresenter(TFrmBookAssistant& window,
                                                                 std::shared_ptr<TAssistantModel> model)
    : QObject(&window.DistributionPage()),
      FWindow(window),
      FPage(window.DistributionPage()),
      FModel(std::move(model)),
      FOptions(FModel->GetAutomatedBookAssistantOptions()) {
  using TPage = TfraAutoImageDistribution;
  using TSelf = TAutoImageDistributionPresenter;
  connect(&FPage, &TPage::AverageChanged, this, &TSelf::NotifyAvgImagesPerPageChanged);
  connect(&FPage, &TPage::ColorSchemeChosen, this, &TSelf::NotifyColorSchemeChange);
  connect(&FPage, &TPage::PageSelectionChanged, this, &TSelf::NotifyPageSelectionChanged);
}

void TAutoImageDistributionPresenter::InitializationNeeded() {
  FPage.SetPageSelection(FOptions.PageSelection);
  FPage.SetPageSelectionVisibility(!FModel->GetNonEmptyPages().empty());
  FPage.LoadColorSchemes(FModel->GetColorSchemeMainColors());
  FPage.SetActiveColorScheme(FOptions.SelectedBgColorSchemeIndex);
  const TBookAssistantProject& book = FModel->GetBookAssistantProject();
  FPage.SetImageCount(
      book.GetTotalImageCount() - static_cast<int>(FModel->GetImagePool()->GetPngImages().size()),
      book.GetDistributedImageCount(), false);
  FPage.SetAverageImagesPerPageConstraint(FModel->GetAverageImageCountConstraint());
  ApplyInitialAverage();
}

void TAutoImageDistributionPresenter::ApplyInitialAverage() {
  const int average = FModel->GetInitialAverageImagesPerPageCount();
  FPage.SetAverageImagesPerPageValue(average);
  DoOnNotifyAvgImagesPerPageChanged(average);
}

void TAutoImageDistributionPresenter::DoOnNotifyAvgImagesPerPageChanged(int average) {
  FModel->SetAverageImageCount(average);
  FPage.SetAverageImagesPerPageText(average);
  const TMinMaxConstraint allowed = FModel->GetAverageImageCountConstraint();
  FPage.SetImageCountControlsEnabled(average > allowed.Min, average < allowed.Max);
  TBookAssistantProject& book = FModel->GetBookAssistantProject();
  book.SetPageCount(FModel->GetValidTotalPageCount());
  FPage.SetPageCount(book.GetPageCount());
  FWindow.SetPriceAndDescription(FModel->PriceAsString(), book.GetDescription());
  RequestSamples();
}

void TAutoImageDistributionPresenter::NotifyAvgImagesPerPageChanged(int newAverage) {
  try {
    const TMinMaxConstraint allowed = FModel->GetAverageImageCountConstraint();
    const int average = std::clamp(newAverage, allowed.Min, allowed.Max);
    if (average == FOptions.AverageImageCount) return;
    FModel->KeepChosenAverage(average);
    DoOnNotifyAvgImagesPerPageChanged(average);
  } catch (const std::exception& error) {
    Fail("NotifyAvgImagesPerPageChanged", error, AverageError);
  }
}

void TAutoImageDistributionPresenter::NotifyColorSchemeChange(int newIndex) {
  if (newIndex == FOptions.SelectedBgColorSchemeIndex) return;
  try {
    FModel->SetBackgroundColorScheme(newIndex);
    FPage.SetActiveColorScheme(newIndex);
    RequestSamples();
  } catch (const std::exception& error) {
    Fail("NotifyColorSchemeChange", error, ColorSchemeError);
  }
}

void TAutoImageDistributionPresenter::NotifyPageSelectionChanged(
    TBookAssistantPageSelection newPageSelection) {
  if (newPageSelection == FOptions.PageSelection) return;
  try {
    FModel->SetPageSelection(newPageSelection);
    FPage.SetAverageImagesPerPageConstraint(FModel->GetAverageImageCountConstraint());
    ApplyInitialAverage();
  } catch (const std::exception& error) {
    Fail("NotifyPageSelectionChanged", error, PageSelectionError);
  }
}

void TAutoImageDistributionPresenter::Fail(const QString& method, const std::exception& error,
                                           int userError) const {
  LogExceptAction(method, error, eaWrapped);
  Raise(EUserException(UserError(userError)), TRaisedIn(QualifiedName(method, this)));
}

void TAutoImageDistributionPresenter::RequestSamples() {
  if (!FSamplePreviews)
    FSamplePreviews = std::make_shared<TSampleTemplatePreviews>(FModel->GetLayoutGenerationParams());
  FHasNewerRequest = FIsComputing;
  if (!FIsComputing) ComputeSamples();
}

void TAutoImageDistributionPresenter::ComputeSamples() {
  // The job keeps what it needs, for nobody waits for it: the page may be gone when it ends.
  QThreadPool::globalInstance()->start([self = QPointer(this), previews = FSamplePreviews,
                                        boxes = FOptions.AverageImageCount,
                                        colors = FModel->GetSelectedColorScheme().BgColors] {
    std::optional<std::vector<TBitmap32>> samples;
    try {
      samples = previews->GetTemplatePreviews(boxes, colors);
    } catch (const std::exception& error) {
      ::LogExceptAction("TAutoImageDistributionPresenter", "ComputeSamples", error, eaRemoved,
                        "Error while generatowing sample template-previews. Previews are not shown.",
                        llError);
    }
    RunLater([self, samples = std::move(samples)] {
      if (self) self->SamplesComputed(samples);
    });
  });
  FIsComputing = true;
}

void TAutoImageDistributionPresenter::SamplesComputed(const std::optional<std::vector<TBitmap32>>& samples) {
  FIsComputing = false;
  if (FHasNewerRequest)
    RequestSamples();
  else if (samples)
    FPage.ShowSampleTemplatePreviews(*samples);
}

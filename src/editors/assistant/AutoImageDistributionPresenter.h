#pragma once

#include "editors/assistant/AssistantModel.h"

#include <QObject>

class TfraAutoImageDistribution;
class TFrmBookAssistant;

/// Keeps the page of the layout settings, the price and the model in step. It belongs to that page. The
/// sample layouts are computed on another thread, one request at a time, and only the newest is shown.
class TAutoImageDistributionPresenter : public QObject, public TLoggedObject {
  LOGGED_CLASS(TAutoImageDistributionPresenter)
 public:
  /// The window must be showing the page.
  TAutoImageDistributionPresenter(TFrmBookAssistant& window, std::shared_ptr<TAssistantModel> model);
  void InitializationNeeded();

  // Each raises a user error of its own.
  void NotifyAvgImagesPerPageChanged(int newAverage);
  void NotifyColorSchemeChange(int newIndex);
  void NotifyPageSelectionChanged(TBookAssistantPageSelection newPageSelection);

 private:
  void ApplyInitialAverage();
  void DoOnNotifyAvgImagesPerPageChanged(int average);
  void RequestSamples();
  void ComputeSamples();
  void SamplesComputed(const std::optional<std::vector<TBitmap32>>& samples);
  [[noreturn]] void Fail(const QString& method, const std::exception& error, int userError) const;

  TFrmBookAssistant& FWindow;
  TfraAutoImageDistribution& FPage;
  const std::shared_ptr<TAssistantModel> FModel;
  const TAutomatedBookAssistantOptions& FOptions;
  std::shared_ptr<TSampleTemplatePreviews> FSamplePreviews;
  bool FIsComputing = false, FHasNewerRequest = false;
};

#pragma once

#include "editors/assistant/AssistantModel.h"
#include "platform/forms/Frame.h"

class QLabel;
class QLayout;
class QRadioButton;
class QSlider;
class QToolButton;
class TColorSwatches;
class TSampleRow;

/// The assistant's page on which the customer chooses the colours and how full the pages are to be. It only
/// shows what it is told, and tells what the customer does.
class TfraAutoImageDistribution : public TFrame {
  Q_OBJECT
 public:
  explicit TfraAutoImageDistribution(QWidget* owner = nullptr);

  void SetImageCount(int totalImageCount, int distributedImageCount, bool distributedImageCountVisible);
  void SetImageCountControlsEnabled(bool minus, bool plus);
  void SetPageCount(int count);
  void SetAverageImagesPerPageText(int average);
  void SetAverageImagesPerPageValue(int average);
  void SetAverageImagesPerPageConstraint(TMinMaxConstraint constraint);
  void SetPageSelectionVisibility(bool visible);
  void SetPageSelection(TBookAssistantPageSelection selection);  ///< raises EUnexpectedCaselabel
  void LoadColorSchemes(const std::vector<TColor>& colors);
  void SetActiveColorScheme(int index);
  void ShowSampleTemplatePreviews(const std::vector<TBitmap32>& bitmaps);

  QWidget* pnlPageSelection;
  QRadioButton *rbtAllPages, *rbtUndesignedPages;
  TColorSwatches* pnlColorSchemes;
  QLabel *lblImgCount, *lblImagesPart2, *lblDistributedImageCount, *lblPageCount, *lblPagesPart2;
  QLabel *lblAvgImg, *lblMinAvgImg, *lblMaxAvgImg;
  QSlider* trbAvgImages;
  QToolButton *btnAvgImgMinus, *btnAvgImgPlus;
  TSampleRow* pnlTemplatePreview;

 signals:
  void AverageChanged(int average);
  void ColorSchemeChosen(int index);
  void PageSelectionChanged(TBookAssistantPageSelection selection);

 private:
  QWidget* CreatePageSelectionPanel();
  QWidget* CreateColorSchemePanel();
  QWidget* CreateDistributionPanel();
  QLayout* CreateAverageControls();
};

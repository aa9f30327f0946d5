#pragma once

#include "editors/creative/dialogs/CoveringWindow.h"
#include "shell/modules/ModelViewTypes.h"

#include <QHash>
#include <QImage>
#include <QPointer>

class TfraAutoImageDistribution;
class TfraSelectProjectImages;
class THtmlLabel;
class TStepPanel;

enum TBookAssistantStep { basSelectAssistant, basSelectImages, basDispatchImages };

/// How the window was left.
enum TStepAction { sacCancel, sacBack, sacFinished };

/// What the window asks of its presenter.
class IAssistantPresenter : public virtual IViewPresenter {
 public:
  virtual void GoBack() = 0;
  virtual void GoForward() = 0;
  /// The customer closes the window otherwise than by its buttons.
  virtual bool ShouldCloseAssistant() = 0;
};

/// The wizard of the book assistant: the bar of its steps, the page of the present one, and the way on.
class TFrmBookAssistant : public TCoveringWindow, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TFrmBookAssistant(QWidget* owner);
  /// Without a presenter the page goes too.
  void SetPresenter(IViewPresenter* presenter) override;

  /// The pictures of the second and the third step. Raises EFileException when one is missing.
  void LoadImages(const QString& folder);
  /// With a new page. The settings must outlive it.
  void ShowStepView(TBookAssistantStep step, TSettings& settings);
  /// Raise EInitializationMissing while the other page is shown.
  TfraSelectProjectImages& SelectImagesPage() const;
  TfraAutoImageDistribution& DistributionPage() const;

  void SetPriceAndDescription(const QString& price, const QString& description);
  /// Closes it without a question.
  void Leave(TStepAction action);
  TStepAction GetStepAction() const { return FStepAction; }

  QPushButton *btnBackward, *btnForward;
  QLabel *lblDescription1, *lblPrice;
  THtmlLabel* lblInstruction;
  TStepPanel *pnlSelectDistributionKind, *pnlSelectProjectImages, *pnlSelectImageDistribution;

 protected:
  bool CanClose() override;

 private:
  QWidget* CreateStepBar();
  void ShowInStepBar(bool selectsImages);

  TPanel *pnlFrame, *pnlActiveColor;
  QPointer<QWidget> FPage;
  IAssistantPresenter* FPresenter = nullptr;
  TStepAction FStepAction = sacCancel;
  QHash<QString, QImage> FStepPictures;
};

#include "editors/assistant/FrmBookAssistant.h"

#include "editors/assistant/StepPanel.h"
#include "editors/assistant/fraAutoImageDistribution.h"
#include "editors/assistant/fraSelectProjectImages.h"
#include "platform/application/Messages.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "platform/controls/PictureFile.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>

TFrmBookAssistant::TFrmBookAssistant(QWidget* owner)
    : TCoveringWindow(owner, "FrmBookAssistant", _("Vollautomatischer Fotobuch-Assistent")),
      lblInstruction(NewControl<THtmlLabel>("lblInstruction")),
      pnlFrame(NewControl<TPanel>("pnlFrame")),
      pnlActiveColor(NewControl<TPanel>("pnlActiveColor", pnlFooter)) {
  pnlActiveColor->hide();
  auto* instruction = NewControl<TPanel>("pnlInstruction");
  SetSkinSection(*instruction, "HEADER");
  SetSkinSection(*lblInstruction, "ASSISTANTINSTRUCTION");
  (new QVBoxLayout(instruction))->addWidget(lblInstruction);
  instruction->layout()->setContentsMargins(24, 7, 24, 8);
  (new QVBoxLayout(pnlFrame))->setContentsMargins({});
  Body->addWidget(CreateStepBar());
  Body->addWidget(instruction);
  Body->addWidget(pnlFrame, 1);

  btnBackward = AddButton("btnBackward", _("Zurück"), mrNone);
  Footer->insertWidget(0, btnBackward);
  Footer->addWidget(lblDescription1 = NewLabel("lblDescription1", {}, "ASSISTANTDESCRIPTION"), 1);
  Footer->addWidget(lblPrice = NewControl<QLabel>("lblPrice"));
  SetSkinSection(*lblPrice, "ASSISTANTPRICE");
  lblDescription1->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  btnForward = AddMainButton("btnForward", {}, mrNone);
  // Enter belongs to the lists of photos.
  btnForward->setDefault(false);
  for (const auto& [button, go] :
       {std::pair(btnBackward, &IAssistantPresenter::GoBack), {btnForward, &IAssistantPresenter::GoForward}})
    connect(button, &QPushButton::clicked, this, [this, go = go] {
      if (FPresenter) (FPresenter->*go)();
    });
}

QWidget* TFrmBookAssistant::CreateStepBar() {
  pnlSelectDistributionKind = new TStepPanel("pnlSelectDistributionKind", 1, _("Verteilungsart wählen"));
  pnlSelectProjectImages = new TStepPanel("pnlSelectProjectImages", 2, _("Bilder auswählen"));
  pnlSelectImageDistribution =
      new TStepPanel("pnlSelectImageDistribution", 3, _("Layouteigenschaften einstellen"));
  auto* bar = NewControl<TPanel>("pnlSteps");
  auto* row = new QHBoxLayout(bar);
  row->setContentsMargins({});
  row->setSpacing(0);
  for (TStepPanel* step : {pnlSelectDistributionKind, pnlSelectProjectImages, pnlSelectImageDistribution})
    row->addWidget(step, 1);
  return bar;
}

void TFrmBookAssistant::SetPresenter(IViewPresenter* presenter) {
  FPresenter = dynamic_cast<IAssistantPresenter*>(presenter);
  if (presenter && !FPresenter)
    Raise(EInvalidParamException("Support for Type IAssistantPresenter expected but not found",
                                 TParamName("presenter")));
  // At once, for it stores the folder that the next page is to open with.
  if (!presenter) delete FPage;
}

void TFrmBookAssistant::LoadImages(const QString& folder) {
  for (const QString name : {"STEP2ACTIVE", "STEP2INACTIVE", "STEP3ACTIVE", "STEP3INACTIVE"})
    if (const QString file = folder + name + ".png"; (FStepPictures[name] = LoadPicture(file)).isNull())
      Raise(EFileException(Format("File \"%s\" could not be loaded", {file}), TSource(file)));
}

void TFrmBookAssistant::ShowStepView(TBookAssistantStep step, TSettings& settings) {
  const bool selectsImages = step == basSelectImages;
  ForgetPress();
  delete FPage;
  if (selectsImages) {
    FPage = new TfraSelectProjectImages(settings);
    connect(&SelectImagesPage(), &TfraSelectProjectImages::ImageCountChange, this,
            [this](int count) { btnForward->setEnabled(count > 0); });
  } else {
    FPage = new TfraAutoImageDistribution;
  }
  pnlFrame->layout()->addWidget(FPage);
  FPage->show();
  FPage->setFocus();
  ShowInStepBar(selectsImages);
  lblInstruction->SetHtml(
      selectsImages
          ? _("<b>So einfach geht's:</b><br>Markieren Sie in Ihrer Bildquelle die gewünschten Bilder für das "
              "Fotobuch.<br>Ziehen Sie die markierten Bilder mit gedrückter Maustaste in die Bildauswahl.")
          : _("<b>So einfach geht's:</b><br>Wählen Sie mit dem Schieberegler die Anzahl der Bidler, die Sie "
              "pro Doppelseite verteilen möchten.<br>Oder verwenden Sie dazu die +/- Tasten. Die Seitenzahl "
              "für Ihr Buch passt sich automatisch an."));
  btnForward->setText(selectsImages ? _("Nächster Schritt") : _("Buchvorschlag erstellen"));
  lblDescription1->setVisible(!selectsImages);
  lblPrice->setVisible(!selectsImages);
}

void TFrmBookAssistant::ShowInStepBar(bool selectsImages) {
  const auto show = [this](TStepPanel& step, const QString& picture, bool isActive) {
    step.SetActive(isActive);
    step.SetColor((isActive ? pnlActiveColor : pnlSelectDistributionKind)->Color());
    step.imgStep->SetImage(FStepPictures.value(picture + (isActive ? "ACTIVE" : "INACTIVE")));
  };
  show(*pnlSelectProjectImages, "STEP2", selectsImages);
  show(*pnlSelectImageDistribution, "STEP3", !selectsImages);
  pnlSelectProjectImages->imgFinished->SetImage(
      selectsImages ? QImage() : pnlSelectDistributionKind->imgFinished->Image());
}

TfraSelectProjectImages& TFrmBookAssistant::SelectImagesPage() const {
  auto* page = qobject_cast<TfraSelectProjectImages*>(FPage);
  if (!page)
    Raise(
        EInitializationMissing("Frameinterface for image selection not initialized", TSource(objectName())));
  return *page;
}

TfraAutoImageDistribution& TFrmBookAssistant::DistributionPage() const {
  auto* page = qobject_cast<TfraAutoImageDistribution*>(FPage);
  if (!page)
    Raise(
        EInitializationMissing("Frameinterface for automated image distribution not initialized or does not "
                               "support correct interface",
                               TSource(objectName())));
  return *page;
}

void TFrmBookAssistant::SetPriceAndDescription(const QString& price, const QString& description) {
  lblPrice->setText(price);
  // The product on the first line, all about the article on the second.
  lblDescription1->setText(description.section('\r', 0, 0) + '\n' +
                           description.section('\r', 1).split('\r', Qt::SkipEmptyParts).join(", "));
}

void TFrmBookAssistant::Leave(TStepAction action) {
  FStepAction = action;
  SetModalResult(mrOk);
}

bool TFrmBookAssistant::CanClose() {
  return ModalResult() == mrOk || !FPresenter || FPresenter->ShouldCloseAssistant();
}

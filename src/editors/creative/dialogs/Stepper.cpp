#include "editors/creative/dialogs/Stepper.h"

#include "editors/creative/dialogs/EditorDialog.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QToolButton>

namespace {
constexpr int StepperHeight = 36;

QToolButton* NewStepButton(const QString& name, const QString& sign, const QString& meaning) {
  auto* button = NewControl<QToolButton>(name);
  button->setText(sign);
  button->setToolTip(meaning);
  button->setAccessibleName(meaning);
  button->setAutoRepeat(true);
  button->setFixedSize(StepperHeight, StepperHeight);
  SetSkinSection(*button, "STEPBUTTON");
  return button;
}
}  // namespace

TStepper::TStepper(QWidget& number)
    : btnQuantityMinus(NewStepButton("btnQuantityMinus", "−", _("Weniger"))),
      btnQuantityPlus(NewStepButton("btnQuantityPlus", "+", _("Mehr"))),
      Row(new QHBoxLayout) {
  number.setFixedSize(60, StepperHeight);
  SetSkinSection(number, "STEPNUMBER");
  Row->setSpacing(6);
  Row->addWidget(btnQuantityMinus);
  Row->addWidget(&number);
  Row->addWidget(btnQuantityPlus);
}

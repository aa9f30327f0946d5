#include "editors/assistant/StepPanel.h"

#include "editors/creative/dialogs/EditorDialog.h"
#include "platform/controls/Picture.h"

#include <QBoxLayout>
#include <QLabel>
#include <QStyleOption>
#include <QStylePainter>

TStepPanel::TStepPanel(const QString& name, int number, const QString& caption)
    : imgStep(NewControl<TPicture>("imgStep" + QString::number(number))),
      imgFinished(NewControl<TPicture>("imgFinished" + QString::number(number))) {
  setObjectName(name);
  setFixedHeight(46);
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(24, 0, 24, 2);
  row->setSpacing(10);
  row->addWidget(imgStep, 0, Qt::AlignVCenter);
  row->addWidget(NewControl<QLabel>("lblStep" + QString::number(number), caption));
  row->addWidget(imgFinished, 0, Qt::AlignVCenter);
  row->addStretch();
  SetActive(false);
}

void TStepPanel::SetActive(bool isActive) {
  SetSkinSection(*this, isActive ? "ASSISTANTSTEPACTIVE" : "ASSISTANTSTEP");
  SetSkinSection(*findChild<QLabel*>(), isActive ? "ASSISTANTSTEPNAMEACTIVE" : "ASSISTANTSTEPNAME");
}

/// The skin's edges lie over its colour.
void TStepPanel::paintEvent(QPaintEvent* event) {
  TPanel::paintEvent(event);
  QStyleOption option;
  option.initFrom(this);
  if (Color()) QStylePainter(this).drawPrimitive(QStyle::PE_Widget, option);
}

#include "ordering/transfer/OrderStageForm.h"

#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/web/BrowserPane.h"

#include <QBoxLayout>
#include <QLabel>

TOrderStageForm::TOrderStageForm(QWidget* owner)
    : TForm(owner),
      imgStepBar(NewControl<TPicture>("imgStepBar")),
      wbHtml(NewControl<TBrowserPane>("wbHtml")) {
  auto* stepBar = NewControl<TPanel>("pnlStepBar", "HEADER");
  auto* steps = new QHBoxLayout(stepBar);
  steps->setContentsMargins(16, 12, 16, 12);
  steps->addWidget(imgStepBar, 0, Qt::AlignCenter);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(stepBar);
  rows->addWidget(wbHtml, 1);
}

QLabel* TOrderStageForm::NewLabel(const char* name, const QString& section, const QString& text) {
  auto* label = NewControl<QLabel>(name, section);
  label->setText(text);
  return label;
}

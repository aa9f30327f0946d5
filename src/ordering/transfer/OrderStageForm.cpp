#include "ordering/transfer/OrderStageForm.h"

#include "basket/customer/FormControls.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/web/BrowserPane.h"

#include <QBoxLayout>

TOrderStageForm::TOrderStageForm(QWidget* owner)
    : TForm(owner),
      imgStepBar(NewControl<TPicture>("imgStepBar")),
      wbHtml(NewControl<TBrowserPane>("wbHtml")) {
  auto* stepBar = WithSkin("HEADER", NewControl<TPanel>("pnlStepBar"));
  auto* steps = new QHBoxLayout(stepBar);
  steps->setContentsMargins(16, 12, 16, 12);
  steps->addWidget(imgStepBar, 0, Qt::AlignCenter);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(stepBar);
  rows->addWidget(wbHtml, 1);
}

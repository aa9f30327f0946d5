/*
 * Lays out a small fixed window of three stacked panels and assembles the module around it. The
 * builder makes view, model and module, then joins them through a presenter; the view creates the
 * window through CreateForm.
 */
#include "shell/services/OsSupportHint.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/modules/ApplicationModule.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QPushButton>

namespace {
// A height of 0 leaves the panel free to take what the others leave: 342 - 113 - 56 = 173 pixels
// for the hint.
TPanel* AddPanel(QBoxLayout& rows, const char* name, int height) {
  auto* panel = new TPanel;
  panel->setObjectName(name);
  if (height > 0) panel->setFixedHeight(height);
  rows.addWidget(panel);
  return panel;
}
}  // namespace

TfrmOsSupportHint::TfrmOsSupportHint(QWidget* owner)
    : TForm(owner), imgLogo(new TPicture), lblHint(new THtmlLabel), btnOk(new QPushButton(_("Ok"))) {
  setObjectName("frmOsSupportHint");
  setFixedSize(500, 342);
  imgLogo->setObjectName("imgLogo");
  imgLogo->setFixedSize(177, 99);
  lblHint->setObjectName("lblHint");
  SetControlClasses(*lblHint, {"TsHTMLLabel", "TsLabel"});
  btnOk->setObjectName("btnOk");
  SetSkinSection(*btnOk, "BUTTONPREF");

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  auto* logo = new QHBoxLayout(AddPanel(*rows, "pnlLogo", 113));
  // Margins of 7 above and below leave 113 - 14 = 99 pixels, exactly the picture's height.
  logo->setContentsMargins(16, 7, 16, 7);
  logo->addWidget(imgLogo, 0, Qt::AlignLeft);
  auto* hint = new QVBoxLayout(AddPanel(*rows, "pnlHint", 0));
  hint->setContentsMargins(20, 12, 20, 12);
  hint->addWidget(lblHint, 0, Qt::AlignTop);
  auto* bottom = new QHBoxLayout(AddPanel(*rows, "pnlBottom", 56));
  bottom->setContentsMargins(16, 8, 16, 12);
  bottom->addStretch();
  bottom->addWidget(btnOk);
  SetButtonResult(*btnOk, mrOk);
  btnOk->setFocus();
  // With the form as context, the connection ends when the form is destroyed.
  connect(lblHint, &THtmlLabel::LinkActivated, this, [](const QString& link) { OpenLink(link); });
}

std::shared_ptr<IApplicationModule> TSOsSupportHintModuleBuilder::Build() {
  // The factory is dereferenced, so it must be set before Build is called.
  const auto view = std::make_shared<TOsSupportHintView>(*LegacyFactory());
  const auto model = std::make_shared<TOsSupportHintModel>();
  auto module = std::make_shared<TApplicationModule>(GetActionName(), nullptr, cvmFullView);
  // The module has to exist first, because the presenter is built with its address. That is a
  // plain pointer and does not keep the module alive.
  module->SetPresenter(std::make_shared<TOsSupportHintPresenter>(GetActionName(), module.get(), view, model));
  return module;
}

#include "editors/creative/pages/PagesDialog.h"

#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QToolButton>

TfrmCreativeEditorPages::TfrmCreativeEditorPages(QWidget* owner, const TPageLimits& limits,
                                                 const QString& place)
    : TEditorDialog(owner, "frmCreativeEditorPages", _("Seitenzahl")),
      pnlPageCurrent(NewLabel("pnlPageCurrent", "0")),
      lblPages(NewLabel("lblPages", _("Neue Seitenanzahl: [CURR] Seiten ([MAX] Seiten möglich)"))),
      lblAct(NewLabel("lblAct", _("Die Seiten werden nach der [CURRTITLE] hinzugefügt"), "DIALOGNOTE")),
      Stepper(*pnlPageCurrent),
      btAbort(AddButton("btAbort", _("Abbrechen"), mrAbort)),
      btNext(AddMainButton("btNext", _("Seiten hinzufügen"), mrOk)),
      FLimits(limits),
      FPlace(place),
      FPageCurrent(limits.Current + limits.Interval) {
  setFixedWidth(520);
  pnlPageCurrent->setAlignment(Qt::AlignCenter);
  Stepper.Row->addStretch();
  Body->addWidget(NewLabel("lblCheck", _("Wie viele Seiten möchten Sie hinzufügen?"), "DIALOGHEADLINE"));
  Body->addLayout(Stepper.Row);
  Body->addWidget(lblPages);
  Body->addWidget(lblAct);
  connect(Stepper.btnQuantityMinus, &QToolButton::clicked, this,
          [this] { SetPageCurrent(FPageCurrent - FLimits.Interval); });
  connect(Stepper.btnQuantityPlus, &QToolButton::clicked, this,
          [this] { SetPageCurrent(FPageCurrent + FLimits.Interval); });
}

void TfrmCreativeEditorPages::BeforeShow() {
  TEditorDialog::BeforeShow();
  FPageStr = lblPages->text();
  lblAct->setText(lblAct->text().replace("[CURRTITLE]", FPlace));
  SetPageCurrent(FPageCurrent);
}

bool TfrmCreativeEditorPages::IsPermitted(int count) const {
  return count >= FLimits.Current + FLimits.Interval && count <= FLimits.Max;
}

void TfrmCreativeEditorPages::SetPageCurrent(int count) {
  if (!IsPermitted(count)) return;
  FPageCurrent = count;
  pnlPageCurrent->setNum(count - FLimits.Current);
  lblPages->setText(QString(FPageStr)
                        .replace("[CURR]", QString::number(count))
                        .replace("[MAX]", QString::number(FLimits.Max)));
  Stepper.btnQuantityMinus->setEnabled(IsPermitted(count - FLimits.Interval));
  Stepper.btnQuantityPlus->setEnabled(IsPermitted(count + FLimits.Interval));
}

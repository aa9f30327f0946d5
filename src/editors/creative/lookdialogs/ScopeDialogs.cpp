#include "editors/creative/lookdialogs/ScopeDialogs.h"

#include "platform/controls/Panel.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>

TPanel* NewChoices(const QString& name, const QString& heading) {
  auto* panel = NewControl<TPanel>(name);
  auto* rows = new QVBoxLayout(panel);
  rows->setContentsMargins({});
  rows->setSpacing(8);
  rows->addWidget(NewLabel(name + "Heading", _(heading), "DIALOGSTRONG"));
  return panel;
}

QRadioButton* AddChoice(TPanel& panel, const QString& name, const QString& caption) {
  auto* button = NewControl<QRadioButton>(name, _(caption));
  panel.layout()->addWidget(button);
  return button;
}

TScopeDialog::TScopeDialog(QWidget* owner, const QString& name, const QString& caption)
    : TEditorDialog(owner, name, caption) {
  setFixedWidth(380);
  TPanel* scopes = NewChoices("pnlShapes", "Für welche Fotos soll das gelten?");
  chbShapesSelected = AddChoice(*scopes, "chbShapesSelected", "Nur für markierte Objekte");
  chbShapesPage = AddChoice(*scopes, "chbShapesPage", "Für alle Objekte auf dieser Seite");
  chbShapesProject = AddChoice(*scopes, "chbShapesProject", "Für alle Objekte auf allen Seiten");
  chbShapesSelected->setChecked(true);
  Body->addWidget(scopes, 1, Qt::AlignTop);
  btAbort = AddButton("btAbort", _("Abbrechen"), mrAbort);
  btNext = AddMainButton("btNext", _("Weiter"), mrOk);
}

void TScopeDialog::PresetScope(bool suitsSelection, int pageCount) {
  chbShapesSelected->setEnabled(suitsSelection);
  (suitsSelection ? chbShapesSelected : chbShapesPage)->setChecked(true);
  chbShapesProject->setEnabled(pageCount > 1);
}

TShapeScope TScopeDialog::Selection() const {
  return chbShapesSelected->isChecked()  ? scopeSelected
         : chbShapesPage->isChecked()    ? scopePage
         : chbShapesProject->isChecked() ? scopeProject
                                         : TShapeScope{};
}

void TScopeDialog::KeepTabOrder(QWidgetList first) {
  first << chbShapesSelected << chbShapesPage << chbShapesProject << btAbort << btNext;
  for (qsizetype i = 1; i < first.size(); ++i) setTabOrder(first[i - 1], first[i]);
  btNext->setFocus();
}

TfrmCreativeEditorMask::TfrmCreativeEditorMask(QWidget* owner)
    : TScopeDialog(owner, "frmCreativeEditorMask", _("Masken")) {}

TfrmCreativeEditorBackground::TfrmCreativeEditorBackground(QWidget* owner)
    : TEditorDialog(owner, "frmCreativeEditorBackground", _("Hintergrund")) {
  setFixedWidth(380);
  auto* columns = new QHBoxLayout;
  Body->addLayout(columns);
  TPanel& range = *NewChoices("pnlRange", "Seiten");
  rbtCurrentPage = AddChoice(range, "rbtCurrentPage", "Aktuelle Seite");
  rbtAllPages = AddChoice(range, "rbtAllPages", "Alle Seiten");
  pnlPages = NewChoices("pnlPages", "Bereich");
  rbtLeftPage = AddChoice(*pnlPages, "rbtLeftPage", "Linke Seite");
  rbtRightPage = AddChoice(*pnlPages, "rbtRightPage", "Rechte Seite");
  rbtDoublePage = AddChoice(*pnlPages, "rbtDoublePage", "Doppelseite");
  for (TPanel* panel : {&range, pnlPages}) columns->addWidget(panel, 1, Qt::AlignTop);
  rbtCurrentPage->setChecked(true);
  rbtDoublePage->setChecked(true);
  AddButton("btAbort", _("Abbrechen"), mrAbort);
  AddMainButton("btNext", _("Weiter"), mrOk);
}

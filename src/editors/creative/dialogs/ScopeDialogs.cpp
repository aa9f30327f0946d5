#include "editors/creative/dialogs/ScopeDialogs.h"

#include "foundation/app/Translation.h"
#include "platform/controls/Panel.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>

namespace {
/// Of the buttons on one such panel only one is checked.
TPanel* AddChoices(QBoxLayout& layout, const QString& name, const QString& heading) {
  auto* panel = NewControl<TPanel>(name);
  auto* rows = new QVBoxLayout(panel);
  rows->setContentsMargins({});
  rows->setSpacing(8);
  rows->addWidget(NewLabel(name + "Heading", _(heading), "DIALOGSTRONG"));
  layout.addWidget(panel, 1, Qt::AlignTop);
  return panel;
}

QRadioButton* AddChoice(TPanel& panel, const QString& name, const QString& caption) {
  auto* button = NewControl<QRadioButton>(name, _(caption));
  panel.layout()->addWidget(button);
  return button;
}
}  // namespace

TfrmCreativeEditorMask::TfrmCreativeEditorMask(QWidget* owner, bool hasSelection)
    : TEditorDialog(owner, "frmCreativeEditorMask", _("Masken")) {
  setFixedWidth(380);
  TPanel& scopes = *AddChoices(*Body, "pnlShapes", "Für welche Fotos soll das gelten?");
  chbShapesSelected = AddChoice(scopes, "chbShapesSelected", "Nur für markierte Objekte");
  chbShapesPage = AddChoice(scopes, "chbShapesPage", "Für alle Objekte auf dieser Seite");
  chbShapesProject = AddChoice(scopes, "chbShapesProject", "Für alle Objekte auf allen Seiten");
  chbShapesSelected->setEnabled(hasSelection);
  (hasSelection ? chbShapesSelected : chbShapesPage)->setChecked(true);
  AddButton("btAbort", _("Abbrechen"), mrAbort);
  AddMainButton("btNext", _("Weiter"), mrOk);
}

TShapeScope TfrmCreativeEditorMask::effSelect() const {
  return chbShapesSelected->isChecked() ? scopeSelected
         : chbShapesPage->isChecked()   ? scopePage
                                        : scopeProject;
}

TfrmCreativeEditorBackground::TfrmCreativeEditorBackground(QWidget* owner)
    : TEditorDialog(owner, "frmCreativeEditorBackground", _("Hintergrund")) {
  setFixedWidth(380);
  auto* columns = new QHBoxLayout;
  Body->addLayout(columns);
  TPanel& range = *AddChoices(*columns, "pnlRange", "Seiten");
  rbtCurrentPage = AddChoice(range, "rbtCurrentPage", "Aktuelle Seite");
  rbtAllPages = AddChoice(range, "rbtAllPages", "Alle Seiten");
  pnlPages = AddChoices(*columns, "pnlPages", "Bereich");
  rbtLeftPage = AddChoice(*pnlPages, "rbtLeftPage", "Linke Seite");
  rbtRightPage = AddChoice(*pnlPages, "rbtRightPage", "Rechte Seite");
  rbtDoublePage = AddChoice(*pnlPages, "rbtDoublePage", "Doppelseite");
  rbtCurrentPage->setChecked(true);
  rbtDoublePage->setChecked(true);
  AddButton("btAbort", _("Abbrechen"), mrAbort);
  AddMainButton("btNext", _("Weiter"), mrOk);
}

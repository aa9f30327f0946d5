#include "editors/creative/calendar/frmCalendarSettings.h"

#include "editors/creative/calendar/fraCalendarSettings.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/Panel.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>

TfrmCalendarSettings::TfrmCalendarSettings(QWidget* owner, TfraCalendarSettings* frame)
    : TEditorDialog(owner, "frmCalendarSettings", ProgramTitle()), Frame(frame) {
  setFixedWidth(400);
  auto* pnlFrame = NewControl<TPanel>("pnlFrame");
  auto* whole = new QVBoxLayout(pnlFrame);
  whole->setContentsMargins(0, 4, 0, 0);
  whole->addWidget(Frame);
  Body->addWidget(NewLabel("lblHeadline", {}, "DIALOGHEADLINE"));
  Body->addWidget(pnlFrame);
  Body->addWidget(NewLabel("lblNote", {}, "DIALOGNOTE"));
  GetFrameDesign(*Frame);
  // It belongs where the other dialogs have theirs.
  Footer->addWidget(Frame->btnConfirm);
  SetSkinSection(*Frame->btnConfirm, "BUTTONPREF");
  Frame->btnConfirm->setDefault(true);
  Frame->cbCountries->setFocus();
}

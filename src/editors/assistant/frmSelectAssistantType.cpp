/*
 * Builds the window in which the customer chooses between the automatic assistant and designing
 * the book alone. The constructor stacks a header, the panel of step 1 and two cards side by side,
 * and CreateChoice makes both cards. A click on a card's button stores its type in SelectedType
 * and ends the dialog with mrOk.
 */
#include "editors/assistant/frmSelectAssistantType.h"

#include "editors/assistant/StepPanel.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>

TfrmSelectAssistantType::TfrmSelectAssistantType(QWidget* owner)
    : TEditorDialog(owner, "frmSelectAssistantType", _("Fotobuch-Assistent")),
      btnAutomatedAssistant(
          NewControl<QPushButton>("btnAutomatedAssistant", _("Vollautomatischer Assistent"))),
      btnNoAssistant(NewControl<QPushButton>("btnNoAssistant", _("Ich gestalte mein Fotobuch selbst."))) {
  // The two cards fill this width exactly: 2 x 348, 16 between them and 24 at either side make
  // 760. Who changes one of these numbers must adapt the others.
  setFixedWidth(760);
  SetSkinSection(*this, "BAR");
  // The buttons on the cards end the dialog themselves, so the common footer has nothing to do
  // here.
  pnlFooter->hide();
  SetSkinSection(*btnAutomatedAssistant, "BUTTONPREF");
  btnAutomatedAssistant->setDefault(true);

  auto* headline = new QVBoxLayout;
  headline->setSpacing(0);
  headline->addWidget(NewLabel("lblHeadline1", _("Wir helfen Ihnen bei der"), "ASSISTANTHEADLINE"));
  headline->addWidget(NewLabel("lblHeadline2", _("Gestaltung Ihres Fotobuchs"), "ASSISTANTHEADLINE"));
  auto* promise = NewControl<THtmlLabel>("lblPromise");
  promise->SetHtml(_("Mit unserem Fotobuch-Assistent erhalten<br>") +
                   _("Sie <b>in nur 3 Schritten</b> ein gestaltetes Fotobuch"));
  auto* header = NewControl<TPanel>("pnlHeader");
  SetSkinSection(*header, "HEADER");
  auto* words = new QHBoxLayout(header);
  words->setContentsMargins(24, 18, 24, 18);
  words->setSpacing(16);
  words->addLayout(headline, 1);
  words->addWidget(promise, 1, Qt::AlignVCenter);

  auto* step = new TStepPanel("pnlSelectDistributionKind", 1, _("Verteilungsart wählen"));
  step->SetActive(true);

  auto* choices = new QHBoxLayout;
  choices->setContentsMargins(24, 20, 24, 24);
  choices->setSpacing(16);
  choices->addWidget(CreateChoice(
      *btnAutomatedAssistant, batAutomatedAssistant,
      _("Wir ordnen Ihre Bilder automatisch an. Dabei berücksichtigen wir Zeit- und Ortsinformationen.")));
  choices->addWidget(CreateChoice(
      *btnNoAssistant, batManualCreation,
      _("Verteilen Sie Ihre Bilder manuell im Fotobuch. Die Seitenvorschläge unterstützen Sie dabei.")));

  Body->setContentsMargins({});
  Body->setSpacing(0);
  Body->addWidget(header);
  Body->addWidget(step);
  Body->addLayout(choices);
}

/// Its picture and its label are named after the button: "imgNoAssistant", "lblNoAssistant".
QWidget* TfrmSelectAssistantType::CreateChoice(QPushButton& button, TBookAssistantType type,
                                               const QString& explanation) {
  // The type is captured by value because the handler runs after this call has returned.
  // SelectedType is set before the modal result, so that it is there when the dialog ends.
  connect(&button, &QPushButton::clicked, this, [this, type] {
    SelectedType = type;
    SetModalResult(mrOk);
  });
  // Cuts off the three letters of the prefix: btnNoAssistant gives NoAssistant, and from that the
  // card becomes pnlNoAssistant. A button's name must therefore begin with three such letters.
  const QString name = button.objectName().mid(3);
  auto* card = NewControl<TPanel>("pnl" + name);
  SetSkinSection(*card, "PANEL");
  card->setFixedWidth(348);
  auto* rows = new QVBoxLayout(card);
  rows->setContentsMargins(12, 12, 12, 14);
  rows->setSpacing(12);
  rows->addWidget(NewControl<TPicture>("img" + name), 0, Qt::AlignHCenter);
  button.setMinimumHeight(40);
  rows->addWidget(&button);
  QLabel* label = NewLabel("lbl" + name, explanation, "DIALOGNOTE");
  label->setAlignment(Qt::AlignHCenter | Qt::AlignTop);
  rows->addWidget(label, 1);
  return card;
}

#include "editors/creative/extras/frmCreativeEditorOptions.h"

#include "editors/creative/dialogs/PriceText.h"
#include "editors/creative/extras/OptionsFrames.h"
#include "platform/application/Messages.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/forms/RepaintLock.h"
#include "products/lookups/ArticleDescriptions.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>

namespace {
constexpr QSize SmallestOptionsWindow(700, 500), LargestOptionsWindow(1038, 618);
constexpr int OptionsPanelWidth = 261, OptionsPanelMargin = 18;
}  // namespace

bool TfrmCreativeEditorOptions::ChangeOptions(QWidget* owner, TXmlDocument& project,
                                              const QString& projectFile) {
  TfrmCreativeEditorOptions dialog(owner, project, projectFile);
  if (dialog.ShowModal() != mrOk) return false;
  dialog.FOptions.ApplyTo(project);
  return true;
}

TfrmCreativeEditorOptions::TfrmCreativeEditorOptions(QWidget* owner, const TXmlDocument& project,
                                                     const QString& projectFile)
    : TEditorDialog(owner, "frmCreativeEditorOptions", ProgramTitle()),
      scbOptions(NewControl<QScrollArea>("scbOptions")),
      lblDescription(NewControl<THtmlLabel>("lblDescription")),
      lblDescriptionShort(NewControl<THtmlLabel>("lblDescriptionShort")),
      imgPreview(NewControl<TPicture>("imgPreview")),
      lblDescriptionTitleTopShort(NewLabel("lblDescriptionTitleTopShort", {}, "DIALOGNOTE")),
      lblDescriptionTitleMiddleShort(NewLabel("lblDescriptionTitleMiddleShort", {}, "DIALOGSTRONG")),
      lblPrice(NewLabel("lblPrice", {}, "DIALOGPRICE")),
      btnResetSettings(AddButton("btnResetSettings", _("Einstellungen zurücksetzen"), mrNone)),
      btnBackward(AddButton("btnBackward", _("Abbrechen"), mrCancel)),
      btnForward(AddMainButton("btnForward", _("Auswahl übernehmen"), mrNone)),
      FOptions(project) {
  Footer->removeWidget(btnResetSettings);
  Footer->insertWidget(0, btnResetSettings);
  SetSkinSection(*scbOptions, "OPTIONS");
  scbOptions->setWidgetResizable(true);
  scbOptions->setFocusPolicy(Qt::NoFocus);
  auto* columns = new QHBoxLayout;
  columns->setSpacing(0);
  columns->addWidget(scbOptions, 1);
  columns->addWidget(NewRightPanel());
  Body->setContentsMargins({});
  Body->addLayout(columns);
  setMinimumSize(SmallestOptionsWindow);
  resize(SmallestOptionsWindow);

  connect(btnResetSettings, &QPushButton::clicked, this, [this] {
    FOptions.Reset();
    LoadSettings();
  });
  connect(btnForward, &QPushButton::clicked, this,
          [this, projectFile] { SetModalResult(FOptions.SettingsChanged(projectFile) ? mrOk : mrCancel); });
}

QWidget* TfrmCreativeEditorOptions::NewRightPanel() {
  auto* pnlRight = NewControl<TPanel>("pnlRight");
  SetSkinSection(*pnlRight, "DIALOGASIDE");
  pnlRight->setFixedWidth(OptionsPanelWidth);
  imgPreview->SetStretch(true);
  lblPrice->setAlignment(Qt::AlignRight);
  QLabel* lblHint = NewLabel("lblHint", {}, "BASKETNOTE");
  lblHint->setAlignment(Qt::AlignRight);
  auto* rows = new QVBoxLayout(pnlRight);
  rows->setContentsMargins(OptionsPanelMargin, 20, OptionsPanelMargin, 12);
  rows->setSpacing(0);
  rows->addWidget(lblDescription);
  rows->addSpacing(8);
  rows->addWidget(imgPreview, 0, Qt::AlignHCenter);
  rows->addSpacing(8);
  rows->addStretch();
  for (QWidget* line :
       std::initializer_list<QWidget*>{lblDescriptionTitleTopShort, lblDescriptionTitleMiddleShort,
                                       lblDescriptionShort, lblPrice, lblHint})
    rows->addWidget(line);
  return pnlRight;
}

void TfrmCreativeEditorOptions::BeforeShow() {
  TEditorDialog::BeforeShow();
  LoadSettings();
  btnForward->setFocus();
}

void TfrmCreativeEditorOptions::LoadSettings() {
  const TRepaintLock lock(*scbOptions);
  const int scrolled = scbOptions->verticalScrollBar()->value();
  // The click that has led here is still running in one of its items.
  if (QWidget* old = scbOptions->takeWidget()) ReleaseWindow(*old);
  auto* column = new QWidget;
  auto* rows = new QVBoxLayout(column);
  rows->setContentsMargins(24, 20, 24, 20);
  rows->setSpacing(18);
  Groups.clear();
  for (const TOptionsGroup& group : FOptions.Groups()) {
    auto* frame = new TfrmCreativeEditorOptionsGroup(group, FOptions.Product());
    connect(frame, &TfrmCreativeEditorOptionsGroup::ChangeSettings, this,
            [this, index = Groups.size()](const QString& itemId) { ChangeSettings(index, itemId); });
    rows->addWidget(frame);
    Groups.push_back(frame);
  }
  rows->addStretch();
  scbOptions->setWidget(column);
  column->setAutoFillBackground(false);
  UpdateDescriptions();
  scbOptions->verticalScrollBar()->setValue(scrolled);
}

void TfrmCreativeEditorOptions::ChangeSettings(size_t group, const QString& itemId) {
  if (!FOptions.Select(group, itemId)) return UpdateDescriptions();
  LoadSettings();
  if (QWidget* clicked = group < Groups.size() ? Groups[group]->Item(itemId) : nullptr) clicked->setFocus();
}

void TfrmCreativeEditorOptions::UpdateDescriptions() {
  constexpr QSize largestPreview(OptionsPanelWidth - 2 * OptionsPanelMargin, 150);
  lblDescription->SetHtml(FOptions.DescriptionHtml());
  imgPreview->SetImage(LoadOptionPicture(FOptions.PreviewFile()));
  const QSize picture = imgPreview->sizeHint();
  imgPreview->setFixedSize(picture.scaled(picture.boundedTo(largestPreview), Qt::KeepAspectRatio));
  imgPreview->setVisible(!imgPreview->Image().isNull());
  lblDescriptionTitleTopShort->setText(PortalTools::GetProductDescription(FOptions.Product()));
  lblDescriptionTitleMiddleShort->setText(
      PortalTools::GetDescription(FOptions.Product(), FOptions.Article()));
  lblDescriptionShort->SetHtml(FOptions.OptionLinesHtml());
  lblDescriptionShort->setVisible(!lblDescriptionShort->Html().isEmpty());
  const bool canBeTaken = FOptions.LeadsToArticle();
  lblPrice->setText(canBeTaken ? ArticlePriceText(FOptions.Product(), FOptions.Article(), FOptions.Price())
                               : QString());
  btnForward->setEnabled(canBeTaken);
  FitFormSize();
}

void TfrmCreativeEditorOptions::FitFormSize() {
  ensurePolished();
  const QSize column = scbOptions->widget()->sizeHint();
  const int description = lblPrice->parentWidget()->layout()->totalHeightForWidth(OptionsPanelWidth);
  const QSize wanted(column.width() + OptionsPanelWidth,
                     std::max(column.height(), description) + pnlFooter->sizeHint().height());
  resize(size().expandedTo(wanted.boundedTo(LargestOptionsWindow)));
}

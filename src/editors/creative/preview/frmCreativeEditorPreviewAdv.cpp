#include "editors/creative/preview/frmCreativeEditorPreviewAdv.h"

#include "editors/creative/context/HelpPage.h"
#include "editors/creative/preview/NavigatorButtons.h"
#include "editors/creative/preview/PageStripList.h"
#include "editors/creative/preview/PreviewPicture.h"
#include "editors/creative/preview/ProjectPreview.h"
#include "foundation/core/Exceptions.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/Picture.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>

#include <algorithm>

namespace {
constexpr int LeastLook = 1000;  // milliseconds
}

TfrmCreativeEditorPreviewAdv::TfrmCreativeEditorPreviewAdv(QWidget* owner)
    : TCoveringWindow(owner, "frmCreativeEditorPreviewAdv",
                      Format("%s - %s", {ProgramTitle(), _("Projektvorschau")})) {
  CreateHeader();
  ienPreview = new TPreviewPicture;
  Body->addWidget(ienPreview, 1);
  Navigator = new TNavigatorButtons(*ienPreview, *ienPreview);
  CreateWarning();
  CreateStrip();
  CreateFooter();
  tmr.setSingleShot(true);
  tmr.callOnTimeout(this, [this] { Render(); });
  connect(ienPreview, &TPreviewPicture::Resized, this, [this] {
    PlaceWarning();
    tmr.start(ienPreview->Picture().isNull() ? 0 : 200);
  });
  connect(Navigator, &TNavigatorButtons::Turned, this, [this](int step) { ShowPage(FPageIndex + step); });
}

void TfrmCreativeEditorPreviewAdv::CreateHeader() {
  pnlHeader = NewControl<TPanel>("pnlHeader");
  SetSkinSection(*pnlHeader, "HEADER");
  QLabel* hint = NewLabel("lblHint");
  hint->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  auto* row = new QHBoxLayout(pnlHeader);
  row->setContentsMargins(16, 4, 24, 4);
  row->addWidget(NewControl<TPicture>("imgLogo"));
  row->addWidget(hint, 1);
  Body->addWidget(pnlHeader);
  pnlHeader->hide();
}

void TfrmCreativeEditorPreviewAdv::CreateWarning() {
  const QString text = _("Die Bildqualität reicht für eine Darstellung in dieser Größe nicht aus.");
  pnlWarning = NewControl<TPanel>("pnlWarning", ienPreview);
  SetSkinSection(*pnlWarning, "PREVIEWWARNING");
  auto* sign = NewControl<TPicture>("imgWarning");
  sign->SetImage(DrawMessageSign(TMessageSign::Warning, 24, devicePixelRatioF()));
  auto* row = new QHBoxLayout(pnlWarning);
  row->setContentsMargins(10, 5, 14, 5);
  row->addWidget(sign);
  row->addWidget(NewControl<QLabel>("lblWarning", text));
  pnlWarning->installEventFilter(this);
  pnlWarning->hide();

  pnlWarningHint = NewControl<TPanel>("pnlWarningHint", ienPreview);
  SetSkinSection(*pnlWarningHint, "PANEL");
  htmWarningHint = NewControl<THtmlView>("htmWarningHint");
  (new QHBoxLayout(pnlWarningHint))->addWidget(htmWarningHint);
  pnlWarningHint->resize(500, 150);
  pnlWarningHint->hide();
  const QString page = HtmlPageFile("QUALITYPREVIEW/QUALITYPREVIEW");
  if (FileExists(page))
    htmWarningHint->LoadFile(page);
  else
    htmWarningHint->LoadText(text);
}

void TfrmCreativeEditorPreviewAdv::CreateStrip() {
  pnlPages = NewControl<TPanel>("pnlPages");
  SetSkinSection(*pnlPages, "STRIPPANEL");
  vrtPages = new TPageStripList;
  vrtPages->setAccessibleName(_("Seiten"));
  auto* row = new QHBoxLayout(pnlPages);
  row->setContentsMargins(4, 6, 4, 0);
  row->addWidget(vrtPages);
  Body->addWidget(pnlPages);
  connect(vrtPages, &TThumbnailList::SelectionChanged, this, [this] {
    const std::vector<int> chosen = vrtPages->Selection();
    ShowPage(chosen.empty() ? FPageIndex : chosen.front());
  });
}

void TfrmCreativeEditorPreviewAdv::CreateFooter() {
  btnBackward = AddButton("btnBackward", _("Zurück"), mrNone);
  Footer->insertWidget(0, btnBackward);
  pnlDescription = NewControl<TPanel>("pnlDescription");
  lblDescription1 = NewLabel("lblDescription1", {}, "DIALOGNOTE");
  lblDescription2 = NewLabel("lblDescription2", {}, "DIALOGSTRONG");
  lblPreis = NewLabel("lblPreis", {}, "DIALOGPRICE");
  auto* grid = new QGridLayout(pnlDescription);
  grid->setContentsMargins(0, 0, 12, 0);
  grid->setVerticalSpacing(0);
  grid->setHorizontalSpacing(20);
  grid->addWidget(lblDescription1, 0, 0, Qt::AlignRight);
  grid->addWidget(lblDescription2, 1, 0, Qt::AlignRight);
  grid->addWidget(lblPreis, 0, 1, 2, 1);
  for (QLabel* label : {lblDescription1, lblDescription2, lblPreis}) label->setWordWrap(false);
  Footer->addWidget(pnlDescription);
  btnForward = AddMainButton("btnForward", _("In den Warenkorb"), mrNone);
  // Enter is pressed while leafing through the pages, too. A click that comes too early must not give the
  // button the keyboard, or the next Enter would press it.
  btnForward->setDefault(false);
  btnForward->setFocusPolicy(Qt::TabFocus);
  btnForward->installEventFilter(this);
  pnlDescription->hide();
  btnForward->hide();
  connect(btnBackward, &QPushButton::clicked, this, [this] { Leave(mrNo); });
  connect(btnForward, &QPushButton::clicked, this, [this] { Leave(mrOk); });
}

void TfrmCreativeEditorPreviewAdv::SetParams(const TActionParam& param) {
  FParam = std::dynamic_pointer_cast<IPreviewProjectParam>(param);
  if (!FParam)
    Raise(EInvalidParamException("Param does not support IPreviewProjectParam", TParamName("param")),
          TRaisedIn("TfrmCreativeEditorPreviewAdv.SetParams"));
  if (!FParam->GetIsContinue()) return;
  for (QWidget* control : std::initializer_list<QWidget*>{pnlHeader, pnlDescription, btnForward})
    control->show();
  btnBackward->setText(_("Bearbeiten"));
}

void TfrmCreativeEditorPreviewAdv::BeforeShow() {
  TCoveringWindow::BeforeShow();
  const TWaitCursor wait;
  FProject = std::make_unique<TPreviewedProject>(FParam->GetProjectFile(), PreviewLender());
  const auto description = FProject->Description(FParam->GetQuantity());
  lblDescription1->setText(description.First);
  lblDescription2->setText(description.Second);
  lblPreis->setText(description.Price);
  // What cannot be shown cannot be ordered either.
  btnForward->setEnabled(FProject->PageCount() > 0);
  FPageIndex = std::clamp(FParam->GetProjectPageIndex() - 1, 0, std::max(0, FProject->PageCount() - 1));
  pnlPages->setVisible(FProject->PageCount() > 1);
  if (FProject->PageCount() > 1) SetPages();
  FSeen.start();
}

void TfrmCreativeEditorPreviewAdv::SetPages() {
  for (int index = 0; index < FProject->PageCount(); ++index) {
    TThumbnailItem item;
    item.Caption = FProject->StripCaption(index);
    item.Picture = FProject->StripPicture(index);
    vrtPages->Add(std::move(item));
  }
  vrtPages->FitCells(FProject->StripPictureSize());
  vrtPages->setFocus();
}

void TfrmCreativeEditorPreviewAdv::ShowPage(int index) {
  if (index < 0 || index >= FProject->PageCount()) return;
  vrtPages->SelectOnly(index);
  if (std::exchange(FPageIndex, index) != index) Render();
}

void TfrmCreativeEditorPreviewAdv::Render() {
  if (!isVisible() || FProject->PageCount() == 0) return;
  const TWaitCursor wait;
  if (FProject->PageCount() > 1) vrtPages->SelectOnly(FPageIndex);
  Navigator->SetPage(FPageIndex, FProject->PageCount());
  const QImage picture = FProject->Render(FPageIndex, ienPreview->Room());
  pnlWarning->setVisible(!FProject->QualityGood());
  PlaceWarning();
  if (ienPreview->Picture().isNull()) FSeen.start();
  // Captions stand at the page's lower edge, and the days of many calendars.
  ienPreview->SetPicture(picture, FProject->Captions().OfHalves(FPageIndex),
                         pnlWarning->isHidden() ? 0 : pnlWarning->height());
}

void TfrmCreativeEditorPreviewAdv::PlaceWarning() {
  pnlWarning->adjustSize();
  const int middle = ienPreview->width() / 2;
  pnlWarning->move(middle - pnlWarning->width() / 2, ienPreview->height() - pnlWarning->height() - 4);
  pnlWarningHint->move(middle - pnlWarningHint->width() / 2, pnlWarning->y() - pnlWarningHint->height() - 10);
}

bool TfrmCreativeEditorPreviewAdv::eventFilter(QObject* watched, QEvent* event) {
  // The editor's button lies in the same place, and a slow second click on it is not meant for this one.
  const bool isPressed =
      event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick;
  if (watched == btnForward && isPressed && !FSeen.hasExpired(LeastLook)) return true;
  if (watched == pnlWarning && (event->type() == QEvent::Enter || event->type() == QEvent::Leave))
    pnlWarningHint->setVisible(event->type() == QEvent::Enter);
  return TCoveringWindow::eventFilter(watched, event);
}

bool TfrmCreativeEditorPreviewAdv::PreviewKey(QKeyEvent& event) {
  const bool isNext = event.key() == Qt::Key_Right || event.key() == Qt::Key_PageDown;
  if (!isNext && event.key() != Qt::Key_Left && event.key() != Qt::Key_PageUp)
    return TCoveringWindow::PreviewKey(event);
  ShowPage(FPageIndex + (isNext ? 1 : -1));
  return true;
}

void TfrmCreativeEditorPreviewAdv::Leave(TModalResult result) {
  FParam->SetModalResult(result);
  SetModalResult(result);
}

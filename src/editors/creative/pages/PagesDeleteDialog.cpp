#include "editors/creative/pages/PagesDeleteDialog.h"

#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QPushButton>

#include <algorithm>

namespace {
/// A click or the space bar marks a sheet or frees it again; the other keys only move on.
class TSheetList : public TPageStripList {
 public:
  TSheetList() {
    connect(this, &TThumbnailList::SelectionChanged, this, [this] { FIsUntouched = false; });
  }

 protected:
  void mousePressEvent(QMouseEvent* event) override {
    if (event->modifiers() == Qt::NoModifier) event->setModifiers(Qt::ControlModifier);
    if (event->modifiers() == Qt::ControlModifier) BeginMarking(ItemAt(event->position().toPoint()));
    TPageStripList::mousePressEvent(event);
  }
  void mouseDoubleClickEvent(QMouseEvent* event) override { mousePressEvent(event); }

  void keyPressEvent(QKeyEvent* event) override {
    if (event->key() == Qt::Key_Space) {
      event->setModifiers(Qt::ControlModifier);
      BeginMarking(Focused());
    }
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) return event->ignore();
    if (event->modifiers() & (Qt::ControlModifier | Qt::ShiftModifier))
      return TPageStripList::keyPressEvent(event);
    const std::vector<int> marked = Selection();
    const QSignalBlocker quiet(this);
    TPageStripList::keyPressEvent(event);
    for (int index = 0; index < Count(); ++index) Select(index, std::ranges::binary_search(marked, index));
  }

 private:
  /// What was marked unasked may lie out of sight. It goes as soon as the customer marks another sheet.
  void BeginMarking(int sheet) {
    if (!FIsUntouched || sheet < 0 || IsSelected(sheet)) return;
    for (const int unasked : Selection()) Select(unasked, false);
  }

  bool FIsUntouched = true;
};

bool CrossOutMarked(QPainter& painter, const TThumbnailItem&, const TTileState& state) {
  if (!state.IsSelected) return false;
  const QColor red("#c4524a");
  const QPointF middle = QRectF(state.Picture).center();
  painter.fillRect(state.Picture, QColor(255, 255, 255, 130));
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(red);
  painter.drawEllipse(middle, 13, 13);
  painter.setPen(QPen(Qt::white, 2.2, Qt::SolidLine, Qt::RoundCap));
  painter.drawLine(middle + QPointF(-5, -5), middle + QPointF(5, 5));
  painter.drawLine(middle + QPointF(-5, 5), middle + QPointF(5, -5));
  return true;
}
}  // namespace

TfrmCreativeEditorPagesDelete::TfrmCreativeEditorPagesDelete(QWidget* owner, const TPageLimits& limits,
                                                             std::vector<TThumbnailItem> sheets, int focused)
    : TEditorDialog(owner, "frmCreativeEditorPagesDelete", _("Seiten entfernen")),
      lblCheck(NewLabel("lblCheck",
                        limits.Interval == 8
                            ? _("Markieren Sie die Seiten, die Sie entfernen möchten. Die Anzahl zu "
                                "löschender Seiten muss ein Vielfaches von acht sein.")
                            : _("Markieren Sie die Seiten, die Sie entfernen möchten."),
                        "DIALOGHEADLINE")),
      lblHint(NewLabel("lblHint", _("Die Anzahl zu löschender Seiten muss ein Vielfaches von vier sein."))),
      lblInterval(NewLabel("lblInterval", _("Sie haben [INTERVAL] Seiten zum Löschen markiert."))),
      lblNewCount(NewLabel("lblNewCount", _("Nach dem Löschen enthält Ihr Buch [NEWCOUNT] Seiten."))),
      vrtPages(new TSheetList),
      btAbort(AddButton("btAbort", _("Abbrechen"), mrAbort)),
      btNext(AddMainButton("btNext", _("Markierte Seiten löschen"), mrOk)),
      FLimits(limits),
      FFocused(std::clamp(focused, 0, std::max(0, static_cast<int>(sheets.size()) - 1))) {
  setFixedWidth(860);
  const QSize picture = sheets.empty() ? QSize(80, 60) : sheets.front().Picture.size();
  for (TThumbnailItem& sheet : sheets) vrtPages->Add(std::move(sheet));
  vrtPages->SetMultiSelect(true);
  vrtPages->SetTileDrawing({}, CrossOutMarked);
  vrtPages->setAccessibleName(lblCheck->text());
  Body->addWidget(lblCheck);
  Body->addWidget(lblHint);
  Body->addWidget(vrtPages);
  auto* counts = new QVBoxLayout;
  counts->setSpacing(2);
  counts->addWidget(lblInterval);
  counts->addWidget(lblNewCount);
  Body->addLayout(counts);
  Body->addWidget(
      NewLabel("lblWarning", _("Dieser Vorgang kann nicht rückgängig gemacht werden."), "DIALOGWARNING"));
  lblHint->setVisible(Variables::Select.Product == "DPB");
  vrtPages->FitCells(picture);
  connect(vrtPages, &TThumbnailList::SelectionChanged, this, [this] { SelectionChanged(); });
}

void TfrmCreativeEditorPagesDelete::BeforeShow() {
  TEditorDialog::BeforeShow();
  FPageIntervalStr = lblInterval->text();
  FPageNewCountStr = lblNewCount->text();
  MarkFirstInterval();
  vrtPages->setFocus();
}

void TfrmCreativeEditorPagesDelete::showEvent(QShowEvent* event) {
  TEditorDialog::showEvent(event);
  vrtPages->Centre(FFocused);
}

void TfrmCreativeEditorPagesDelete::MarkFirstInterval() {
  const int count = std::min(vrtPages->Count(), static_cast<int>(Round(FLimits.Interval / 2.0)));
  const int first = std::min(FFocused, vrtPages->Count() - count);
  if (count > 0) vrtPages->SelectOnly(FFocused);
  for (int index = first; index < first + count; ++index) vrtPages->Select(index);
  SelectionChanged();
}

void TfrmCreativeEditorPagesDelete::SelectionChanged() {
  std::vector<int> marked = vrtPages->Selection();
  const auto isTooMany = [this] {
    return FLimits.Current - 2 * std::ssize(vrtPages->Selection()) < FLimits.Min;
  };
  for (auto sheet = marked.rbegin(); sheet != marked.rend() && isTooMany(); ++sheet)
    if (!std::ranges::binary_search(FMarked, *sheet)) vrtPages->Select(*sheet, false);
  FMarked = vrtPages->Selection();

  const int pages = 2 * static_cast<int>(FMarked.size());
  const int remaining = FLimits.Current - pages / FLimits.Interval * FLimits.Interval;
  lblInterval->setText(QString(FPageIntervalStr).replace("[INTERVAL]", QString::number(pages)));
  lblNewCount->setText(QString(FPageNewCountStr).replace("[NEWCOUNT]", QString::number(remaining)));
  btNext->setEnabled(pages % FLimits.Interval == 0);
}

/*
 * Shows as a pie with a legend how the room on a volume is divided. The constructor lays out the
 * labels once; ShowUse fills in figures and picture and can be called again whenever they change.
 * The swatches of the legend come from the same drawing function and colour constants as the pie,
 * which keeps the two in step.
 */
#include "home/projectlist/DiskUse.h"

#include "editors/creative/dialogs/EditorDialog.h"
#include "platform/system/Volumes.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"
#include "shell/state/VolumeCaption.h"

#include <QGridLayout>
#include <QLabel>
#include <QPainter>

namespace {
constexpr QRgb BusyColour = 0xb9cbc8, ProjectsColour = 0xc9781c, FreeColour = 0x1f7a74;
constexpr int PieSize = 76, SwatchSize = 13;

// Counts in units of 2^30 bytes: 1610612736 bytes give 1.5.
double Gigabytes(qint64 bytes) { return static_cast<double>(bytes) / (1 << 30); }

// Draws the slices clockwise from the top in the order given. Only their proportions matter, not
// their unit.
QPixmap DrawPie(int size, double pixelRatio, std::initializer_list<std::pair<double, QRgb>> slices) {
  // The pixmap has real pixels, 152 for a size of 76 at a ratio of 2, while the painter goes on
  // counting in units of size.
  QPixmap pie(QSize(size, size) * pixelRatio);
  pie.setDevicePixelRatio(pixelRatio);
  pie.fill(Qt::transparent);
  double total = 0, done = 0;
  for (const auto& slice : slices) total += slice.first;
  // Without any value there is nothing to divide by; the picture stays transparent.
  if (total <= 0) return pie;
  QPainter painter(&pie);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  constexpr int circle = 360 * 16;
  for (const auto& [value, colour] : slices) {
    painter.setBrush(QColor(colour));
    // Qt counts sixteenths of a degree, anticlockwise from three o'clock. A quarter circle, 1440,
    // is therefore the top, and a negative span runs clockwise. With the values 1 and 3 the first
    // slice starts at 1440 and spans -1440, the second starts at 0 and spans -4320.
    painter.drawPie(0, 0, size, size, circle / 4 - qRound(done / total * circle),
                    -qRound(value / total * circle));
    done += value;
  }
  return pie;
}
}  // namespace

TDiskUse::TDiskUse(QWidget* owner) : QWidget(owner), chtHdd(NewControl<QLabel>("chtHdd")) {
  auto* grid = new QGridLayout(this);
  grid->setContentsMargins({});
  grid->setHorizontalSpacing(10);
  grid->setVerticalSpacing(2);
  grid->addWidget(chtHdd, 0, 0, 4, 1);
  const auto addValue = [&](int row, const char* name) {
    auto* value = NewControl<QLabel>(name);
    grid->addWidget(value, row, 3, Qt::AlignRight);
    return value;
  };
  const auto addShare = [&](int row, const char* name, const QString& caption, QRgb colour) {
    auto* swatch = new QLabel;
    // A single slice takes the whole circle, whatever its value, and so makes a round swatch.
    swatch->setPixmap(DrawPie(SwatchSize, devicePixelRatioF(), {{1, colour}}));
    grid->addWidget(swatch, row, 1);
    grid->addWidget(new QLabel(caption), row, 2);
    return addValue(row, name);
  };
  lbHddTotalCaption = NewLabel("lbHddTotalCaption", {}, "DIALOGSTRONG");
  lbHddTotalCaption->setWordWrap(false);
  grid->addWidget(lbHddTotalCaption, 0, 1, 1, 2);
  grid->setColumnStretch(2, 1);
  lbHddTotal = addValue(0, "lbHddTotal");
  lbHddBusy = addShare(1, "lbHddBusy", _("Belegter Speicher:"), BusyColour);
  lbHddProjects = addShare(2, "lbHddProjects", _("Gespeicherte Projekte:"), ProjectsColour);
  lbHddFree = addShare(3, "lbHddFree", _("Freier Speicher:"), FreeColour);
}

void TDiskUse::ShowUse(const QString& projectsFolder, qint64 projectBytes) {
  const auto space = VolumeSpace(projectsFolder);
  const double total = space ? Gigabytes(space->Total) : 0, free = space ? Gigabytes(space->Available) : 0;
  // What is neither free nor taken by projects: of 100 GB with 40 free and 10 in projects, 50 are
  // busy. The figures are obtained separately and need not add up, so the rest is kept from
  // falling below zero.
  const double projects = Gigabytes(projectBytes), busy = std::max(total - free - projects, 0.0);
  lbHddTotalCaption->setText(_("Speicherkapazität auf ") + QuotedVolumeCaption(projectsFolder));
  // This figure comes from the caller and is shown even when the volume cannot be read; the other
  // three then become a dash.
  lbHddProjects->setText(Format("%.2f GB", {projects}, TNumberStyle::User));
  for (const auto& [label, value] : {std::pair(lbHddTotal, total), {lbHddBusy, busy}, {lbHddFree, free}})
    label->setText(space ? Format("%.2f GB", {value}, TNumberStyle::User) : "–");
  // A few projects would be too thin a slice to see.
  const double slice = !space || projects == 0 ? 0 : projects > 1 ? projects : 1.5;
  // The widened slice serves the picture only: projects of 0.2 GB are drawn as 1.5, while their
  // label says 0.20.
  chtHdd->setPixmap(DrawPie(PieSize, devicePixelRatioF(),
                            {{slice, ProjectsColour}, {busy, BusyColour}, {free, FreeColour}}));
}

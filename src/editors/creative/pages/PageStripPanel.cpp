#include "editors/creative/pages/PageStripPanel.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/pages/PageRules.h"
#include "editors/creative/preview/StripPictures.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QGridLayout>
#include <QPainter>
#include <QStyle>

namespace {
QToolButton* NewPageButton(const QString& name, const QString& icon, const QString& caption,
                           const QString& hint) {
  QToolButton* button = NewIconButton(nullptr, name, icon, hint);
  button->setText(_(caption));
  button->setIconSize({18, 18});
  button->setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
  button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  SetSkinSection(*button, "PAGEBUTTON");
  return button;
}

void DrawTileIcon(QPainter& painter, const QRect& half, const QString& name, bool isEnabled) {
  const QImage icon =
      LoadPicture(ResourcesFolder() + "KeyAccount/" + name + (isEnabled ? ".png" : "_disabled.png"));
  painter.drawImage(
      QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, icon.deviceIndependentSize().toSize(), half),
      icon);
}
}  // namespace

TPageStripPanel::TPageStripPanel(QWidget* parent)
    : TPanel(parent),
      vrtPages(new TPageStripList),
      pnlPageButtons(NewControl<TPanel>("pnlPageButtons")),
      btnPageLeft(NewPageButton("btnPageLeft", "left", "Links", "Seite nach links verschieben")),
      btnPageRight(NewPageButton("btnPageRight", "right", "Rechts", "Seite nach rechts verschieben")),
      btnPageAdd(NewPageButton("btnPageAdd", "page-add", "Hinzufügen", "Seiten hinzufügen")),
      btnPageDelete(NewPageButton("btnPageDelete", "page-delete", "Entfernen", "Seiten entfernen")) {
  setObjectName("pnlPages");
  SetSkinSection(*this, "STRIPPANEL");
  setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
  vrtPages->setAccessibleName(_("Seiten"));
  auto* buttons = new QGridLayout(pnlPageButtons);
  buttons->setContentsMargins(0, 0, 0, 4);
  buttons->setSpacing(0);
  buttons->addWidget(btnPageAdd, 0, 0);
  buttons->addWidget(btnPageDelete, 0, 1);
  buttons->addWidget(btnPageLeft, 1, 0);
  buttons->addWidget(btnPageRight, 1, 1);
  pnlPageButtons->setFixedWidth(164);
  auto* strip = new QHBoxLayout(NewControl<TPanel>("pnlVrtPages"));
  strip->setContentsMargins({});
  strip->addWidget(vrtPages);
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(6, 4, 6, 0);
  row->addWidget(pnlPageButtons);
  row->addWidget(strip->parentWidget(), 1);

  connect(vrtPages, &TThumbnailList::ItemClicked, this, [this](int index, QPoint position) {
    if (!vrtPages->Item(index).IsLastTile()) return;
    if (position.x() <= vrtPages->CellRect(index).center().x())
      emit TileDeleteClicked();
    else
      emit TileAddClicked();
  });
}

void TPageStripPanel::SetLastPageItem(const QString& caption, QSize pictureSize) {
  if (!vrtPages->HasLastTile()) {
    TThumbnailItem tile;
    tile.Tag = TThumbnailItem::LastTileTag;
    tile.Hint = _("Seiten entfernen oder hinzufügen");
    vrtPages->Add(std::move(tile));
  }
  vrtPages->Item(vrtPages->Count() - 1).Caption = caption;
  FTileSize = pictureSize;
  SetLastPageBMP();
}

void TPageStripPanel::ShowRules(const TPageRules& rules) {
  btnPageLeft->setEnabled(rules.CanMoveLeft());
  btnPageRight->setEnabled(rules.CanMoveRight());
  if (btnPageAdd->isEnabledTo(this) == rules.CanAdd() &&
      btnPageDelete->isEnabledTo(this) == rules.CanDelete())
    return;
  btnPageAdd->setEnabled(rules.CanAdd());
  btnPageDelete->setEnabled(rules.CanDelete());
  SetLastPageBMP();
}

void TPageStripPanel::SetLastPageBMP() {
  if (!vrtPages->HasLastTile()) return;
  QImage picture(FTileSize * devicePixelRatioF(), QImage::Format_RGB32);
  picture.setDevicePixelRatio(devicePixelRatioF());
  picture.fill(Qt::white);
  const QRect left(0, 0, FTileSize.width() / 2, FTileSize.height());
  QPainter painter(&picture);
  painter.setPen(TStripPictures::FrameColor);
  painter.drawRect(QRectF(QPointF(), FTileSize).adjusted(0.5, 0.5, -0.5, -0.5));
  painter.drawLine(left.width(), 0, left.width(), left.height());
  DrawTileIcon(painter, left, "PAGE_DELETE", btnPageDelete->isEnabledTo(this));
  DrawTileIcon(painter, left.translated(left.width(), 0), "PAGE_ADD", btnPageAdd->isEnabledTo(this));
  painter.end();
  vrtPages->Item(vrtPages->Count() - 1).Picture = picture;
  vrtPages->Refresh(vrtPages->Count() - 1);
}

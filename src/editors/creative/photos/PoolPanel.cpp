#include "editors/creative/photos/PoolPanel.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "operations/photolist/ImageSorter.h"
#include "operations/photolist/PhotoList.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QMenu>
#include <QPushButton>

namespace {
QPixmap ShopPicture(const QString& name) {
  return QPixmap::fromImage(LoadPicture(ResourcesFolder() + "KeyAccount/" + name + ".png"));
}
}  // namespace

TPoolPanel::TPoolPanel(QWidget* parent)
    : TPanel(parent),
      vrtPool(NewControl<TPhotoList>("vrtPool")),
      lblPoolTotal(NewLabel("lblPoolTotal", {}, "DIALOGNOTE")),
      btImagePoolAppend(
          NewControl<QPushButton>("btImagePoolAppend", ShopPicture("ADDIMAGE"), _("Fotos hinzufügen"))),
      btnImagePoolRemove(NewIconButton(this, "btnImagePoolRemove", "delete",
                                       "Markierte Fotos aus dem Bilder-Pool entfernen")),
      btnImagePoolSort(NewIconButton(this, "btnImagePoolSort", "sort", "Sortieren nach")),
      btnImagePoolZoomMinus(NewIconButton(this, "btnImagePoolZoomMinus", "zoom-out", "Vorschau verkleinern")),
      btnImagePoolZoomPlus(NewIconButton(this, "btnImagePoolZoomPlus", "zoom-in", "Vorschau vergrößern")) {
  setObjectName("pnlPool");
  vrtPool->setAccessibleName(_("Bildauswahl"));
  vrtPool->SetColumnLimits(1, 5);
  btImagePoolAppend->setIconSize({20, 20});
  btImagePoolAppend->setFocusPolicy(Qt::TabFocus);
  lblPoolTotal->setWordWrap(false);

  auto* heading = new QHBoxLayout;
  heading->addWidget(NewLabel("lblImagePool", _("Bildauswahl"), "DIALOGSTRONG"), 1);
  heading->addWidget(lblPoolTotal);
  auto* top = new QVBoxLayout;
  top->setContentsMargins(12, 10, 12, 6);
  top->setSpacing(8);
  top->addLayout(heading);
  top->addWidget(btImagePoolAppend);
  auto* inset = new QHBoxLayout;
  inset->setContentsMargins(8, 0, 0, 0);
  inset->addWidget(vrtPool);
  auto* options = NewControl<TPanel>("pnlPoolOptions");
  SetSkinSection(*options, "LISTBAR");
  auto* bar = new QHBoxLayout(options);
  bar->setContentsMargins(8, 2, 8, 2);
  bar->setSpacing(2);
  for (QToolButton* button :
       {btnImagePoolRemove, btnImagePoolSort, btnImagePoolZoomMinus, btnImagePoolZoomPlus}) {
    button->setIconSize({20, 20});
    bar->addWidget(button);
  }
  bar->insertStretch(1);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addLayout(top);
  rows->addLayout(inset, 1);
  rows->addWidget(options);
  CreateHint();

  new TImageSorter(*vrtPool, *btnImagePoolSort, {isoName, isoType, isoPictureDate});
  vrtPool->ContextMenu().addSeparator();
  mniPoolListFind = vrtPool->ContextMenu().addAction(_("Suchen..."));
  connect(btnImagePoolZoomMinus, &QToolButton::clicked, this, [this] { vrtPool->Zoom(1); });
  connect(btnImagePoolZoomPlus, &QToolButton::clicked, this, [this] { vrtPool->Zoom(-1); });
  connect(vrtPool, &TPhotoList::SelectionChanged, this, [this] { UpdateInfo(); });
  UpdateInfo();
}

void TPoolPanel::CreateHint() {
  auto* hint = NewControl<TPanel>("pnlPoolDragDropHint");
  auto* picture = NewControl<QToolButton>("imgPoolDragDropHint");
  const QPixmap invitation = ShopPicture("POOL_DRAGDROPHINT");
  picture->setIcon(invitation);
  picture->setIconSize(invitation.deviceIndependentSize().toSize());
  picture->setAccessibleName(btImagePoolAppend->text());
  picture->setCursor(Qt::PointingHandCursor);
  picture->setFocusPolicy(Qt::NoFocus);
  connect(picture, &QToolButton::clicked, btImagePoolAppend, &QPushButton::click);
  QLabel* text = NewLabel("lblPoolDragDropHint",
                          _("Fügen Sie Ihre Fotos hinzu oder ziehen Sie sie einfach hierher."), "DIALOGNOTE");
  text->setAlignment(Qt::AlignHCenter | Qt::AlignTop);
  auto* rows = new QVBoxLayout(hint);
  rows->setContentsMargins(0, 8, 8, 0);
  rows->addWidget(picture, 0, Qt::AlignHCenter);
  rows->addWidget(text, 1);
  auto* cover = new QVBoxLayout(vrtPool->viewport());
  cover->setContentsMargins({});
  cover->addWidget(hint);
  vrtPool->SetHintPanel(hint);
}

void TPoolPanel::UpdateInfo() {
  const size_t selected = vrtPool->Selection().size();
  btnImagePoolRemove->setEnabled(selected > 0);
  mniPoolListFind->setEnabled(selected == 1);
  lblPoolTotal->setText(vrtPool->Count() > 0 ? PhotoCountText(vrtPool->Count()) : QString());
  vrtPool->UpdateHintVisibility();
}

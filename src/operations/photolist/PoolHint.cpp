/*
 * Lays a panel with a picture and a sentence over the viewport of a list, and turns a click on the
 * picture into PictureClicked. The constructor builds both, fits the panel into the viewport by a
 * layout and hands it to the list; after that only the event filter on the picture is at work.
 */
#include "operations/photolist/PoolHint.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/Picture.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QMouseEvent>

TPoolHint::TPoolHint(TThumbnailList& list)
    : TPanel(list.viewport()), imgPool(new TPicture(this)), lblPoolHint(new QLabel(this)) {
  setObjectName("pnlPoolHint");
  SetSkinSection(*this, "POOLHINT");
  imgPool->setObjectName("imgPool");
  imgPool->setCursor(Qt::PointingHandCursor);
  imgPool->installEventFilter(this);
  lblPoolHint->setObjectName("lblPoolHint");
  // The panel's width decides where its lines end.
  lblPoolHint->setText(
      _("Markieren Sie ein oder mehrere Bilder auf \r\nIhrem PC und ziehen Sie diese mit der Maus \r\n"
        "in die Bildauswahl oder übernehmen Sie \r\ndiese per Klick auf den Button \r\n"
        "„Bilder hinzufügen“.")
          .simplified());
  lblPoolHint->setWordWrap(true);
  lblPoolHint->setAlignment(Qt::AlignCenter);

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(16, 12, 16, 12);
  rows->setSpacing(14);
  // Of 100 spare pixels 40 go above and 60 below, so the content stands a little over the middle.
  rows->addStretch(2);
  rows->addWidget(imgPool, 0, Qt::AlignHCenter);
  rows->addWidget(lblPoolHint);
  rows->addStretch(3);
  auto* whole = new QVBoxLayout(list.viewport());
  whole->setContentsMargins(6, 6, 12, 12);  // lists have a padding of their own at the top and left
  whole->addWidget(this);
  list.SetHintPanel(this);
}

bool TPoolHint::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::MouseButtonPress) return true;  // or the release would go to the list
  if (event->type() != QEvent::MouseButtonRelease) return TPanel::eventFilter(watched, event);
  const auto& mouse = static_cast<const QMouseEvent&>(*event);
  // Qt sends the release to the widget that was pressed, even when the mouse has left it, so the
  // place is checked: dragging off the picture calls the click off.
  if (mouse.button() == Qt::LeftButton && imgPool->rect().contains(mouse.position().toPoint()))
    emit PictureClicked();
  return true;
}

/*
 * Forms a narrow strip at the top of the start screen with a button for the magnifier. The
 * constructor builds it hidden and registers the button with the screen's components; ShowPictures
 * later finds it there by name, gives it its picture and shows the strip. A click opens the
 * magnifier or closes it.
 */
#include "shell/mainwindow/TitleBar.h"

#include "foundation/app/Translation.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "platform/forms/ControlLayout.h"
#include "shell/mainwindow/Magnifier.h"
#include "shell/services/UsageEvents.h"
#include "shell/startscreen/StartScreen.h"

#include <QBoxLayout>
#include <QToolButton>

namespace {
constexpr int Height = 24;
}

TTitleBar::TTitleBar(TStartScreen& screen) : TPanel(&screen.Window()), FScreen(screen) {
  setObjectName("sTitleBar");
  SetSkinSection(*this, "TITLEBAR");
  resize(width(), Height);
  // The start screen measures its controls in a window without this strip.
  hide();
  ControlLayout::SetAlignment(*this, TAlign::Top);
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(0, 0, 8, 0);
  // The stretch takes up the free width and pushes the button to the right edge.
  row->addStretch();
  auto* magnifier = new QToolButton;
  magnifier->setToolTip(_("Vergrößerungslupe"));
  // The button can be reached with the Tab key, but a click does not take the focus away from the
  // control that has it.
  magnifier->setFocusPolicy(Qt::TabFocus);
  // The name must be the same as in ShowPictures, which looks the button up by it.
  FScreen.Components.Add(*magnifier, "acTitleBarMagnifier");
  row->addWidget(magnifier);
  connect(magnifier, &QToolButton::clicked, this, &TTitleBar::TitleBarMagnifierMouseUp);
}

void TTitleBar::ShowPictures() {
  const QImage picture = LoadPicture(ResourcesFolder() + "KeyAccount/MAGNIFIER.BMP");
  // The strip depends on the picture: if it cannot be loaded, the whole strip stays hidden, as its
  // button would have no icon.
  setVisible(!picture.isNull());
  FScreen.Find<QToolButton>("acTitleBarMagnifier")->setIcon(QPixmap::fromImage(picture));
}

void TTitleBar::TitleBarMagnifierMouseUp() {
  // The event is sent for every click, whether it opens the magnifier or closes it.
  SendModuleEvent("global.titlebar.executeAction", "action", "magnifier");
  if (FMagnifier)
    delete FMagnifier;
  else
    FMagnifier = new TMagnifier(FScreen.Window());
}

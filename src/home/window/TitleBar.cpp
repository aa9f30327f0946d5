#include "home/window/TitleBar.h"

#include "basket/feedback/frmFeedback.h"
#include "home/startscreen/StartScreen.h"
#include "home/window/Magnifier.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "platform/forms/ControlLayout.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/Translation.h"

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
  row->addStretch();
  AddButton("Screenshot", "Bildschirmfoto", [this] { ShowFeedback(window(), true); });
  AddButton("Feedback", "Feedback", [this] { ShowFeedback(window(), false); });
  AddButton("Magnifier", "Vergrößerungslupe", [this] { ToggleMagnifier(); });
}

void TTitleBar::AddButton(const QString& name, const QString& hint, const std::function<void()>& action) {
  auto* button = new QToolButton;
  button->setToolTip(_(hint));
  button->setFocusPolicy(Qt::TabFocus);
  FScreen.Components.Add(*button, "acTitleBar" + name);
  layout()->addWidget(button);
  FButtons.emplace_back(button, name.toUpper() + ".BMP");
  connect(button, &QToolButton::clicked, this, [name, action] {
    SendModuleEvent("global.titlebar.executeAction", "action", name.toLower());
    action();
  });
}

void TTitleBar::ShowPictures() {
  for (const auto& [button, file] : FButtons) {
    const QImage picture = LoadPicture(ResourcesFolder() + "KeyAccount/" + file);
    button->setIcon(QPixmap::fromImage(picture));
    if (!picture.isNull()) show();
  }
}

void TTitleBar::ToggleMagnifier() {
  if (FMagnifier)
    delete FMagnifier;
  else
    FMagnifier = new TMagnifier(FScreen.Window());
}

#include "editors/creative/context/EditorButtons.h"

#include "platform/files/Paths.h"
#include "shell/state/Translation.h"

#include <QAction>
#include <QMenu>

namespace {

QToolButton* NewToolButton(QWidget* parent, const QString& name) {
  auto* button = new QToolButton(parent);
  button->setObjectName(name);
  button->setIconSize({24, 24});
  // A click must leave the keyboard with the page.
  button->setFocusPolicy(Qt::TabFocus);
  return button;
}

}  // namespace

QIcon EditorIcon(const QString& name) {
  const QString file = ResourcesFolder() + "Icons/" + name + ".png";
  return FileExists(file) ? QIcon(ResolvePath(file)) : QIcon();
}

QToolButton* NewIconButton(QWidget* parent, const QString& name, const QString& icon, const QString& hint) {
  QToolButton* button = NewToolButton(parent, name);
  button->setIcon(EditorIcon(icon));
  button->setText(_(hint));
  button->setToolTip(_(hint));
  button->setAccessibleName(_(hint));
  return button;
}

QToolButton* NewCommandButton(QWidget* parent, const QString& name, QAction& command,
                              Qt::ToolButtonStyle style) {
  QToolButton* button = NewToolButton(parent, name);
  button->setToolButtonStyle(style);
  button->setDefaultAction(&command);
  button->setAccessibleName(command.toolTip());
  button->setPopupMode(QToolButton::InstantPopup);
  button->setVisible(command.isVisible());
  QObject::connect(&command, &QAction::visibleChanged, button,
                   [button, &command] { button->setVisible(command.isVisible()); });
  return button;
}

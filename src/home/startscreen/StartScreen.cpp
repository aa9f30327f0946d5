#include "home/startscreen/StartScreen.h"

#include "foundation/core/Exceptions.h"
#include "platform/application/Messages.h"

#include <QAction>
#include <QApplication>
#include <QRandomGenerator>

QWidget* TStartScreen::ControlByName(const QString& name) const {
  if (auto* component = Components.Find(name)) {
    if (!component->isWidgetType()) Raise(EConversionError::CreateTypeConversion(name, TTypeText("QWidget")));
    return static_cast<QWidget*>(component);
  }
  for (auto* window : QApplication::topLevelWidgets())
    if (window->objectName().compare(name, Qt::CaseInsensitive) == 0) return window;
  return nullptr;
}

QString TStartScreen::GetRandomComponentName() const {
  QString name;
  do {
    name.clear();
    for (int i = 0; i < 10; ++i) name += QChar('A' + QRandomGenerator::global()->bounded(26));
  } while (Components.Find(name));
  return name;
}

QAction& TStartScreen::AddAction(const QString& name, std::function<void()> execute) {
  auto* action = new QAction(&FWindow);
  Components.Add(*action, name);
  QObject::connect(action, &QAction::triggered, action, std::move(execute));
  return *action;
}

void TStartScreen::PostActionLink(const QString& link) {
  PostTo(FWindow, [this, link] {
    if (OnActionLink) OnActionLink(link);
  });
}

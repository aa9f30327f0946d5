#pragma once

#include "editors/creative/context/EditorFixture.h"
#include "editors/creative/interaction/Interaction.h"

#include <QClipboard>
#include <QKeyEvent>

/// An empty double page of a photo book, with mouse, keys and commands.
class TInteractionFixture : public TEditorFixture {
 protected:
  TInteractionFixture() {
    QGuiApplication::clipboard()->clear();
    Context.Offers.QualityDialog = [this](const std::optional<QStringList>&, int) { ++QualityMessages; };
    Open("ALB000020");
    ProcessMessages();
    ShowEmptyPage();
    Photo = NewPhoto("IMG1.JPG");
  }

  /// As the window hands it on: to the table first, then to the control.
  void Press(QKeyCombination key, QWidget* focused = nullptr, const QString& text = {},
             quint32 scanCode = 0) {
    QKeyEvent event(QEvent::KeyPress, key.key(), key.keyboardModifiers(), scanCode, 0, 0, text);
    if (!focused) focused = &Context.View;
    if (!Interaction.Keys.Take(event, focused)) QApplication::sendEvent(focused, &event);
  }
  void Type(const QString& text) {
    for (const QChar letter : text) Press(Qt::Key_unknown, nullptr, letter);
  }
  void Drag(QPoint from, QPoint to, Qt::KeyboardModifiers modifiers = {},
            const std::function<void()>& beforeRelease = {}) {
    const auto send = [&](QEvent::Type type, QPoint pos, Qt::MouseButton button, Qt::MouseButtons held) {
      QMouseEvent event(type, pos, Context.View.viewport()->mapToGlobal(pos), button, held, modifiers);
      QApplication::sendEvent(Context.View.viewport(), &event);
    };
    send(QEvent::MouseButtonPress, from, Qt::LeftButton, Qt::LeftButton);
    for (int i = 1; i <= 4; ++i)
      send(QEvent::MouseMove, from + (to - from) * i / 4, Qt::NoButton, Qt::LeftButton);
    if (beforeRelease) beforeRelease();
    send(QEvent::MouseButtonRelease, to, Qt::LeftButton, Qt::NoButton);
  }

  /// The customer's, back to front.
  std::vector<TdtpShape*> Content() const {
    std::vector<TdtpShape*> shapes = ShapesOf(Context.Page());
    std::erase_if(shapes, [](const TdtpShape* shape) { return shape->Tag() >= FurnitureTag; });
    return shapes;
  }

  TEditorCommands& Commands = Context.Commands;
  TInteraction Interaction{Context};
  QString Photo;
  int QualityMessages = 0;
};

#pragma once

#include <QMimeData>
#include <QPointer>
#include <QRandomGenerator>
#include <QWidget>

#include <functional>
#include <memory>

/// Clicks, types, drags, drops and closes at random in whatever window takes input. Its gestures go through
/// the queue of the window system, as a customer's do. It keeps away from trees of folders, which lead out of
/// the test's own.
class TUnrulyHands : public QObject {
 public:
  TUnrulyHands(quint32 seed, const QStringList& filesToDrop);

  /// False while the gesture before it has not been taken up.
  bool MakeGesture();
  /// Answers the window in front as one who wants to get out; false when there is none but the main window.
  bool DismissWindow();
  /// As the main window's close box does.
  void RequestClose();
  /// Told each gesture before it is made.
  std::function<void(const QString&)> OnGesture;

  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  QWidget* ChooseControl(QWidget& window);
  QPoint ChoosePlace(const QWidget& control);
  void UseMouse(QWidget& control);
  void Drag(QWidget& control);
  void PressKey(QWidget& window);
  void Drop(QWidget& window);
  void Tell(const QString& gesture, const QWidget& control) const;
  bool Chance(int percent) { return FRandom.bounded(100) < percent; }

  QRandomGenerator FRandom;
  const QStringList FFilesToDrop;
  std::unique_ptr<QMimeData> FCarried;  ///< what the last drag took from its list
  std::function<void()> FWhenInputIsTaken;
};

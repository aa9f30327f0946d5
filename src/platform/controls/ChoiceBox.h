#pragma once

#include "platform/graphics/Color.h"

#include <QComboBox>

#include <optional>

/// A list to choose one line from. Each line carries the id of what it stands for, so nobody has to count
/// lines. While nothing is chosen the box shows its prompt. The wheel scrolls the page around the box and
/// never changes the choice. `activated` tells that the user has chosen.
class TChoiceBox : public QComboBox {
  Q_OBJECT
 public:
  explicit TChoiceBox(QWidget* parent = nullptr);

  void SetPrompt(const QString& prompt) { SetTextWithoutChoice(prompt, false); }
  /// In place of the prompt: a value that no line stands for, shown as if it were chosen.
  void SetValue(const QString& value) { SetTextWithoutChoice(value, true); }
  /// With a colour the line shows a swatch of it.
  void AddLine(const QString& text, const QString& id, std::optional<TColor> swatch = {});
  /// A rule between the lines, which cannot be chosen.
  void AddSeparator();

  bool HasChoice() const { return currentIndex() >= 0; }
  /// Empty when nothing is chosen.
  QString ChosenId() const { return currentData().toString(); }
  /// Ignores the case of the id. False, and the choice stays, when there is no such line.
  bool Choose(const QString& id);

  void addItem(const QString&) = delete;  ///< lines have ids
  void showPopup() override;

 protected:
  void paintEvent(QPaintEvent* event) override;
  void wheelEvent(QWheelEvent* event) override { event->ignore(); }

 private:
  void SetTextWithoutChoice(const QString& text, bool isValue);

  bool FHasValue = false;
};

#pragma once

#include "platform/graphics/Color.h"

#include <QWidget>

#include <optional>

/// A plain area for other controls. It shows the ground of its skin section, or a colour of its own.
class TPanel : public QWidget {
  Q_OBJECT
 public:
  explicit TPanel(QWidget* parent = nullptr);
  std::optional<TColor> Color() const { return FColor; }
  /// Goes before the skin; nothing gives the skin's ground back.
  void SetColor(std::optional<TColor> color);

 protected:
  void paintEvent(QPaintEvent* event) override;

 private:
  std::optional<TColor> FColor;
};

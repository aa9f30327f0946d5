#pragma once

#include "basket/customer/FormControls.h"
#include "platform/controls/Panel.h"

#include <QBoxLayout>

#include <variant>

/// Rows and columns of controls, written as they stand in the window.
namespace Boxes {

/// Takes up the room that is left.
struct TStretch {};
inline constexpr TStretch Stretch;
/// A control that does so itself.
struct TGrowing {
  QWidget* Control;
};
using TParts = std::initializer_list<std::variant<QWidget*, QLayout*, TStretch, TGrowing>>;

QBoxLayout* Row(int spacing, TParts parts, const QMargins& margins = {});
QBoxLayout* Column(int spacing, TParts parts, const QMargins& margins = {});
TPanel* NewPanel(const char* name, QLayout* content, const char* skinSection = nullptr);

}  // namespace Boxes

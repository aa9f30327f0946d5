#include "basket/ui/Boxes.h"

namespace {

QBoxLayout* Filled(QBoxLayout* box, int spacing, Boxes::TParts parts, const QMargins& margins) {
  box->setSpacing(spacing);
  box->setContentsMargins(margins);
  for (const auto& part : parts) {
    if (const auto* control = std::get_if<QWidget*>(&part))
      box->addWidget(*control);
    else if (const auto* growing = std::get_if<Boxes::TGrowing>(&part))
      box->addWidget(growing->Control, 1);
    else if (const auto* layout = std::get_if<QLayout*>(&part))
      box->addLayout(*layout);
    else
      box->addStretch(1);
  }
  return box;
}

}  // namespace

QBoxLayout* Boxes::Row(int spacing, TParts parts, const QMargins& margins) {
  return Filled(new QHBoxLayout, spacing, parts, margins);
}

QBoxLayout* Boxes::Column(int spacing, TParts parts, const QMargins& margins) {
  return Filled(new QVBoxLayout, spacing, parts, margins);
}

TPanel* Boxes::NewPanel(const char* name, QLayout* content, const char* skinSection) {
  auto* panel = NewControl<TPanel>(name);
  panel->setLayout(content);
  return skinSection ? WithSkin(skinSection, panel) : panel;
}

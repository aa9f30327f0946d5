#include "platform/forms/ControlLayout.h"

#include <QApplication>
#include <QEvent>
#include <QPointer>
#include <QVariant>
#include <QWidget>

#include <algorithm>
#include <cmath>
#include <memory>
#include <vector>

namespace {
struct TRules {
  // of a control
  TAlign Alignment = TAlign::None;
  TAnchors Anchors = TAnchors(akLeft) | akTop;
  QRect Measured, Applied;  ///< the bounds when the anchors were measured, and where we have put it since
  QSize MeasuredParent;
  // of a parent
  QMargins Padding;
  QSize ArrangedSize;
  bool IsArranging = false;

  bool IsAnchored() const { return Alignment == TAlign::None && Anchors != (TAnchors(akLeft) | akTop); }
};
using TRulesPointer = std::shared_ptr<TRules>;
const char* const Property = "controlLayout";

TRules* Find(const QWidget& widget) { return widget.property(Property).value<TRulesPointer>().get(); }

class TWatcher : public QObject {
 public:
  using QObject::QObject;
  bool eventFilter(QObject* watched, QEvent* event) override;
};

void Watch(QWidget& widget) {
  static QPointer<TWatcher> watcher;
  if (!watcher) watcher = new TWatcher(qApp);
  widget.installEventFilter(watcher);
}

TRules& Rules(QWidget& widget) {
  if (auto* rules = Find(widget)) return *rules;
  widget.setProperty(Property, QVariant::fromValue(std::make_shared<TRules>()));
  Watch(widget);
  return *Find(widget);
}

void Measure(const QWidget& control, TRules& rules, QSize parent) {
  rules.Measured = rules.Applied = control.geometry();
  rules.MeasuredParent = parent;
}

/// One direction of an anchored control: its start and length for the parent's new length.
std::pair<int, int> Place(int start, int length, int old_parent, int parent, bool at_start, bool at_end) {
  const int grown = parent - old_parent;
  if (at_start) return {start, at_end ? std::max(0, length + grown) : length};
  if (at_end) return {start + grown, length};
  if (old_parent == 0) return {start, length};
  const double centre = start + length / 2;
  // What keeps to the middle and fitted in there is never cut off at both sides.
  if (length <= old_parent) length = std::min(length, parent);
  return {static_cast<int>(std::nearbyint(centre * parent / old_parent)) - length / 2, length};
}

void PlaceAnchored(QWidget& control, TRules& rules, QSize old_size, QSize size) {
  if (control.geometry() != rules.Applied) Measure(control, rules, old_size);
  const QRect& from = rules.Measured;
  const QSize& parent = rules.MeasuredParent;
  const auto& anchors = rules.Anchors;
  const auto [left, width] = Place(from.x(), from.width(), parent.width(), size.width(),
                                   anchors.testFlag(akLeft), anchors.testFlag(akRight));
  const auto [top, height] = Place(from.y(), from.height(), parent.height(), size.height(),
                                   anchors.testFlag(akTop), anchors.testFlag(akBottom));
  control.setGeometry(left, top, width, height);
  rules.Applied = control.geometry();
}

/// Gives the control its strip of the free room and takes that away from it.
void PlaceAligned(QWidget& control, TAlign alignment, QRect& room) {
  QRect place = room;
  switch (alignment) {
    case TAlign::Top:
      place.setHeight(control.height());
      room.setTop(room.top() + control.height());
      break;
    case TAlign::Bottom:
      place.setTop(room.bottom() + 1 - control.height());
      room.setBottom(room.bottom() - control.height());
      break;
    case TAlign::Left:
      place.setWidth(control.width());
      room.setLeft(room.left() + control.width());
      break;
    case TAlign::Right:
      place.setLeft(room.right() + 1 - control.width());
      room.setRight(room.right() - control.width());
      break;
    default:
      break;
  }
  control.setGeometry(place.x(), place.y(), std::max(0, place.width()), std::max(0, place.height()));
}

/// Among those of one side the outer one goes first.
bool IsFurtherOut(const QWidget* left, const QWidget* right, TAlign alignment) {
  switch (alignment) {
    case TAlign::Top:
      return left->y() < right->y();
    case TAlign::Bottom:
      return left->geometry().bottom() > right->geometry().bottom();
    case TAlign::Left:
      return left->x() < right->x();
    case TAlign::Right:
      return left->geometry().right() > right->geometry().right();
    default:
      return false;
  }
}

bool TWatcher::eventFilter(QObject* watched, QEvent* event) {
  auto& widget = *static_cast<QWidget*>(watched);
  const auto type = event->type();
  if (type == QEvent::Resize) ControlLayout::Arrange(widget);
  const auto* rules = Find(widget);
  auto* parent = widget.parentWidget();
  if (!rules || !parent) return false;
  if (type == QEvent::ParentChange && (rules->Alignment != TAlign::None || rules->IsAnchored())) {
    Rules(*parent);
    Measure(widget, *Find(widget), parent->contentsRect().size());
  }
  const bool takes_room = type == QEvent::Resize || type == QEvent::ParentChange ||
                          type == QEvent::ShowToParent || type == QEvent::HideToParent;
  if (takes_room && rules->Alignment != TAlign::None) ControlLayout::Arrange(*parent);
  return false;
}
}  // namespace

void ControlLayout::SetAlignment(QWidget& control, TAlign alignment) {
  Rules(control).Alignment = alignment;
  if (auto* parent = control.parentWidget()) {
    Rules(*parent);
    Arrange(*parent);
  }
}

void ControlLayout::SetAnchors(QWidget& control, TAnchors anchors) {
  auto& rules = Rules(control);
  auto* parent = control.parentWidget();
  if (parent) {
    Rules(*parent);
    Arrange(*parent);
    Measure(control, rules, parent->contentsRect().size());
  }
  rules.Anchors = anchors;
}

TAlign ControlLayout::Alignment(const QWidget& control) {
  const auto* rules = Find(control);
  return rules ? rules->Alignment : TAlign::None;
}

TAnchors ControlLayout::Anchors(const QWidget& control) {
  const auto* rules = Find(control);
  return rules ? rules->Anchors : TAnchors(akLeft) | akTop;
}

void ControlLayout::SetPadding(QWidget& parent, QMargins padding) {
  Rules(parent).Padding = padding;
  Arrange(parent);
}

void ControlLayout::Arrange(QWidget& parent) {
  auto* own = Find(parent);
  if (!own || own->IsArranging) return;
  // It is freeing its children, and an embedded window among them hides as it goes.
  if (parent.children().contains(nullptr)) return;
  own->IsArranging = true;
  const QSize size = parent.contentsRect().size();
  std::vector<std::pair<QWidget*, TRules*>> children;
  for (auto* object : parent.children()) {
    auto* child = object->isWidgetType() ? static_cast<QWidget*>(object) : nullptr;
    auto* rules = child && !child->isWindow() ? Find(*child) : nullptr;
    if (rules) children.emplace_back(child, rules);
  }

  QRect room = parent.contentsRect().marginsRemoved(own->Padding);
  for (const auto alignment : {TAlign::Top, TAlign::Bottom, TAlign::Left, TAlign::Right, TAlign::Client}) {
    std::vector<QWidget*> side;
    for (const auto& [child, rules] : children)
      if (rules->Alignment == alignment && !child->isHidden()) side.push_back(child);
    std::stable_sort(side.begin(), side.end(), [&](const QWidget* left, const QWidget* right) {
      return IsFurtherOut(left, right, alignment);
    });
    for (auto* child : side) PlaceAligned(*child, alignment, room);
  }
  for (const auto& [child, rules] : children) {
    if (rules->IsAnchored()) PlaceAnchored(*child, *rules, own->ArrangedSize, size);
    // A hidden control hears of its new size only when it is shown.
    if (!child->isVisible()) Arrange(*child);
  }
  own->ArrangedSize = size;
  own->IsArranging = false;
}

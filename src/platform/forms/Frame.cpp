/*
 * Gathers the named controls below an owner by walking the tree of children, each parent before
 * what it contains. The search by name takes the first match of that walk.
 */
#include "platform/forms/Frame.h"

#include "platform/forms/Form.h"

namespace {
void Collect(const QWidget& owner, QList<QWidget*>& controls) {
  for (auto* object : owner.children()) {
    auto* control = qobject_cast<QWidget*>(object);
    if (!control) continue;
    // Qt names the inner parts of its own controls with "qt_".
    if (!control->objectName().isEmpty() && !control->objectName().startsWith("qt_"))
      controls.append(control);
    // A frame or form within has names of its own; walking into it could let its controls be found
    // in place of the owner's.
    if (!qobject_cast<TForm*>(control) && !qobject_cast<TFrame*>(control)) Collect(*control, controls);
  }
}
}  // namespace

QList<QWidget*> NamedControls(const QWidget& owner) {
  QList<QWidget*> controls;
  Collect(owner, controls);
  return controls;
}

QWidget* FindNamedControl(const QWidget& owner, const QString& name) {
  for (auto* control : NamedControls(owner))
    if (control->objectName().compare(name, Qt::CaseInsensitive) == 0) return control;
  return nullptr;
}

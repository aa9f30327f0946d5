/*
 * Keeps a control's own styles as a map in a dynamic property and rebuilds its whole style sheet
 * from that map at each change.
 */
#include "platform/ui/ControlStyle.h"

#include <QMap>
#include <QVariant>
#include <QWidget>

namespace {
const char* const Property = "controlStyle";
}

void SetControlStyle(QWidget& control, const QString& property, const QString& value, const QString& part) {
  auto styles = control.property(Property).toMap();
  const QString key = part + ' ' + property;
  // A missing key reads as empty, so removing an absent style ends here too.
  if (styles.value(key).toString() == value) return;
  if (value.isEmpty())
    styles.remove(key);
  else
    styles.insert(key, value);
  control.setProperty(Property, styles);

  // Addressed by name, or the controls inside would take the colours over.
  const QString name = control.objectName().isEmpty() ? "*" : '#' + control.objectName();
  QString sheet;
  for (auto style = styles.cbegin(); style != styles.cend(); ++style) {
    // ":hover color" splits at the first space; " color" has an empty part.
    const QString own_part = style.key().section(' ', 0, 0), own_property = style.key().section(' ', 1);
    sheet += name + own_part + " { " + own_property + ": " + style.value().toString() + "; }\n";
  }
  control.setStyleSheet(sheet);
}

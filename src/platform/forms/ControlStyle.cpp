/*
 * Keeps the styles of a control as a map in a dynamic property of the control itself and builds
 * its style sheet from that map. Both setters read the map, change entries and let Apply rebuild
 * the whole sheet, so rules put into the sheet by other means are lost with the next change.
 */
#include "platform/forms/ControlStyle.h"

#include <QMap>
#include <QVariant>
#include <QWidget>

namespace {
const char* const StyleProperty = "controlStyle";

void Apply(QWidget& control, const QVariantMap& styles) {
  if (styles == control.property(StyleProperty).toMap()) return;
  control.setProperty(StyleProperty, styles);
  // Addressed by name, or the controls inside would take the colours over.
  const QString name = control.objectName().isEmpty() ? "*" : '#' + control.objectName();
  QString sheet;
  for (auto style = styles.cbegin(); style != styles.cend(); ++style) {
    // The key "::chunk color" splits at its first blank into "::chunk" and "color"; " color" has
    // an empty part and means the control itself.
    const QString own_part = style.key().section(' ', 0, 0), own_property = style.key().section(' ', 1);
    sheet += name + own_part + " { " + own_property + ": " + style.value().toString() + "; }\n";
  }
  control.setStyleSheet(sheet);
}

void Change(QVariantMap& styles, const QString& key, const QString& value) {
  if (value.isEmpty())
    styles.remove(key);
  else
    styles.insert(key, value);
}
}  // namespace

void SetControlStyle(QWidget& control, const QString& property, const QString& value, const QString& part) {
  auto styles = control.property(StyleProperty).toMap();
  Change(styles, part + ' ' + property, value);
  Apply(control, styles);
}

void SetControlStyles(QWidget& control, const std::vector<std::pair<QString, QString>>& values) {
  auto styles = control.property(StyleProperty).toMap();
  for (const auto& [property, value] : values) Change(styles, ' ' + property, value);
  Apply(control, styles);
}

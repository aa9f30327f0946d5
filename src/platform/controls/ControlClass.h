#pragma once

#include <QStringList>

class QWidget;

/// The portal's skin addresses controls by the class names of the old component library, and a test for a
/// class also meets its descendants. Qt's own controls answer with the fitting old names by themselves; a
/// control that was something else names its ancestry, itself first ("TPNGButton").
void SetControlClasses(QWidget& control, const QStringList& classes);
QStringList ControlClasses(const QWidget& control);
bool IsControlClass(const QWidget& control, const QString& name);

/// The section of the portal's style sheet that paints the control: `*[skin="BARPANEL"] { ... }`.
void SetSkinSection(QWidget& control, const QString& section);

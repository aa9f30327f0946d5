#pragma once

#include <QString>

class QWidget;

/// Colours and fonts that one control has in place of the skin's: CSS properties, for the control itself or
/// one of its parts ("::chunk", ":hover"). An empty value gives the skin's back.
void SetControlStyle(QWidget& control, const QString& property, const QString& value,
                     const QString& part = {});

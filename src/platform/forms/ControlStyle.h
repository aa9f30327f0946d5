#pragma once

#include <QString>

#include <utility>
#include <vector>

class QWidget;

/// Colours and fonts that one control has in place of the skin's: CSS properties, for the control itself or
/// one of its parts ("::chunk", ":hover"). An empty value gives the skin's back.
void SetControlStyle(QWidget& control, const QString& property, const QString& value,
                     const QString& part = {});

/// Several for the control itself, which is quicker than one after the other.
void SetControlStyles(QWidget& control, const std::vector<std::pair<QString, QString>>& values);

#pragma once

#include <QString>

class QWidget;

/// Leaves a picture of the window in build/shots/, for people to look at.
void SaveShot(QWidget& window, const QString& name);

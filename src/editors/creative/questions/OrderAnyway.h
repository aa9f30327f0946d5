#pragma once

#include <QStringList>

class QWidget;

/// The questions before a project with gaps is ordered. True only for "Bestellen"; Escape does not order.

bool GetOrderAnywayDialog(QWidget* owner, const QStringList& affectedPages);
/// For a product of one page. True at once when no box is empty.
bool GetOrderAnywayDialog(QWidget* owner, int emptyShapes);

#pragma once

#include <QStringList>

class QWidget;
class TdtpDocument;

/// The questions before a project with gaps is ordered. True only for "Bestellen"; Escape does not order.

bool GetOrderAnywayDialog(QWidget* owner, const QStringList& affectedPages);
/// For a product of one page. True at once when no box is empty.
bool GetOrderAnywayDialog(QWidget* owner, int emptyShapes);
/// The one that fits the document, whose pages have these captions. True at once when it has no gaps.
bool GetOrderAnywayDialog(QWidget* owner, const TdtpDocument& document, const QStringList& captions);

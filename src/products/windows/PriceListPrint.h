#pragma once

#include <QColor>
#include <QImage>
#include <QString>

class QTreeWidget;
class QWidget;

/// The ground of a row with a price, by its place among its siblings.
inline QColor PriceRowColor(int index) { return index % 2 == 0 ? QColor(0xEAEAEA) : QColor(Qt::white); }

/// Prints all rows, also those of closed branches, below the logo and the headline when there are any. Raises
/// EPrintError.
void PrintPriceList(QWidget* owner, const QTreeWidget& rows, const QImage& logo, const QString& headline,
                    const QString& footnote);

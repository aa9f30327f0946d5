#pragma once

#include <QString>

#include <functional>
#include <memory>

class QPrinter;
class QWidget;

/// Asks on which printer to print; nothing when the user gives up. The program asks with the system's dialog,
/// tests print into a PDF.
using TPrinterChoice = std::function<std::unique_ptr<QPrinter>(QWidget* owner)>;

/// Replaces the way of asking and returns the one before.
TPrinterChoice SetPrinterChoice(TPrinterChoice choice);
std::unique_ptr<QPrinter> ChoosePrinter(QWidget* owner);

TPrinterChoice PrintToPdf(const QString& file);

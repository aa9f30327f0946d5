#pragma once

#include <functional>

class QPlainTextEdit;

/// Runs a print job; when the printer fails, the user is told so.
void PrintOrTell(const std::function<void()>& print);

/// Prints the text of a message box, with a margin, under the title of its window.
void PrintMessage(QPlainTextEdit& message);

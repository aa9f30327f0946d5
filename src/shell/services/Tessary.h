#pragma once

#include "platform/system/Library.h"

#include <QWidget>

#include <optional>

/// The library with whose window users download more masks, cliparts and designs.
class TTessary {
 public:
  /// Takes the parent window and 13 texts, and gives a text that holds until the next call. Which ones is a
  /// matter of the library and its callers.
  using TText = const char16_t*;
  using TRunTessary = TText(WId parent, TText, TText, TText, TText, TText, TText, TText, TText, TText, TText,
                            TText, TText, TText);

  /// Null when it cannot be had, of which the user is told once. Loaded at the first call, and never sought
  /// again after a failure.
  TRunTessary* GetRunTessary();

 private:
  void LoadDll();

  std::optional<TLibrary> FLibrary;
  TRunTessary* FRunTessary = nullptr;
};

/// The program's own.
TTessary& Tessary();

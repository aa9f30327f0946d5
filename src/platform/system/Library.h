#pragma once

#include <QLibrary>

/// A library that is loaded while the program runs. Stored names end in ".dll": where this system's own kind
/// (".so") lies beside it, that one is taken. It stays loaded until the program ends.
class TLibrary {
 public:
  explicit TLibrary(const QString& file);
  bool IsLoaded() const { return FLibrary.isLoaded(); }
  QString Error() const { return FLibrary.errorString(); }

  /// `Find<const char*()>("RunTessary")`; null when the library has no such export.
  template <class TFunction>
  TFunction* Find(const char* name) {
    return reinterpret_cast<TFunction*>(FLibrary.resolve(name));
  }

 private:
  QLibrary FLibrary;
};

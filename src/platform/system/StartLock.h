#pragma once

#include <QString>

/// Lets a user start a program only once. The lock bears the name of the program file and belongs to this
/// process: the system frees it however the process ends.
class TStartLock {
 public:
  /// Takes the lock if it is free. Raises EFileError where no lock can be kept at all.
  explicit TStartLock(const QString& programFile);
  ~TStartLock();
  TStartLock(const TStartLock&) = delete;
  TStartLock& operator=(const TStartLock&) = delete;

  bool IsHeld() const { return FHandle >= 0; }  ///< false: the program runs already
  void Release();                               ///< for a program that starts its successor

 private:
  int FHandle = -1;
};

#pragma once

#include <QtGlobal>

#include <functional>

/// Shares the rows of a picture between the processor's cores and returns when all are done. The work is
/// called with the first row and the one behind the last; each row must depend on nothing that another
/// writes, so that the pixels are the same however the rows are shared. Small pictures stay in this thread.
/// An exception of the work reaches the caller.
void ParallelRows(int rows, qint64 width, const std::function<void(int first, int end)>& work);

/// Within its life this thread does its work alone: for threads that already stand side by side.
class TSingleCore {
 public:
  TSingleCore();
  ~TSingleCore();
  TSingleCore(const TSingleCore&) = delete;
  TSingleCore& operator=(const TSingleCore&) = delete;
};

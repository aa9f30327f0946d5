/*
 * Waits by sleeping in slices and handling window events in between; the clock is read after each
 * round, so time spent in handlers counts.
 */
#include "foundation/tools/WaitingTools.h"

#include "foundation/core/PlatformTools.h"

#include <QElapsedTimer>
#include <QThread>

void TWaitingTools::Wait(int TotalWaitingTime, quint32 InternalSleepingTime) {
  QElapsedTimer timer;
  timer.start();
  for (qint64 left = TotalWaitingTime; left > 0; left = TotalWaitingTime - timer.elapsed()) {
    QThread::msleep(
        std::min(static_cast<unsigned long>(left), static_cast<unsigned long>(InternalSleepingTime)));
    TVclTools().ProcessMessages();
  }
}

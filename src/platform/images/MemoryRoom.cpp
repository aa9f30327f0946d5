#include "platform/images/MemoryRoom.h"

#include "platform/system/SystemInfo.h"

#include <new>

void CheckRoomFor(qint64 pixels, int bytesPerPixel) {
  static const qint64 memory = PhysicalMemory().Total;  // 0 where the system does not tell
  if (memory > 0 && pixels > memory / bytesPerPixel) throw std::bad_alloc();
}

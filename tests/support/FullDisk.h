#pragma once

#include <sys/resource.h>

#include <QtGlobal>

#include <csignal>

/// Within its life no file grows beyond so many bytes, as on a disk that is nearly full.
class TFullDisk {
 public:
  explicit TFullDisk(qint64 bytes) : FOldHandler(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &FOldLimit);
    const rlimit limit{static_cast<rlim_t>(bytes), FOldLimit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~TFullDisk() {
    setrlimit(RLIMIT_FSIZE, &FOldLimit);
    std::signal(SIGXFSZ, FOldHandler);
  }
  TFullDisk(const TFullDisk&) = delete;
  TFullDisk& operator=(const TFullDisk&) = delete;

 private:
  void (*FOldHandler)(int);
  rlimit FOldLimit;
};

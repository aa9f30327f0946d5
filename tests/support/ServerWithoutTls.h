#pragma once

#include <netinet/in.h>
#include <unistd.h>

#include <QString>

#include <stdexcept>
#include <thread>

/// Has an https address, and hangs up on whoever begins the handshake there.
class TServerWithoutTls {
 public:
  TServerWithoutTls() {
    auto* address = reinterpret_cast<sockaddr*>(&FAddress);
    socklen_t length = sizeof FAddress;
    if (bind(FSocket, address, length) || listen(FSocket, 1) || getsockname(FSocket, address, &length))
      throw std::runtime_error("No port is free");
    FThread = std::thread([this] {
      for (int caller; (caller = accept(FSocket, nullptr, nullptr)) >= 0; close(caller)) {
        char hello[4096];
        recv(caller, hello, sizeof hello, 0);
      }
    });
  }
  ~TServerWithoutTls() {
    shutdown(FSocket, SHUT_RDWR);
    FThread.join();
    close(FSocket);
  }

  QString Address() const { return "https://127.0.0.1:" + QString::number(ntohs(FAddress.sin_port)); }

 private:
  const int FSocket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in FAddress{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
  std::thread FThread;
};

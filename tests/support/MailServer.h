#pragma once

#include <QByteArray>
#include <QThread>

#include <mutex>
#include <vector>

/// The stand-in for a mail host, on loopback in a thread of its own. It switches to TLS with the certificate
/// of the secure stand-in servers, unless told to offer none, and takes the user "anna" with the password
/// "secret".
class TMailServer {
 public:
  enum TProtection { Plain, StartTls };
  explicit TMailServer(TProtection protection);
  ~TMailServer();
  TMailServer(const TMailServer&) = delete;
  TMailServer& operator=(const TMailServer&) = delete;

  int Port() const { return FPort; }
  std::vector<QByteArray> Commands() const;  ///< all lines outside of mails
  std::vector<QByteArray> Mails() const;

 private:
  class TListener;
  const TProtection FProtection;
  int FPort = 0;
  mutable std::mutex FLock;
  std::vector<QByteArray> FCommands;
  std::vector<QByteArray> FMails;
  QThread FThread;
};

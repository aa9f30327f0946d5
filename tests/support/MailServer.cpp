/*
 * Speaks just enough SMTP for a client to log in and hand over mails, and keeps what it heard. The
 * constructor listens on a free loopback port, then hands the listener to the server's thread,
 * where sockets are served. Lines go through Answer until DATA; from there they gather as a mail
 * up to a lone dot. Commands and mails cross to the test's thread as copies, under one lock.
 */
#include "support/MailServer.h"

#include "support/ServerCertificate.h"

#include <QSslSocket>
#include <QTcpServer>

#include <memory>
#include <stdexcept>

class TMailServer::TListener : public QTcpServer {
 public:
  explicit TListener(TMailServer& owner) : FOwner(owner) {
    if (!listen(QHostAddress::LocalHost)) throw std::runtime_error("No port for the stand-in mail host");
  }

 protected:
  void incomingConnection(qintptr handle) override {
    auto* socket = new QSslSocket(this);
    socket->setSocketDescriptor(handle);
    connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    // Both live as long as the handler, so a mail may arrive over several signals.
    auto mail = std::make_shared<QByteArray>();
    auto isMail = std::make_shared<bool>(false);
    connect(socket, &QTcpSocket::readyRead, socket, [=, this] {
      // One signal can bring several lines, or part of one, which stays buffered until its end
      // arrives.
      while (socket->canReadLine()) {
        const QByteArray line = socket->readLine();
        if (!*isMail) {
          *isMail = Answer(*socket, line.trimmed());
        } else if (line != ".\r\n") {
          *mail += line;
        } else {
          *isMail = false;
          // The mail is stored before the reply goes out, so a client that has read "250 taken"
          // finds it in Mails().
          const std::scoped_lock lock(FOwner.FLock);
          FOwner.FMails.push_back(std::exchange(*mail, {}));
          socket->write("250 taken\r\n");
        }
      }
    });
    socket->write("220 stand-in\r\n");
  }

 private:
  /// True when the mail itself follows.
  bool Answer(QSslSocket& socket, const QByteArray& command) {
    {
      const std::scoped_lock lock(FOwner.FLock);
      FOwner.FCommands.push_back(command);
    }
    const QByteArray word = command.split(' ').first().toUpper();
    if (word == "EHLO") {
      const bool offersTls = FOwner.FProtection == StartTls && !socket.isEncrypted();
      socket.write(offersTls ? "250-stand-in\r\n250 STARTTLS\r\n" : "250-stand-in\r\n250 AUTH PLAIN\r\n");
    } else if (word == "STARTTLS") {
      socket.write("220 go on\r\n");
      // The go-ahead must leave unencrypted, before the handshake starts.
      socket.flush();
      socket.setLocalCertificate(ServerCertificate().Certificate);
      socket.setPrivateKey(ServerCertificate().Key);
      socket.startServerEncryption();
    } else if (word == "AUTH") {
      // "AUTH PLAIN" has two words, so the login follows on the next line; with a third word it is
      // already here.
      FIsWaitingForLogin = command.split(' ').size() < 3;
      if (FIsWaitingForLogin)
        socket.write("334 \r\n");
      else
        AnswerLogin(socket, command.split(' ').last());
    } else if (std::exchange(FIsWaitingForLogin, false)) {
      AnswerLogin(socket, command);
    } else {
      socket.write(word == "DATA" ? "354 go on\r\n" : "250 fine\r\n");
    }
    return word == "DATA";
  }

  static void AnswerLogin(QSslSocket& socket, const QByteArray& login) {
    // The length, 1 + 4 + 1 + 6 = 12, is given because the text starts with a zero byte.
    const bool isKnown = QByteArray::fromBase64(login) == QByteArray("\0anna\0secret", 12);
    socket.write(isKnown ? "235 welcome\r\n" : "535 who are you?\r\n");
  }

  TMailServer& FOwner;
  bool FIsWaitingForLogin = false;
};

TMailServer::TMailServer(TProtection protection) : FProtection(protection) {
  ServerCertificate();
  auto* listener = new TListener(*this);
  FPort = listener->serverPort();
  // Needs a listener without a parent, so the thread's end deletes it instead.
  listener->moveToThread(&FThread);
  QObject::connect(&FThread, &QThread::finished, listener, &QObject::deleteLater);
  FThread.start();
}

TMailServer::~TMailServer() {
  FThread.quit();
  FThread.wait();
}

std::vector<QByteArray> TMailServer::Commands() const {
  const std::scoped_lock lock(FLock);
  return FCommands;
}

std::vector<QByteArray> TMailServer::Mails() const {
  const std::scoped_lock lock(FLock);
  return FMails;
}

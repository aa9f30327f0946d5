/*
 * Answers HTTP calls from a listener that lives in its own thread. Bytes gather per connection
 * until TakeCall can cut off a whole call; AnswerFor records it and asks the handler, and Send
 * writes the answer or plays out its fault. A CONNECT answered with 200 turns the connection into
 * a tunnel instead. Handlers and recorded calls are shared between the test's thread and the
 * server's, so FLock guards them.
 */
#include "support/HttpServer.h"

#include "support/ServerCertificate.h"

#include <QSslConfiguration>
#include <QSslSocket>
#include <QTcpServer>
#include <QTimer>
#include <QUrl>

#include <stdexcept>

namespace {
/// Takes one whole call from the front of what has arrived; false while something is missing.
bool TakeCall(QByteArray& arrived, TServedCall& call) {
  const qsizetype end = arrived.indexOf("\r\n\r\n");
  if (end < 0) return false;
  const QList<QByteArray> lines = arrived.left(end).replace("\r\n", "\n").split('\n');
  QMap<QByteArray, QByteArray> headers;
  for (const QByteArray& line : lines.mid(1)) {
    const qsizetype colon = line.indexOf(':');
    headers[line.left(colon).toLower()] = line.mid(colon + 1).trimmed();
  }
  // Without the header the size is 0, and the call is complete at the blank line.
  const qsizetype size = headers.value("content-length").toLongLong();
  // The 4 is the blank line's own length: with end at 40 and a body of 5, 49 bytes must be there.
  // Those are removed below, and what follows them belongs to the next call.
  if (arrived.size() < end + 4 + size) return false;
  const QList<QByteArray> request = lines.first().split(' ');
  call.Method = request.value(0);
  call.Target = request.value(1);
  call.Headers = headers;
  call.Body = arrived.mid(end + 4, size);
  arrived.remove(0, end + 4 + size);
  return true;
}

// The socket is the timer's context, so the remaining pieces are dropped once it is gone.
void SendPieces(QTcpSocket* socket, const QByteArray& content, qsizetype size, int pause) {
  socket->write(content.left(size));
  if (content.size() > size)
    QTimer::singleShot(pause, socket, [=] { SendPieces(socket, content.mid(size), size, pause); });
}

void SendForEver(QTcpSocket* socket, const QByteArray& content) {
  QObject::connect(socket, &QTcpSocket::bytesWritten, socket, [=] {
    // Tops up when less than one content is waiting, so the buffer stays below two contents
    // however slowly the client reads.
    if (socket->bytesToWrite() < content.size()) socket->write(content);
  });
  socket->write(content);
}

void Send(QTcpSocket* socket, const TServedAnswer& answer) {
  QByteArray head = "HTTP/1.1 " + QByteArray::number(answer.Status) + " Reason\r\n";
  for (const auto& [name, value] : answer.Headers) head += name + ": " + value + "\r\n";
  head += "Content-Length: " + QByteArray::number(answer.Content.size()) + "\r\n\r\n";
  switch (answer.Fault) {
    case TServerFault::Silent:
      return;
    case TServerFault::HangUp:
      return socket->disconnectFromHost();
    case TServerFault::Gibberish:
      socket->write("220 what do you want?\r\n\r\n");
      return socket->disconnectFromHost();
    case TServerFault::Cut:
      // The head announces the full length, which lets the client notice the loss: of 10 bytes
      // announced, 5 arrive.
      socket->write(head + answer.Content.left(answer.Content.size() / 2));
      return socket->disconnectFromHost();
    case TServerFault::Endless:
      // No length is given here, so the client has to read on until the connection closes.
      socket->write("HTTP/1.1 200 OK\r\n\r\n");
      return SendForEver(socket, answer.Content);
    case TServerFault::None:
      socket->write(head);
      // Adding 1 keeps the size above zero, without which SendPieces would never finish. 95 bytes
      // give a size of 10: nine full pieces and one of 5.
      if (answer.PauseMs > 0)
        return SendPieces(socket, answer.Content, answer.Content.size() / 10 + 1, answer.PauseMs);
      socket->write(answer.Content);
  }
}

/// Joins the client with the server that it wants to reach through this proxy.
void Tunnel(QTcpSocket* client, const QByteArray& target) {
  auto* server = new QTcpSocket(client);
  const qsizetype colon = target.lastIndexOf(':');
  // From here on the client's bytes belong to the far server and must no longer be read as calls.
  client->disconnect(SIGNAL(readyRead()));
  // The client hears of success once the far side is connected, so it does not start talking too
  // early.
  QObject::connect(server, &QTcpSocket::connected, client,
                   [=] { client->write("HTTP/1.1 200 Joined\r\n\r\n"); });
  QObject::connect(server, &QTcpSocket::readyRead, client, [=] { client->write(server->readAll()); });
  QObject::connect(client, &QTcpSocket::readyRead, server, [=] { server->write(client->readAll()); });
  QObject::connect(server, &QTcpSocket::disconnected, client, [=] { client->disconnectFromHost(); });
  server->connectToHost(target.left(colon), target.mid(colon + 1).toUShort());
}
}  // namespace

QByteArray TServedCall::Path() const {
  if (Method == "CONNECT") return Method;
  return QUrl::fromEncoded(Target).path(QUrl::FullyEncoded).toLatin1();
}

class THttpServer::TListener : public QTcpServer {
 public:
  explicit TListener(THttpServer& owner) : FOwner(owner) {
    // No port is named, so the system picks a free one, which the constructor then reads.
    if (!listen(QHostAddress::LocalHost)) throw std::runtime_error("No port for the stand-in server");
  }

 protected:
  void incomingConnection(qintptr handle) override {
    // Also used for plain servers: until encryption is started it behaves like an ordinary TCP
    // socket.
    auto* socket = new QSslSocket(this);
    socket->setSocketDescriptor(handle);
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    auto arrived = std::make_shared<QByteArray>();
    // The number is taken when the connection is made, not at each arrival, so calls on one
    // connection share it.
    connect(socket, &QTcpSocket::readyRead, socket, [=, this, number = ++FConnections] {
      *arrived += socket->readAll();
      TServedCall call;
      call.Connection = number;
      // One arrival may bring several calls or part of one; the rest waits in the buffer.
      while (TakeCall(*arrived, call)) {
        const TServedAnswer answer = FOwner.AnswerFor(call);
        if (call.Method == "CONNECT" && answer.Status == 200) return Tunnel(socket, call.Target);
        // Tied to the socket, so a client that leaves during the delay gets no answer written to a
        // deleted object.
        QTimer::singleShot(answer.DelayMs, socket, [=] { Send(socket, answer); });
      }
    });
    if (FOwner.FProtection == Plain) return;
    if (FOwner.FProtection == Http2) {
      QSslConfiguration configuration = socket->sslConfiguration();
      configuration.setAllowedNextProtocols({QSslConfiguration::ALPNProtocolHTTP2});
      socket->setSslConfiguration(configuration);
    }
    socket->setLocalCertificate(ServerCertificate().Certificate);
    socket->setPrivateKey(ServerCertificate().Key);
    socket->startServerEncryption();
  }

 private:
  THttpServer& FOwner;
  int FConnections = 0;
};

THttpServer::THttpServer(TProtection protection) : FProtection(protection) {
  if (protection != Plain) ServerCertificate();
  FListener = new TListener(*this);
  FPort = FListener->serverPort();
  // The port is read before the move, while the listener still belongs to this thread. It is
  // deleted in its own thread when that finishes, together with its sockets.
  FListener->moveToThread(&FThread);
  QObject::connect(&FThread, &QThread::finished, FListener, &QObject::deleteLater);
  FThread.start();
}

THttpServer::~THttpServer() {
  FThread.quit();
  // A handler still running is waited for, so the members it uses outlive it.
  FThread.wait();
}

void THttpServer::Serve(const QByteArray& path, TServedAnswer answer) {
  Serve(path, [answer = std::move(answer)](const TServedCall&) { return answer; });
}

void THttpServer::Serve(const QByteArray& path, THandler handler) {
  const std::scoped_lock lock(FLock);
  FHandlers[path] = std::move(handler);
}

void THttpServer::ServeOthers(THandler handler) {
  const std::scoped_lock lock(FLock);
  FOthers = std::move(handler);
}

QString THttpServer::Address(const QString& path) const {
  return QString("%1://127.0.0.1:%2%3").arg(FProtection == Plain ? "http" : "https").arg(FPort).arg(path);
}

std::vector<TServedCall> THttpServer::Calls() const {
  const std::scoped_lock lock(FLock);
  return FCalls;
}

void THttpServer::ForgetCalls() {
  const std::scoped_lock lock(FLock);
  FCalls.clear();
}

QString THttpServer::CertificateFile() { return ServerCertificate().File; }

TServedAnswer THttpServer::AnswerFor(const TServedCall& call) {
  THandler handler;
  {
    const std::scoped_lock lock(FLock);
    FCalls.push_back(call);
    // The handler is copied under the lock and run without it, so it may itself call Serve or
    // Calls without blocking for ever.
    handler = FHandlers.value(call.Path(), FOthers);
  }
  // The default answer has status 200, so tunnels are open unless a handler for CONNECT or for all
  // others decides otherwise.
  if (call.Method == "CONNECT" && !handler) return {};
  return handler ? handler(call) : TServedAnswer{404, "no such path", {}, {}, 0, 0};
}

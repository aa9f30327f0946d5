/*
 * Sends mails with SendMail to small servers on the local machine and compares what arrives, or
 * how sending fails, with what is expected. Host and Mail supply a working login and message, and
 * the tests change the part they are about. SSL_CERT_FILE decides whether the server's certificate
 * is accepted, so its place among the calls matters.
 */
#include "platform/files/SafeFile.h"
#include "platform/net/Mail.h"
#include "support/Environment.h"
#include "support/HttpServer.h"
#include "support/MailServer.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

namespace {
TMailHost Host(const TMailServer& server) { return {"127.0.0.1", server.Port(), "anna", "secret"}; }

TMail Mail() {
  return {"from@shop.example", {"a@shop.example", "b@shop.example"}, "Grüße", "Zeile 1\rZeile 2", {}};
}

TEST(Mail, ArrivesWithItsFiles) {
  const QTemporaryDir folder;
  // The length 4 is given because the bytes hold a zero, at which a plain C string would end. The
  // file is written as Logs.zip and attached as logs.ZIP, so it has to be found whatever its case
  // and to keep the name asked for.
  WriteFileSafely(folder.filePath("Logs.zip"), QByteArray("PK\0\1", 4));
  const TMailServer server(TMailServer::StartTls);
  const TEnvironment environment("SSL_CERT_FILE", THttpServer::CertificateFile());
  TMail mail = Mail();
  mail.Files = QStringList(folder.filePath("logs.ZIP"));
  SendMail(Host(server), mail);
  ASSERT_EQ(server.Mails().size(), 1u);
  const QByteArray arrived = server.Mails()[0];
  // The lone \r in the text of Mail has to become \r\n before the text is encoded, or its base64
  // would differ.
  for (const QByteArray& part :
       {QByteArray("Subject: =?UTF-8?B?" + QByteArray("Grüße").toBase64() + "?=\r\n"),
        QByteArray("To: a@shop.example, b@shop.example\r\n"), QByteArray("Zeile 1\r\nZeile 2").toBase64(),
        QByteArray("filename=\"logs.ZIP\""), QByteArray("PK\0\1", 4).toBase64()})
    EXPECT_TRUE(arrived.contains(part)) << part.toStdString() << " is missing in\n" << arrived.toStdString();

  mail.Files = QStringList(folder.filePath("missing.zip"));
  EXPECT_THROW(SendMail(Host(server), mail), EFileError);
}

TEST(Mail, IsRefusedByStrangersAndWithoutProtection) {
  const TMailServer open(TMailServer::Plain), server(TMailServer::StartTls);
  // Has to come before SSL_CERT_FILE is set, since from then on the same certificate is accepted.
  EXPECT_THROW(SendMail(Host(server), Mail()), ENetError) << "a certificate that nobody vouches for";
  const TEnvironment environment("SSL_CERT_FILE", THttpServer::CertificateFile());
  EXPECT_THROW(SendMail(Host(open), Mail()), ENetError);
  for (const QByteArray& command : open.Commands())
    EXPECT_FALSE(command.startsWith("AUTH")) << "the password was sent openly";
  TMailHost stranger = Host(server);
  stranger.Password = "guess";
  try {
    SendMail(stranger, Mail());
    FAIL() << "sent without a login";
  } catch (const ENetError& error) {
    EXPECT_EQ(error.Failure(), TNetFailure::Protocol) << error.what();
  }
  EXPECT_TRUE(server.Mails().empty() && open.Mails().empty());
}
}  // namespace

#include "support/ServerCertificate.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include <stdexcept>

const TServerCertificate& ServerCertificate() {
  static const QTemporaryDir folder;
  static const TServerCertificate certificate = [] {
    const QString file = folder.filePath("certificate.pem"), key = folder.filePath("key.pem");
    QProcess process;
    process.start("openssl",
                  {"req", "-x509", "-newkey", "rsa:2048", "-nodes", "-days", "2", "-subj", "/CN=stand-in",
                   "-addext", "subjectAltName=IP:127.0.0.1", "-keyout", key, "-out", file});
    process.waitForFinished();
    QFile keyFile(key);
    if (!keyFile.open(QIODevice::ReadOnly)) throw std::runtime_error("openssl made no certificate");
    return TServerCertificate{file, QSslCertificate::fromPath(file).value(0), QSslKey(&keyFile, QSsl::Rsa)};
  }();
  return certificate;
}

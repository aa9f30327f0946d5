#pragma once

#include <QSslCertificate>
#include <QSslKey>

/// What a secure stand-in server shows to its clients; made with the openssl command, once in a run.
struct TServerCertificate {
  QString File;
  QSslCertificate Certificate;
  QSslKey Key;
};

const TServerCertificate& ServerCertificate();

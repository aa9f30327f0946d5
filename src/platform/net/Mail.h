#pragma once

#include "platform/net/NetError.h"
#include "platform/net/Transfer.h"

#include <QString>
#include <QStringList>

/// A host that takes mail. Port 465 speaks TLS from the first byte, every other one must offer to switch to
/// it.
struct TMailHost {
  QString Server;
  int Port = 587;
  QString User;
  QString Password;
};

struct TMail {
  QString Sender;
  QStringList Recipients;
  QString Subject;
  QString Text;
  QStringList Files;  ///< attached, read from disk while they are sent
};

/// Raises ENetError; returns only after the host has taken the mail.
void SendMail(const TMailHost& host, const TMail& mail, const TNetTimes& times = {},
              const TNetProgressHandler& onProgress = {});

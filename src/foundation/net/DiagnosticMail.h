#pragma once

#include "platform/net/Mail.h"

#include <optional>

/// Where diagnostic data and error reports go: the element "diagnosticdata" of "Connections.xml".
struct TDiagnosticMail {
  TMailHost Host;
  QStringList Recipients;

  /// Nothing where the shop takes no such data. Raises for a file that cannot be read.
  static std::optional<TDiagnosticMail> Read(const QString& connectionsFile);
  /// With the host's own user as sender. Raises ENetError; returns when the host has taken the mail.
  void Send(const QString& subject, const QString& text, const QStringList& files,
            const TNetProgressHandler& onProgress = {}) const;
};

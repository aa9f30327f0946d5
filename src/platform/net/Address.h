#pragma once

#include <QString>

#include <utility>
#include <vector>

/// An address as it may be logged: without user info, query and fragment, which carry keys and session ids.
QString AddressForLog(const QString& address);

/// Whether scheme, host and port are the same: what is secret for the one may be shown to the other.
bool IsSameServer(const QString& address, const QString& other);

/// Percent-encoded for a query or a path segment.
QString EncodeForAddress(const QString& text);

/// "name=value&…", encoded as the content type application/x-www-form-urlencoded demands.
QByteArray EncodeForm(const std::vector<std::pair<QString, QString>>& fields);

#pragma once

#include "catalogue/types/DesignKinds.h"

#include <QUrl>

#include <map>

/// The addresses by which the program and the page for choosing a design talk to each other.

using TDesignSelectionParams = std::map<TDesignSelectionUrlParamKey, QString>;

/// Puts the article's number for "{PRODUCTFOREIGN}" and appends a new GUID, which no cache knows.
QString GetPreparedDesignSelectionUrl(QString pattern, const QString& foreign);

bool IsDesignSelected(const QUrl& url);
/// The known keys of its query, each with its first value.
TDesignSelectionParams ParseDesignSelectionUrl(const QUrl& url);

#pragma once

#include "ordering/generation/OrderIssues.h"

#include <QStringList>

/// Project and page of an issue, or the photo of a print.
QString FormatIssue(const TOrderIssue& issue);
QStringList GetIssuesAsStrings(const TOrderIssues& issues, TIssueType type);

/// The whole message for the customer, line by line: the repaired crops if there are any, else the faulty
/// pictures, then whom to ask. Empty when there is nothing to tell.
QStringList OrderIssuesMessage(const TOrderIssues& issues, const QString& customerServicePhone);

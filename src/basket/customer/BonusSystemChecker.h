#pragma once

class QString;

/// Whether a number can be that of a loyalty card, by its form and its check digit. No service is asked.
namespace TBonusSystemChecker {
bool IsValidPointback(const QString& cardId);
bool IsValidPointbackAT(const QString& cardId, const QString& prefix);
bool IsValidVelunis(const QString& cardId);
bool IsValidTamborin(const QString& cardId);
}  // namespace TBonusSystemChecker

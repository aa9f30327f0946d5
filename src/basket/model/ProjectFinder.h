#pragma once

#include "foundation/config/Settings.h"

/// Tells projects that are gone from those that are only out of reach. A projects folder may lie on a stick
/// or in a network, and while it is away the program uses another one: neither must cost the customer an
/// entry of the basket.
class TProjectFinder {
 public:
  explicit TProjectFinder(const TSettings& settings) : FSettings(settings) {}
  /// The project's file in the present projects folder.
  QString FileOf(const QString& id) const;
  /// True only when each folder that may hold the project has others, and not this one. A file that is empty
  /// is on its way.
  bool IsGone(const QString& id) const;
  /// Whether it is there, or may come back: a drive that is away may leave an empty folder where it was.
  static bool MayBeIn(const QString& folder, const QString& id);

 private:
  const TSettings& FSettings;
};

#pragma once

#include <QString>

/// Where the image pool takes its pictures from. Stored as "" and "harddrive", compared exactly.
enum TPoolImageSource { pisUnknown, pisHardDrive };

TPoolImageSource StrToPoolImageSource(const QString& text);
QString PoolImageSourceToStr(TPoolImageSource source);

struct TPoolSettings {
  bool ImageAutoRotated = true;
  QString Path;
  TPoolImageSource Source = pisUnknown;
  bool operator==(const TPoolSettings&) const = default;
};

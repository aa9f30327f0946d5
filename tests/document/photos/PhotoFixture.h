#pragma once

#include "document/photos/RegisterPhotoShapes.h"
#include "document/photos/dtpCropBitmap.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Turn.h"
#include "platform/images/Jpeg.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QTemporaryDir>

#include <ostream>

inline void PrintTo(const TCropRect& crop, std::ostream* out) {
  *out << crop.Left << " " << crop.Top << " " << crop.Right << " " << crop.Bottom;
}

/// A photo whose colours tell the place: red grows to the right and green downwards, up to 250.
inline TBitmap32 MapPhoto(int width, int height) {
  TBitmap32 photo(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      photo.SetPixel(x, y, TColor32::FromArgb(255, x * 250 / width, y * 250 / height, 128));
  return photo;
}

class TPhotoHost : public TTestShapeHost {
 public:
  void LocateFilename(QString& name) const override {
    if (!MovedTo.isEmpty()) name = MovedTo + name.section('\\', -1).section('/', -1);
  }
  bool IsDragging() const override { return Dragging; }
  bool ShowsQualityWarnings() const override { return Warns; }
  const TBitmap32* QualityPicture() const override { return &Symbol; }
  void DoPictureMissing(TdtpShape&, const QString& file) override { Missing += file; }
  void ForceUpgradeFromPreviousVersion() override { ++Upgrades; }

  QString MovedTo;
  QStringList Missing;
  bool Dragging = false, Warns = true;
  int Upgrades = 0;
  TBitmap32 Symbol{4, 4, {0xFF0000FF}};
};

/// A project folder with working copies in "Thumbnails" and full photos in "Images", and a page with a box.
class PhotoFixture : public testing::Test {
 protected:
  PhotoFixture() {
    RegisterPhotoShapes();
    for (const char* name : {"Thumbnails", "Images"}) QDir(Folder.path()).mkdir(name);
  }

  QString Path(const QString& name) const { return Folder.filePath(name); }
  QString SavePhoto(const QString& name, int width, int height) const {
    const TBitmap32 photo = MapPhoto(width, height);
    WriteFileSafely(Path(name), name.endsWith("png") ? EncodePng(photo) : EncodeJpeg(photo, {.Quality = 95}));
    return Path(name);
  }
  /// The box alone, as the printer gets it.
  static TBitmap32 Print(TdtpShape& box, float dpm) {
    return box.ExportToBitmap(static_cast<int>(box.DocWidth() * dpm), static_cast<int>(box.DocHeight() * dpm),
                              TStretchFilter::Lanczos, TDeviceType::dtPrinter);
  }

  QTemporaryDir Folder;
  TPhotoHost Host;
};

#pragma once

#include <QByteArray>

/// Whether a byte of 255 stands for full ink or for none.
enum class TInkSense { Present, Missing };

/// Turns pixels of four inks (cyan, magenta, yellow, black) into sRGB, by their own profile or, where there
/// is no usable one, by that of ordinary prints.
class TInks {
 public:
  TInks(const QByteArray& profile, TInkSense sense);
  ~TInks();
  TInks(const TInks&) = delete;
  TInks& operator=(const TInks&) = delete;

  /// In place: four bytes of ink become one opaque pixel.
  void ToColors(quint32* pixels, int count) const;

 private:
  void* FTransform;
};

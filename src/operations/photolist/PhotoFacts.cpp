/*
 * Collects what can be told of a photo file, its size, pixels and date, and puts such facts into
 * words for the customer. ReadPhotoFacts still gives a result for a file whose image data cannot
 * be read. The text functions build on each other: file sizes go through GetFileSizeString, types
 * through PhotoTypeText.
 */
#include "operations/photolist/PhotoFacts.h"

#include "foundation/core/ILogger.h"
#include "foundation/imaging/ImagingTypes.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

#include <cmath>

TPhotoFacts ReadPhotoFacts(const QString& file) {
  constexpr double MinutesPerDay = 24 * 60, Leeway = 1e-5;  // a full minute is no exact fraction of a day
  TPhotoFacts facts;
  facts.Size = FileSize(file);
  try {
    const TImageFileInfo info = ReadImageInfo(file);
    facts.Pixels = {info.Width, info.Height};
    facts.Taken = info.DateTimeOriginal;
  } catch (const std::exception&) {
    // A damaged file is listed all the same; its import will name it.
  }
  // Zero counts as no date taken; the file's own time takes its place.
  if (facts.Taken == 0) facts.Taken = FileTime(file);
  // Cuts to the full minute. 10:07:59 is 607.98 minutes and becomes 607; a plain 10:07 may come
  // out as 606.9999999, and the leeway lifts it over the 607.
  facts.Taken = std::floor(facts.Taken * MinutesPerDay + Leeway) / MinutesPerDay;
  return facts;
}

QString PhotoTypeText(const QString& file) {
  const TInputImageType type = ExtensionToInputImageType(ExtensionOf(file));
  // Whatever is neither JPEG nor PNG is called TIFF.
  return _(type == iitJpg ? "JPEG-Bild" : type == iitPng ? "PNG-Bild" : "TIFF-Bild");
}

QString GetFileSizeString(qint64 bytes) {
  constexpr double Kilo = 1024, Mega = Kilo * Kilo, Giga = Mega * Kilo;
  // The limits are decimal, so that no number has more than three digits.
  const struct {
    qint64 Above;
    double Unit;
    const char* Pattern;
  } steps[] = {{1'000'000'000, Giga, "%.2f GB"}, {100'000'000, Mega, "%.0f MB"},
               {10'000'000, Mega, "%.1f MB"},    {1'000'000, Mega, "%.2f MB"},
               {100'000, Kilo, "%.0f KB"},       {10'000, Kilo, "%.1f KB"},
               {1'000, Kilo, "%.2f KB"}};
  // The limits fall, so the first one exceeded decides. 150,000,000 bytes exceed 100,000,000 and
  // give 143 MB; 999,999,999 stay in megabytes as 954 MB.
  for (const auto& step : steps)
    if (bytes > step.Above)
      return Format(step.Pattern, {static_cast<double>(bytes) / step.Unit}, TNumberStyle::User);
  return Format("%d Byte", {bytes});
}

QString GetDimensionsText(QSize pixels) {
  return Format(_("Abmessungen: %d x %d"), {qint64{pixels.width()}, qint64{pixels.height()}});
}

QString GetFileSizeText(qint64 bytes) { return Format(_("Größe: %s"), {GetFileSizeString(bytes)}); }

QString GetFileSizeText(const QString& file) {
  // A negative size stands for failure; an empty file is valid and gives "0 Byte".
  if (const qint64 size = FileSize(file); size >= 0) return GetFileSizeText(size);
  TDefaultLogger::GetInstance()->Warn("PhotoFacts.GetFileSizeText",
                                      Format("Could not read size of file \"%s\"", {file}));
  return {};
}

// Zero takes the plural: "0 Fotos".
QString PhotoCountText(int count) { return Format(_(count == 1 ? "%d Foto" : "%d Fotos"), {qint64{count}}); }

QString SelectedPhotoCountText(int count) {
  return Format(_(count == 1 ? "%d Foto markiert" : "%d Fotos markiert"), {qint64{count}});
}

QString GetTypeText(const QString& file) { return Format(_("Elementtyp: %s"), {PhotoTypeText(file)}); }

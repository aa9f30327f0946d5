#pragma once

#include "platform/text/DateTime.h"

#include <QSize>
#include <QString>

/// What lists show of a photo's file and sort by.
struct TPhotoFacts {
  qint64 Size = -1;     ///< in bytes; -1 without a file
  QSize Pixels;         ///< as stored; not valid when the file is no picture
  TDateTime Taken = 0;  ///< by the camera, else the file's time of change; cut to the minute
};

/// Reads the head of the file. Never raises, and may be called on any thread.
TPhotoFacts ReadPhotoFacts(const QString& file);

/// "JPEG-Bild", "PNG-Bild" or "TIFF-Bild", by the extension.
QString PhotoTypeText(const QString& file);
/// "2,38 MB"
QString GetFileSizeString(qint64 bytes);
/// The lines of a hint: "Elementtyp: JPEG-Bild", "Abmessungen: 6000 x 4000" and "Größe: 2,38 MB". The size
/// line is empty, and that is logged, when the file is not there.
QString GetTypeText(const QString& file);
QString GetDimensionsText(QSize pixels);
QString GetFileSizeText(qint64 bytes);
QString GetFileSizeText(const QString& file);
/// "1 Foto", "12 Fotos"
QString PhotoCountText(int count);
/// "1 Foto markiert", "12 Fotos markiert"
QString SelectedPhotoCountText(int count);

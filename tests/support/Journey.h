#pragma once

#include "platform/images/Jpeg.h"

#include <QDataStream>
#include <QDateTime>
#include <QDir>
#include <QFile>

/// An EXIF block that says when and where, north and east, a photo was taken.
inline QByteArray JourneyExif(const QDateTime& time, double latitude, double longitude) {
  constexpr quint16 Text = 2, Offset = 4, Fractions = 5;
  QByteArray block;
  QDataStream out(&block, QIODevice::WriteOnly);
  const auto entry = [&](quint16 tag, quint16 type, quint32 count, quint32 value) {
    out << tag << type << count << value;
  };
  out << quint32(0x4D4D002A) << quint32(8) << quint16(2);
  entry(0x8769, Offset, 1, 38);
  entry(0x8825, Offset, 1, 56);
  out << quint32(0) << quint16(1);
  entry(0x9003, Text, 20, 110);
  out << quint32(0) << quint16(4);
  entry(1, Text, 2, 'N' << 24);
  entry(2, Fractions, 3, 130);
  entry(3, Text, 2, 'E' << 24);
  entry(4, Fractions, 3, 154);
  out << quint32(0);
  out.writeRawData(time.toString("yyyy:MM:dd HH:mm:ss").toLatin1().constData(), 20);
  for (const double degrees : {latitude, longitude})
    out << quint32(degrees * 1e6) << quint32(1e6) << quint32(0) << quint32(1) << quint32(0) << quint32(1);
  return block;
}

/// Writes the photos of a journey, "Reise 0001.jpg" and so on in the order of their taking: twelve a day at
/// three places, every third one upright, each place in a colour of its own.
inline QStringList WriteJourney(const QString& folder, int count, int longSide = 300) {
  QDir().mkpath(folder);
  QStringList files;
  for (int number = 0; number < count; ++number) {
    const int place = number / 4, shortSide = longSide * 2 / 3;
    const QDateTime time = QDateTime(QDate(2024, 7, 1).addDays(number / 12), QTime(9 + 4 * (place % 3), 0))
                               .addSecs(300 * (number % 4));
    const auto color = static_cast<quint32>(0xFF404040 + (place * 0x2F5B17 & 0x7F7F7F));
    const bool isUpright = number % 3 == 2;
    const TBitmap32 picture(isUpright ? shortSide : longSide, isUpright ? longSide : shortSide, {color});
    QFile file(QDir(folder).filePath(QString("Reise %1.jpg").arg(number + 1, 4, 10, QChar('0'))));
    if (!file.open(QIODevice::WriteOnly)) throw std::runtime_error("the journey cannot be written");
    file.write(EncodeJpeg(picture, {.Exif = JourneyExif(time, 45 + place * 0.03, 10 + place * 0.02)}));
    files << file.fileName();
  }
  return files;
}

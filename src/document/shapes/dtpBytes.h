#pragma once

#include <QByteArray>
#include <QString>

#include <stdexcept>

/// Stored bytes end early or hold an impossible length.
class EDamagedBytes : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Writes the little-endian forms that copies of shapes, undo steps and stored fonts are made of.
class TByteWriter {
 public:
  void Raw(const QByteArray& bytes) { FBytes += bytes; }
  void Byte(quint8 value) { FBytes += static_cast<char>(value); }
  void Word(quint16 value);
  void Integer(qint32 value);
  void Bytes(const QByteArray& value);  ///< with its length in front
  void Text(const QString& value) { Bytes(value.toUtf8()); }
  const QByteArray& Result() const { return FBytes; }

 private:
  QByteArray FBytes;
};

/// Reads them again. Every length is compared with what is really there: such bytes come from files of others
/// and from the clipboard. Raises EDamagedBytes.
class TByteReader {
 public:
  explicit TByteReader(QByteArray bytes) : FBytes(std::move(bytes)) {}
  QByteArray Raw(qint64 count);
  quint8 Byte();
  quint16 Word();
  qint32 Integer();
  /// A number of items that take at least `itemSize` bytes each.
  qint32 Count(qint64 itemSize);
  QByteArray Bytes() { return Raw(Count(1)); }
  QString Text() { return QString::fromUtf8(Bytes()); }
  qint64 Left() const { return FBytes.size() - FAt; }

 private:
  QByteArray FBytes;
  qint64 FAt = 0;
};

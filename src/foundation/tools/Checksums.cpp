#include "foundation/tools/Checksums.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"

#include <zlib.h>

#include <QCryptographicHash>
#include <QFile>

#include <cerrno>

namespace {
/// Hands the device's bytes on in blocks, so that a film needs no more memory than a text.
template <class TTake>
void ReadBlocks(QIODevice& device, const QString& name, TTake take) {
  std::vector<char> block(1 << 20);
  qint64 length = 0;
  while ((length = device.read(block.data(), static_cast<qint64>(block.size()))) > 0)
    take(block.data(), length);
  if (length < 0) throw EFileError(name, device.errorString(), errno);
}

QString Md5Of(QIODevice& device, const QString& name) {
  QCryptographicHash hash(QCryptographicHash::Md5);
  ReadBlocks(device, name, [&hash](const char* data, qint64 length) { hash.addData({data, length}); });
  return hash.result().toHex();
}

void Open(QFile& file, const QString& name) {
  if (!file.open(QIODevice::ReadOnly | QIODevice::Unbuffered))
    throw EFileError(name, file.errorString(), errno);
}

quint32 Crc32Of(const QString& name) {
  QFile file(ResolvePath(name));
  Open(file, name);
  uLong sum = crc32(0, nullptr, 0);
  ReadBlocks(file, name, [&sum](const char* data, qint64 length) {
    sum = crc32_z(sum, reinterpret_cast<const Bytef*>(data), static_cast<z_size_t>(length));
  });
  return static_cast<quint32>(sum);
}

void CheckExists(const QString& file) {
  if (!FileExists(file)) Raise(EFileNotExists(Format("File \"%s\" does not exist", {file}), TSource(file)));
}
}  // namespace

QString TMD5Calculator::CalculateFromFile(const QString& Filename) {
  CheckExists(Filename);
  try {
    QFile file(ResolvePath(Filename));
    Open(file, Filename);
    return Md5Of(file, Filename);
  } catch (const std::exception& error) {
    LogExceptAction("CalculateFromFile", error, eaWrapped);
    Raise(EChecksumCalculatorException(Format("Error \"%s\" while calculating MD5-checksum of file \"%s\"",
                                              {ExceptionMessage(error), Filename}),
                                       TSource(Filename)));
  }
}

QString TMD5Calculator::CalculateFromStream(QIODevice* Stream) {
  if (!Stream) Raise(EParamNotAssignedException("Stream"));
  try {
    return Md5Of(*Stream, {});
  } catch (const std::exception& error) {
    LogExceptAction("CalculateFromStream", error, eaWrapped);
    Raise(EChecksumCalculatorException(
        Format("Error (%s) with message \"%s\" while calculating MD5-checksum of input stream",
               {ExceptionClassName(error), ExceptionMessage(error)}),
        TSource("")));
  }
}

QString TMD5Calculator::CalculateFromString(const QString& Input) {
  return QCryptographicHash::hash(Input.toUtf8(), QCryptographicHash::Md5).toHex();
}

quint32 TCRC32ChecksumCalculator::CalculateFromFile(const QString& Filename) {
  CheckExists(Filename);
  try {
    return Crc32Of(Filename);
  } catch (const std::exception& error) {
    LogExceptAction("CalculateFromFile", error, eaWrapped);
    Raise(EChecksumCalculatorException(Format("Error \"%s\" while calculating CRC32-checksum of file \"%s\"",
                                              {ExceptionMessage(error), Filename}),
                                       TSource(Filename)));
  }
}

bool TCRC32ChecksumCalculator::TryCalculateFromFile(const QString& Filename, quint32& Value) {
  try {
    const quint32 sum = Crc32Of(Filename);
    if (QFile(ResolvePath(Filename)).size() == 0) return false;
    Value = sum;
    return true;
  } catch (const std::exception& error) {
    LogExceptAction(
        "TryCalculateFromFile", error, eaRemoved,
        Format("Error %s with message \"%s\" while calculating CRC32-checksum of file \"%s\" is ignored. "
               "False will be returned",
               {ExceptionClassName(error), ExceptionMessage(error), Filename}),
        llWarn);
    return false;
  }
}

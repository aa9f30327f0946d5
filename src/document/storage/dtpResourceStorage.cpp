// How a resource reads its bytes from their place, and puts them back.

#include "document/storage/Base64Text.h"
#include "document/storage/dtpResource.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Numbers.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>
#include <iterator>

namespace {
constexpr const char* StorageNames[] = {"None", "External", "Archive", "Embedded"};

/// With a closing slash, and without links; "" where it does not exist or the name is not a full one.
QString RealFolderOf(const QString& file) {
  const QFileInfo info(ResolvePath(file));
  const QString folder = info.isAbsolute() ? QFileInfo(info.path()).canonicalFilePath() : QString();
  return folder.isEmpty() ? folder : WithTrailingSlash(folder);
}

bool IsOnlyExtension(const QString& fileName) { return fileName.startsWith('.'); }
}  // namespace

void TdtpResource::LoadStream() {
  if (FObjectModified) return SaveObject();
  if (FStreamModified || FStreamLoaded) return;
  if (FStorage == rsExternal) LoadFromExternal();
  if (FStorage == rsArchive) LoadFromArchive();
}

void TdtpResource::LoadFromExternal() {
  if (TdtpCreateTemplate::IsActive()) return;
  const TFileStamp stamp = FileStamp(FFileName);
  if (stamp.Size <= 0) return;  // an empty file is still to come, and is looked for again
  FStampWhenRead = stamp;
  FStream = DefaultLoadFromExternal();
  FStreamLoaded = true;
  FStreamModified = FStorage != rsExternal;
  if (FStorage == rsArchive) FArchiveName = FFileName;
}

void TdtpResource::LoadFromArchive() {
  if (FArchiveName.isEmpty() || !FPlaces) return;
  // Only a stream that is truly gone is forgotten: one that cannot be read today may be readable tomorrow.
  if (FPlaces->Archive.StreamExists(FArchiveName))
    FStream = FPlaces->Archive.StreamRead(FArchiveName);
  else
    FArchiveName.clear();
  FStreamLoaded = true;
}

void TdtpResource::SaveObject() {
  if (!FObjectModified) return;
  if (!FObjectRef)
    FStream.clear();
  else
    FStream = OnObjectToStream ? OnObjectToStream(FObjectRef) : DefaultObjectToStream(FObjectRef);
  FStreamModified = true;
  FObjectModified = false;
}

void TdtpResource::SaveStream() {
  SaveObject();
  if (FStorage == rsExternal) SaveToExternal();
  if (FStorage == rsArchive) SaveToArchive();
}

/// A document from elsewhere may name any file; only those that lie with the document itself are its own.
bool TdtpResource::MayWriteExternal() const {
  if (FFileName.isEmpty() || IsOnlyExtension(FFileName) || !FPlaces || FPlaces->DocumentFile.isEmpty())
    return false;
  if (FileExists(FFileName) && !AllowExternalOverwrite) return false;
  const QString home = RealFolderOf(FPlaces->DocumentFile);
  return !home.isEmpty() && RealFolderOf(FFileName).startsWith(home);
}

void TdtpResource::SaveToExternal() {
  if (!FStreamModified || !MayWriteExternal()) return;
  if (!FStream.isEmpty()) WriteFileSafely(FFileName, FStream);
  FStreamModified = false;
}

void TdtpResource::SaveToArchive() {
  if (!FStreamModified || !FPlaces) return;
  TnqStorage& archive = FPlaces->Archive;
  if (!FStream.isEmpty()) {
    if (FArchiveName.isEmpty()) FArchiveName = archive.GetUniqueStreamName(GetExtension());
    archive.StreamWrite(FArchiveName, FStream);
  } else if (!FArchiveName.isEmpty()) {
    archive.StreamDelete(FArchiveName);
    FArchiveName.clear();
  }
  FStreamModified = false;
}

void TdtpResource::LoadFromXml(TXmlNode node) {
  const TdtpResourceAccess access(*this);
  Clear();
  FArchiveName = node.Find("ArchiveName").Text();
  FFileName = node.Find("FileName").Text();
  const auto found = std::ranges::find(StorageNames, node.Find("Storage").Text());
  if (found != std::end(StorageNames))
    FStorage = static_cast<TdtpResourceStorage>(std::distance(std::begin(StorageNames), found));
  if (FStorage == rsEmbedded) LoadFromEmbedded(node.Find("Data"));
}

void TdtpResource::LoadFromEmbedded(TXmlNode node) {
  const qint64 size = TextToInteger(node.Find("Size").Text()).value_or(0);
  if (size <= 0) return;
  const QString filter = node.Find("Filter").Text(), text = node.Find("Buffer").Text();
  if (filter != "Base64" && filter != "BinHex" && !filter.isEmpty())
    throw EResourceError("Unsupported binary encoding");
  const QByteArray bytes = filter == "BinHex" ? QByteArray::fromHex(text.toLatin1()) : FromBase64Lines(text);
  FStream = bytes.left(size);
}

void TdtpResource::SaveToXml(TXmlNode node) {
  const TdtpResourceAccess access(*this);
  node.Append("ClassName").SetText(ClassName());
  SaveStream();
  if (FStorage == rsEmbedded) SaveToEmbedded(node);
  node.Append("ArchiveName").SetText(FArchiveName);
  node.Append("FileName").SetText(FFileName);
  node.Append("Storage").SetText(StorageNames[FStorage]);
}

void TdtpResource::SaveToEmbedded(TXmlNode node) {
  FStreamModified = false;
  if (FStream.isEmpty()) return;
  TXmlNode data = node.Append("Data");
  data.Append("Size").SetText(QString::number(FStream.size()));
  data.Append("Filter").SetText("Base64");
  data.Append("Buffer").SetText(ToBase64Lines(FStream));
}

#include "document/storage/dtpResource.h"

#include "document/storage/dtpResourceThread.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"

#include <QFileInfo>

namespace {
std::atomic<bool> CreatesTemplate = false;

[[noreturn]] void Raise(const QString& message) { throw EResourceError(message.toStdString()); }
}  // namespace

TdtpCreateTemplate::TdtpCreateTemplate(bool active) : FBefore(CreatesTemplate.exchange(active)) {}
TdtpCreateTemplate::~TdtpCreateTemplate() { CreatesTemplate = FBefore; }
bool TdtpCreateTemplate::IsActive() { return CreatesTemplate; }

TdtpResource::TdtpResource() { glResourceAdd(*this); }
TdtpResource::~TdtpResource() { Retire(); }
void TdtpResource::Retire() { glResourceRemove(*this); }

void TdtpResource::BeginAccess() const {
  ++FAccessCount;  // first, so that a check which holds the lock just now passes this resource by
  glResourceLockEnter();
}

void TdtpResource::EndAccess() const {
  if (FAccessCount == 0) Raise("Access count mismatch");
  glResourceLockLeave();
  --FAccessCount;
}

void TdtpResource::SetPlaces(std::shared_ptr<TdtpResourcePlaces> places) {
  const TdtpResourceAccess access(*this);
  FPlaces = std::move(places);
}

QString TdtpResource::GetExtension() const { return ExtensionOf(FFileName).toLower(); }

void TdtpResource::SetExtension(const QString& extension) {
  FFileName = FFileName.isEmpty() ? extension : ChangeExtension(FFileName, extension);
}

TdtpResourceMode TdtpResource::GetMode() const {
  const TdtpResourceAccess access(*this);
  return FObjectRef ? rmActive : FStream.isEmpty() ? rmStored : rmIdle;
}

bool TdtpResource::IsEmpty() const {
  const TdtpResourceAccess access(*this);
  if (GetMode() != rmStored) return false;
  if (FStorage == rsExternal) return !HasContent(FFileName);
  return FStorage != rsArchive || !ArchiveFileExists();
}

bool TdtpResource::ArchiveFileExists() const {
  const TdtpResourceAccess access(*this);
  return !FArchiveName.isEmpty() && FPlaces && FPlaces->Archive.StreamExists(FArchiveName);
}

TdtpResource::TObjectRef TdtpResource::GetObjectRef() {
  const TdtpResourceAccess access(*this);
  glResourceUpdate(*this);
  if (FObjectRef || FObjectModified) return FObjectRef;
  LoadStream();
  if (!FStream.isEmpty())
    FObjectRef = OnObjectFromStream ? OnObjectFromStream(FStream) : DefaultObjectFromStream(FStream);
  return FObjectRef;
}

void TdtpResource::SetObjectRef(TObjectRef object) {
  const TdtpResourceAccess access(*this);
  if (object == FObjectRef) return;
  FObjectRef = std::move(object);
  FObjectModified = true;
  glResourceUpdate(*this);
  DoObjectChanged();
}

void TdtpResource::ClearObjectRef() {
  const TdtpResourceAccess access(*this);
  FObjectRef.reset();
  FObjectModified = false;
}

void TdtpResource::TakeDecoded(TObjectRef object) {
  const TdtpResourceAccess access(*this);
  if (!FObjectRef && !FObjectModified) FObjectRef = std::move(object);
}

QByteArray TdtpResource::GetStream() {
  const TdtpResourceAccess access(*this);
  LoadStream();
  return FStream;
}

void TdtpResource::SetStorage(TdtpResourceStorage value) {
  const TdtpResourceAccess access(*this);
  if (value == FStorage) return;
  LoadStream();
  FStorage = value;
  FStreamModified = !FStream.isEmpty();
  if (FArchiveName.isEmpty() && FFileName.size() > 4) FArchiveName = FFileName;
  SaveStream();
}

void TdtpResource::Clear() {
  const TdtpResourceAccess access(*this);
  const bool hadObject = FObjectRef != nullptr;
  FStream.clear();
  FArchiveName.clear();
  FFileName.clear();
  FStampWhenRead = {};
  FObjectRef.reset();
  FObjectModified = FStreamModified = FStreamLoaded = false;
  if (hadObject) DoObjectChanged();
}

void TdtpResource::LoadFromFile(const QString& file) {
  const TdtpResourceAccess access(*this);
  Clear();
  if (!FileExists(file)) Raise(Format("File does not exist: %s", {file}));
  FFileName = QFileInfo(ResolvePath(file)).absoluteFilePath();
  LoadFromExternal();
  if (FStorage == rsArchive) SaveToArchive();
  DoAfterLoadFromFile();
  DoObjectChanged();
}

void TdtpResource::LoadFromStream(const QByteArray& bytes, const QString& extension) {
  const TdtpResourceAccess access(*this);
  Clear();
  SetExtension(extension);
  FStream = bytes;
  FStreamModified = true;
  if (FStorage == rsArchive) SaveToArchive();
  DoAfterLoadFromFile();
  DoObjectChanged();
}

void TdtpResource::SaveToFile(const QString& file, bool allowOverwrite) {
  const TdtpResourceAccess access(*this);
  if (!allowOverwrite && FileExists(file)) Raise("File already exists");
  const QByteArray bytes = GetStream();
  if (bytes.isEmpty()) Raise("Resource is empty");
  WriteFileSafely(file, bytes);
}

void TdtpResource::Assign(TdtpResource& source) {
  const TdtpResourceAccess access(*this), sourceAccess(source);
  Clear();
  FStorage = source.FStorage;
  FFileName = source.FFileName;
  source.SaveObject();
  // Two resources of one document may look at the same file; everything else gets bytes of its own.
  if (FStorage != rsExternal || FPlaces != source.FPlaces || source.FStreamModified) {
    FStream = source.GetStream();
    FStreamModified = !FStream.isEmpty();
  }
  FObjectRef = source.FObjectRef;
}

void TdtpResource::AddArchiveResourceNames(QStringList& names) const {
  if (FStorage == rsArchive && !FArchiveName.isEmpty()) names.append(FArchiveName);
}

void TdtpResource::Drop() {
  if (FAccessCount > 0) return;
  const TdtpResourceLock lock;
  SaveObject();
  ClearObjectRef();
  if (FStorage != rsExternal && FStorage != rsArchive) return;
  SaveStream();
  if (FStreamModified) return;
  FStream.clear();
  FStreamLoaded = false;
}

bool TdtpResource::DropOutdated(const TFileStamp& file) {
  const TdtpResourceAccess access(*this);
  const bool isOwn = FObjectModified || FStreamModified;
  if (isOwn || file.Size <= 0 || FStampWhenRead.Size <= 0 || file == FStampWhenRead) return false;
  FStampWhenRead = file;
  FObjectRef.reset();
  FStream.clear();
  FStreamLoaded = false;
  return true;
}

qint64 TdtpResource::GetApproximateSize() const {
  const TdtpResourceAccess access(*this);
  return FStream.size() + (FObjectRef ? GetObjectApproximateSize(FObjectRef) : 0);
}

TdtpResource::TObjectRef TdtpResource::DefaultObjectFromStream(const QByteArray&) const {
  Raise("No method for object loading defined");
}

QByteArray TdtpResource::DefaultObjectToStream(const TObjectRef&) {
  Raise("No method for object storing defined");
}

QByteArray TdtpResource::DefaultLoadFromExternal() const { return ReadFile(FFileName); }

qint64 TdtpResource::GetObjectApproximateSize(const TObjectRef&) const { return FStream.size(); }

void TdtpResource::DoAfterLoadFromFile() {
  if (OnAfterLoadFromFile) OnAfterLoadFromFile();
}

void TdtpResource::DoObjectChanged() {
  if (OnObjectChanged) OnObjectChanged();
  SaveStream();
}

#pragma once

#include "document/storage/nqStorage.h"
#include "platform/files/Folders.h"
#include "platform/xml/Xml.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <atomic>
#include <functional>
#include <memory>

/// Where the bytes of a resource live: nowhere but in memory, in a file of their own, in a stream of the
/// document's container, or as text inside the page's XML.
enum TdtpResourceStorage { rsNone, rsExternal, rsArchive, rsEmbedded };

/// What is in memory: nothing, the bytes, or the decoded object (and perhaps the bytes).
enum TdtpResourceMode { rmStored, rmIdle, rmActive };

class EResourceError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// The places that the resources of one document share. The document and its resources hold it together, so
/// it lives as long as any of them.
struct TdtpResourcePlaces {
  TnqStorage Archive;
  /// The document's own file. Resources write files of their own only below its folder, and none while it is
  /// "".
  QString DocumentFile;
};

/// While one exists, resources read no outside files: documents open fast for whoever only wants their
/// structure.
class TdtpCreateTemplate {
 public:
  /// `active` false lifts the rule of an outer one for a while.
  explicit TdtpCreateTemplate(bool active = true);
  ~TdtpCreateTemplate();
  TdtpCreateTemplate(const TdtpCreateTemplate&) = delete;
  TdtpCreateTemplate& operator=(const TdtpCreateTemplate&) = delete;
  static bool IsActive();

 private:
  bool FBefore;
};

/// The payload behind a shape or a page: a photo, a background, a texture, a metafile.
///
/// It holds up to three forms at once: the decoded object, the encoded bytes, and the place from which they
/// can be read again. What is missing is made on demand, and the resource thread drops what has not been used
/// for long. The decoded object is shared: who holds it keeps it, whatever happens to the resource meanwhile.
///
/// A class derived from it calls Retire in its destructor.
class TdtpResource {
 public:
  using TObjectRef = std::shared_ptr<const void>;

  TdtpResource();
  virtual ~TdtpResource();
  TdtpResource(const TdtpResource&) = delete;
  TdtpResource& operator=(const TdtpResource&) = delete;

  /// The name under which documents store it.
  virtual QString ClassName() const { return "TdtpResource"; }

  /// Set by the shape or page that owns the resource; null without a document.
  void SetPlaces(std::shared_ptr<TdtpResourcePlaces> places);
  TdtpResourceStorage GetStorage() const { return FStorage; }
  void SetStorage(TdtpResourceStorage value);  ///< takes the bytes along
  QString GetArchiveName() const { return FArchiveName; }
  void SetArchiveName(const QString& name) { FArchiveName = name; }
  /// The full name of the file that it came from, or only an extension that tells the form of the bytes.
  QString GetFileName() const { return FFileName; }
  void SetFileName(const QString& name) { FFileName = name; }
  QString GetExtension() const;  ///< in small letters, with its dot
  void SetExtension(const QString& extension);

  bool IsEmpty() const;  ///< without decoding anything
  bool ArchiveFileExists() const;
  TdtpResourceMode GetMode() const;
  TObjectRef GetObjectRef();  ///< null without bytes
  void SetObjectRef(TObjectRef object);
  /// Lets go of the object without encoding it; the next one is decoded from the bytes.
  void ClearObjectRef();
  QByteArray GetStream();  ///< the encoded bytes, read from their place where needed

  virtual void Clear();
  void LoadFromFile(const QString& file);  ///< raises EResourceError for a missing file
  void LoadFromStream(const QByteArray& bytes, const QString& extension);
  void SaveToFile(const QString& file, bool allowOverwrite);
  void Assign(TdtpResource& source);  ///< also from another document

  /// Reads no more than the XML itself; files and container streams are read when their content is asked for.
  void LoadFromXml(TXmlNode node);
  void SaveToXml(TXmlNode node);  ///< writes the bytes to their place as well
  void AddArchiveResourceNames(QStringList& names) const;

  /// Puts the content back to its place and frees the memory, unless someone is inside BeginAccess.
  virtual void Drop();
  /// Forgets what was read from its file when that has changed since; `file` is what is there. True once for
  /// each change.
  bool DropOutdated(const TFileStamp& file);
  qint64 GetApproximateSize() const;
  /// Between these the resource is not dropped, and other threads wait. They may be nested.
  void BeginAccess() const;
  void EndAccess() const;

  std::function<void()> OnAfterLoadFromFile;
  std::function<void()> OnObjectChanged;
  /// Decode and encode in place of the class's own way. The resource thread may call them, too.
  std::function<TObjectRef(const QByteArray&)> OnObjectFromStream;
  std::function<QByteArray(const TObjectRef&)> OnObjectToStream;
  /// Saving may replace its external file, as long as that lies with the document.
  bool AllowExternalOverwrite = false;

 protected:
  virtual TObjectRef DefaultObjectFromStream(const QByteArray& stream) const;
  /// May change the extension to that of the form it chose.
  virtual QByteArray DefaultObjectToStream(const TObjectRef& object);
  /// The bytes for the file that it names.
  virtual QByteArray DefaultLoadFromExternal() const;
  virtual qint64 GetObjectApproximateSize(const TObjectRef& object) const;
  /// Takes over an object that was decoded from the present bytes elsewhere.
  void TakeDecoded(TObjectRef object);
  void DoAfterLoadFromFile();
  void DoObjectChanged();
  /// From here on the resource thread leaves it alone.
  void Retire();

 private:
  void LoadStream();
  void LoadFromExternal();
  void LoadFromArchive();
  void SaveObject();
  void SaveStream();
  void SaveToExternal();
  void SaveToArchive();
  void LoadFromEmbedded(TXmlNode node);
  void SaveToEmbedded(TXmlNode node);
  bool MayWriteExternal() const;

  mutable std::atomic<int> FAccessCount = 0;
  bool FObjectModified = false, FStreamModified = false, FStreamLoaded = false;
  TdtpResourceStorage FStorage = rsEmbedded;
  QString FArchiveName, FFileName;
  TFileStamp FStampWhenRead;
  QByteArray FStream;
  TObjectRef FObjectRef;
  std::shared_ptr<TdtpResourcePlaces> FPlaces;
};

/// A bracket around several operations that belong together.
class TdtpResourceAccess {
 public:
  explicit TdtpResourceAccess(const TdtpResource& resource) : FResource(resource) { FResource.BeginAccess(); }
  ~TdtpResourceAccess() { FResource.EndAccess(); }
  TdtpResourceAccess(const TdtpResourceAccess&) = delete;
  TdtpResourceAccess& operator=(const TdtpResourceAccess&) = delete;

 private:
  const TdtpResource& FResource;
};

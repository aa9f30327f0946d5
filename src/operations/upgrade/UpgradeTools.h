#pragma once

#include "document/model/dtpDocument.h"
#include "document/storage/dtpResource.h"
#include "platform/xml/Xml.h"

/// What the checks and conversions of old projects share. In all of them `project` is the loaded project file
/// and `file` its full name; each acts on its own products only, and leaves the saving of `project` to its
/// caller unless it says otherwise.
namespace UpgradeTools {

QString ProductOf(const TXmlDocument& project);
QString ArticleOf(const TXmlDocument& project);
int VersionOf(const TXmlDocument& project);  ///< 0 when it names none

/// Empty when there is none.
TXmlNode FindAdditive(const TXmlDocument& project, const QString& id);
void AddAdditive(TXmlDocument& project, const QString& id, const QString& value);
/// Adds it when it is missing.
void SetAdditive(TXmlDocument& project, const QString& id, const QString& value);

void RenewAccessories(const TXmlDocument& project, const QString& file, TdtpDocument& document,
                      int pageIndex);
/// False while it is away or locked: then nothing can be said about the files in it.
bool CanReadFolder(const QString& folder);

void LogInfo(const char* routine, const QString& message);
void LogWarning(const char* routine, const QString& message);

/// The page document of a project, without its photos. Raises for one that is missing or damaged.
class TStoredPages {
 public:
  explicit TStoredPages(const QString& projectFile);
  void Save() { Document.SaveToFile(FDatFile); }

 private:
  const QString FDatFile;
  const TdtpCreateTemplate FWithoutPhotos;

 public:
  TdtpDocument Document;
};

}  // namespace UpgradeTools

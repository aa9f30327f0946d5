/*
 * Holds the state that windows and editors share, and fills and empties it. SetSettings loads the
 * catalogue documents through Load, which puts an empty document in place of an unreadable file,
 * and FreeGlobalXmls lets go of them. Name and path of the project change through TProject::Set,
 * which logs old and new value.
 */
#include "shell/state/Variables.h"

#include "foundation/core/ILogger.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"

namespace Variables {

std::shared_ptr<TXmlDocument> xmlMasterdata, xmlSpecifications, xmlDefaults, xmlResources, xmlPhotowall,
    xmlPortal;
TProject Project;
Select_rec Select;
Defaults_rec Defaults;
Prg_rec Prg;

namespace {
void Load(std::shared_ptr<TXmlDocument>& document, const QString& name) {
  try {
    document = TXmlDocument::FromFile(ResourcesFolder() + name);
  } catch (const std::exception& error) {
    // The error ends here, so one bad file does not keep the remaining documents from being
    // loaded.
    LogExceptAction("Variables", "SetSettings", error, eaRemoved, name + " cannot be read", llWarn);
    document = TXmlDocument::Create();
  }
}
}  // namespace

void SetSettings() {
  Load(xmlMasterdata, "Masterdata.xml");
  Load(xmlSpecifications, "Specifications.xml");
  Load(xmlDefaults, "Defaults.xml");
  Load(xmlResources, "Resources.xml");
  // Asked first because a portal may lack this file: there is then no warning, and the pointer
  // stays as it was, which is null at the first load.
  if (FileExists(ResourcesFolder() + "Photowall.xml")) Load(xmlPhotowall, "Photowall.xml");
  Load(xmlPortal, "Portal.xml");
}

void FreeGlobalXmls() {
  const QString method = "Variables.FreeGlobalXmls";
  TDefaultLogger::GetInstance()->Info(method, "Beginning clearing references to global xml-variables");
  // Drops only these references; a document lives on while someone else still holds a pointer to
  // it.
  for (auto* document :
       {&xmlMasterdata, &xmlSpecifications, &xmlDefaults, &xmlResources, &xmlPhotowall, &xmlPortal})
    document->reset();
  TDefaultLogger::GetInstance()->Info(method, "Finished clearing references to global xml-variables");
}

void TProject::Set(const QString& method, QString& member, const QString& value) {
  if (member == value) return;
  TDefaultLogger::GetInstance()->Info("Variables.TProject." + method,
                                      "OldName:" + member + "|NewName:" + value);
  member = value;
}

void ClearProject() {
  Project.SetPatch({});
  Project.SetName({});
  Project.FileName.clear();
}

void DefaultSelect() {
  // Starting from a fresh record means that a field added to Select_rec later is reset without a
  // change here.
  Select_rec fresh;
  fresh.Template = Select.Template;
  fresh.Additives = Select.Additives;
  Select = fresh;
}

QString SetDelimiter(const QString& text) { return QString(text).replace(u'/', u'\\'); }

}  // namespace Variables

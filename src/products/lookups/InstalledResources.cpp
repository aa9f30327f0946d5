#include "products/lookups/InstalledResources.h"

#include "foundation/core/Exceptions.h"
#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"
#include "shell/state/Variables.h"

namespace {
constexpr char Place[] = "PortalTools.CheckInstalledResources";

ILogger& Log() { return *TDefaultLogger::GetInstance(); }

bool Fail(const QString& reason) {
  Log().Warn(Place, reason);
  return false;
}

/// The program draws these itself when their picture is missing.
bool NeedsPicture(TXmlNode component) {
  const QString type = component.AttributeOr("type"), name = component.AttributeOr("name");
  return component.HasAttribute("filename") && !(type == "BACKGROUND" && name == "BACKGROUND") &&
         !(type == "BITMAP" && name == "CLIPART");
}

/// Designs and templates are XML files beside their thumbnail, with pictures of their own.
bool IsWholeDesign(const QString& folder, const QString& file, const QString& id) {
  if (!FileExists(ChangeExtension(file, ".jpg"))) return Fail("Thumbnail missing for:" + file);
  if (!SameText(ExtensionOf(file), u".XML")) return Fail("Wrong File Extension in Resources.xml for " + id);
  try {
    const auto design = TXmlDocument::FromFile(file);
    if (!design->Root()) return Fail("File is empty " + file);
    const TXmlNode components = design->Root().Find("components");
    if (!components) return Fail("nodComponents missing for:" + file);
    bool isWhole = true;
    for (const TXmlNode component : components) {
      const QString picture = component.AttributeOr("filename");
      if (NeedsPicture(component) && !FileExists(folder + picture))
        isWhole = Fail("Image " + picture + " missing for:" + file);
    }
    return isWhole;
  } catch (const std::exception& error) {
    Log().Error(Place, "Unexpected Error while checking xml File for Template / Design", &error);
    return false;
  }
}
}  // namespace

void PortalTools::CheckInstalledResources() {
  Log().Info(Place, "START");
  for (const TXmlNode category : Variables::xmlResources->Root()) {
    const QString name = category.Name().toUpper();
    const bool hasDesigns = name == "DESIGNS" || name == "TEMPLATES";
    if (!hasDesigns && name != "MASKS" && name != "CLIPARTS" && name != "BACKGROUNDS") continue;
    const TXmlNode files = category.Find("files");
    if (!files) Log().Warn(Place, "nodFiles does not exist for resource " + category.Name());
    const QString folder = ProgramFolder() + category.AttributeOr("path");
    for (TXmlNode item : files) {
      const QString file = folder + item.AttributeOr("filename");
      const bool isInstalled =
          FileExists(file) && (!hasDesigns || IsWholeDesign(folder, file, item.AttributeOr("id")));
      item.SetAttribute("installed", isInstalled ? "1" : "0");
    }
  }
  Variables::xmlResources->SaveToFile(ResourcesFolder() + "Resources.xml");
}

/*
 * Compares the additives stored in a project with those that the catalogue lists for its article,
 * and logs both sides when they differ. CheckProjectAdditives only reads the project and lets
 * failures through, while LogProjectAdditives turns them into log entries. CheckPrjFileSize stands
 * apart from this and looks only at whether the file has content.
 */
#include "projects/files/ProjectChecker.h"

#include "foundation/xml/DomXmlWrapper.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"
#include "shell/state/MainApp.h"

void LogProjectAdditives(TProjectChecker& checker, const TXmlDocument& project, const QString& module) {
  try {
    checker.CheckProjectAdditives(project, module);
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Error(module, error);
  }
}

bool PortalTools::CheckPrjFileSize(const QString& projectFile) {
  if (HasContent(projectFile)) return true;
  TDefaultLogger::GetInstance()->Warn("PortalTools.CheckPrjFileSize",
                                      Format("Prj-file of project \"%s\" is empty.", {projectFile}));
  return false;
}

TMasterdataTools& TProjectChecker::MasterdataTools() {
  // The data container is asked at the first check and not on construction; later checks use the
  // same tools again.
  if (!FMasterdataTools)
    FMasterdataTools = std::make_shared<TMasterdataTools>(MainApp.GetContainer()->GetMasterdata());
  return *FMasterdataTools;
}

void TProjectChecker::CheckProjectAdditives(const TXmlDocument& project, const QString& module) {
  const TDomXmlWrapper wrapper;
  const TXmlNode root = project.Root();
  const QString articleId = wrapper.ReadAttributeString(root, "article");
  const TProductGroup group = TProductGroupHelper::Parse(wrapper.ReadAttributeString(root, "product"));
  // Asked before the look at the stored additives, so an unknown article raises even when the
  // project has none.
  const QList<QString> expected = MasterdataTools().GetArticleAdditives(group, articleId);
  const TXmlNode additives = root.Child("additives");
  if (!additives) return;

  const auto isStored = [&](const QString& id) {
    return bool(wrapper.NodeByAttributeValue(additives, "additive", "id", id));
  };
  // Neither test is enough alone: A and B stored against A and C expected agree in number, and A,
  // B and C against A and B contain all that is expected. Values are not compared and appear only
  // in the message.
  if (additives.ChildCount() == expected.size() && std::ranges::all_of(expected, isStored)) return;

  QString text = "Save prj-File. Additives in prj-file: ";
  for (const TXmlNode additive : additives)
    text += '"' + additive.AttributeOr("id") + '=' + additive.AttributeOr("value") + "\" ";
  text += "Expected additives from Masterdata: ";
  for (const QString& id : expected) text += '"' + id.toUpper() + "\" ";
  GetLogger()->Warn(module, text);
}

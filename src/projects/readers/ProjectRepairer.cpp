/*
 * Mends the cover section of a photo book's project file in place, with values taken from the
 * catalogue. Repair opens the file, decides by product group whether there is anything to look at,
 * and lets RepairCoverSection change the document in memory; the file is written only when that
 * reports a change. Errors raised on the way end in Repair, which turns them into false.
 */
#include "projects/readers/ProjectRepairer.h"

#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

namespace {

// An article that is not a TDefInternalArticle, or a matching section of another class, fails the
// cast with std::bad_cast, which Repair catches like the read error below.
const TDefArticleCoverSection& FindCover(const TDefProductList& masterdata, TProductGroup group,
                                         const QString& articleId, TPageType type) {
  const auto article = masterdata.Get(group)->GetDefArticle(articleId);
  const auto& sections = dynamic_cast<const TDefInternalArticle&>(*article).GetSections();
  for (const auto& section : sections)
    if (section->GetTypeName() == type) return dynamic_cast<const TDefArticleCoverSection&>(*section);
  Raise(EReadException("The catalogue's article has no cover", TSource(articleId)));
}

}  // namespace

TProjectRepairer::TProjectRepairer(std::shared_ptr<const TDefProductList> masterdata)
    : FMasterdata(std::move(masterdata)) {
  if (!FMasterdata) Raise(EParamNotAssignedException("Masterdata"));
}

bool TProjectRepairer::Repair(const QString& projectFilename) {
  try {
    const auto document = TXmlDocument::FromFile(projectFilename);
    const TXmlNode project = document->Root();
    const TDomXmlWrapper wrapper;
    const TProductGroup group = TProductGroupHelper::Parse(wrapper.ReadAttributeString(project, "product"));
    const QString articleId = wrapper.ReadAttributeString(project, "article");
    // Other products are left untouched and still give true.
    if (group != prgDigitalPhotoBook && group != prgPhotobook) return true;

    const QString place = QualifiedName("Repair", this);
    const auto logger = GetLogger();
    logger->Info(place, Format("Begin repairing file \"%s\". GroupId: \"%d\", ArticleId: \"%s\"",
                               {projectFilename, qint64{group}, articleId}));
    // True follows even when nothing was changed, so it does not prove that the file differs now.
    if (RepairCoverSection(project, group, articleId)) document->SaveToFile(projectFilename);
    logger->Info(place, Format("Finished repairing file \"%s\". Result: %s", {projectFilename, "True"}));
    return true;
  } catch (const std::exception& error) {
    LogExceptAction("Repair", error, eaRemoved, {}, llInfo);
    return false;
  }
}

bool TProjectRepairer::RepairCoverSection(TXmlNode project, TProductGroup group,
                                          const QString& articleId) const {
  const TPageType type = group == prgPhotobook ? ptPhotobookCover : ptPrintbookCover;
  const TDomXmlWrapper wrapper;
  const TXmlNode sections = project.Child("sections");
  const TXmlNode section =
      sections ? wrapper.NodeByAttributeValue(sections, "section", "type", TPageTypeHelper::ToString(type))
               : TXmlNode();
  const QString place = QualifiedName("RepairCoverSection", this);
  // A project without sections or without such a cover stops here, so that the writes below have a
  // node.
  TDomXmlValidator().CheckNodeAssigned(section, place, "section");

  const QString width = section.AttributeOr("width");
  // A width such as "210.5" is not a whole number and counts as none, so the catalogue's replaces
  // it.
  const bool hasWidth = TextToInt32(width).has_value();
  const bool hasFixedSize = section.HasAttribute("fixedsize");
  if (hasWidth && hasFixedSize) return false;

  // The catalogue is searched only once something is missing, so a complete cover needs no article
  // there.
  const TDefArticleCoverSection& cover = FindCover(*FMasterdata, group, articleId, type);
  if (!hasWidth) {
    wrapper.WriteAttributeInteger(section, "width", cover.GetWidth());
    GetLogger()->Warn(
        place, Format("Changed attribute-value of attribute %s from \"%s\" to %d in cover-section-node",
                      {"width", width, qint64{cover.GetWidth()}}));
  }
  if (!hasFixedSize) {
    const QString value = cover.GetFixedSize() ? "1" : "0";
    wrapper.WriteAttributeString(section, "fixedsize", value);
    GetLogger()->Warn(
        place, Format("Added attribute %s with value \"%s\" to cover-section-node", {"fixedsize", value}));
  }
  return true;
}

std::shared_ptr<IProjectRepairer> TProjectRepairerFactory::CreateProjectRepairer(
    std::shared_ptr<const TDefProductList> defProductList) {
  return std::make_shared<TProjectRepairer>(std::move(defProductList));
}

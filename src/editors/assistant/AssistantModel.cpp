#include "editors/assistant/AssistantModel.h"

#include "editors/assistant/ArticleSelectionParam.h"
#include "editors/creative/dialogs/PriceText.h"
#include "foundation/config/Settings.h"
#include "operations/books/LegacyProjectCreator.h"
#include "operations/books/LegacyProjectEditor.h"
#include "operations/pool/CorrectedCopy.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/files/Folders.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectXmlHelper.h"
#include "projects/model/PhotobookPageCountConverter.h"

#include <algorithm>

namespace {
constexpr int LayoutDpi = 300;
constexpr int HighestInitialAverage = 8;
constexpr char PageLimitsError[] =
    "Error while reading min and max page-count for product with id \"%s\" and article with id \"%s\"";

TProjectXmlHelper::TImages PointersTo(const QList<TProjectImagePool::TImage>& images) {
  TProjectXmlHelper::TImages pointers;
  for (const auto& image : images) pointers.push_back(image.get());
  return pointers;
}
}  // namespace

template <class TRead>
decltype(auto) TAssistantModel::ReadArticle(const QString& method, const QString& message, TRead read) const {
  try {
    return read();
  } catch (const std::exception& error) {
    LogExceptAction(method, error, eaWrapped);
    Raise(EInternalError(
        Format(message, {ProjectGroupToStr(FInitialProject.GetProduct()), FInitialProject.GetArticleId()})));
  }
}

void TAssistantModel::Initialize(const std::shared_ptr<IAppDataContainer>& appData) {
  FColorSchemes = TPredefinedXmlHelper().GetBgColorSchemes();
  TSettingsModel::Initialize(appData);
}

void TAssistantModel::InitializeParams(const TArticleSelectionParam& param) {
  const TProductGroup group = param.Project.GetProduct();
  const auto* prices = GetData()->GetSpecification()->Find(group);
  if (!IsPhotobookGroup(group) || !prices)
    Raise(EInvalidParamException(
        Format("Layout-assistant does not support products with id \"%s\"", {ProjectGroupToStr(group)}),
        TParamName("InitialProject")));
  FImagePool.reset();
  FIsProjectNew = param.GetIsNewProject();
  FInitialProject.Assign(param.Project);
  FInitialProject.EnsureProjectId();
  FProject = std::make_unique<TBookAssistantProject>(FInitialProject, param.DistributedImages, *prices,
                                                     GetData()->GetMasterdata()->Get(group));
  FNonEmptyPages = param.NonEmptyPages;
  FImagePool = std::make_shared<TProjectImagePool>(GetSettings());
  FImagePool->SetSourceProject(&FInitialProject);
  FImagePool->SetDesignProject(&FProject->GetTargetProject());
  SetBackgroundColorScheme(GetDefaultColorScheme());
  SetPageSelection(apsAll);
}

const std::shared_ptr<TProjectImagePool>& TAssistantModel::GetImagePool() const {
  if (!FImagePool)
    Raise(EInitializationMissing("Imagepool for project has not been initialized", TSource(ClassName())));
  return FImagePool;
}

QString TAssistantModel::GetPrjFilename() const {
  return GetSettings().GetProjectsPath() + FInitialProject.GetProjectId() + ".prj";
}

QString TAssistantModel::PriceAsString() const { return PriceText(FProject->GetPrice()); }

int TAssistantModel::GetDefaultColorScheme() const {
  const auto scheme = std::ranges::find_if(FColorSchemes, &TBgColorScheme::IsDefault);
  return scheme == FColorSchemes.end() ? 0 : static_cast<int>(scheme - FColorSchemes.begin());
}

TBgColorScheme TAssistantModel::GetSelectedColorScheme() const {
  return FColorSchemes.empty() ? TBgColorScheme()
                               : FColorSchemes.at(static_cast<size_t>(FOptions.SelectedBgColorSchemeIndex));
}

std::vector<TColor> TAssistantModel::GetColorSchemeMainColors() const {
  std::vector<TColor> colors;
  for (const TBgColorScheme& scheme : FColorSchemes) colors.push_back(scheme.CoverBgColor);
  return colors;
}

TMinMaxConstraint TAssistantModel::GetPageCountConstraint() const {
  return ReadArticle("GetPageCountConstraint", PageLimitsError, [this] {
    const TDefPageAdditive& pages = FProject->GetPagesAdditive();
    return TMinMaxConstraint{pages.GetMin(), pages.GetMax()};
  });
}

TMinMaxConstraint TAssistantModel::GetPageIndexConstraint() const {
  const TMinMaxConstraint counts = GetPageCountConstraint();
  const TPhotobookPageCountConverter converter;
  return {converter.PageNumberToPageIndex(counts.Min, FInitialProject.GetProduct()),
          converter.PageNumberToPageIndex(counts.Max, FInitialProject.GetProduct())};
}

int TAssistantModel::GetImageToBeDistributedCount() const {
  if (FOptions.PageSelection == apsAll) return static_cast<int>(GetImagePool()->GetJpgImages().size());
  // Distributed photos may have been taken out of the pool since.
  if (FOptions.PageSelection == apsUndesigned)
    return static_cast<int>(FProject->GetUndistributedImageIds().size());
  Raise(EUnexpectedCaselabel(Format("PageSelection %d is not handled", {FOptions.PageSelection})));
}

TMinMaxConstraint TAssistantModel::GetAverageImageCountConstraint() const {
  return TImagesPerPageCalculator().GetConstraints(GetImageToBeDistributedCount(), GetPageIndexConstraint());
}

int TAssistantModel::GetInitialAverageImagesPerPageCount() const {
  const TMinMaxConstraint allowed = GetAverageImageCountConstraint();
  if (allowed.Contains(FOptions.ChosenAverage)) return FOptions.ChosenAverage;
  const auto middle = static_cast<int>(Round((allowed.Min + allowed.Max) / 2.0));
  return std::max(std::min(middle, HighestInitialAverage), allowed.Min);
}

int TAssistantModel::GetValidTotalPageCount() const {
  const int average = std::max(FOptions.AverageImageCount, 1);
  const int wanted =
      static_cast<int>(FNonEmptyPages.size()) +
      TPhotobookPageCountConverter().PageIndexToPageNumber(
          (GetImageToBeDistributedCount() + average - 1) / average, FInitialProject.GetProduct());
  const QString failure = Format("Error while reading next smaller valid page-count of \"%d\" ", {wanted}) +
                          "for product with id \"%s\" and article with id \"%s\"";
  return ReadArticle("GetValidTotalPageCount", failure, [&] {
    const TDefPageAdditive& pages = FProject->GetPagesAdditive();
    int count = std::min(std::max(wanted, pages.GetMin()), pages.GetMax());
    // Where the spine is reckoned, the items do not list what is offered.
    if (pages.GetTyp() == "CALCULATION")
      return count - (count - pages.GetMin()) %
                         PortalTools::GetPageInterval(ProjectGroupToStr(FInitialProject.GetProduct()),
                                                      FInitialProject.GetArticleId());
    while (count > pages.GetMin() && !pages.HasItem(QString::number(count))) --count;
    return count;
  });
}

std::vector<int> TAssistantModel::GetEmptyPages() const {
  const int last =
      ReadArticle("GetEmptyPages", PageLimitsError, [this] { return FProject->GetMaxPageIndex(); });
  std::vector<int> pages;
  for (int index = 0; index <= last; ++index)
    if (std::ranges::count(FNonEmptyPages, index) == 0) pages.push_back(index);
  return pages;
}

const TDefArticleVeririZadude& TAssistantModel::GetVeririZadude() const {
  return ReadArticle(
      "GetVeririZadude",
      "VeririZadude for article with productId=\"%s\" and articleId=\"%s\" not found", [this]() -> auto& {
        return *FProject->GetDefArticle().GetVeririZadude();
      });
}

TPageType TAssistantModel::GetVeririZadudeConfigKey(int pageIndex) const {
  TPageType type = ptUnknown;
  for (int total = 0; const auto& section : FProject->GetDefArticle().GetSections()) {
    type = section->GetTypeName();
    total += section->GetQuantity();
    if (total > pageIndex) break;
  }
  return type;
}

int TAssistantModel::GetSpineWidth() const {
  const float spine = PortalTools::GetArticleSpine(ProjectGroupToStr(FInitialProject.GetProduct()),
                                                   FInitialProject.GetArticleId(), FProject->GetPageCount());
  return static_cast<int>(Round(10.0 * spine));
}

TPageInfo TAssistantModel::GetPageInfo(int pageIndex) const {
  const bool isCover = pageIndex == 0;
  const QSize size = FProject->GetPageSize(isCover);
  const int spine = isCover ? GetSpineWidth() : 0;
  // A cover of fixed size is as wide as with its usual spine, however thick the book is.
  const TXmlNode article = CatalogueDocuments::DefArticle(ProjectGroupToStr(FInitialProject.GetProduct()),
                                                          FInitialProject.GetArticleId()),
                 section = CreativeEditorTools::SectionOf(article, FProject->GetPageType(isCover));
  const bool hasFixedSize = isCover && section.AttributeIs("fixedsize", "1");
  return {.Width = size.width() + (hasFixedSize ? CatalogueDocuments::Integer(section, "spine") : spine),
          .Height = size.height(),
          .Margins = isCover ? FProject->GetCoverPageMargins() : FProject->GetInnerPageMargins(),
          .SpineWidth = spine,
          .Dpi = LayoutDpi,
          .PageKind = FProject->GetPageKind(pageIndex)};
}

TLayoutGenerationParams TAssistantModel::GetLayoutGenerationParams() const {
  const QSize size = FProject->GetPageSize(false);
  return {GetVeririZadude().GetConfig(FProject->GetPageType(false)), pkDefault, size.width(), size.height(),
          CreativeEditorTools::PlaceholderPictureFile()};
}

TImageDataList TAssistantModel::GetDistributableImageDataList() const {
  TImageDataList images;
  for (const auto& image : GetImagePool()->GetJpgImages()) images.push_back(ReadImageData(*image));
  return images;
}

TImageData TAssistantModel::ReadImageData(const TProjectImage& image) const {
  try {
    const TImageFileInfo info = ReadImageInfo(image.GetDuplicateFilename());
    TImageData data{image.GetDuplicateFilename()};
    for (const TDateTime time : {info.DateTimeOriginal, info.DateTimeDigitized, info.DateTime})
      if (data.RecordingDate == 0) data.RecordingDate = time;
    // The copy has the time of the customer's file, which may have left with its card or been replaced.
    const QString &photo = image.GetOriginalFilename(), &copy = image.GetDuplicateFilename();
    if (data.RecordingDate == 0 && IsCopyOf(copy, photo)) data.RecordingDate = FileTime(photo);
    if (data.RecordingDate == 0) data.RecordingDate = FileTime(copy);
    if (info.Gps) data.Location = {info.Gps->Longitude, info.Gps->Latitude};
    return data;
  } catch (const std::exception& error) {
    LogExceptAction("ReadImageData", error, eaRemoved, image.GetDuplicateFilename());
    return {image.GetDuplicateFilename()};
  }
}

void TAssistantModel::CreateProject() const {
  if (FIsProjectNew)
    TLegacyProjectCreator(GetSettings())
        .ProjectCreate(FInitialProject.GetProjectId(), GetImagePool()->GetAllImages());
}

void TAssistantModel::ApplyPageLayouts(QByteArray* documentStream,
                                       const std::vector<QList<TLayoutBoxInfo>>& boxInfos,
                                       IUIDetailedProgress& progress) const {
  const TBookPlan plan{FProject->GetMaxPageIndex(), GetEmptyPages(), boxInfos, GetImagePool()->GetJpgImages(),
                       GetSelectedColorScheme()};
  TLegacyProjectEditor(GetSettings()).ApplyPageLayouts(FInitialProject, documentStream, plan, progress);
}

void TAssistantModel::UpdateProjectFile() const {
  if (FIsProjectNew) return;
  TProjectXmlHelper helper;
  helper.AddImages(GetPrjFilename(), PointersTo(GetImagePool()->GetAddedImages().GetAll()));
  helper.DeleteImages(GetPrjFilename(), PointersTo(GetImagePool()->GetImagesToBeDeleted()));
  helper.UpdatePagesCount(GetPrjFilename(), FProject->GetPageCount());
}

void TAssistantModel::DeleteProjectFiles() {
  if (FIsProjectNew)
    TProjectFiles(GetSettings().GetPrgDirectory(), FInitialProject, GetSettings().GetProjectsPath())
        .DeleteProjectDirAndFile();
}

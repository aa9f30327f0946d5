#include "projects/model/NonPrintProject.h"

#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

#include <ranges>
#include <unordered_set>

void TProjectImage::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TProjectImage&>(source);
  auto update = BeginEvent();
  SetDuplicateFilename(other.FDuplicateFilename);
  SetHeight(other.FHeight);
  SetOriginalFilename(other.FOriginalFilename);
  SetThumbnailFilename(other.FThumbnailFilename);
  SetWidth(other.FWidth);
  update.EndEvent();
}

QStringView TProjectImage::IdView() const {
  const QStringView path = FDuplicateFilename;
  qsizetype start = path.size(), end = path.size();
  while (start > 0 && path[start - 1] != u'\\' && path[start - 1] != u'/') {
    --start;
    if (path[start] == u'.' && end == path.size()) end = start;
  }
  return path.sliced(start, end - start);
}

void TNonPrintProject::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TNonPrintProject&>(source);
  if (&other == this) return;
  auto update = BeginEvent();
  TBaseProject::Assign(other);
  SetCreationDate(other.FCreationDate);
  SetDescribable(other.FDescribable);
  SetEditorFrameVisible(other.FEditorFrameVisible);
  SetImgEnhEdited(other.FImgEnhEdited);
  SetImgEnhOffMessage(other.FImgEnhOffMessage);
  SetImgEnhUnedited(other.FImgEnhUnedited);
  SetOrderDate(other.FOrderDate);
  SetTemplate(other.FTemplate);
  SetTitle(other.FTitle);
  if (!FImages.empty()) Change();
  FImages.clear();
  TImages copies;
  for (const auto& image : other.FImages) {
    copies.push_back(std::make_unique<TProjectImage>());
    copies.back()->Assign(*image);
  }
  AddImages(std::move(copies));
  update.EndEvent();
}

void TNonPrintProject::AddImage(const TProjectImage& image) {
  auto copy = std::make_unique<TProjectImage>(this);
  copy->Assign(image);
  std::erase_if(FImages, [&](const auto& held) { return held->IdView() == copy->IdView(); });
  FImages.push_back(std::move(copy));
  Change();
}

void TNonPrintProject::AddImages(TImages images) {
  if (images.empty()) return;
  for (auto& image : images) {
    image->SetParent(this);
    FImages.push_back(std::move(image));
  }
  // Of those with the same id the last one stays, where it stands.
  std::unordered_set<QStringView> ids;
  ids.reserve(FImages.size());
  for (auto& image : std::views::reverse(FImages))
    if (!ids.insert(image->IdView()).second) image.reset();
  std::erase(FImages, nullptr);
  Change();
}

void TNonPrintProject::RemoveImage(const QString& imageId) {
  const auto found =
      std::ranges::find_if(FImages, [&](const auto& image) { return image->IdView() == imageId; });
  if (found != FImages.end()) FImages.erase(found);
}

QString TNonPrintProject::GetDescription() const {
  if (GetArticleCount() == 0) return {};
  return GetArticle(0).GetGroupDescription() + '\r' + GetArticle(0).GetDescription();
}

int TNonPrintProject::PageNumberToPageIndex(int pageNumber) const {
  const int index = static_cast<int>(Round(pageNumber / 2.0));
  return GetProduct() == prgPhotobook ? index : index + 1;
}

void TPhotowallProject::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TPhotowallProject&>(source);
  auto update = BeginEvent();
  TNonPrintProject::Assign(other);
  FDefProduct = other.FDefProduct;
  SetColCount(other.FColCount);
  SetElementAlignment(other.FElementAlignment);
  SetElementSize(other.FElementSize);
  SetHeight(other.FHeight);
  SetRowCount(other.FRowCount);
  SetWidth(other.FWidth);
  update.EndEvent();
}

void TPhotowallProject::AddElements(const QStringList& elementIds) {
  TArticles elements;
  for (const QString& id : elementIds) {
    elements.push_back(std::make_unique<TArticle>());
    elements.back()->SetId(id);
    elements.back()->SetGroup(prgPhotoWall);
  }
  AddArticles(std::move(elements));
}

void TPhotowallProject::UpdateArticleList(const QStringList& elementIds) {
  if (elementIds.isEmpty())
    Raise(EInvalidParamException("ElementIds is not assigned or is empty.", TParamName("")));
  TakeArticles();
  AddElements(elementIds);
}

int TPhotowallProject::GetElementMinSize(const TArticle& article) const {
  if (!FDefProduct) Raise(EInitializationMissing("FDefProduct is not assigned", TSource("FDefProduct")));
  const QString& id = article.GetId();
  const auto internal = std::dynamic_pointer_cast<const TDefInternalArticle>(FDefProduct->GetDefArticle(id));
  if (!internal)
    Raise(EWrongArticleType(Format("Article with id %s does not support IDefInternalArticle", {id}),
                            TSource(id)));
  if (internal->GetSectionCount() == 0)
    Raise(EArticleNoSectionsFound(Format("Article with id %s has no sections", {id}), TSource(id)));
  return std::min(internal->GetSection(0)->GetWidth(), internal->GetSection(0)->GetHeight());
}

bool TPhotowallProject::ContainsOnlySameElementSizes() const {
  return std::ranges::all_of(GetArticles(), [this](const auto& article) {
    return GetArticleCount() == 1 || GetElementMinSize(*article) == GetElementMinSize(GetArticle(0));
  });
}

QString TPhotowallProject::GetDescription() const {
  const int count = GetArticleCount();
  if (count == 0) return {};
  const QString size =
      ContainsOnlySameElementSizes() ? ' ' + TElementSizeHelper::ToString(GetElementSize()) : QString();
  const QString elements = count == 1 ? "1 Element" : Format("%d Elemente", {qint64{count}});
  return Format("%s%s | %s", {GetArticle(0).GetGroupDescription(), size, elements});
}

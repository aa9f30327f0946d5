#include "editors/assistant/BookAssistantProject.h"

#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "projects/model/PhotobookPageCountConverter.h"

bool IsPhotobookGroup(TProductGroup group) { return group == prgPhotobook || group == prgDigitalPhotoBook; }

TBookAssistantProject::TBookAssistantProject(const TNonPrintProject& project,
                                             const QStringList& distributedImages,
                                             std::shared_ptr<const TSpecProduct> specProduct,
                                             std::shared_ptr<const TDefProduct> defProduct)
    : FDistributedImages(distributedImages),
      FSpecProduct(std::move(specProduct)),
      FDefProduct(std::move(defProduct)) {
  if (!FSpecProduct) Raise(EParamNotAssignedException("SpecProduct"));
  if (!FDefProduct) Raise(EParamNotAssignedException("DefProduct"));
  if (!IsPhotobookGroup(project.GetProduct()))
    Raise(EInvalidParamException(Format("Project is not a book-project (product-group: %s)",
                                        {ProjectGroupToStr(project.GetProduct())}),
                                 TParamName("Project")));
  FProject.Assign(project);
}

void TBookAssistantProject::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBookAssistantProject&>(source);
  auto update = BeginEvent();
  FProject.Assign(other.FProject);
  FDistributedImages = other.FDistributedImages;
  FSpecProduct = other.FSpecProduct;
  FDefProduct = other.FDefProduct;
  Change();
  update.EndEvent();
}

int TBookAssistantProject::GetPageCount() const {
  try {
    return TextToInt32(Article().GetAdditive("pages")).value();
  } catch (const std::exception& error) {
    LogExceptAction("GetPageCount", error, eaWrapped);
    Raise(EInternalError("Could not read page-count from additives of non-print-project"));
  }
}

void TBookAssistantProject::SetPageCount(int value) {
  if (value == GetPageCount()) return;
  Article().AddOrSetAdditive("pages", QString::number(value));
  Change();
}

int TBookAssistantProject::GetMaxPageIndex() const {
  return TPhotobookPageCountConverter().PageNumberToPageIndex(GetPageCount(), FProject.GetProduct());
}

const TNonPrintProject& TBookAssistantProject::Resolved() {
  Article().ResolveGroupDescription(*FSpecProduct);
  Article().ResolveDescription(*FSpecProduct);
  try {
    Article().ResolvePrice(*FSpecProduct);
  } catch (const EInvalidParamException& error) {
    // A scale of prices may begin with more than one copy.
    LogExceptAction("Resolved", error, eaRemoved, {}, llWarn);
  }
  return FProject;
}

TPageType TBookAssistantProject::GetPageType(bool isCover) const {
  if (FProject.GetProduct() == prgPhotobook) return isCover ? ptPhotobookCover : ptPhotobookPage;
  return isCover ? ptPrintbookCover : ptPrintbookPage;
}

TPageKind TBookAssistantProject::GetPageKind(int pageIndex) const {
  if (pageIndex == 0) return pkRight;
  if (FProject.GetProduct() == prgPhotobook) return pkDefault;
  return pageIndex == 1 ? pkRight : pageIndex == GetMaxPageIndex() ? pkLeft : pkDefault;
}

template <class TSection, class TRead>
auto TBookAssistantProject::ReadSection(bool isCover, TRead read) const {
  const TPageType type = GetPageType(isCover);
  try {
    for (int index = 0; index < Article().GetSectionCount(); ++index)
      if (const auto* section = dynamic_cast<const TSection*>(Article().GetSections(index).get());
          section && section->GetTypeName() == type)
        return read(*section);
  } catch (const std::exception& error) {
    LogExceptAction("ReadSection", error, eaWrapped);
    Raise(EInternalError(
        Format("Error while reading size of %s page", {QString(isCover ? "cover" : "inner")})));
  }
  Raise(EInternalError(
      Format("Could not find suiteable section for page-type \"%s\"", {TPageTypeHelper::ToString(type)})));
}

QSize TBookAssistantProject::GetPageSize(bool isCover) const {
  return ReadSection<TDefArticleBaseSection>(isCover, [&](const TDefArticleBaseSection& section) {
    const TDefPageAdditiveItem* item = isCover ? FindPagesItem() : nullptr;
    return QSize(2 * (item && item->GetCoverWidth() != -1 ? item->GetCoverWidth() : section.GetWidth()),
                 section.GetHeight());
  });
}

TMargins TBookAssistantProject::GetMargins(bool isCover) const {
  return ReadSection<TDefArticleTemplateSection>(isCover, [&](const TDefArticleTemplateSection& section) {
    const TDefMargins& own = section.GetMargin();
    const auto* item = isCover ? dynamic_cast<const TDefPageMarginAdditiveItem*>(FindPagesItem()) : nullptr;
    return TMargins{.Left = item ? item->GetMarginLeft() : own.Left,
                    .Top = own.Top,
                    .Right = item ? item->GetMarginRight() : own.Right,
                    .Bottom = own.Bottom};
  });
}

QStringList TBookAssistantProject::GetUndistributedImageIds() const {
  QStringList ids;
  for (const auto& image : FProject.GetAllImages())
    if (!FDistributedImages.contains(image->GetId())) ids << image->GetId();
  return ids;
}

const TDefDesignArticle& TBookAssistantProject::GetDefArticle() const {
  return dynamic_cast<const TDefDesignArticle&>(*FDefProduct->GetDefArticle(FProject.GetArticleId()));
}

const TDefPageAdditive& TBookAssistantProject::GetPagesAdditive() const {
  return dynamic_cast<const TDefPageAdditive&>(*GetDefArticle().GetAdditives("pages"));
}

const TDefPageAdditiveItem* TBookAssistantProject::FindPagesItem() const {
  const TDefPageAdditive& pages = GetPagesAdditive();
  const QString count = QString::number(GetPageCount());
  return pages.HasItem(count) ? pages.GetItems(count).get() : nullptr;
}

#include "projects/model/NonPrintProject.h"

#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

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
  FImages.Assign(other.FImages);
  Change();
  update.EndEvent();
}

void TNonPrintProject::AddImage(const TProjectImage& image) {
  FImages.Add(image);
  Change();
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

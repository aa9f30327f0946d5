#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/PagedArticle.h"

#include <QSize>

/// The assistant's working copy of a photo book, with all that follows from its number of pages. Lengths are
/// tenths of a millimetre. What project or catalogue cannot answer raises EInternalError.
class TBookAssistantProject : public TEntity {
  LOGGED_CLASS(TBookAssistantProject)
 public:
  /// Raises EInvalidParamException for a project that is no book.
  TBookAssistantProject(const TNonPrintProject& project, const QStringList& distributedImages,
                        std::shared_ptr<const TSpecProduct> specProduct,
                        std::shared_ptr<const TDefProduct> defProduct);
  void Assign(const TEntity& source) override;
  TNonPrintProject& GetTargetProject() { return FProject; }

  /// As the catalogue counts them.
  int GetPageCount() const;
  void SetPageCount(int value);
  /// As the document counts them, where 0 is the cover.
  int GetMaxPageIndex() const;
  QString GetDescription() { return Resolved().GetDescription(); }
  int GetPrice() { return Resolved().GetPrice(); }

  TPageType GetPageType(bool isCover) const;
  TPageKind GetPageKind(int pageIndex) const;
  QSize GetPageSize(bool isCover) const;  ///< of a double page, without the spine
  TMargins GetInnerPageMargins() const { return GetMargins(false); }
  TMargins GetCoverPageMargins() const { return GetMargins(true); }

  int GetTotalImageCount() const { return FProject.GetImageCount(); }
  int GetDistributedImageCount() const { return static_cast<int>(FDistributedImages.size()); }
  int GetUndistributedImageCount() const { return GetTotalImageCount() - GetDistributedImageCount(); }
  const QStringList& GetDistributedImageIds() const { return FDistributedImages; }
  QStringList GetUndistributedImageIds() const;
  void AddImage(const TProjectImage& image) { FProject.AddImage(image); }
  void RemoveImage(const QString& imageId) { FProject.RemoveImage(imageId); }

  /// The article and the additive of its pages; what the catalogue raises passes on.
  const TDefDesignArticle& GetDefArticle() const;
  const TDefPageAdditive& GetPagesAdditive() const;

 private:
  TPagedArticle& Article() const { return dynamic_cast<TPagedArticle&>(FProject.GetArticle(0)); }
  const TNonPrintProject& Resolved();
  const TDefPageAdditiveItem* FindPagesItem() const;
  TMargins GetMargins(bool isCover) const;
  /// What `read` makes of the first section of that class for the cover or the inner pages.
  template <class TSection, class TRead>
  auto ReadSection(bool isCover, TRead read) const;

  TNonPrintProject FProject;
  QStringList FDistributedImages;
  std::shared_ptr<const TSpecProduct> FSpecProduct;
  std::shared_ptr<const TDefProduct> FDefProduct;
};

bool IsPhotobookGroup(TProductGroup group);

#pragma once

#include "projects/model/Project.h"
#include "projects/model/ProjectImages.h"
#include "projects/model/ProjectTypes.h"

/// Designed on pages: a book, a calendar, a card and the like.
class TNonPrintProject : public TBaseProject {
  LOGGED_CLASS(TNonPrintProject)
  ENTITY_VALUE(TDateTime, CreationDate)
  ENTITY_VALUE(bool, Describable)  ///< the customer may give it a title
  ENTITY_VALUE(bool, EditorFrameVisible)
  ENTITY_VALUE(TOptionStatus, ImgEnhEdited)  ///< whether photos are enhanced that the customer has edited
  ENTITY_VALUE(bool, ImgEnhOffMessage)
  ENTITY_VALUE(bool, ImgEnhUnedited)
  ENTITY_VALUE(QString, OrderDate)  ///< of the last order, "dd.mm.yyyy"
  ENTITY_VALUE(QString, Template)
  ENTITY_VALUE(QString, Title)

 public:
  std::unique_ptr<TBaseProject> CreateSame() const override { return std::make_unique<TNonPrintProject>(); }
  void Assign(const TEntity& source) override;

  TProjectImage& GetImages(int index) const { return *FImages.Get().at(index); }
  int GetImageCount() const { return FImages.Count(); }
  const TProjectImages::TEntities& GetAllImages() const { return FImages.Get(); }
  /// Adds a copy, in place of an image with the same id.
  void AddImage(const TProjectImage& image);
  /// Replaces all. Tells no change, and neither does RemoveImage.
  void SetImages(TStoredImages images) { FImages.Assign(std::move(images)); }
  void RemoveImage(const QString& imageId) { FImages.Remove(imageId); }

  QString GetDescription() const override;
  /// Which page of the document shows it. Book editors ask TPhotobookPageCountConverter instead.
  int PageNumberToPageIndex(int pageNumber) const;

 private:
  TProjectImages FImages{*this};
};

/// Many photos on canvas that hang together on a wall; each is an article.
class TPhotowallProject : public TNonPrintProject {
  LOGGED_CLASS(TPhotowallProject)
  ENTITY_VALUE(quint32, ColCount)
  ENTITY_VALUE(TElementAlignment, ElementAlignment)
  ENTITY_VALUE(TElementSize, ElementSize)
  ENTITY_VALUE(int, Height)  ///< of the wall, in centimetres
  ENTITY_VALUE(quint32, RowCount)
  ENTITY_VALUE(int, Width)

 public:
  std::unique_ptr<TBaseProject> CreateSame() const override { return std::make_unique<TPhotowallProject>(); }
  void Assign(const TEntity& source) override;

  /// Each element is an article of the catalogue.
  void AddElements(const QStringList& elementIds);
  /// Replaces the articles. Raises EInvalidParamException for an empty list.
  void UpdateArticleList(const QStringList& elementIds);
  /// The description needs it when the wall has more than one element. Tells no change.
  void SetDefProduct(std::shared_ptr<const TDefProduct> value) { FDefProduct = std::move(value); }

  /// The shorter side, in tenths of a millimetre. Raises EInitializationMissing without a product,
  /// EWrongArticleType and EArticleNoSectionsFound.
  int GetElementMinSize(const TArticle& article) const;
  bool ContainsOnlySameElementSizes() const;
  QString GetDescription() const override;

 private:
  std::shared_ptr<const TDefProduct> FDefProduct;
};

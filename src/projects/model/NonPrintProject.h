#pragma once

#include "projects/model/Project.h"
#include "projects/model/ProjectTypes.h"

/// A photo that the customer took into a project.
class TProjectImage : public TChildEntity {
  LOGGED_CLASS(TProjectImage)
  ENTITY_VALUE(QString, OriginalFilename)   ///< where the customer's photo lies
  ENTITY_VALUE(QString, DuplicateFilename)  ///< the project's own copy
  ENTITY_VALUE(QString, ThumbnailFilename)
  ENTITY_VALUE(int, Width)  ///< in pixels
  ENTITY_VALUE(int, Height)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;
  /// The name of the copy without folder and extension.
  QString GetId() const { return IdView().toString(); }
  QStringView IdView() const;  ///< the same, as long as the image stays as it is
};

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

  using TImages = std::vector<std::unique_ptr<TProjectImage>>;
  TProjectImage& GetImages(int index) const { return *FImages.at(index); }
  int GetImageCount() const { return static_cast<int>(FImages.size()); }
  const TImages& GetAllImages() const { return FImages; }
  /// Adds a copy, in place of an image with the same id.
  void AddImage(const TProjectImage& image);
  /// The same for many at once, which it takes over.
  void AddImages(TImages images);
  /// Tells no change.
  void RemoveImage(const QString& imageId);

  QString GetDescription() const override;
  /// Which page of the document shows it. Book editors ask IPhotobookPageCountConverter instead.
  int PageNumberToPageIndex(int pageNumber) const;

 private:
  TImages FImages;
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

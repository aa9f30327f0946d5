#pragma once

#include "projects/model/Article.h"
#include "projects/model/ProjectTypes.h"

class TBaseProject;

/// A print of one photo. Its price and order number depend on the project that it belongs to.
class TBasePrintArticle : public TArticle {
  LOGGED_CLASS(TBasePrintArticle)

 public:
  std::unique_ptr<TArticle> CreateSame() const override { return std::make_unique<TBasePrintArticle>(); }
  void Assign(const TEntity& source) override;

  /// Resolving raises EInvalidParentException for an article outside a project.
  void ResolvePrice(const TSpecProduct& specProduct, int pieces = 1) override;
  void ResolveForeign(const TDefProduct& defProduct) override;
  /// For the project, which counts the pieces once for all its prints.
  using TArticle::ResolvePriceFor;

  const TBasePrintArticleData& GetBaseData() const { return FBaseData; }
  /// Always tells a change.
  void SetBaseData(const TBasePrintArticleData& value);

  const QString& GetFileId() const { return FBaseData.FileId; }
  int GetQuantity() const { return FBaseData.Quantity; }
  int GetPieces() const override { return FBaseData.Quantity; }
  void SetArticle(const QString& value) { Set(FBaseData.Article, value); }
  void SetCrop(const TImageCrop& value) { Set(FBaseData.Crop, value); }
  void SetDpi(int value) { Set(FBaseData.Dpi, value); }
  void SetEnhanced(bool value) { Set(FBaseData.Enhanced, value); }
  void SetFileId(const QString& value) { Set(FBaseData.FileId, value); }
  void SetHeight(int value) { Set(FBaseData.Height, value); }
  void SetOriginalFilename(const QString& value) { Set(FBaseData.OriginalFilename, value); }
  void SetQuality(bool value) { Set(FBaseData.Quality, value); }
  void SetQuantity(int value) { Set(FBaseData.Quantity, value); }
  void SetWidth(int value) { Set(FBaseData.Width, value); }

 private:
  template <class T>
  void Set(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Change();
  }
  const TBaseProject& GetProject() const;
  /// How many prints of this article the whole project holds.
  int GetArticleCount() const;

  TBasePrintArticleData FBaseData;
};

/// A photo print or a poster.
class TPrintArticle : public TBasePrintArticle {
  LOGGED_CLASS(TPrintArticle)
  ENTITY_VALUE(QString, Aspectratio)
  ENTITY_VALUE(QString, ColorProfile)

 public:
  std::unique_ptr<TArticle> CreateSame() const override { return std::make_unique<TPrintArticle>(); }
  void Assign(const TEntity& source) override;

  int GetEffects(TImageEffect effect) const { return FEffects[effect]; }
  void SetEffect(TImageEffect effect, int value);

 private:
  TImageEffects FEffects{};
};

class TDecorposterArticle : public TBasePrintArticle {
  LOGGED_CLASS(TDecorposterArticle)
  ENTITY_VALUE(TDecorposterTemplate, Template)

 public:
  std::unique_ptr<TArticle> CreateSame() const override { return std::make_unique<TDecorposterArticle>(); }
  void Assign(const TEntity& source) override;
};

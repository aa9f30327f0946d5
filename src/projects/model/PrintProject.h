#pragma once

#include "projects/model/PrintArticle.h"
#include "projects/model/Project.h"

/// An order of single prints, each an article of its own. This class alone stands for decor posters.
class TBasePrintProject : public TBaseProject {
  LOGGED_CLASS(TBasePrintProject)
  ENTITY_VALUE(bool, Enhanced)

 public:
  std::unique_ptr<TBaseProject> CreateSame() const override { return std::make_unique<TBasePrintProject>(); }
  void Assign(const TEntity& source) override;

  /// Getting or deleting an article by its file id raises EKeyNotFoundException for an unknown one.
  TBasePrintArticle& GetArticleByFileId(const QString& fileId) const;
  void DeleteById(const QString& fileId);

  void ResolvePrices(const TSpecProduct& specProduct, int copies = 1) override;
  int GetPrice() const override;
  QString GetDescription() const override;

 protected:
  /// Raises EKeyDuplicatedException for a file id that the project has already.
  void CheckNewArticles(const TArticles& articles) const override;
};

/// Photo prints and posters.
class TPrintProject : public TBasePrintProject {
  LOGGED_CLASS(TPrintProject)
  ENTITY_VALUE(QString, Aspectratio)
  ENTITY_VALUE(QString, Surface)

 public:
  std::unique_ptr<TBaseProject> CreateSame() const override { return std::make_unique<TPrintProject>(); }
  void Assign(const TEntity& source) override;

  /// Tells no change.
  void ResolveSurfaceDescription(const TSpecProduct& specProduct);
  const QString& GetSurfaceDescription() const { return FSurfaceDescription; }
  QString GetGroupDescription() const;
  QString GetDescription() const override { return GetGroupDescription(); }

 private:
  QString FSurfaceDescription;
};

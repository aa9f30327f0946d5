#pragma once

#include "catalogue/model/DescriptiveNames.h"
#include "projects/model/Article.h"

/// What the customer made and may order: the root of the project model. The pages are not in it, they are in
/// the project's page document.
///
/// Adding stores a copy, so callers keep what they add.
class TBaseProject : public TEntity, public ICaptionedProject {
  LOGGED_CLASS(TBaseProject)
  ENTITY_VALUE(QString, ArticleId)
  ENTITY_VALUE(TProductGroup, Product)
  ENTITY_VALUE(QString, ProjectId)  ///< names the project's file and folder
  ENTITY_VALUE(bool, Saved)         ///< by the customer, at least once
  ENTITY_VALUE(int, Version)        ///< of the file format

 public:
  /// Listeners to its end still see its data.
  ~TBaseProject() override { NotifyDelete(); }
  /// Empty, of the same class.
  virtual std::unique_ptr<TBaseProject> CreateSame() const { return std::make_unique<TBaseProject>(); }
  std::unique_ptr<TBaseProject> Copy() const;
  void Assign(const TEntity& source) override;

  /// Names a new project after its product and the time: "ALB_240315143005".
  void EnsureProjectId();

  TProjectModule GetModule() const { return FModule; }
  /// Looks up the editor of the project's product, unless there is no catalogue. Raises
  /// EKeyNotFoundException.
  void ResolveModule(const TDefProductList* defProducts);

  using TArticles = std::vector<std::unique_ptr<TArticle>>;
  TArticle& GetArticle(int index) const;  ///< raises ERangeCheckException
  int GetArticleCount() const { return static_cast<int>(FArticles.size()); }
  const TArticles& GetArticles() const { return FArticles; }
  /// The first one with exactly that id; raises EProjectArticleNotFound.
  TArticle& GetArticleById(const QString& articleId) const;
  void AddArticle(const TArticle& article) { AddArticle(article.Copy()); }
  void AddArticle(std::unique_ptr<TArticle> article);  ///< takes it over
  /// Adds many articles with a single change.
  void AddArticles(TArticles articles);
  /// Gives the articles away; leaves the project without any.
  TArticles TakeArticles();

  /// ResolvePrice of all articles, in a time that grows no faster than their number.
  virtual void ResolvePrices(const TSpecProduct& specProduct, int copies = 1);

  virtual QString GetDescription() const { return {}; }  ///< lines are separated by CR
  virtual int GetPrice() const;                          ///< of one copy, in hundredths
  /// Nothing for a project that is no calendar, or whose customer has not chosen a start yet.
  std::optional<TDateTime> GetCalendarStartDate() const override;
  bool HasCoverSheet() const override;

 protected:
  /// For classes that take only some articles: raises what is wrong with those that are about to be added.
  virtual void CheckNewArticles(const TArticles&) const {}
  void DeleteArticle(const TArticle& article);

 private:
  TProjectModule FModule = prmUnknown;
  TArticles FArticles;
};

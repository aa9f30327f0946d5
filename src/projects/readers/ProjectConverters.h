#pragma once

#include "catalogue/model/Articles.h"
#include "catalogue/model/ProductTypes.h"
#include "foundation/core/LoggedObject.h"

#include <functional>
#include <map>

class IUIServices;
class TSettings;

/// Raises a project's file and page document by one version, in place.
class IProjectConverter : public IBaseInterface {
 public:
  /// Raises EProjectConversionError; then the project is as it was.
  virtual void Convert(const QString& projectFilename) = 0;
};

class EProjectConversionError : public ESystemException {
 public:
  EProjectConversionError(const QString& message, const QString& projectFilename);
  const QString& ProjectFilename() const { return FProjectFilename; }

 private:
  QString FProjectFilename;
};

using TProjectConverterClass = std::function<std::shared_ptr<IProjectConverter>(
    std::shared_ptr<const TDefArticle> defArticle, TSettings& settings,
    std::shared_ptr<IUIServices> services)>;

/// What the start registers, by the version that a converter begins with. The program has one, in
/// TContext<IProjectConverterRegistry>.
class IProjectConverterRegistry : public IBaseInterface {
 public:
  /// For one article, or for all of the group that have none of their own. Raises EKeyDuplicatedException.
  virtual void RegisterConverter(int version, TProductGroup group, TProjectConverterClass converterClass,
                                 const QString& articleId = {}) = 0;
};

class IProjectConverterFactory : public IBaseInterface {
 public:
  /// Null when such projects need none: then only the version in the file is raised.
  virtual std::shared_ptr<IProjectConverter> GetConverter(
      int version, TProductGroup group, const std::shared_ptr<IUIServices>& services,
      const std::shared_ptr<const TDefArticle>& article) = 0;
};

/// One object in both roles: whoever has the registry casts it to the factory.
class TProjectConverterFactory : public TLoggedInterfacedObject,
                                 public IProjectConverterFactory,
                                 public IProjectConverterRegistry {
  LOGGED_CLASS(TProjectConverterFactory)
 public:
  explicit TProjectConverterFactory(TSettings& settings) : FSettings(settings) {}
  void RegisterConverter(int version, TProductGroup group, TProjectConverterClass converterClass,
                         const QString& articleId = {}) override;
  std::shared_ptr<IProjectConverter> GetConverter(int version, TProductGroup group,
                                                  const std::shared_ptr<IUIServices>& services,
                                                  const std::shared_ptr<const TDefArticle>& article) override;

 private:
  TSettings& FSettings;
  std::map<QString, TProjectConverterClass> FRegistry;
};

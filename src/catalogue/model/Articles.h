#pragma once

#include "catalogue/model/Additives.h"
#include "catalogue/model/ArticleDetails.h"
#include "catalogue/model/ArticleSections.h"
#include "catalogue/model/VariantTable.h"

/// An orderable variant of a product, as the master data define it. What kind it is, a dynamic cast tells.
class TDefArticle : public TValueObject {
  VALUE(QString, Id)
  VALUE(TArticleAction, Action)
  VALUE(bool, Enabled)
  VALUE(QString, Foreign)  ///< the number under which it is ordered
  VALUE(QString, Option)
};

/// Only leads to a page of the web.
class TDefExternalArticle : public TDefArticle {
  VALUE(QString, Link)
};

/// Made in this program.
class TDefInternalArticle : public TDefArticle {
  VALUE(QString, Hint)
  VALUE(int, MinDpi)

 public:
  using TSection = std::shared_ptr<const TDefArticleBaseSection>;
  const TSection& GetSection(int index) const { return FSections.at(index); }
  int GetSectionCount() const { return static_cast<int>(FSections.size()); }
  const QList<TSection>& GetSections() const { return FSections; }
  void AddSection(const TSection& section) { FSections.append(section); }

 private:
  QList<TSection> FSections;
};

/// A print of a photo, on one of the product's surfaces.
class TDefPrintArticle : public TDefInternalArticle {
 public:
  const QString& GetSurface(int index) const { return FSurfaces.at(index); }
  int GetSurfaceCount() const { return static_cast<int>(FSurfaces.size()); }
  void AddSurface(const QString& surfaceId) { FSurfaces.append(surfaceId); }

 private:
  QList<QString> FSurfaces;
};

/// Designed by the customer: a book, a calendar, a card. Objects that the catalogue does not give are null,
/// but for the automatic layout and the design service, which are disabled then.
class TDefDesignArticle : public TDefInternalArticle {
  VALUE(bool, Describable)
  VALUE(bool, EditorFrameVisible)
  VALUE(QString, UpsellingTitle)
  VALUE(std::shared_ptr<const TDefArticleGroup>, Group)
  VALUE(std::shared_ptr<const TDefArticlePreview>, Preview)
  VALUE(std::shared_ptr<const TDefArticleCrossselling>, Crossselling)
  VALUE(std::shared_ptr<const TDefArticleVeririZadude>, VeririZadude)
  VALUE(std::shared_ptr<const TDefArticleDesignService>, DesignService)

 public:
  using TAdditive = std::shared_ptr<const TDefAdditive>;
  /// Ids of additives are in lower case. Raises EKeyNotFoundException.
  const TAdditive& GetAdditives(const QString& additiveId) const { return FAdditives.Get(additiveId); }
  const QList<QString>& GetAdditiveItemsKeysOrdered() const { return FAdditives.Keys(); }
  void AddAdditive(const TAdditive& additive) { FAdditives.Add(additive->GetId(), additive); }

  using TComponent = std::shared_ptr<const TDefArticleComponent>;
  const TComponent& GetComponent(int index) const { return FComponents.at(index); }
  int GetComponentCount() const { return static_cast<int>(FComponents.size()); }
  void AddComponent(const TComponent& component) { FComponents.append(component); }

  const TDefArticleUpselling& GetUpselling(int index) const { return FUpsellings.at(index); }
  int GetUpsellingCount() const { return static_cast<int>(FUpsellings.size()); }
  void AddUpselling(const TDefArticleUpselling& upselling) { FUpsellings.append(upselling); }

  /// The number to order for a choice of additives: the chosen items in the order of the sub-keys, joined by
  /// ";". Raises EKeyNotFoundException.
  QString GetForeignMapping(const QString& key) const {
    return QString::fromUtf8(FForeigns.data() + FForeignMapping.Get(key));
  }
  QList<QString> GetForeignMappingKeys() const { return FForeignMapping.Keys(); }
  void AddForeignMapping(std::string_view key, std::string_view foreign) {
    FForeignMapping.Add(key, static_cast<int>(FForeigns.size()));
    (FForeigns += foreign) += '\0';
  }
  const QString& GetSubKey(int index) const { return FSubKeys.at(index); }
  int GetSubKeysCount() const { return static_cast<int>(FSubKeys.size()); }
  void AddSubKey(const QString& name) { FSubKeys.append(name); }

 private:
  TDictionary<QString, TAdditive> FAdditives;
  QList<TComponent> FComponents;
  QList<TDefArticleUpselling> FUpsellings;
  TVariantTable FForeignMapping;  ///< where in FForeigns the number begins
  std::string FForeigns;
  QList<QString> FSubKeys;
};

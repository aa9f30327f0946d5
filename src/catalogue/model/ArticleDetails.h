#pragma once

#include "catalogue/model/ProductTypes.h"
#include "catalogue/types/VeririZadudeConfig.h"
#include "foundation/core/Dictionary.h"
#include "foundation/core/ValueObject.h"

/// What articles of the editors carry beside sections and additives.

/// Names an option group of the product, from which the article is chosen.
class TDefArticleGroup : public TValueObject {
  VALUE(bool, Dialog)
  VALUE(QString, Id)
};

class TDefArticleUpselling : public TValueObject {
  VALUE(QString, ArticleId)
};

class TDefArticlePreview : public TValueObject {
  VALUE(QString, Typ)
  VALUE(int, Width)
  VALUE(int, Height)
};

/// Whether the article takes designs of the design service.
class TDefArticleDesignService : public TValueObject {
  VALUE(bool, Enabled)
};

/// Something fixed on the article's pages, such as a logo. Lengths are tenths of a millimetre.
class TDefArticleComponent : public TValueObject {
  VALUE(QString, Typ)
  VALUE(QString, Name)
  VALUE(QString, Owner)      ///< the name of a kind of pages
  VALUE(QString, PageIndex)  ///< which of them: "ALL", "FIRST" and the like
  VALUE(QString, ImageFilename)
  VALUE(bool, Printable)
  VALUE(QString, Reference)  ///< the corner that it sits in; "NONE" when X and Y count
  VALUE(int, X)
  VALUE(int, Y)
  VALUE(int, Width)
  VALUE(int, Height)
};

/// A line of a description: its kind, a word that whoever shows it knows, and its text.
class TSpecDescriptionLine : public TValueObject {
 public:
  TSpecDescriptionLine() = default;
  TSpecDescriptionLine(const QString& lineType, const QString& lineValue)
      : FLineType(lineType), FLineValue(lineValue) {}

  VALUE(QString, LineType)
  VALUE(QString, LineValue)
};

struct TArticleCrosssellingItemRec {
  TProductGroup ProductId = prgDigitalPhotoBook;
  QString ArticleId;
};

/// Offers of other articles, shown with this one.
class TDefArticleCrossselling : public TValueObject {
  VALUE(QString, Title)
  VALUE(QString, Description)
  VALUE(QString, ImageFilename)

 public:
  const TArticleCrosssellingItemRec& GetCrosssellingItem(int index) const { return FItems.at(index); }
  int GetCrosssellingItemCount() const { return static_cast<int>(FItems.size()); }
  void AddCrosssellingItem(const TArticleCrosssellingItemRec& item) { FItems.append(item); }

  const TSpecDescriptionLine& GetDescriptionLine(int index) const { return FDescriptionLines.at(index); }
  int GetDescriptionLineCount() const { return static_cast<int>(FDescriptionLines.size()); }
  void AddDescriptionLine(const TSpecDescriptionLine& line) { FDescriptionLines.append(line); }

 private:
  QList<TArticleCrosssellingItemRec> FItems;
  QList<TSpecDescriptionLine> FDescriptionLines;
};

/// The automatic layout of the article, for each kind of its pages.
class TDefArticleVeririZadude : public TValueObject {
  VALUE(bool, Enabled)

 public:
  const TDefVeririZadudeConfig& GetConfig(TPageType key) const;  ///< raises EKeyNotFoundException
  bool HasConfigKey(TPageType key) const { return FConfigs.Contains(key); }
  const QList<TPageType>& GetConfigKeys() const { return FConfigs.Keys(); }
  void AddConfig(TPageType key, const TDefVeririZadudeConfig& config);  ///< raises EKeyDuplicatedException

 private:
  TDictionary<TPageType, TDefVeririZadudeConfig> FConfigs;
};

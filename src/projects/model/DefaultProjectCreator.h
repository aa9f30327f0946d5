#pragma once

#include "projects/model/NonPrintProject.h"

/// Makes the model of a new project from the catalogue.
class TDefaultProjectCreator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDefaultProjectCreator)
 public:
  explicit TDefaultProjectCreator(std::shared_ptr<const TDefProductList> defProductList);

  /// Additives that are not chosen get their defaults; the keys of the choice ignore case. Raises
  /// EInvalidReferenceData for an article that the catalogue does not have or that has no pages to design.
  std::unique_ptr<TNonPrintProject> CreateDefaultNonPrintProject(
      TProductGroup productGroup, const QString& articleId,
      const TDictionary<QString, QString>* additiveValues = nullptr) const;

 private:
  const std::shared_ptr<const TDefProductList> FDefProductList;
};

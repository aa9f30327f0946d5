#pragma once

#include "basket/model/Basket.h"

/// Keeps the basket and the projects folder in step.
class IProjectRemover : public IBaseInterface {
 public:
  /// Deletes the files of prints, which were only made for an order; other projects stay. The basket keeps
  /// its entries. Raises EInternalError for a project that is not loaded.
  virtual void DeletePrintProjectsFromDirectory(TBasket& basket) = 0;
  virtual void DeletePrintProjectFromDirectory(const TBasketProjectReference& reference) = 0;

  /// Take entries out of the basket, and leave all files alone. While the projects folder is out of reach the
  /// basket stays as it is.
  virtual void DeleteProjectsFromBasketWhereFileNotExists(TBasket& basket) = 0;
  /// Without a repairer a file gets one try.
  virtual void DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(TBasket& basket,
                                                                  IProjectRepairer* repairer) = 0;
};

class TProjectRemover : public TLoggedInterfacedObject, public IProjectRemover {
  LOGGED_CLASS(TProjectRemover)
 public:
  explicit TProjectRemover(const QString& projectsPath) : FProjectsPath(projectsPath) {}
  void DeletePrintProjectsFromDirectory(TBasket& basket) override;
  void DeletePrintProjectFromDirectory(const TBasketProjectReference& reference) override;
  void DeleteProjectsFromBasketWhereFileNotExists(TBasket& basket) override;
  void DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(TBasket& basket,
                                                          IProjectRepairer* repairer) override;

 private:
  QString FileOf(const QString& id) const;
  /// Takes out the projects whose files are gone, and logs the message with the id of each.
  template <class F>
  void RemoveFromBasket(TBasket& basket, const QString& method, const char* message, F isGone) const;
  bool CanBeLoaded(const QString& file) const;

  const QString FProjectsPath;
};

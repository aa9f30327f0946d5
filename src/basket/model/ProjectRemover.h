#pragma once

#include "basket/model/Basket.h"
#include "basket/model/ProjectFinder.h"

/// Keeps the basket and the projects folder in step.
class IProjectRemover : public IBaseInterface {
 public:
  /// Deletes the files of prints, which were only made for an order; other projects stay. The basket keeps
  /// its entries. Raises EInternalError for a project that is not loaded.
  virtual void DeletePrintProjectsFromDirectory(TBasket& basket) = 0;
  virtual void DeletePrintProjectFromDirectory(const TBasketProjectReference& reference) = 0;

  /// Take entries out of the basket, and leave all files alone. Projects that are only out of reach, or
  /// cannot be read just now, stay.
  virtual void DeleteProjectsFromBasketWhereFileNotExists(TBasket& basket) = 0;
  /// Without a repairer a file gets one try.
  virtual void DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(TBasket& basket,
                                                                  IProjectRepairer* repairer) = 0;
};

class TProjectRemover : public TLoggedInterfacedObject, public IProjectRemover {
  LOGGED_CLASS(TProjectRemover)
 public:
  explicit TProjectRemover(const TSettings& settings) : FSettings(settings) {}
  void DeletePrintProjectsFromDirectory(TBasket& basket) override;
  void DeletePrintProjectFromDirectory(const TBasketProjectReference& reference) override;
  void DeleteProjectsFromBasketWhereFileNotExists(TBasket& basket) override;
  void DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(TBasket& basket,
                                                          IProjectRepairer* repairer) override;

  /// Deletes the files of prints and takes the boxes out of the others, as far as that can be done, and in
  /// any case takes projects and voucher out.
  void ClearBasket(TBasket& basket);

 private:
  /// Takes out those for whose id `isLost` is true, and logs the message with the id of each.
  template <class F>
  void RemoveFromBasket(TBasket& basket, const QString& method, const char* message, F isLost) const;
  bool IsDamaged(const QString& file) const;

  const TSettings& FSettings;
  const TProjectFinder FProjects{FSettings};
};

#pragma once

#include "catalogue/model/DefProduct.h"
#include "foundation/core/LoggedObject.h"
#include "platform/xml/Xml.h"

/// Mends what is known to be wrong in old project files, for readers that stumbled over one.
class IProjectRepairer : public IBaseInterface {
 public:
  /// True when the file is worth another try. Never raises.
  virtual bool Repair(const QString& projectFilename) = 0;
};

class IProjectRepairerFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IProjectRepairer> CreateProjectRepairer(
      std::shared_ptr<const TDefProductList> defProductList) = 0;
};

/// Photo books once got covers with a width in decimals, or without saying whether their size is fixed.
class TProjectRepairer : public TLoggedInterfacedObject, public IProjectRepairer {
  LOGGED_CLASS(TProjectRepairer)
 public:
  /// Raises EParamNotAssignedException without a catalogue.
  explicit TProjectRepairer(std::shared_ptr<const TDefProductList> masterdata);
  bool Repair(const QString& projectFilename) override;

 private:
  /// False when there was nothing to mend.
  bool RepairCoverSection(TXmlNode project, TProductGroup group, const QString& articleId) const;

  const std::shared_ptr<const TDefProductList> FMasterdata;
};

class TProjectRepairerFactory : public TLoggedInterfacedObject, public IProjectRepairerFactory {
  LOGGED_CLASS(TProjectRepairerFactory)
 public:
  std::shared_ptr<IProjectRepairer> CreateProjectRepairer(
      std::shared_ptr<const TDefProductList> defProductList) override;
};

#pragma once

#include "foundation/tools/IFileTools.h"
#include "projects/files/ProjectChecker.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/RepairState.h"

/// Reads and changes single values of a project's file, without building the model. Names are full paths. A
/// missing file raises EFileNotExists; what else is wrong raises EReadException when reading and
/// EWriteException when writing, which leaves the file as it was.
class IProjectXmlHelper : public IBaseInterface {
 public:
  using TImages = std::vector<const TProjectImage*>;

  virtual QString GetDescription(const QString& fileName) = 0;  ///< empty when the file cannot be read
  virtual TProductGroup GetProductId(const QString& fileName) = 0;
  virtual QString GetArticleId(const QString& fileName) = 0;
  virtual TProjectRepairState GetRepairState(const QString& fileName) = 0;  ///< prsOk when it cannot be read
  /// Values by ids in upper case.
  virtual TDictionary<QString, QString> GetAdditives(const QString& fileName) = 0;
  virtual QString GetDesignName(const QString& fileName) = 0;

  virtual void SetRepairState(const QString& fileName, TProjectRepairState state) = 0;
  virtual void DeleteCrosssellingFromProjectFile(const QString& fileName, int crosssellingId) = 0;
  virtual void UpdateCrosssellingQuantity(const QString& fileName, int crosssellingId, int quantity) = 0;
  virtual void UpdateOrderDate(const QString& fileName, TDateTime orderDate) = 0;
  virtual void UpdatePagesCount(const QString& fileName, int pagesCount) = 0;
  /// An image whose copy is listed already is updated.
  virtual void AddImages(const QString& fileName, const TImages& images) = 0;
  virtual void DeleteImages(const QString& fileName, const TImages& images) = 0;
  virtual void DeleteAllCrosssellingsFromProjectFile(const QString& fileName) = 0;
};

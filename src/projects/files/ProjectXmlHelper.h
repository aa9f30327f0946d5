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

class TProjectXmlHelper : public TLoggedInterfacedObject, public IProjectXmlHelper {
  LOGGED_CLASS(TProjectXmlHelper)
 public:
  explicit TProjectXmlHelper(std::shared_ptr<IProjectChecker> checker = std::make_shared<TProjectChecker>())
      : FProjectChecker(std::move(checker)) {}

  QString GetDescription(const QString& fileName) override;
  TProductGroup GetProductId(const QString& fileName) override;
  QString GetArticleId(const QString& fileName) override;
  TProjectRepairState GetRepairState(const QString& fileName) override;
  TDictionary<QString, QString> GetAdditives(const QString& fileName) override;
  QString GetDesignName(const QString& fileName) override;
  void SetRepairState(const QString& fileName, TProjectRepairState state) override;
  void DeleteCrosssellingFromProjectFile(const QString& fileName, int crosssellingId) override;
  void UpdateCrosssellingQuantity(const QString& fileName, int crosssellingId, int quantity) override;
  void UpdateOrderDate(const QString& fileName, TDateTime orderDate) override;
  void UpdatePagesCount(const QString& fileName, int pagesCount) override;
  void AddImages(const QString& fileName, const TImages& images) override;
  void DeleteImages(const QString& fileName, const TImages& images) override;
  void DeleteAllCrosssellingsFromProjectFile(const QString& fileName) override;

 private:
  /// `use` gets the root element. With a `fallback`, which is what the log calls it, an empty value is given
  /// in place of an exception.
  template <class T, class F>
  T Read(const QString& method, const char* what, const QString& fileName, F use,
         const char* fallback = nullptr) const;
  /// `change` gets the root element, and says whether there is something to save. `what` tells what was
  /// tried.
  template <class F>
  void Write(const QString& method, const QString& what, const QString& fileName, F change) const;
  std::shared_ptr<TXmlDocument> Open(const QString& fileName) const;
  void CheckExists(const QString& method, const QString& fileName) const;
  TXmlNode Existing(TXmlNode node, const QString& name) const;

  const std::shared_ptr<IProjectChecker> FProjectChecker;
};

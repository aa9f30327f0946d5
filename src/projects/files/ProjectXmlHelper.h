#pragma once

#include "projects/files/ProjectChecker.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/RepairState.h"

/// Reads and changes single values of a project's file, without building the model. Names are full paths. A
/// missing file raises EFileNotExists; what else is wrong raises EReadException when reading and
/// EWriteException when writing, which leaves the file as it was.
class TProjectXmlHelper : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectXmlHelper)
 public:
  explicit TProjectXmlHelper(std::shared_ptr<TProjectChecker> checker = std::make_shared<TProjectChecker>())
      : FProjectChecker(std::move(checker)) {}

  using TImages = std::vector<const TProjectImage*>;

  QString GetDescription(const QString& fileName);  ///< empty when the file cannot be read
  TProductGroup GetProductId(const QString& fileName);
  QString GetArticleId(const QString& fileName);
  TProjectRepairState GetRepairState(const QString& fileName);  ///< prsOk when it cannot be read
  /// Values by ids in upper case.
  TDictionary<QString, QString> GetAdditives(const QString& fileName);
  QString GetDesignName(const QString& fileName);

  void SetRepairState(const QString& fileName, TProjectRepairState state);
  void DeleteCrosssellingFromProjectFile(const QString& fileName, int crosssellingId);
  void UpdateCrosssellingQuantity(const QString& fileName, int crosssellingId, int quantity);
  void UpdateOrderDate(const QString& fileName, TDateTime orderDate);
  void UpdatePagesCount(const QString& fileName, int pagesCount);
  /// An image whose copy is listed already is updated.
  void AddImages(const QString& fileName, const TImages& images);
  void DeleteImages(const QString& fileName, const TImages& images);
  void DeleteAllCrosssellingsFromProjectFile(const QString& fileName);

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

  const std::shared_ptr<TProjectChecker> FProjectChecker;
};

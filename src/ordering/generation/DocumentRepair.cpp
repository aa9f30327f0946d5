#include "ordering/generation/DocumentRepair.h"

#include "document/tools/CropShapeRepairer.h"
#include "ordering/generation/OrderDocument.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

namespace {

struct TRepairResult {
  TIssueType Code;
  QString File;
};

TRepairResult RepairBox(const QString& document, TdtpCropBitmap& box) {
  try {
    return {TDtpCropShapeRepairer().RepairShape(document, box) ? itRepaired : itNoError,
            box.Image().GetFileName()};
  } catch (const ESourceException& error) {
    TDefaultLogger::GetInstance()->Error("TDtpDocumentCropRepairer.RepairShape",
                                         Format("Error %s with source %s in Project %s",
                                                {error.ClassName(), error.Source(), FolderOf(document)}));
    LogExceptAction("TDtpDocumentCropRepairer", "RepairShape", error, eaRemoved);
    return {itFailed, error.Source()};
  }
}

}  // namespace

void TDtpDocumentCropRepairer::RepairDocument(TOrderIssues& orderIssues, const TProjectReference& project,
                                              TStepProgress& progress, const QString& sourceFile) const try {
  if (!FileExists(sourceFile))
    Raise(EFileNotExists(Format("Filename \"%s\" not found", {sourceFile}), TSource(sourceFile)));
  TOrderDocument document(sourceFile);
  const int pageCount = document.PageCount();
  std::vector<TOrderIssue> found;
  for (int index = 0; index < pageCount; ++index) {
    progress.Tell(index, pageCount);
    document.WorkOnPage(index, [&](TdtpPage& page) {
      for (TdtpShape* shape : PrintedShapes(page)) {
        auto* box = dynamic_cast<TdtpCropBitmap*>(shape);
        if (!box) continue;
        const auto [code, file] = RepairBox(sourceFile, *box);
        if (code == itNoError) continue;
        const QString name = CustomersFileName(project, file);
        found.push_back({code, name.isEmpty() ? sourceFile : name, &project, index, pageCount});
      }
    });
  }
  if (std::ranges::count(found, itRepaired, &TOrderIssue::Code) > 0) document.SaveOriginal();
  // Only now: nobody is told of a repair that was never saved.
  for (const TOrderIssue& issue : found) orderIssues.AddIssue(issue);
} catch (const EAbort& error) {
  LogExceptAction("RepairDocument", error, eaReRaised);
  throw;
} catch (const std::exception& error) {
  const QString text = Format("Error of class %s when trying to repair Dtp-Document %s",
                              {ExceptionClassName(error), sourceFile});
  LogExceptAction("RepairDocument", error, eaWrapped);
  GetLogger()->Error(QualifiedName("RepairDocument", this), text);
  Raise(EOrderGenerationError(text));
}

/*
 * Bundles what the module needs to know about a project with the modal result that it hands back.
 * All but the result is fixed at construction, and caller and module work on the same shared
 * object.
 */
#include "projects/files/CrosssellingParam.h"

namespace {

class TCrosssellingParamImpl : public ICrosssellingParam {
 public:
  TCrosssellingParamImpl(std::shared_ptr<TXmlDocument> xmlProject, const QString& projectFilename,
                         const QString& title, int itemId)
      : FXmlProject(std::move(xmlProject)),
        FProjectFilename(projectFilename),
        FTitle(title),
        FItemId(itemId) {}
  int GetModalResult() const override { return FModalResult; }
  void SetModalResult(int value) override { FModalResult = value; }
  int GetItemId() const override { return FItemId; }
  QString GetProjectFilename() const override { return FProjectFilename; }
  QString GetTitle() const override { return FTitle; }
  std::shared_ptr<TXmlDocument> GetXmlProject() const override { return FXmlProject; }

 private:
  // Stays 0 until somebody sets it, which is how a window closed without a choice is told apart.
  int FModalResult = 0;
  // Shared, not copied, so changes to the tree reach the caller. May be null.
  const std::shared_ptr<TXmlDocument> FXmlProject;
  const QString FProjectFilename, FTitle;
  const int FItemId;
};

}  // namespace

std::shared_ptr<ICrosssellingParam> CrosssellingParam(std::shared_ptr<TXmlDocument> xmlProject,
                                                      const QString& projectFilename, const QString& title,
                                                      int itemId) {
  return std::make_shared<TCrosssellingParamImpl>(std::move(xmlProject), projectFilename, title, itemId);
}

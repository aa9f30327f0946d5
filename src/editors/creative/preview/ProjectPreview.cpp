#include "editors/creative/preview/ProjectPreview.h"

#include "editors/creative/preview/frmCreativeEditorPreviewAdv.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"
#include "shell/state/MainApp.h"

#include <QScopedValueRollback>

namespace {
constexpr auto PreviewAction = "CREATIVEEDITORPREVIEW";
/// Only for the length of the call: a basket that is opened over an editor previews other projects.
IDocumentLender* CurrentLender = nullptr;
}  // namespace

int ShowProjectPreview(IDocumentLender& lender, const QString& projectFile, int pageIndex, bool isContinue,
                       int quantity) {
  const QScopedValueRollback loan(CurrentLender, &lender);
  const auto param = PreviewProjectParam(projectFile, pageIndex, isContinue, quantity);
  MainApp.GetController()->ExecuteOnTop(PreviewAction, param);
  return param->GetModalResult();
}

IDocumentLender* PreviewLender() { return CurrentLender; }

void RegisterPreviewModule(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TAdapterBuilder>(PreviewAction, FormClass<TfrmCreativeEditorPreviewAdv>(),
                                                 mvmMainForm));
}

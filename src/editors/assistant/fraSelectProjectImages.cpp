#include "editors/assistant/fraSelectProjectImages.h"

#include "operations/photolist/PhotoList.h"
#include "operations/photolist/fraFileSelection.h"
#include "operations/photolist/fraProjectImages.h"
#include "operations/pool/ShowFileErrors.h"
#include "shell/skin/DesignTools.h"

#include <QBoxLayout>
#include <QSplitter>

int TPoolEditAdapter::AddNewImages(const QStringList& files) {
  TFileErrors errors;
  const int added = FPool->AddNewImages(files, *FUIServices, errors);
  TShowFileOpenErrors().ShowErrors(errors);
  return added;
}

TfraSelectProjectImages::TfraSelectProjectImages(TSettings& settings, QWidget* owner)
    : TFrame(owner),
      fraFileSelection(new TfraFileSelection),
      fraProjectImages(new TfraProjectImages),
      sptPool(new QSplitter) {
  constexpr int NarrowestFileSelection = 690;
  setObjectName("fraSelectProjectImages");
  sptPool->setObjectName("sptPool");
  fraFileSelection->setMinimumWidth(NarrowestFileSelection);
  sptPool->addWidget(fraFileSelection);
  sptPool->addWidget(fraProjectImages);
  sptPool->setStretchFactor(0, 1);
  sptPool->setChildrenCollapsible(false);
  auto* all = new QVBoxLayout(this);
  all->setContentsMargins({});
  all->addWidget(sptPool);
  setFocusProxy(fraFileSelection->vrtShellList);
  GetFrameDesign(*this);
  fraFileSelection->GetSettings().SetReference(&settings);
  fraFileSelection->InitializeShellList();
}

TfraSelectProjectImages::~TfraSelectProjectImages() { fraFileSelection->SetPoolAccess(nullptr, nullptr); }

void TfraSelectProjectImages::SetPool(const std::shared_ptr<IPoolEdit>& poolEdit,
                                      const std::shared_ptr<const TProjectImagePool>& pool) {
  fraProjectImages->SetPoolAccess(pool, poolEdit);
  fraFileSelection->SetPoolAccess(pool, fraProjectImages);
  const auto tellCount = [this, pool] {
    emit ImageCountChange(static_cast<int>(pool->GetAllImages().size()));
  };
  FCountChanges = fraProjectImages->GetOnImageCountChange().Add(tellCount);
  tellCount();
}

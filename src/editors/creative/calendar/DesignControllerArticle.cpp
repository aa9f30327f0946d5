// How a calendar keeps its design when it becomes another article.

#include "catalogue/model/MasterdataTools.h"
#include "document/model/dtpDocumentBrackets.h"
#include "editors/creative/calendar/DesignController.h"
#include "editors/creative/context/EditorGuards.h"
#include "platform/forms/Guards.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QScopeGuard>

QString TDesignController::ForeignOfProject() const {
  TAdditiveChoice additives;
  for (const TXmlNode additive : Context.xmlProject->Root().Child("additives"))
    additives.Add(additive.AttributeOr("id").toUpper(), additive.AttributeOr("value"));
  return TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
      .GetArticleForeign(TProductGroupHelper::Parse(Context.Product()), Context.Article(), additives);
}

/// The order fetches the layers of the article that the project names, so the pages must show those.
void TDesignController::FollowArticle(const std::function<void()>& save) {
  const bool isOtherFormat = Context.Article() != FArticle;
  if (!IsDesignServiceActive() ||
      (!isOtherFormat && ForeignOfProject() == FDesignServiceManager->GetForeign()))
    return save();

  const auto closeWaitWindow = qScopeGuard([this] { FCalls.CloseWaitWindow(); });
  FCalls.ShowWaitWindow();
  auto other = NewManager(Variables::Project.FileName, TProductGroupHelper::Parse(Context.Product()),
                          Context.Article());
  if (!FCalls.Run(TDesignCalls::Catalogue, [&] { other->SetForeign(ForeignOfProject()); }))
    Raise(EArticleRefused("Designs could not be loaded"));
  std::swap(other, FDesignServiceManager);
  try {
    const TBusyFlag changing(FChangesArticle);
    TakeOverDesign(other->GetData(), isOtherFormat);
    ShowChangedLayers();
    save();
  } catch (...) {
    FDesignServiceManager->PutPicturesBack(*other);
    std::swap(other, FDesignServiceManager);
    LoadAvailableDesigns();
    throw;
  }
  FArticle = Context.Article();
  FDesignServiceManager->ProjectSaved();
}

void TDesignController::TakeOverDesign(TDesignServiceManagerData& former, bool isOtherFormat) {
  Data().SetCurrentCalendarSettings(former.GetCurrentCalendarSettings());
  LoadAvailableDesigns();
  if (former.GetCurrentDesignId() == TDesignServiceUserSettings::NoDesign) return;
  const auto design = Data().FindDesignByName(former.GetCurrentDesignName());
  if (!design) {
    FCalls.CloseWaitWindow();
    MainApp.GetUIServices()->ShowInfoMessage(
        _("Das Design Ihres Kalenders gibt es für dieses Produkt nicht. Bitte wählen Sie zuerst ein anderes "
          "Design."));
    Raise(EArticleRefused("The design is not offered for the article"));
  }
  Data().SetCurrentDesignId(design->GetId());

  const TDetachedEvents detached(Context);
  const TdtpPaintLock lock(Document);
  const TBusyFlag updating(Context.Updating);
  const bool isApplied = FCalls.Run(TDesignCalls::Layers, [&] {
    TVeririZadudeConfigs configs = GetVeririZadudeConfigs(*Article());
    // Another paper alone leaves the photos where the customer has put them.
    if (isOtherFormat)
      FDesignServiceManager->ApplyDesign(Document, configs, GetPageInfos(*Article()));
    else
      FDesignServiceManager->RefreshCalendarDependantLayers(Document, configs, GetPageInfos(*Article()));
  });
  if (!isApplied) Raise(EArticleRefused("The design could not be applied"));
  if (isOtherFormat) MoveTexts(*former.GetCurrentDesign(), GetPageInfos(*ArticleWith(FArticle)));
}

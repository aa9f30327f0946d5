#include "editors/creative/context/EditorGuards.h"

#include "editors/creative/context/EditorContext.h"
#include "foundation/core/LoggedObject.h"
#include "platform/application/Application.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/Variables.h"

#include <QBuffer>

TDetachedEvents::TDetachedEvents(TEditorContext& context) : FContext(context) { ++FContext.FDetached; }

TDetachedEvents::~TDetachedEvents() {
  if (--FContext.FDetached == 0) Guarded([this] { FContext.FollowCurrentPage(); });
}

TScreenOnlyChange::TScreenOnlyChange(TEditorContext& context, TdtpPage& page)
    : FDetached(context),
      FContext(context),
      FPage(page),
      FWasModified(context.Document.Modified()),
      FWasThumbnailModified(page.IsThumbnailModified()) {}

TScreenOnlyChange::~TScreenOnlyChange() {
  if (!FWasModified) FContext.Document.SetModified(false);
  FPage.SetIsThumbnailModified(FWasThumbnailModified);
}

TProjectTransaction::TProjectTransaction(TEditorContext& context)
    : FContext(context),
      FExceptions(std::uncaught_exceptions()),
      FPageIndex(context.Document.CurrentPageIndex()),
      FWasModified(context.Document.Modified()),
      FWasSavedUnasked(context.FIsSavedUnasked),
      FSpineLabel(context.FSpineLabel),
      FProject(context.xmlProject->ToBytes()) {
  QBuffer buffer(&FDocument);
  buffer.open(QIODevice::WriteOnly);
  context.Document.SaveToStream(buffer);
  const QString projectFile = Variables::Project.FileName;
  for (const QString& file : {ProjectPaths::DatFileOf(projectFile), projectFile})
    if (FileExists(file)) FFiles.push_back({file, ReadFile(file)});
}

TProjectTransaction::~TProjectTransaction() {
  if (std::uncaught_exceptions() > FExceptions) Guarded([this] { RollBack(); });
}

void TProjectTransaction::RollBack() {
  bool isOnDisk = true;
  for (const auto& [name, content] : FFiles) try {
      if (!FileExists(name) || ReadFile(name) != content) WriteFileSafely(name, content);
    } catch (const std::exception& error) {
      isOnDisk = false;
      LogExceptAction("TProjectTransaction", "RollBack", error, eaRemoved, name, llError);
    }

  using Variables::Select;
  FContext.xmlProject->Load(FProject);
  FContext.FSpineLabel = FSpineLabel;
  const bool wasOtherArticle = std::exchange(Select.Article, FContext.Article()) != FContext.Article();
  Select.Template = PortalTools::GetArticleTemplate(Select.Product, Select.Article);
  QBuffer buffer(&FDocument);
  buffer.open(QIODevice::ReadOnly);
  FContext.LoadDocument(buffer, FPageIndex);
  if (wasOtherArticle) FContext.Notices.ArticleChanged.Call();
  FContext.FIsSavedUnasked = FWasSavedUnasked || !isOnDisk;
  FContext.Document.SetModified(FWasModified || !isOnDisk);
  FContext.UpdateMenu();
}

/*
 * Wraps a TdtpDocument behind IPageDocument and registers the classes that stored documents name.
 * The factory makes plain documents and templates from the same class; they differ only in
 * FIsTemplate, which Rule turns into a TdtpCreateTemplate scope around the calls that load, change
 * page or look for a text.
 */
#include "document/tools/PageDocument.h"

#include "document/drawn/RegisterDrawnShapes.h"
#include "document/effects/RegisterEffects.h"
#include "document/model/dtpDocument.h"
#include "document/photos/RegisterPhotoShapes.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/dtpResourceClasses.h"
#include "document/text/dtpMemoShapes.h"

namespace {

class TPageDocument : public IPageDocument {
 public:
  explicit TPageDocument(bool isTemplate) : FIsTemplate(isTemplate) { FDocument.SetUndoEnabled(false); }

  void LoadFromFile(const QString& filename) override {
    const TdtpCreateTemplate rule = Rule();
    FDocument.LoadFromFile(filename);
  }
  int GetPageCount() const override { return FDocument.GetPageCount(); }
  int GetCurrentPageIndex() const override { return FDocument.CurrentPageIndex(); }
  void SetCurrentPageIndex(int value) override {
    const TdtpCreateTemplate rule = Rule();
    FDocument.SetCurrentPageIndex(value);
  }

  // Looks only at the first page and only at shapes directly on it, not inside groups. The first
  // text of exactly this name wins; without one the result is empty.
  QString GetPolygonText(const QString& shapeName) const override {
    const TdtpCreateTemplate rule = Rule();
    const TdtpPage* page = FDocument.GetLoadedPages(0);
    for (int i = 0; page && i < page->GetShapeCount(); ++i)
      if (const auto* text = dynamic_cast<const TdtpPolygonText*>(page->GetShapes(i));
          text && text->GetName() == shapeName)
        return text->Text();
    return {};
  }

 private:
  // A scope that is already active stays in force, so a plain document used inside one does not
  // switch it off.
  TdtpCreateTemplate Rule() const {
    return TdtpCreateTemplate(FIsTemplate || TdtpCreateTemplate::IsActive());
  }

  const bool FIsTemplate;
  TdtpDocument FDocument;
};

}  // namespace

void RegisterDocumentClasses() {
  RegisterResources();
  RegisterBaseShapes();
  RegisterDrawnShapes();
  RegisterTextShapes();
  RegisterPhotoShapes();
  RegisterEffects();
  RegisterPageClass();
}

std::unique_ptr<IPageDocument> TPageDocumentFactory::CreateDocument() {
  return std::make_unique<TPageDocument>(false);
}

std::unique_ptr<IPageDocument> TPageDocumentFactory::CreateTemplate() {
  return std::make_unique<TPageDocument>(true);
}

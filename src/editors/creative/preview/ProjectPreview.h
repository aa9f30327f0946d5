#pragma once

#include <QString>

class TMvpRegistry;
class TdtpDocument;

/// Whoever has the document of a project open lends it to the preview, which turns its pages.
class IDocumentLender {
 public:
  virtual ~IDocumentLender() = default;
  virtual TdtpDocument& LentDocument() = 0;
  /// The list shows the project's small picture, so the preview renews that for it.
  virtual bool IsProjectList() const { return false; }
};

/// Opens the module "CREATIVEEDITORPREVIEW" with a lent document, and gives its result: mrOk for "In den
/// Warenkorb", mrNo for the way back, mrNone when it was closed. The page counts from 1. On the way into the
/// basket it shows what that will ask for so many copies. Callers without a document open the module
/// themselves.
int ShowProjectPreview(IDocumentLender& lender, const QString& projectFile, int pageIndex, bool isContinue,
                       int quantity = 1);

/// The lender of the preview that is being opened; none when it must load the document itself.
IDocumentLender* PreviewLender();

void RegisterPreviewModule(TMvpRegistry& registry);

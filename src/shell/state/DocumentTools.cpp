/*
 * Opens page documents through the factory registered in TContext. The adapter keeps one between
 * calls and reaches it through Document(), which raises while there is none; GetSpineTitle opens
 * one of its own and drops it on return.
 */
#include "shell/state/DocumentTools.h"

#include "foundation/core/Context.h"
#include "platform/files/Paths.h"

void TDtpDocumentAdapter::CreateDocument() {
  // The old document goes before the new one is made, so two never exist side by side. If the
  // factory raises, the adapter is left without any.
  FDocument.reset();
  FDocument = TContext<IPageDocumentFactory>::GetInstance()->CreateDocument();
}

void TDtpDocumentAdapter::LoadFromFile(const QString& filename) {
  // Fetched before the file is looked for: without a document the caller gets EDtpException even
  // if the file is missing too.
  IPageDocument& document = Document();
  if (!FileExists(filename))
    Raise(EFileNotExists(Format("File \"%s\" does not exist", {filename}), TSource(filename)));
  try {
    document.LoadFromFile(filename);
  } catch (const std::exception& error) {
    LogExceptAction("LoadFromFile", error, eaWrapped);
    Raise(EDtpException(Format("Error (%s) with message \"%s\" while loading dtp-document from file \"%s\"",
                               {ExceptionClassName(error), ExceptionMessage(error), filename})));
  }
}

IPageDocument& TDtpDocumentAdapter::Document() const {
  if (!FDocument)
    Raise(EDtpException("The dtp-Document has not yet been created"),
          TRaisedIn(QualifiedName("CheckDocumentAssigned", this)));
  return *FDocument;
}

QString TDocumentTools::GetSpineTitle(const QString& dtpFilename) {
  if (!FileExists(dtpFilename))
    Raise(EFileNotExists(Format("File %s does not exists", {dtpFilename}), TSource(dtpFilename)));
  const auto document = TContext<IPageDocumentFactory>::GetInstance()->CreateTemplate();
  document->LoadFromFile(dtpFilename);
  return document->GetPolygonText("COVERTITLESLAVE").trimmed();
}

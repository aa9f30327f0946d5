#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"

#include <memory>

EXCEPTION_CLASS(EDtpException, ESystemException);

/// A page document for code that must not know the document engine, which implements it.
class IPageDocument : public IBaseInterface {
 public:
  virtual void LoadFromFile(const QString& filename) = 0;
  virtual int GetPageCount() const = 0;
  virtual int GetCurrentPageIndex() const = 0;
  virtual void SetCurrentPageIndex(int value) = 0;
  /// Of the first polygon text with that name on the first page; empty without one.
  virtual QString GetPolygonText(const QString& shapeName) const = 0;
};

/// The program has one, in TContext<IPageDocumentFactory>.
class IPageDocumentFactory : public IBaseInterface {
 public:
  /// An empty document.
  virtual std::unique_ptr<IPageDocument> CreateDocument() = 0;
  /// One that leaves photos and other files beside it alone, and so opens fast.
  virtual std::unique_ptr<IPageDocument> CreateTemplate() = 0;
};

/// Holds at most one page document, to see whether it still loads. Whoever asks for something before there is
/// one gets an EDtpException.
class IDtpDocumentAdapter : public IBaseInterface {
 public:
  virtual int GetPageCount() = 0;
  virtual int GetCurrentPageIndex() = 0;
  virtual void SetCurrentPageIndex(int value) = 0;
  virtual void CreateDocument() = 0;
  virtual void FreeDocument() = 0;
  virtual bool DocumentAssigned() const = 0;
  /// Raises EFileNotExists, and EDtpException for whatever keeps the file from loading.
  virtual void LoadFromFile(const QString& filename) = 0;
};

class TDtpDocumentAdapter : public TLoggedInterfacedObject, public IDtpDocumentAdapter {
  LOGGED_CLASS(TDtpDocumentAdapter)
 public:
  int GetPageCount() override { return Document().GetPageCount(); }
  int GetCurrentPageIndex() override { return Document().GetCurrentPageIndex(); }
  void SetCurrentPageIndex(int value) override { Document().SetCurrentPageIndex(value); }
  void CreateDocument() override;
  void FreeDocument() override { FDocument.reset(); }
  bool DocumentAssigned() const override { return FDocument != nullptr; }
  void LoadFromFile(const QString& filename) override;

 private:
  IPageDocument& Document() const;

  std::unique_ptr<IPageDocument> FDocument;
};

class TDocumentTools {
 public:
  /// What stands on the spine of a photo book; empty for a book without such a text. Raises EFileNotExists.
  QString GetSpineTitle(const QString& dtpFilename);
};

#pragma once

#include <QByteArray>
#include <QString>

#include <vector>

class TdtpPage;
class TEditorContext;

/// While it lives, the controllers hear nothing of the document: for work on many pages, and while the
/// document is lent. If another page is current at its end, they hear that then.
class TDetachedEvents {
 public:
  explicit TDetachedEvents(TEditorContext& context);
  ~TDetachedEvents();
  TDetachedEvents(const TDetachedEvents&) = delete;
  TDetachedEvents& operator=(const TDetachedEvents&) = delete;

 private:
  TEditorContext& FContext;
};

/// For what only the screen shows of a page, such as hints and the colour of its margins: nobody hears of it,
/// and document and thumbnail stay as unmodified as they were.
class TScreenOnlyChange {
 public:
  TScreenOnlyChange(TEditorContext& context, TdtpPage& page);
  ~TScreenOnlyChange();

 private:
  TDetachedEvents FDetached;
  TEditorContext& FContext;
  TdtpPage& FPage;
  const bool FWasModified, FWasThumbnailModified;
};

/// Around work that changes project file and document together and cannot be undone: another article, other
/// pages. Left by an exception, it puts both back, in memory and on the disk, unsaved work included. Save
/// inside it, with SaveDocument.
class TProjectTransaction {
 public:
  explicit TProjectTransaction(TEditorContext& context);
  ~TProjectTransaction();
  TProjectTransaction(const TProjectTransaction&) = delete;
  TProjectTransaction& operator=(const TProjectTransaction&) = delete;

 private:
  struct TStoredFile {
    QString Name;
    QByteArray Content;
  };
  void RollBack();

  TEditorContext& FContext;
  const int FExceptions, FPageIndex;
  const bool FWasModified, FWasSavedUnasked;
  const QString FSpineLabel;
  QByteArray FProject, FDocument;
  std::vector<TStoredFile> FFiles;
};

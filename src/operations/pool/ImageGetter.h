#pragma once

#include "operations/pool/OutsideConverter.h"
#include "operations/pool/PhotoWorkers.h"
#include "operations/pool/PoolImages.h"
#include "operations/pool/ThumbnailGenerator.h"

#include <QSize>
#include <QStringList>

#include <deque>

class TThumbnailList;

/// One import into the open project: gives copy, thumbnail and list item to each entry of a pool that lacks
/// its copy, under the progress window. New entries that it cannot or may not finish leave the pool, and
/// nothing of them stays on the disk.
class TImageGetterNew : public TLoggedInterfacedObject {
  LOGGED_CLASS(TImageGetterNew)
 public:
  TImageGetterNew(TPoolImages& poolImages, TThumbnailList& listView, bool imgAutoRotate);
  /// Tells at its end of a full disk, or of the photos that failed.
  void GetImages();

 private:
  struct TAddImageInfo {
    TPoolImages::TItem Entry;
    QString OriginalFilename, TempFilename, DuplicateFilename, ThumbnailFilename;
    QSize Size = {};
    enum { UnderWay, Complete, Failed, Dropped } State = UnderWay;
  };

  bool Advance();
  void Begin(const TPoolImages::TItem& entry);
  void DoOnCopyDone(TAddImageInfo& info, const std::exception_ptr& failure);
  void DoOnThumbnailCreationSuccess(const TThumbnailCreationTask& task);
  void DoOnThumbnailCreationFail(const TThumbnailCreationTask& task, bool isDiskFull);
  TAddImageInfo& InfoOf(const TThumbnailCreationTask& task);
  void Fail(TAddImageInfo& info, bool isDiskFull);
  void Stop();
  void Finish(const TAddImageInfo& info);
  void ShowErroneousImages() const;

  TPoolImages& FPoolImages;
  TThumbnailList& FListView;
  const bool FAutoRotate;
  int FNext = 0;                     ///< the first entry that has not been looked at
  int FCounter = 0;                  ///< entries that are done with, in whatever way
  std::deque<TAddImageInfo> FInfos;  ///< begun and not finished, in the pool's order
  QStringList FErroneousImages;
  bool FIsDiskFull = false;
  TOutsideConverter FConverter;
  // Last, for they still report while they end.
  TThumbnailGenerator FGenerator;
  TPhotoWorkers FWorkers;
};

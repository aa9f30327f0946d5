#pragma once

#include "editors/creative/context/EditorController.h"
#include "editors/creative/preview/StripPictures.h"

#include <QDeadlineTimer>
#include <QTimer>

/// The small picture of every page. Stored ones are shown at once; they, and those of pages that have
/// changed, are painted anew one by one while the customer pauses, and all are stored whenever the project
/// is. Those without their photos follow as soon as these are back.
class TPagePictures : public TEditorController {
  Q_OBJECT
 public:
  explicit TPagePictures(TEditorContext& context);

  /// At the opening: reads them, or paints all where the stored ones do not fit the document.
  void GetPageThumbnails();
  /// Blank until a new page has been painted.
  QImage PictureOf(int index) const;
  /// Paints at once those of pages that are new or have changed.
  void Update();
  /// All are out of date.
  void AllPagesChanged();
  /// Every picture shows its page, as far as the photos are known to be there.
  bool IsSettled() const { return NextToRenew() < 0; }

  /// The large previews follow pages that come and go.
  void WriteMissingPageFiles();
  void DeletePageFiles(const std::vector<int>& indexes, int oldPageCount);

 signals:
  void Changed(int index);

 private:
  enum class TState { Outdated, Stored, Current };
  struct TEntry {
    QImage Picture;
    TState State = TState::Outdated;
  };

  TStripPictures Files() const;
  TState StateOf(int index) const;
  int NextToRenew() const;
  void RenewWhenQuiet();
  void RenewNext();
  void SeekPhotos();
  void Renew(int index);
  void Save(const TStripPictures& files, int index);
  void WritePageFile(int index);
  void SetPageThumbnails();

  QHash<const TdtpShape*, TEntry> FEntries;  ///< by page, so that they move with it
  QTimer FTimer;
  QDeadlineTimer FNextSeek;
  size_t FSought = 0;  ///< how many of the photos that are away were asked for in this round
};

// How a document comes from its container, and how its changes go back.

#include "document/model/dtpDocumentBrackets.h"
#include "document/model/dtpPageStreams.h"
#include "document/storage/dtpDefaults.h"
#include "document/storage/dtpResourceThread.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Bmp.h"
#include "platform/text/Format.h"

#include <QFileInfo>

void TdtpDocument::LoadFromFile(const QString& file) {
  CheckNotWorking();
  // Checked before Load, which begins by clearing: a wrong name leaves the open document as it
  // was.
  if (!FileExists(file)) throw std::runtime_error(Format("Cannot find file \"%s\"", {file}).toStdString());
  const QString fullName = QFileInfo(ResolvePath(file)).absoluteFilePath();
  Load([&](TnqStorage& archive) {
    archive.LoadFromFile(fullName);
    // Set after the archive has been opened, and before any page is read from it.
    FPlaces->DocumentFile = fullName;
  });
  for (const auto& page : FPages) page->SetPageModified(false);
}

void TdtpDocument::LoadFromStream(QIODevice& source) {
  Load([&](TnqStorage& archive) { archive.LoadCopyFromStream(source); });
}

void TdtpDocument::Load(const std::function<void(TnqStorage&)>& open) {
  const TdtpWorking working(*this, Qt::WaitCursor);
  const TdtpResourceLock lock;
  // From here the former document is gone. If opening fails, what remains is empty and Save
  // refuses it.
  Clear();
  // Until the pages are known, saving would put an empty document in the place of the damaged one.
  FCannotBeSaved = true;
  open(FPlaces->Archive);
  LoadFromArchive();
}

void TdtpDocument::LoadFromArchive() {
  {
    const TdtpResourceLock lock;
    const TLoading loading(*this);
    const TnqStorage& archive = FPlaces->Archive;
    ClearPages();
    const QByteArray header = archive.StreamRead(HeaderStream);
    // Without a header the container is not taken for a document. This throws before any page is
    // made, with saving still blocked.
    if (header.isEmpty()) throw std::runtime_error("No index found in archive");
    // The settings must be known first, for they decide below whether fonts and thumbnails are
    // read.
    LoadFromXml(TXmlDocument::FromBytes(header)->Root());

    // Damaged fonts, like a damaged thumbnail below, are logged and left out; the document still
    // opens.
    if (FSettings.FontEmbedding && archive.StreamExists(FontStream)) try {
        FFontManager.LoadFromStream(archive.StreamRead(FontStream));
      } catch (const std::exception& error) {
        LogExceptAction("TdtpDocument", "LoadFromArchive", error, eaRemoved, FontStream, llWarn);
      }

    const int count = CountPageStreams(archive);
    for (int i = 0; i < count; ++i) {
      DoProgress(ptLoad, i + 1, count, double(i) / count);
      auto page = std::make_unique<TdtpPage>();
      // The page is only a placeholder whose content stays in the archive until LoadPageAsNeeded
      // asks for it. Its place in the list is the number of its stream, so the two must stay in
      // step.
      page->SetIsLoaded(false);
      page->SetDocument(this);
      if (FSettings.StoreThumbnails && archive.StreamExists(ThumbnailStream(i))) try {
          page->SetThumbnail(LoadBmp(archive.StreamRead(ThumbnailStream(i))));
        } catch (const std::exception& error) {
          LogExceptAction("TdtpDocument", "LoadFromArchive", error, eaRemoved, ThumbnailStream(i), llWarn);
        }
      FPages.push_back(std::move(page));
    }
    // Before the first page is shown, since reading it may throw: a damaged page then does not
    // keep the rest of the document from being saved.
    FCannotBeSaved = false;
    SetModified(false);
    SetCurrentPageIndex(0);
    DoProgress(ptLoad, count, count, 1);
  }
  // The stored resolution is that of the screen where the document was made.
  if (FView) FView->ZoomWidth();
  Repaint();
}

void TdtpDocument::LoadFromXml(TXmlNode node) {
  if (!node) return;
  FSettings.LoadFromXml(node, FDefaultBackgroundImage);
  if (OnLoadAdditionalInfo) OnLoadAdditionalInfo(node);
  Repaint();
}

void TdtpDocument::LoadPageFromXml(int index) {
  TdtpPage* page = GetPages(index);
  if (!page) return;
  const TdtpResourceLock lock;
  const TLoading loading(*this);
  // Reading and regenerating may mark the thumbnail as outdated. The former mark is put back at
  // the end, so merely opening a page does not call for a new one.
  const bool isThumbnailModified = page->IsThumbnailModified();
  // Reading asks the page itself, which must not begin to read again.
  page->FReading = TdtpPage::TReading::Done;
  try {
    const QByteArray content = FPlaces->Archive.StreamRead(PageStream(index));
    // A page without stored content stays empty and counts as read.
    if (!content.isEmpty()) page->LoadFromXml(TXmlDocument::FromBytes(content)->Root());
  } catch (...) {
    // Drops what was half read and marks the failure, then lets the caller know. CanBeRead does
    // not try such a page again.
    page->Clear();
    page->FReading = TdtpPage::TReading::Failed;
    throw;
  }
  page->Regenerate();
  page->SetIsThumbnailModified(isThumbnailModified);
}

void TdtpDocument::SaveToFile(const QString& file) {
  // Pictures that the document keeps in files of their own may be written from here on.
  if (FPlaces->DocumentFile.isEmpty())
    FPlaces->DocumentFile = QFileInfo(ResolvePath(file)).absoluteFilePath();
  Save([&](TnqStorage& archive) {
    archive.SaveToFile(file);
    return true;
  });
  // Reached only if writing succeeded; after an exception the pages keep their marks and are
  // stored again next time.
  for (const auto& page : FPages) page->SetPageModified(false);
}

void TdtpDocument::SaveToStream(QIODevice& target) {
  Save([&](TnqStorage& archive) {
    archive.SaveToStream(target);
    return false;
  });
}

// Without ArchiveDirect or a document file the changes go into the open archive only, and the
// document still counts as modified.
void TdtpDocument::SaveChanges() {
  Save([this](TnqStorage& archive) {
    const bool isDirect = ArchiveDirect && !FPlaces->DocumentFile.isEmpty();
    if (isDirect) archive.SaveToFile(FPlaces->DocumentFile);
    return isDirect;
  });
}

/// `write` tells whether the document itself is safe now. A copy somewhere else does not count.
void TdtpDocument::Save(const std::function<bool(TnqStorage&)>& write) {
  const TdtpWorking working(*this, Qt::WaitCursor);
  if (FCannotBeSaved) throw std::logic_error("A document that could not be opened cannot be saved");
  const TdtpResourceLock lock;
  // The archive has to take in the changes before `write` passes it on, or the target would get
  // the former content.
  StoreChanges();
  const bool isSafe = write(FPlaces->Archive);
  DoProgress(ptSave, GetPageCount(), GetPageCount(), 1);
  if (!isSafe) return;
  SetModified(false);
  if (!UndoPastSave) UndoClear();
}

void TdtpDocument::StoreChanges() {
  const TnqStorage& archive = FPlaces->Archive;
  for (int i = 0; i < GetPageCount(); ++i) {
    TdtpPage& page = *GetPages(i);
    const bool isStored = archive.StreamExists(PageStream(i));
    // A page that has neither a stream nor content in memory has nothing to store; reading it
    // would only give an empty page.
    const bool isGap = !isStored && !page.IsLoaded();
    // A page that is unchanged and already stored is left alone, and so need not be read, except
    // when a document of an earlier version is upgraded.
    const bool isWanted = page.Modified() || !isStored || FUpgradeFromPreviousVersion;
    // CanBeRead comes last because it may read the page. One that cannot be read is passed over,
    // and its stream stays as it was.
    if (isWanted && !isGap && CanBeRead(page)) StorePage(i);
    glCheckAndDropResources();
  }
  SaveHeader();
  if (!UndoPastSave) DropUnusedStreams(FPlaces->Archive);  // else a step may bring back what they show
}

void TdtpDocument::StorePage(int index) {
  const int count = GetPageCount();
  // Shares the progress evenly among the pages: for the second of four, a part of 0.6 gives (1 +
  // 0.6) / 4 = 0.4.
  const auto tell = [&](double part) { DoProgress(ptSave, index + 1, count, (index + part) / count); };
  const auto document = CreateXmlForDtp("Page");
  // Counts from 1, while the streams are named by the index from 0.
  document->Root().SetAttribute("Index", QString::number(index + 1));
  GetPages(index)->SaveToXml(document->Root());
  tell(0.2);
  // The whole page is turned into bytes before the stream is touched, so a failure up to here
  // leaves the former content in the archive.
  const QByteArray content = document->ToBytes(TXmlLayout::Compact);
  tell(0.6);
  FPlaces->Archive.StreamWrite(PageStream(index), content);
  tell(0.7);
  if (FSettings.StoreThumbnails) StoreThumbnail(index);
}

void TdtpDocument::StoreThumbnail(int index) {
  QByteArray picture;
  try {
    if (const TBitmap32* thumbnail = GetPages(index)->GetThumbnail())
      picture = EncodeBmp(*thumbnail, TBmpDepth::Bits24);
  } catch (const std::exception& error) {
    // A page is worth saving also when it cannot be painted.
    LogExceptAction("TdtpDocument", "StoreThumbnail", error, eaRemoved, ThumbnailStream(index), llWarn);
  }
  // Without a picture, whether there was none or encoding failed, the stored one is deleted, so
  // that no outdated thumbnail shows up at the next loading.
  if (picture.isEmpty())
    FPlaces->Archive.StreamDelete(ThumbnailStream(index));
  else
    FPlaces->Archive.StreamWrite(ThumbnailStream(index), picture);
}

void TdtpDocument::SaveHeader() {
  TnqStorage& archive = FPlaces->Archive;
  const auto document = CreateXmlForDtp("Document");
  SaveToXml(document->Root());
  archive.StreamWrite(HeaderStream, document->ToBytes(TXmlLayout::Compact));
  // A font stream from earlier is not removed here; LoadFromArchive ignores it while embedding is
  // off.
  if (!FSettings.FontEmbedding) return;
  const bool allPagesLoaded = std::ranges::all_of(FPages, [](const auto& page) { return page->IsLoaded(); });
  archive.StreamWrite(FontStream, FFontManager.SaveToStream(allPagesLoaded && !UndoPastSave));
}

void TdtpDocument::SaveToXml(TXmlNode node) {
  FSettings.SaveToXml(node, FDefaultBackgroundImage);
  // Comes after the settings, as its counterpart does in LoadFromXml, so the handler finds them
  // already in the node.
  if (OnSaveAdditionalInfo) OnSaveAdditionalInfo(node);
}

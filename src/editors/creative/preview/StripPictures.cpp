#include "editors/creative/preview/StripPictures.h"

#include "document/model/dtpDocument.h"
#include "editors/creative/context/MarginStrips.h"
#include "foundation/core/LoggedObject.h"
#include "operations/pages/PagePreviews.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/images/Bmp.h"
#include "platform/images/ImageFile.h"

#include <QFile>
#include <QPainter>
#include <QScopeGuard>

namespace {
/// The engine frames the page in black, in the middle of its thumbnail. A whole row of those would be the
/// loudest thing in the window.
void SoftenPageFrame(QImage& picture) {
  const QPoint middle = picture.rect().center();
  const auto frameTowards = [&](QPoint from, QPoint step) {
    while (from != middle && picture.pixel(from) != qRgb(0, 0, 0)) from += step;
    return from;
  };
  const QRect frame(
      QPoint(frameTowards({0, middle.y()}, {1, 0}).x(), frameTowards({middle.x(), 0}, {0, 1}).y()),
      QPoint(frameTowards({picture.width() - 1, middle.y()}, {-1, 0}).x(),
             frameTowards({middle.x(), picture.height() - 1}, {0, -1}).y()));
  QPainter painter(&picture);
  painter.setPen(TStripPictures::FrameColor);
  painter.drawRect(frame.adjusted(0, 0, -1, -1));
}
}  // namespace

TStripPictures::TStripPictures(const QString& projectFile)
    : FFolder(CreativeEditorTools::PreviewsFolderOf(projectFile)) {}

QString TStripPictures::StripFile(int index) const {
  return FFolder + CreativeEditorTools::PreviewFileName(index + 1, ".bmp");
}

QString TStripPictures::PageFile(int index) const {
  return FFolder + CreativeEditorTools::PreviewFileName(index + 1);
}

bool TStripPictures::AreValid(int pageCount) const {
  // An interrupted renumbering leaves as many files as before, with a gap among them.
  return ListFiles(FFolder, "*.bmp").size() == pageCount && !FileExists(StripFile(pageCount)) &&
         FileExists(StripFile(pageCount - 1)) && !FileExists(FFolder + "Page.ready");
}

QImage TStripPictures::Load(int index) const {
  if (!FileExists(StripFile(index))) return {};
  try {
    return LoadImageFile(StripFile(index)).AsImage().convertToFormat(QImage::Format_RGB32);
  } catch (const std::exception& error) {
    LogExceptAction("TStripPictures", "Load", error, eaRemoved, StripFile(index), llError);
    return {};
  }
}

void TStripPictures::Save(int index, const QImage& picture) const {
  CreateFolder(FFolder);
  // Not flushed like a customer's work: fifty of them are written at every save.
  const QByteArray bytes = EncodeBmp(TBitmap32::FromImage(picture), TBmpDepth::Bits24);
  QFile file(ResolvePath(StripFile(index)));
  if (file.open(QIODevice::WriteOnly) && file.write(bytes) == bytes.size() && file.flush()) return;
  TDefaultLogger::GetInstance()->Warn("TStripPictures.Save", file.fileName() + ": " + file.errorString());
  file.remove();
}

void TStripPictures::DeleteAll() const {
  for (const QString& name : ListFiles(FFolder, "*.bmp")) RemoveFile(FFolder + name);
}

QImage TStripPictures::Paint(TdtpDocument& document, TdtpPage& page) {
  // A red margin is about the selection of the moment, and the picture outlasts that.
  const bool wasModified = document.Modified();
  std::vector<TdtpRectangleShape*> alarmed;
  for (size_t side = 0; side < std::size(MarginStrips::Names); ++side)
    if (auto* strip = MarginStrips::Find(page, side); strip && strip->FillColor() == MarginStrips::Alarmed)
      alarmed.push_back(strip);
  for (auto* strip : alarmed) strip->SetFillColor(MarginStrips::Calm);
  const auto alarmAgain = qScopeGuard([&] {
    if (alarmed.empty()) return;
    for (auto* strip : alarmed) strip->SetFillColor(MarginStrips::Alarmed);
    page.SetIsThumbnailModified(false);
    if (!wasModified) document.SetModified(false);
  });
  const TBitmap32* thumbnail = page.GetThumbnail();
  if (!thumbnail || thumbnail->IsEmpty()) return {};
  QImage picture = thumbnail->AsImage().convertToFormat(QImage::Format_RGB32);
  SoftenPageFrame(picture);
  return picture;
}

QSize TStripPictures::SizeIn(const TdtpDocument& document) {
  return {document.Settings().ThumbnailWidth, document.Settings().ThumbnailHeight};
}

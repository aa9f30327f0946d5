#include "document/model/dtpPageStreams.h"

#include "platform/text/Format.h"
#include "platform/xml/Xml.h"

#include <QStringList>

#include <algorithm>

namespace {

constexpr char PageMark[] = "Page";

void Rename(TnqStorage& archive, int from, int to) {
  archive.StreamRename(PageStream(from), PageStream(to));
  archive.StreamRename(ThumbnailStream(from), ThumbnailStream(to));
}

QStringList StreamNames(const TnqStorage& archive) {
  QStringList names;
  for (int i = 0; i < archive.GetStreamCount(); ++i) names += archive.GetStreamNames(i);
  return names;
}

bool IsPage(const QString& name) { return name.startsWith(PageMark, Qt::CaseInsensitive); }

bool IsReadable(const QByteArray& page) {
  try {
    return page.isEmpty() || TXmlDocument::FromBytes(page) != nullptr;
  } catch (const EXmlSyntaxError&) {
    return false;
  }
}

}  // namespace

QString PageStream(int index) { return Format("Page%.4d.xml", {qint64{index + 1}}); }
QString ThumbnailStream(int index) { return Format("Thumb%.4d.bmp", {qint64{index + 1}}); }

int CountPageStreams(const TnqStorage& archive) {
  int count = 0;
  for (const QString& name : StreamNames(archive))
    if (IsPage(name)) count = std::max(count, name.mid(4, 4).toInt());
  return count;
}

void InsertPageStreams(TnqStorage& archive, int index, int pageCount) {
  for (int i = pageCount - 1; i >= index; --i) Rename(archive, i, i + 1);
}

void DeletePageStreams(TnqStorage& archive, int index, int pageCount) {
  archive.StreamDelete(PageStream(index));
  archive.StreamDelete(ThumbnailStream(index));
  for (int i = index + 1; i < pageCount; ++i) Rename(archive, i, i - 1);
}

void MovePageStreams(TnqStorage& archive, int from, int to) {
  constexpr int aside = 1'000'000;
  Rename(archive, from, aside);
  for (int i = from; i < to; ++i) Rename(archive, i + 1, i);
  for (int i = from; i > to; --i) Rename(archive, i - 1, i);
  Rename(archive, aside, to);
}

void DropUnusedStreams(TnqStorage& archive) {
  const QStringList names = StreamNames(archive);
  QStringList unused;
  std::ranges::copy_if(names, std::back_inserter(unused), TnqStorage::StreamIsUnique);
  if (unused.isEmpty()) return;
  bool isCertain = true;
  for (const QString& name : names) {
    if (!IsPage(name) && name.compare(HeaderStream, Qt::CaseInsensitive) != 0) continue;
    const QByteArray content = archive.StreamRead(name);
    unused.removeIf([&](const QString& picture) { return content.contains(picture.toUtf8()); });
    isCertain = isCertain && IsReadable(content);
    if (unused.isEmpty() || !isCertain) return;
  }
  for (const QString& name : unused) archive.StreamDelete(name);
}

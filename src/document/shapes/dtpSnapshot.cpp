/*
 * Packs XML and the container streams it names into one byte array, and unpacks them into a
 * container that may already use those names. The order is fixed: the number of streams, a name
 * and content for each, then the XML; both functions must change together.
 */
#include "document/shapes/dtpSnapshot.h"

#include "document/shapes/dtpBytes.h"
#include "platform/files/Paths.h"

#include <QRegularExpression>

namespace {

bool BelongsToDocument(const QString& name) {
  static const QRegularExpression own("^(Index\\.xml|Fonts\\.dat|(Page|Thumb)\\d+\\..*)$",
                                      QRegularExpression::CaseInsensitiveOption);
  return own.match(name).hasMatch();
}

// Goes through all depths, but changes only ArchiveName elements whose whole text equals the old
// name.
void RenameStream(TXmlNode node, const QString& from, const QString& to) {
  for (TXmlNode child : node) {
    if (child.HasName("ArchiveName") && child.Text() == from)
      child.SetText(to);
    else
      RenameStream(child, from, to);
  }
}

/// Where the name is taken, writing there would change another resource's picture, now or later.
bool IsTaken(const TnqStorage& archive, const QString& name, const QByteArray& content) {
  return archive.StreamExists(name) &&
         (TnqStorage::StreamIsUnique(name) || archive.StreamRead(name) != content);
}

}  // namespace

QByteArray PackSnapshot(const TXmlDocument& content, const QStringList& streams, const TnqStorage* archive) {
  TByteWriter bytes;
  // Without a container a count of 0 is still written, so the reader finds the XML in the same
  // way.
  bytes.Integer(archive ? static_cast<qint32>(streams.size()) : 0);
  if (archive)
    for (const QString& name : streams) {
      bytes.Text(name);
      // A missing stream is packed as empty bytes, which UnpackSnapshot skips.
      bytes.Bytes(archive->StreamExists(name) ? archive->StreamRead(name) : QByteArray());
    }
  bytes.Bytes(content.ToBytes(TXmlLayout::Compact));
  return bytes.Result();
}

std::shared_ptr<TXmlDocument> UnpackSnapshot(const QByteArray& bytes, TnqStorage* archive) {
  TByteReader reader(bytes);
  std::vector<std::pair<QString, QByteArray>> streams(static_cast<size_t>(reader.Count(8)));
  for (auto& [name, content] : streams) {
    name = reader.Text();
    content = reader.Bytes();
  }
  // The XML is parsed before the first write, so if that throws, the container is still unchanged.
  auto document = TXmlDocument::FromBytes(reader.Bytes());
  for (const auto& [name, content] : streams) {
    if (!archive || content.isEmpty() || BelongsToDocument(name)) continue;
    QString free = name;
    if (IsTaken(*archive, name, content)) {
      free = archive->GetUniqueStreamName(ExtensionOf(name));
      RenameStream(document->Root(), name, free);
    }
    archive->StreamWrite(free, content);
  }
  return document;
}

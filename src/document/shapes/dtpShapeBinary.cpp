#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpBytes.h"
#include "document/shapes/dtpShape.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/dtpDefaults.h"
#include "platform/files/Paths.h"

#include <QRegularExpression>

namespace {

/// Streams that carry the document itself. Copies come from the clipboard, from anywhere: they must not name
/// them.
bool BelongsToDocument(const QString& name) {
  static const QRegularExpression own("^(Index\\.xml|Fonts\\.dat|(Page|Thumb)\\d+\\..*)$",
                                      QRegularExpression::CaseInsensitiveOption);
  return own.match(name).hasMatch();
}

void RenameStream(TXmlNode node, const QString& from, const QString& to) {
  for (const TXmlNode child : node) {
    if (child.HasName("ArchiveName") && child.Text() == from)
      TXmlNode(child).SetText(to);
    else
      RenameStream(child, from, to);
  }
}

}  // namespace

QByteArray TdtpShape::AsBinaryString() {
  // First, for it writes what has changed into the streams.
  const auto document = CreateXmlForDtp("shape");
  SaveToXml(document->Root());
  QStringList names;
  const TnqStorage* archive = Archive();
  if (archive) AddArchiveResourceNames(names);
  TByteWriter bytes;
  bytes.Integer(static_cast<qint32>(names.size()));
  for (const QString& name : names) {
    bytes.Text(name);
    bytes.Bytes(archive->StreamExists(name) ? archive->StreamRead(name) : QByteArray());
  }
  bytes.Bytes(document->ToBytes(TXmlLayout::Compact));
  return bytes.Result();
}

void TdtpShape::SetAsBinaryString(const QByteArray& bytes) {
  if (bytes.isEmpty()) return;
  TByteReader reader(bytes);
  std::vector<std::pair<QString, QByteArray>> streams(static_cast<size_t>(reader.Count(8)));
  for (auto& [name, content] : streams) {
    name = reader.Text();
    content = reader.Bytes();
  }
  const auto document = TXmlDocument::FromBytes(reader.Bytes());
  if (TnqStorage* archive = Archive()) {
    for (const auto& [name, content] : streams) {
      if (content.isEmpty() || BelongsToDocument(name)) continue;
      QString free = name;
      if (archive->StreamExists(name) &&
          (TnqStorage::StreamIsUnique(name) || archive->StreamRead(name) != content)) {
        // Another resource has the name; writing there would change its picture, now or later.
        free = archive->GetUniqueStreamName(ExtensionOf(name));
        RenameStream(document->Root(), name, free);
      }
      archive->StreamWrite(free, content);
    }
  }
  const TdtpNoRecording quiet(FDocument);
  LoadFromXml(document->Root());
  DoAfterLoad();
}

std::unique_ptr<TdtpShape> TdtpShape::CreateCopy() {
  const TdtpShapeFactory create = RetrieveShapeClass(ClassName());
  if (!create) throw std::logic_error("Shapes of class " + ClassName().toStdString() + " cannot be copied");
  const auto document = CreateXmlForDtp("shape");
  const TdtpResourceStorage storage = GetStorage();
  SetStorage(rsEmbedded);
  try {
    SaveToXml(document->Root());
  } catch (...) {
    SetStorage(storage);
    throw;
  }
  SetStorage(storage);
  auto copy = create();
  copy->LoadFromXml(document->Root());
  return copy;
}

void TdtpShape::Assign(TdtpShape& source) {
  Clear();
  SetAsBinaryString(source.AsBinaryString());
  AssignEvents(source);
}

void TdtpShape::AssignEvents(const TdtpShape& source) {
  for (int i = 0; i < std::min(GetShapeCount(), source.GetShapeCount()); ++i)
    if (GetShapes(i)->ClassName() == source.GetShapes(i)->ClassName())
      GetShapes(i)->AssignEvents(*source.GetShapes(i));
  OnChange = source.OnChange;
  OnDblClick = source.OnDblClick;
  OnResize = source.OnResize;
}

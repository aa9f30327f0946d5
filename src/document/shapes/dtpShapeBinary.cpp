/*
 * Turns shapes into bytes or XML and back, for snapshots, copies and assignment. Both ways go
 * through SaveToXml and LoadFromXml, and only the snapshot takes the resource streams along. Event
 * handlers are in neither, so AssignEvents hands them over separately.
 */
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/shapes/dtpSnapshot.h"
#include "document/storage/dtpDefaults.h"

QByteArray TdtpShape::AsBinaryString() {
  const auto document = CreateXmlForDtp("shape");
  SaveToXml(document->Root());  // also writes what has changed into the streams
  QStringList streams;
  AddArchiveResourceNames(streams);
  return PackSnapshot(*document, streams, Archive());
}

void TdtpShape::SetAsBinaryString(const QByteArray& bytes) {
  if (bytes.isEmpty()) return;
  const auto document = UnpackSnapshot(bytes, Archive());
  const TdtpNoRecording quiet(FDocument);
  LoadFromXml(document->Root());
  DoAfterLoad();
}

std::unique_ptr<TdtpShape> TdtpShape::CreateCopy() {
  const TdtpShapeFactory create = RetrieveShapeClass(ClassName());
  if (!create) throw std::logic_error("Shapes of class " + ClassName().toStdString() + " cannot be copied");
  const auto document = CreateXmlForDtp("shape");
  const TdtpResourceStorage storage = GetStorage();
  // The storage mode is switched only for the writing, so it must be put back on both ways out,
  // also when SaveToXml throws.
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

// Pairs children by index and skips pairs of different classes, so Assign calls it after loading,
// when the children exist.
void TdtpShape::AssignEvents(const TdtpShape& source) {
  for (int i = 0; i < GetShapeCount() && i < source.GetShapeCount(); ++i)
    if (GetShapes(i)->ClassName() == source.GetShapes(i)->ClassName())
      GetShapes(i)->AssignEvents(*source.GetShapes(i));
  OnChange = source.OnChange;
  OnDblClick = source.OnDblClick;
  OnResize = source.OnResize;
}

/*
 * Holds what effects have in common: switching on and off, choosing the bitmap to work on, undo,
 * and saving. Changes by setter record the old value with the parent shape, store the new one and
 * then call Changed. Loading writes the fields directly, so it leaves no undo entries and the
 * caller has to announce the change, as Assign does. Without a parent an effect still keeps its
 * values, but undo and redrawing are skipped.
 */
#include "document/drawn/dtpEffect.h"

#include "document/drawn/dtpEffectShape.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpSnapshot.h"
#include "document/shapes/dtpValues.h"
#include "document/storage/dtpDefaults.h"

QString TdtpEffect::EffectName() const {
  // Cuts four characters in front and six behind: "TdtpSepiaEffect" becomes "Sepia".
  QString name = ClassName().mid(4);
  name.chop(6);
  return name;
}

void TdtpEffect::SetParent(TdtpEffectShape* value) {
  FParent = value;
  // Comes after the new parent is set, since Places() finds the resources through it.
  PlacesChanged();
}

std::shared_ptr<TdtpResourcePlaces> TdtpEffect::Places() const {
  return FParent && FParent->Document() ? FParent->Document()->Places() : nullptr;
}

void TdtpEffect::SetEnabled(bool value) {
  if (FEnabled == value) return;
  // The old value must be recorded before the field is overwritten.
  AddCmdToUndo("Enabled", BoolAsString(FEnabled));
  FEnabled = value;
  Changed();
}

void TdtpEffect::SetSource(int value) {
  if (FSource == value) return;
  AddCmdToUndo("Source", QString::number(FSource));
  FSource = value;
  Changed();
}

void TdtpEffect::SetPropertyByName(const QString& name, const QString& value) {
  // Goes through the setters, so a change made by name is recorded for undo as well. Other names
  // are ignored, and a source that is not a number becomes 0.
  if (name == "Source") SetSource(value.toInt());
  if (name == "Enabled") SetEnabled(BoolFrom(value));
}

int TdtpEffect::GetIndex() const { return FParent ? FParent->EffectIndexOf(this) : -1; }

void TdtpEffect::AddCmdToUndo(const QString& property, const QString& oldValue) {
  if (FParent) FParent->AddEffectChange(*this, property, oldValue);
}

void TdtpEffect::NextUndoNoRepeatedPropertyChange() {
  if (FParent) FParent->NextUndoNoRepeatedPropertyChange();
}

void TdtpEffect::Changed() {
  Update();
  if (!FParent) return;
  FParent->Refresh();
  FParent->Changed();
}

void TdtpEffect::Refresh() {
  if (FParent) FParent->Refresh();
}

void TdtpEffect::Invalidate() {
  if (FParent) FParent->Invalidate();
}

const TBitmap32* TdtpEffect::GetSourceDIB(const TBitmap32& current) const {
  // Apart from the two named constants, FSource is the index of another effect of the same parent,
  // whose stored result is used. The answer is null when there is no parent, no such effect or no
  // bitmap yet.
  if (FSource == SourceCurrent) return &current;
  if (!FParent) return nullptr;
  if (FSource == SourceOriginal) return FParent->FOriginalDIB.get();
  const TdtpEffect* other = FParent->GetEffects(FSource);
  return other ? other->FResultDIB.get() : nullptr;
}

void TdtpEffect::LoadFromXml(TXmlNode node) {
  FEnabled = ReadBool(node, "Enabled");
  FSource = ReadInteger(node, "Source", SourceCurrent);
  FTag = ReadInteger(node, "Tag");
}

void TdtpEffect::SaveToXml(TXmlNode node) {
  WriteText(node, "ClassName", ClassName());
  WriteBool(node, "Enabled", FEnabled);
  WriteInteger(node, "Source", FSource);
  WriteInteger(node, "Tag", FTag);
}

QByteArray TdtpEffect::GetAsBinaryString() {
  const auto document = CreateXmlForDtp("effect");
  SaveToXml(document->Root());
  QStringList streams;
  AddArchiveResourceNames(streams);
  // The snapshot covers the settings and the archive streams that the effect names. The parent
  // supplies the archive, so without one it is null.
  return PackSnapshot(*document, streams, FParent ? FParent->Archive() : nullptr);
}

void TdtpEffect::SetAsBinaryString(const QByteArray& bytes) {
  // Empty bytes leave the effect unchanged.
  if (bytes.isEmpty()) return;
  LoadFromXml(UnpackSnapshot(bytes, FParent ? FParent->Archive() : nullptr)->Root());
}

void TdtpEffect::Assign(TdtpEffect& source) {
  Invalidate();  // it may reach less far afterwards
  SetAsBinaryString(source.GetAsBinaryString());
  Changed();
}

/*
 * Records how to take back changes to a shape, and carries out such records. AddCmdToUndo turns an
 * old value or a whole child into a command, and AddCommand stamps it with FSessionRef and hands
 * it to the undo or redo list of the document. PerformCommand later walks down the tree to the
 * shape with that number and applies the command there.
 */
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpBytes.h"
#include "document/shapes/dtpShape.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/shapes/dtpValues.h"
#include "platform/text/Text.h"

using enum TdtpCommandType;

bool TdtpShape::UndoEnabled() const {
  return FDocument && FDocument->GetUndoEnabled() && !FDocument->IsRecordingOff();
}

void TdtpShape::NextUndoNoRepeatedPropertyChange() {
  if (FDocument) FDocument->NextUndoNoRepeatedPropertyChange();
}

// Unlike UndoEnabled, this also holds while only redo is enabled, so that steps meant for the redo
// list are recorded as well. It also vouches for FDocument in AddCommand.
bool TdtpShape::IsRecording() const {
  return FDocument && !FDocument->IsRecordingOff() &&
         (FDocument->GetUndoEnabled() || FDocument->GetRedoEnabled());
}

void TdtpShape::AddCommand(TdtpCommand command) {
  if (!IsRecording()) return;
  command.Ref = FSessionRef;
  if (FDocument->GetUndoEnabled())
    FDocument->UndoAdd(std::move(command));
  else
    FDocument->RedoAdd(std::move(command));
}

void TdtpShape::AddCmdToUndo(TdtpCommandType command, const QString& property, const QString& oldValue) {
  AddCommand({.Command = command, .Prop = property, .Value = oldValue});
}
void TdtpShape::AddCmdToUndo(TdtpCommandType command, const QString& property, int oldValue) {
  AddCmdToUndo(command, property, QString::number(oldValue));
}
void TdtpShape::AddCmdToUndo(TdtpCommandType command, const QString& property, double oldValue) {
  AddCmdToUndo(command, property, FloatAsString(oldValue));
}
void TdtpShape::AddCmdToUndo(TdtpCommandType command, const QString& property, bool oldValue) {
  AddCmdToUndo(command, property, BoolAsString(oldValue));
}
void TdtpShape::AddCmdToUndo(TdtpCommandType command, const QString& property, TFontStyles oldValue) {
  AddCmdToUndo(command, property, FontStylesAsString(oldValue));
}

void TdtpShape::AddCmdToUndo(TdtpCommandType command, TdtpShape& child) {
  // Only insertion needs the child's data. Index, number and content are written in the order in
  // which PerformCommand reads them.
  if (command != cmdShapeInsert || !IsRecording()) return;
  TByteWriter stream;
  stream.Integer(child.GetIndex());
  stream.Integer(child.FSessionRef);
  stream.Bytes(child.AsBinaryString());
  AddCommand(
      {.Command = command, .Prop = "ClassName", .Value = child.ClassName(), .Stream = stream.Result()});
}

bool TdtpShape::PerformCommand(const TdtpCommand& command) {
  if (command.Ref != FSessionRef) {
    // A number that belongs to no shape in this branch yields false, and the search moves on to
    // the next sibling.
    for (const auto& shape : FShapes)
      if (shape->PerformCommand(command)) return true;
    return false;
  }
  if (command.Command == cmdSetProp) {
    SetPropertyByName(command.Prop, command.Value);
  } else if (command.Command == cmdShapeDelete) {
    ShapeDelete(command.Value.toInt());
  } else if (command.Command == cmdShapeInsert) {
    const TdtpShapeFactory create = RetrieveShapeClass(command.Value);
    // Without a factory for the class nothing has been touched yet, so the command simply fails.
    if (!create) return false;
    TByteReader stream(command.Stream);
    // The two reads happen from left to right, as each declarator is finished before the next
    // begins.
    const int index = stream.Integer(), sessionRef = stream.Integer();
    auto restored = create();
    // Taken before the move, which leaves the pointer empty.
    TdtpShape& shape = *restored;
    ShapeInsert(index, std::move(restored));
    shape.SetAsBinaryString(stream.Bytes());
    shape.Regenerate();
    // Older steps know the shape by this number.
    shape.FSessionRef = sessionRef;
  }
  return true;
}

// Reads the text that AddCmdToUndo wrote and goes through the ordinary setters. A name that is not
// listed changes nothing. The angle is set around the origin, without the shift in position that
// DocRotate would add.
void TdtpShape::SetPropertyByName(const QString& name, const QString& value) {
  const auto number = [&] { return static_cast<float>(FloatFrom(value)); };
  if (SameText(name, u"DocLeft")) SetDocLeft(number());
  if (SameText(name, u"DocTop")) SetDocTop(number());
  if (SameText(name, u"DocWidth")) SetDocWidth(number());
  if (SameText(name, u"DocHeight")) SetDocHeight(number());
  if (SameText(name, u"DocAngle")) SetDocAngle(number());
  if (SameText(name, u"MasterAlpha")) SetMasterAlpha(value.toInt());
}

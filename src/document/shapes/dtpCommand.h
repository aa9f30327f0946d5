#pragma once

#include <QByteArray>
#include <QString>

enum class TdtpCommandType {
  cmdSetProp,
  cmdShapeDelete,
  cmdShapeInsert,
  cmdEffectDelete,
  cmdEffectInsert,
  cmdEffectSetProp
};

/// One step of undo or redo, addressed to the shape with the session number `Ref`.
struct TdtpCommand {
  TdtpCommandType Command = TdtpCommandType::cmdSetProp;
  int Ref = 0;
  QString Prop, Value;
  QByteArray Stream = {};
  /// Undone together with the step before it; set by the document's list.
  bool IncludePrev = false;

  /// What counts against the limit of the undo list.
  qint64 GetSize() const { return Prop.size() + Value.size() + 4 + Stream.size(); }
};

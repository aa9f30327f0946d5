#include "document/model/dtpUndo.h"

#include <gtest/gtest.h>

namespace {

TdtpCommand SetProp(const QString& property, const QString& value, int ref = 1) {
  return {.Ref = ref, .Prop = property, .Value = value};
}

/// "a b", the second one marked when it goes with the first: "a+b".
QString Steps(const std::vector<TdtpCommand>& commands) {
  QString text;
  for (const TdtpCommand& command : commands)
    text += (text.isEmpty() ? "" : command.IncludePrev ? "+" : " ") + command.Prop + "=" + command.Value;
  return text;
}

/// What carries a command out records the way back.
TdtpUndo::TPerform Answering(TdtpUndo& undo, QString* performed) {
  return [&undo, performed](const TdtpCommand& command) {
    *performed += command.Value;
    const TdtpCommand back = SetProp(command.Prop, command.Value + "'");
    undo.GetUndoEnabled() ? undo.UndoAdd(back) : undo.RedoAdd(back);
  };
}

TEST(Undo, ABracketIsTakenBackAndRepeatedAsOne) {
  TdtpUndo undo;
  undo.UndoAdd(SetProp("x", "0"));
  undo.Begin();
  undo.UndoAdd(SetProp("x", "1"));
  undo.Begin();
  undo.UndoAdd(SetProp("y", "2"));
  undo.End();
  undo.UndoAdd(SetProp("z", "3"));
  undo.End();
  EXPECT_EQ("x=0 x=1+y=2+z=3", Steps(undo.Undos()));

  QString performed;
  const auto asStep = [&](auto operation) {
    undo.Begin();
    (undo.*operation)(Answering(undo, &performed));
    undo.End();
  };
  asStep(&TdtpUndo::Undo);
  EXPECT_EQ("321", performed);
  EXPECT_EQ("x=0", Steps(undo.Undos()));
  EXPECT_EQ("z=3'+y=2'+x=1'", Steps(undo.Redos()));
  asStep(&TdtpUndo::Redo);
  EXPECT_EQ("3211'2'3'", performed);
  EXPECT_EQ("x=0 x=1''+y=2''+z=3''", Steps(undo.Undos()));
  EXPECT_TRUE(undo.Redos().empty());

  asStep(&TdtpUndo::Undo);
  undo.UndoAdd(SetProp("new", "4"));
  EXPECT_TRUE(undo.Redos().empty()) << "a new change leaves nothing to repeat";
  EXPECT_THROW(undo.End(), std::logic_error);
}

TEST(Undo, RepeatedChangesOfAPropertyNeedOneStep) {
  TdtpUndo undo;
  undo.UndoAdd(SetProp("x", "1"));
  undo.UndoAdd(SetProp("x", "1"));
  undo.UndoAdd(SetProp("x", "2"));
  EXPECT_EQ("x=1 x=2", Steps(undo.Undos()));
  undo.NextUndoNoRepeatedPropertyChange();
  undo.UndoAdd(SetProp("x", "3"));
  undo.UndoAdd(SetProp("x", "4"));
  EXPECT_EQ("x=1 x=2", Steps(undo.Undos()));
  undo.UndoAdd(SetProp("x", "5", 2));
  undo.UndoAdd(SetProp("x", "6", 2));
  EXPECT_EQ("x=1 x=2 x=5 x=6", Steps(undo.Undos())) << "another shape ends the merging";
}

TEST(Undo, TheLimitDropsWholeSteps) {
  const QString large(TdtpUndo::Limit / 3, 'a');
  TdtpUndo undo;
  int property = 0;
  const auto addStep = [&](int commands) {
    undo.Begin();
    for (int i = 0; i < commands; ++i) undo.UndoAdd(SetProp(QString::number(++property), large));
    undo.End();
  };
  addStep(2);
  addStep(1);
  EXPECT_EQ(1U, undo.Undos().size());
  addStep(1);
  EXPECT_EQ(2U, undo.Undos().size());
  addStep(4);
  EXPECT_TRUE(undo.Undos().empty()) << "half of a step that is too large would do harm";
  undo.UndoAdd(SetProp("x", "1"));
  EXPECT_EQ("x=1", Steps(undo.Undos()));

  undo.Disable();
  undo.UndoAdd(SetProp("y", "1"));
  undo.Enable();
  EXPECT_EQ(1U, undo.Undos().size());
  undo.SetUndoEnabled(false);
  EXPECT_TRUE(undo.Undos().empty());
}

}  // namespace

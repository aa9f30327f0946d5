/*
 * Takes shapes through XML, through binary copies and through undo, and checks that they come back
 * whole or are refused. The two helpers turn a shape into compact XML bytes and back, so whole
 * states can be compared as byte arrays. Base shapes are registered before each test, since
 * children are stored with a class name. Tests that need a page, an archive, undo or change
 * reports use a host, and some use two hosts, to play a second document.
 */
#include "document/shapes/dtpBytes.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/dtpDefaults.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

// The compact layout puts no line breaks between elements, which lets the tests search the bytes
// for neighbouring elements.
QByteArray Saved(TdtpShape& shape) {
  const auto document = CreateXmlForDtp("shape");
  shape.SaveToXml(document->Root());
  return document->ToBytes(TXmlLayout::Compact);
}

void Load(TdtpShape& shape, const QByteArray& xml) {
  // The document is a temporary and lives until this statement ends, so the shape has to take what
  // it needs during the call.
  shape.LoadFromXml(TXmlDocument::FromBytes(xml)->Root());
}

class ShapeStorage : public testing::Test {
 protected:
  void SetUp() override { RegisterBaseShapes(); }
};

TEST_F(ShapeStorage, WhatIsSavedComesBackTheSame) {
  TdtpShape shape;
  shape.SetName("TITLE & <more>");
  // An XML reader turns a bare CR LF into a single LF, so the line end and the trailing space
  // survive only if they are written in a protected form.
  shape.SetTagVariant("line 1\r\nline 2 ");
  shape.SetDocBoundsAndAngle(12.5F, -3, 100, 50.25F, 33);
  shape.SetMirrored(true);
  shape.SetMasterAlpha(128);
  shape.SetCurbSizes(1, 2, 3, 4);
  shape.SetAnchors(saPosXProp | saBottomLock);
  shape.ShapeAddNew(std::make_unique<TdtpShape>()).SetTag(-7);
  const QByteArray first = Saved(shape);
  TdtpShape copy;
  Load(copy, first);
  // Comparing a second save with the first covers every stored property at once. The checks after
  // it name two values, because something lost by the first save would be missing from both.
  EXPECT_EQ(first, Saved(copy));
  EXPECT_EQ("line 1\r\nline 2 ", copy.TagVariant());
  EXPECT_EQ(-7, copy.GetShapes(0)->Tag());
}

TEST_F(ShapeStorage, MissingAndOddValues) {
  TdtpShape shape;
  // Element names are found whatever their case, and what is missing, like AllowSelect, keeps its
  // default.
  Load(shape, "<shape><masteralpha>128</masteralpha><AllowMove>0</AllowMove></shape>");
  EXPECT_EQ(128, shape.MasterAlpha());
  EXPECT_FALSE(shape.AllowMove());
  EXPECT_TRUE(shape.AllowSelect());
  EXPECT_EQ(TShapeAnchors(saDefault | saLeftLock | saTopLock), shape.Anchors());
  // A dollar sign marks a hexadecimal number, so $80 is 128. An empty Anchors element means no
  // anchors, unlike a missing one, which means the default set.
  Load(shape, "<shape><MasterAlpha>$80</MasterAlpha><Anchors/></shape>");
  EXPECT_EQ(128, shape.MasterAlpha());
  EXPECT_EQ(TShapeAnchors(), shape.Anchors());
  EXPECT_THROW(shape.LoadFromXml({}), std::runtime_error);
}

TEST_F(ShapeStorage, ChildrenThatCannotBeReadAreKept) {
  TTestShapeHost host;
  // No class of this name is registered, so the reader cannot build the shape and has to keep its
  // XML.
  const QByteArray later =
      "<Shape Index=\"2\"><ClassName>TdtpOfNextYear</ClassName><Secret>17</Secret></Shape>";
  Load(host.Page, "<shape><Shape><ClassName>TdtpShape</ClassName><Name>a</Name></Shape>" + later +
                      "<Shape><ClassName>TdtpShape</ClassName><Name>b</Name></Shape></shape>");
  ASSERT_EQ(2, host.Page.GetShapeCount());
  EXPECT_EQ("b", host.Page.GetShapes(1)->GetName());
  EXPECT_EQ(1, host.LoadErrors.size());
  TTestShapeHost next;
  // The first pass saves the page that met the unknown child, the second saves a page that read
  // that result. So the child must survive two generations, unchanged and in second place.
  for (TTestShapeHost* reader : {&host, &next}) {
    const QByteArray saved = Saved(reader->Page);
    EXPECT_TRUE(saved.contains("</Shape>" + later + "<Shape Index=\"3\">")) << saved.toStdString();
    Load(next.Page, saved);
  }
}

TEST_F(ShapeStorage, CopiesBringTheirStreamsAndNeverOverwriteOthers) {
  class TWithStream : public TdtpShape {
   public:
    QString ClassName() const override { return "TWithStream"; }
    // The names given here tell which archive streams belong to the shape, and these travel with
    // its binary copy.
    void AddArchiveResourceNames(QStringList& names) const override { names += Stream; }
    void SaveToXml(TXmlNode node) override {
      TdtpShape::SaveToXml(node);
      WriteText(node.FindOrAppend("Image"), "ArchiveName", Stream);
    }
    void LoadFromXml(TXmlNode node) override {
      TdtpShape::LoadFromXml(node);
      Stream = ReadText(node.Find("Image"), "ArchiveName");
    }
    QString Stream;
  };
  TTestShapeHost host, other;
  auto& shape = host.Add<TWithStream>();
  shape.Stream = "TMP0000001.png";
  shape.Archive()->StreamWrite(shape.Stream, "photo");
  const QByteArray bytes = shape.AsBinaryString();

  auto& there = other.Add<TWithStream>();
  // The name is still free in the other archive, so the stream keeps it.
  there.SetAsBinaryString(bytes);
  EXPECT_EQ("photo", there.Archive()->StreamRead("TMP0000001.png"));
  auto& twin = other.Add<TWithStream>();
  twin.SetAsBinaryString(bytes);
  // The same bytes arrive a second time, the name is taken now, and the twin has to refer to a
  // stream with a new name.
  EXPECT_NE(there.Stream, twin.Stream);
  EXPECT_EQ("photo", twin.Archive()->StreamRead(twin.Stream));

  there.Archive()->StreamWrite("Index.xml", "the document");
  shape.Stream = "Index.xml";
  shape.Archive()->StreamWrite(shape.Stream, "an attack");
  // The incoming stream has the name of one that already exists here, and the existing content
  // must stay as it was.
  twin.SetAsBinaryString(shape.AsBinaryString());
  EXPECT_EQ("the document", there.Archive()->StreamRead("Index.xml"));
}

TEST_F(ShapeStorage, DamagedCopiesAreRefused) {
  TdtpShape shape;
  const QByteArray whole = shape.AsBinaryString();
  for (qsizetype length = 1; length < whole.size(); length += 7)
    EXPECT_ANY_THROW(TdtpShape().SetAsBinaryString(whole.left(length))) << length;
  for (const int at : {0, 3, 7}) {  // the counts of streams and of characters
    QByteArray damaged = whole;
    // Writing detaches this array from the one it shares data with, so the whole copy stays intact
    // for the next position.
    damaged[at] = '\x7F';
    EXPECT_ANY_THROW(TdtpShape().SetAsBinaryString(damaged)) << at;
  }
}

TEST_F(ShapeStorage, UndoFindsShapesAndPropertiesAgain) {
  TTestShapeHost host;
  auto& shape = host.Add<TdtpShape>();
  shape.SetName("wanted");
  const int ref = shape.SessionRef();
  // Property names ignore case, and a comma is accepted as the decimal sign: "12,5" becomes 12.5.
  EXPECT_TRUE(host.Page.PerformCommand({.Ref = ref, .Prop = "docleft", .Value = "12,5"}));
  EXPECT_FLOAT_EQ(12.5F, shape.DocLeft());
  EXPECT_FALSE(host.Page.PerformCommand({.Ref = 999, .Prop = "DocLeft", .Value = "1"}));

  shape.SetCurbSize(5);
  host.UndoOn = true;
  // Has to be recorded while the shape still exists. After the deletion the reference is dead, and
  // only the command can bring the shape back.
  host.Page.AddCmdToUndo(TdtpCommandType::cmdShapeInsert, shape);
  host.Page.ShapeDelete(0);
  ASSERT_TRUE(host.Undo());
  ASSERT_EQ(1, host.Page.GetShapeCount());
  EXPECT_EQ("wanted", host.Page.GetShapes(0)->GetName());
  // Commands find their shape by this number, so a restored shape with a new one would be lost to
  // older commands.
  EXPECT_EQ(ref, host.Page.GetShapes(0)->SessionRef());
  EXPECT_EQ(5, host.Page.GetShapes(0)->EffectiveCurbs().Left) << "else its shadow is cut off";
  EXPECT_TRUE(host.Redos.empty()) << "restoring is not a change of its own";
}

TEST_F(ShapeStorage, ShapesMayGoWhileAnotherOneIsTakenAway) {
  // As an empty text does that loses the selection.
  class THost : public TTestShapeHost {
   public:
    // Runs in the middle of a removal, because taking away the selected shape changes the
    // selection. Deleting shape 0 here moves the wanted shape from index 1 to 0, so an index found
    // earlier would then point at the neighbour.
    void DoSelectionChanged() override {
      if (TdtpShape* first = Page.GetShapes(0); first && first->GetName() == "empty") Page.ShapeDelete(0);
    }
  };
  for (const bool isDeleted : {true, false}) {
    THost host;
    for (const char* name : {"", "wanted", "neighbour"}) host.Add<TdtpShape>().SetName(name);
    TdtpShape* wanted = host.Page.GetShapes(1);
    wanted->SetSelected(true);
    // Named only now, for the selection above also calls the handler, which would delete this
    // shape too early.
    host.Page.GetShapes(0)->SetName("empty");
    if (isDeleted)
      host.Page.ShapeDelete(1);
    else
      EXPECT_EQ("wanted", host.Page.ShapeExtract(wanted)->GetName());
    ASSERT_EQ(1, host.Page.GetShapeCount());
    EXPECT_EQ("neighbour", host.Page.GetShapes(0)->GetName());
  }
}

TEST_F(ShapeStorage, ChangesAreReportedOnceAndNotWhileLoading) {
  TTestShapeHost host;
  auto& shape = host.Add<TdtpShape>();
  // Adding the shape was a change as well, so the flag and the counter start afresh.
  host.Page.SetModified(false);
  host.Changes = 0;
  host.Loading = true;
  shape.SetTag(1);
  EXPECT_FALSE(shape.Modified());
  host.Loading = false;
  shape.BeginUpdate();
  // Two changes inside the bracket are held back and give a single report when it closes.
  shape.SetTag(2);
  shape.SetName("x");
  EXPECT_EQ(0, host.Changes);
  shape.EndUpdate();
  EXPECT_EQ(1, host.Changes);
  EXPECT_TRUE(host.Page.Modified());
  // An end without a beginning is an error of the caller and throws.
  EXPECT_THROW(shape.EndUpdate(), std::logic_error);
}

}  // namespace

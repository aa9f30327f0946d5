/*
 * Turns a shape and the shapes inside it into XML and back. SaveToXml writes the properties as
 * child elements and then calls itself for the inner shapes; LoadFromXml clears the shape, reads
 * the properties and hands the Shape elements to LoadChild, which calls LoadFromXml on the inner
 * shape. FUnreadChildren ties both directions together: LoadChild keeps there the XML of children
 * that could not be loaded, and SaveToXml weaves it back in at its old place, so a load and save
 * does not lose it.
 */
#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/dtpDefaults.h"

#include <array>

namespace {

// Saving and loading both walk this table, so a new anchor needs one entry only. The names are
// part of the document format: after a rename, older documents would load that anchor as not set.
constexpr std::array<std::pair<const char*, TShapeAnchorKind>, 9> AnchorNames{{
    {"default", saDefault},
    {"PosXProp", saPosXProp},
    {"PosYProp", saPosYProp},
    {"SizeXProp", saSizeXProp},
    {"SizeYProp", saSizeYProp},
    {"LeftLock", saLeftLock},
    {"TopLock", saTopLock},
    {"RightLock", saRightLock},
    {"BottomLock", saBottomLock},
}};

}  // namespace

void TdtpShape::SaveToXml(TXmlNode node) {
  if (!node) return;
  // LoadFromXml does not read this element. LoadChild of the enclosing shape needs it earlier, to
  // choose the class before there is an object to load into.
  WriteText(node, "ClassName", ClassName());
  WriteBool(node, "AllowResize", FAllowResize);
  WriteBool(node, "AllowMove", FAllowMove);
  WriteBool(node, "AllowRotate", FAllowRotate);
  WriteBool(node, "AllowSelect", FAllowSelect);
  WriteBool(node, "AllowDelete", FAllowDelete);
  WriteBool(node, "AllowEdit", FAllowEdit);
  const TXmlNode anchors = node.FindOrAppend("Anchors");
  for (const auto& [name, kind] : AnchorNames) WriteBool(anchors, name, FAnchors & kind);
  WriteFloat(node, "AspectRatio", FAspectRatio);
  WriteFloat(node, "CurbLeft", FStoredCurbs.Left);
  WriteFloat(node, "CurbTop", FStoredCurbs.Top);
  WriteFloat(node, "CurbRight", FStoredCurbs.Right);
  WriteFloat(node, "CurbBottom", FStoredCurbs.Bottom);
  WriteFloat(node, "ConstraintMinHeight", FConstraints.MinHeight);
  WriteFloat(node, "ConstraintMinWidth", FConstraints.MinWidth);
  WriteFloat(node, "ConstraintMaxHeight", FConstraints.MaxHeight);
  WriteFloat(node, "ConstraintMaxWidth", FConstraints.MaxWidth);
  WriteFloat(node, "MinDocHeight", FMinDocHeight);
  WriteFloat(node, "DocAngle", FDocAngle);
  WriteFloat(node, "DocLeft", FDocLeft);
  WriteFloat(node, "DocTop", FDocTop);
  WriteFloat(node, "DocHeight", FDocHeight);
  WriteFloat(node, "DocWidth", FDocWidth);
  WriteBool(node, "Flipped", FFlipped);
  WriteBool(node, "Grouped", FGrouped);
  WriteBool(node, "Mirrored", FMirrored);
  WriteText(node, "Name", FName);
  WriteBool(node, "PreserveAspect", FPreserveAspect);
  WriteInteger(node, "Tag", FTag);
  WriteText(node, "TagVariant", FTagVariant);
  WriteText(node, "Hint", FHint);
  WriteBool(node, "Visible", FVisible);
  WriteText(node, "MasterAlpha", QString("$%1").arg(FMasterAlpha, 2, 16, QChar('0')).toUpper());

  // Runs through shapes and kept XML as one sequence and numbers both from 1. With shapes A and B
  // and kept XML X of Index 1, i = 0 writes A as 1, and i = 1 writes X as 2 and then B as 3. The
  // order of FUnreadChildren matters, as the iterator only moves forward; LoadChild appends with a
  // count that grows while the children load.
  int position = 0;
  auto unread = FUnreadChildren.begin();
  // The loop goes one step past the last shape on purpose: that step writes whatever kept XML is
  // left, even if its Index is now larger than the number of shapes because some were deleted.
  for (int i = 0; i <= GetShapeCount(); ++i) {
    for (; unread != FUnreadChildren.end() && (unread->Index <= i || i == GetShapeCount()); ++unread)
      node.AppendCopy(unread->Content->Root().FirstChild())
          .SetAttribute("Index", QString::number(++position));
    // The extra step has no shape of its own; without this exit FShapes would be read past its
    // end.
    if (i == GetShapeCount()) break;
    TXmlNode child = node.Append("Shape");
    child.SetAttribute("Index", QString::number(++position));
    FShapes[static_cast<size_t>(i)]->SaveToXml(child);
  }
  if (FDocument) FDocument->DoShapeSaveAdditionalInfo(*this, node);
}

// Clearing comes first, so a null node leaves an emptied shape behind and then throws, while
// SaveToXml quietly ignores one. An exception from a later read leaves the shape partly loaded.
void TdtpShape::LoadFromXml(TXmlNode node) {
  Clear();
  if (!node) throw std::runtime_error("XML node is not assigned");
  FAllowResize = ReadBool(node, "AllowResize", true);
  FAllowMove = ReadBool(node, "AllowMove", true);
  FAllowRotate = ReadBool(node, "AllowRotate", true);
  FAllowSelect = ReadBool(node, "AllowSelect", true);
  FAllowDelete = ReadBool(node, "AllowDelete", true);
  FAllowEdit = ReadBool(node, "AllowEdit", true);
  FAspectRatio = ReadFloat(node, "AspectRatio");
  // ReadLength throws for values that are out of range, which ends the loading of this shape; for
  // an inner shape LoadChild catches it.
  FStoredCurbs = {ReadLength(node, "CurbLeft"), ReadLength(node, "CurbTop"), ReadLength(node, "CurbRight"),
                  ReadLength(node, "CurbBottom")};
  // Without an Anchors element the shape keeps the anchors it has after Clear. With one, the set
  // is built anew, and a name missing in it counts as not set.
  if (const TXmlNode anchors = node.Find("Anchors")) {
    FAnchors = {};
    for (const auto& [name, kind] : AnchorNames) FAnchors.setFlag(kind, ReadBool(anchors, name));
  }
  // The upper limits go through ReadFloat, which takes values that ReadLength refuses: a maximum
  // of 200000 is accepted here, but as a minimum it would throw.
  FConstraints = {ReadLength(node, "ConstraintMinHeight"), ReadLength(node, "ConstraintMinWidth"),
                  ReadFloat(node, "ConstraintMaxHeight"), ReadFloat(node, "ConstraintMaxWidth")};
  FMinDocHeight = ReadLength(node, "MinDocHeight");
  StoreAngle(ReadFloat(node, "DocAngle"));
  FDocLeft = ReadLength(node, "DocLeft");
  FDocTop = ReadLength(node, "DocTop");
  FDocHeight = ReadLength(node, "DocHeight");
  FDocWidth = ReadLength(node, "DocWidth");
  FFlipped = ReadBool(node, "Flipped");
  FMirrored = ReadBool(node, "Mirrored");
  FName = ReadText(node, "Name");
  FGrouped = ReadBool(node, "Grouped");
  FPreserveAspect = ReadBool(node, "PreserveAspect");
  FTag = ReadInteger(node, "Tag");
  if (node.FindDeep("TagVariant")) FTagVariant = ReadText(node, "TagVariant");
  if (node.FindDeep("Hint")) FHint = ReadText(node, "Hint");
  FVisible = ReadBool(node, "Visible", true);
  const int alpha = ReadInteger(node, "MasterAlpha", 255);
  // Values out of range are not clamped to the nearer end: both -5 and 300 become 255.
  FMasterAlpha = alpha >= 0 && alpha <= 255 ? alpha : 255;
  MustRegenerate();

  // The order of the elements decides, not their Index attribute. Children that fail to load are
  // counted too, so the position of those after them does not shift.
  int position = 0;
  for (const TXmlNode child : node)
    if (child.HasName("Shape")) LoadChild(child, position++);
  if (FDocument) FDocument->DoShapeLoadAdditionalInfo(*this, node);
}

// A shape that is already there at this position is loaded in place; otherwise one is created by
// its class name and added. A std::exception from loading the child stops here, so one damaged
// child does not cost its siblings or the parent.
void TdtpShape::LoadChild(TXmlNode node, int position) {
  TdtpShape* existing = GetShapes(position);
  const auto keepUnread = [&](const QString& reason) {
    if (FDocument) {
      FDocument->DoDebugOut(*this, TWarnStyle::wsFail, reason);
      FDocument->DoLoadError(*this, reason);
    }
    if (existing) return;  // what the shape made itself is written anyway
    auto content = std::make_shared<TXmlDocument>();
    // The copy gets a document of its own, so it does not depend on the one being loaded.
    // SaveToXml takes the first child of this root, so nothing else may be put before it.
    content->SetRoot("Kept").AppendCopy(node);
    // The number of shapes loaded so far is the place where the content belongs when it is written
    // again.
    FUnreadChildren.push_back({GetShapeCount(), std::move(content)});
  };
  const QString name = ReadText(node, "ClassName");
  const TdtpShapeFactory create = RetrieveShapeClass(name);
  if (!create) {
    // What the shape made itself stands there already, although its class is not one for documents.
    if (!existing) keepUnread("Unknown shape class: " + name);
    return;
  }
  if (!existing) ShapeAdd(create());
  // A new shape is expected at the end of FShapes, where ShapeAdd has just put it.
  TdtpShape& child = existing ? *existing : *FShapes.back();
  try {
    child.LoadFromXml(node);
    child.DoAfterLoad();
  } catch (const std::exception& error) {
    // The failed shape must go before keepUnread runs, which stores the shape count. After two
    // good shapes the count has to be 2 again; with 3, the kept XML would later be written behind
    // its next sibling.
    if (!existing) ShapeDelete(GetShapeCount() - 1);
    keepUnread(QString::fromUtf8(error.what()));
  }
}

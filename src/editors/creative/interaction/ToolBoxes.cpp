/*
 * Keeps at most one of two floating tool boxes in view, chosen by the single selected shape. A
 * menu update sets which commands are enabled and then shows, places or hides the boxes, while
 * scrolling and typing only move a box that is already shown. Dragging stores the box's place as
 * an offset from the shape's corner, so it travels with the shape, and the next menu update with
 * another selection drops that offset. All rectangles are compared in the window's coordinates,
 * since the boxes are children of the window.
 */
#include "editors/creative/interaction/ToolBoxes.h"

#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/interaction/TextCommands.h"
#include "editors/creative/interaction/ToolBox.h"
#include "platform/files/Paths.h"
#include "platform/text/Text.h"

#include <QLayout>

namespace {

constexpr int ToolBoxGap = 6;

QRect RoomIn(const QWidget& area, const QWidget& window) {
  return QRect(area.mapTo(&window, QPoint()), area.size())
      .adjusted(ToolBoxGap, ToolBoxGap, -ToolBoxGap, -ToolBoxGap);
}

// Since right() is the last pixel inside a QRect, one is added: a room from 6 to 205 lets a box 50
// wide start at 156 at most. A box larger than the room is aligned to its left and top edge,
// because the outer max wins.
QRect KeptInside(QPoint corner, QSize box, const QRect& room) {
  return {QPoint(std::max(room.left(), std::min(corner.x(), room.right() + 1 - box.width())),
                 std::max(room.top(), std::min(corner.y(), room.bottom() + 1 - box.height()))),
          box};
}

/// Above the shape, or on another side where it would hide it there. Rather than the shape it covers what
/// lies around the view.
QRect PlaceBeside(const QRect& shape, QSize box, const QRect& view, const QRect& around) {
  const QPoint middle = shape.center() - QPoint(box.width() / 2, box.height() / 2);
  // A shape 200 wide leaves 200 * 3 / 100 + 5 = 11 pixels for the handle.
  const int turningHandle = shape.width() * 3 / 100 + 5;  // it stands out to the right
  const QPoint corners[] = {{middle.x(), shape.top() - ToolBoxGap - box.height()},
                            {middle.x(), shape.bottom() + ToolBoxGap},
                            {shape.left() - ToolBoxGap - box.width(), middle.y()},
                            {shape.right() + turningHandle + ToolBoxGap, middle.y()}};
  // All four sides are tried within the view before the wider surroundings are considered. Moving
  // a place inside the room can push it back over the shape, hence the test afterwards: with the
  // shape's top at 20, a box 40 high would start at -26, is moved to 6, reaches 45 and so is
  // refused above.
  for (const QRect& room : {view, around})
    for (const QPoint corner : corners)
      if (const QRect place = KeptInside(corner, box, room); !place.intersects(shape)) return place;
  // No side is free, as with a shape that fills the view, so the box covers the shape's upper
  // part.
  return KeptInside(corners[0], box, view);
}

}  // namespace

TToolBoxes::TToolBoxes(TEditorContext& context, TTextCommands& texts)
    : TEditorController(context),
      pnlToolsImage(new TToolBox(&context.Window, "pnlToolsImage")),
      pnlToolsText(new TToolBox(&context.Window, "pnlToolsText")),
      acShapeDelete(context.Busy, "Entfernen", "delete"),
      acTextDelete(texts.acTextDelete) {
  TEditorCommands& commands = Context.Commands;
  // The box has a delete command of its own, so that it can be disabled by stricter rules than the
  // general one it triggers.
  acShapeDelete.Serve([&commands] { commands.acDelete.trigger(); });
  pnlToolsImage->AddButton("btnShapeCropPlus", commands.acShapeCropPlus);
  pnlToolsImage->AddButton("btnShapeCropMinus", commands.acShapeCropMinus);
  pnlToolsImage->AddButton("btnShapeCropping", commands.acShapeCropping);
  pnlToolsImage->AddButton("btnShapeRotateLeft", commands.acShapeRotateLeft);
  pnlToolsImage->AddButton("btnShapeRotateRight", commands.acShapeRotateRight);
  pnlToolsImage->AddButton("btnShapeAsBackground", commands.acShapeAsBackground);
  pnlToolsImage->AddButton("btnShapeDelete", acShapeDelete);
  pnlToolsText->AddButton("btnTextEdit", texts.acTextEdit);
  pnlToolsText->AddButton("btnTextCorrection", commands.acTextCorrection);
  pnlToolsText->AddButton("btnTextDelete", acTextDelete);
  for (TToolBox* box : {pnlToolsImage, pnlToolsText})
    connect(box, &TToolBox::Dragged, this, [this, box](QPoint corner) {
      if (!Document.HasSelection()) return;
      FTTBShape = Document.GetSelection(0);
      // With the shape at (300, 200) and the box wanted at (350, 140), (50, -60) is kept. This is
      // the wish before it is limited to the view, so the box returns to it once there is room.
      FTTBPosition = corner - ShapeCorner();
      GetToolboxPos(*box);
    });

  Context.Offers.DisableToolsBox = [this] { DisableToolsBox(); };
  Context.Offers.AddToTextTools = std::bind_front(&TToolBox::AddControls, pnlToolsText);
  const auto follow = [this] {
    // Only a box already shown is moved; one hidden by DisableToolsBox does not come back through
    // scrolling.
    if (TToolBox* box = BoxOfSelection(); box && !box->isHidden()) GetToolboxPos(*box);
  };
  Context.View.OnUpdateScrollPosition = follow;
  // A text grows while it is typed, and would grow under its box.
  Hear(Context.Notices.ShapeChanged, [this, follow](TdtpShape*) {
    if (Context.Editing()) follow();
  });
  Hear(Context.Notices.UpdateMenu, [this] { UpdateMenu(); });
  Hear(Context.Notices.ShapeDestroy, [this](const TdtpShape* shape) {
    // A later shape could be created at the same address and would otherwise inherit the dragged
    // place.
    if (shape == FTTBShape) FTTBShape = nullptr;
  });
}

void TToolBoxes::UpdateMenu() {
  using namespace ShapeRoles;
  // With none or several selected the shape is null, which disables every command set below.
  TdtpShape* shape = Document.GetSelectionCount() == 1 ? Document.GetSelection(0) : nullptr;
  if (!shape || shape != FTTBShape) FTTBPosition.reset();

  TEditorCommands& commands = Context.Commands;
  TdtpCropBitmap* box = AsPhotoBox(shape);
  const bool isPhoto = box && HoldsPhoto(*box) && !IsBackground(box) && !AsClipart(box);
  for (QAction* command : {&commands.acShapeCropPlus, &commands.acShapeCropMinus, &commands.acShapeCropping,
                           &commands.acShapeRotateLeft, &commands.acShapeRotateRight})
    command->setEnabled(isPhoto);
  commands.acShapeAsBackground.setEnabled(isPhoto && box->AllowResize() && box->AllowMove() &&
                                          box->AllowRotate());
  // An undeletable box loses the delete command only while it holds DEFAULT.JPG; with another file
  // in it the command stays enabled.
  const bool isFixedAndEmpty =
      box && !box->AllowDelete() && SameText(FileNameOf(box->Image().GetFileName()), u"DEFAULT.JPG");
  acShapeDelete.setEnabled(shape && !isFixedAndEmpty);
  // This one text can be deleted even where its shape forbids it, as long as its tag is not the
  // placeholder's.
  const bool isWrittenSpine =
      shape && shape->GetName() == "COVERTITLESLAVE" && shape->Tag() != PlaceholderTag;
  acTextDelete.setEnabled(shape && (shape->AllowDelete() || isWrittenSpine));
  ShowToolsBox();
}

TToolBox* TToolBoxes::BoxOfSelection() const {
  using namespace ShapeRoles;
  if (Document.GetSelectionCount() != 1 || Document.IsDragging()) return nullptr;
  TdtpShape* shape = Document.GetSelection(0);
  if (AsText(shape)) return pnlToolsText;
  return (AsPhotoBox(shape) || AsClipart(shape)) && shape->Tag() != NeverFilledTag ? pnlToolsImage : nullptr;
}

void TToolBoxes::DisableToolsBox() {
  pnlToolsImage->hide();
  pnlToolsText->hide();
}

/// One that stays is not hidden in between: a field in it would lose the keyboard.
void TToolBoxes::ShowToolsBox() {
  TToolBox* shown = BoxOfSelection();
  // Placed before it is made visible, so that it does not flash up at its former place.
  if (shown) GetToolboxPos(*shown);
  for (TToolBox* box : {pnlToolsImage, pnlToolsText}) box->setVisible(box == shown);
}

// Needs a selection: callers check for one first, as the first selected shape is read without a
// test.
QPoint TToolBoxes::ShapeCorner() const {
  return Context.View.viewport()->mapTo(&Context.Window, Document.GetSelection(0)->BoundsRect().topLeft());
}

void TToolBoxes::GetToolboxPos(TToolBox& box) {
  // A box not yet shown has no valid size. Polishing applies its style and activating the layout
  // fixes its size, which the placing below relies on.
  box.ensurePolished();
  box.layout()->activate();
  const QRect view = RoomIn(*Context.View.viewport(), Context.Window);
  // The vertical gap is given back here, so that a box may use the full height of the
  // surroundings.
  const QRect around =
      RoomIn(*Context.View.parentWidget(), Context.Window).adjusted(0, -ToolBoxGap, 0, ToolBoxGap);
  const QRect shape(ShapeCorner(), Document.GetSelection(0)->BoundsRect().size());
  // A dragged box may cover the shape, and is only kept within the view.
  box.setGeometry(FTTBPosition ? KeptInside(shape.topLeft() + *FTTBPosition, box.size(), view)
                               : PlaceBeside(shape, box.size(), view, around));
  box.raise();
}

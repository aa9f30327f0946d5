#include "editors/creative/interaction/TextCommands.h"

#include "catalogue/model/MasterdataTools.h"
#include "document/tools/DtpExtractor.h"
#include "document/view/dtpKeyCodes.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "editors/creative/interaction/ShapeDeletion.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

namespace {

constexpr float FromMargin = 5, LeastOnPage = 10;  // millimetres

float Rounded(double value) { return static_cast<float>(Round(value)); }

TFloatRect UsualTextPlace(TdtpPage& page) {
  const float left = page.GetMarginLeft() + FromMargin, top = page.GetMarginTop() + FromMargin;
  const double share = CreativeEditorTools::IsDoublepage(page.Tag()) ? 0.25 : 0.5;
  return {left, top, left + Rounded(page.DocWidth() * share), top + Rounded(page.DocHeight() * 0.1)};
}

/// Nobody could read white letters on white paper while he types them. All others stay as they were chosen,
/// for the text may be meant for another place.
void MakeReadable(TdtpPolygonMemo& box, TdtpPage& page) {
  constexpr int width = 200, pale = 216;
  if (qGray(ToQColor(box.FontColor()).rgb()) < pale) return;
  const std::optional<TBitmap32> picture = page.GetThumbnail24Bit(width);
  if (!picture) return;
  const double scale = width / page.DocWidth();
  for (const TdtpTextSpan& line : box.Spans()) {
    const QRectF ground((box.DocLeft() + line.Left) * scale, (box.DocTop() + line.Top) * scale,
                        line.Width * scale, line.Height * scale);
    const QImage part = picture->AsImage().copy(ground.toAlignedRect());
    const QImage mean = part.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    if (qGray(mean.pixel(0, 0)) >= pale) return box.SetFontColor({});
  }
}

}  // namespace

TTextCommands::TTextCommands(TEditorContext& context)
    : TEditorController(context),
      acTextEdit(context.Busy, "Bearbeiten", "edit"),
      acTextDelete(context.Busy, "Entfernen", "delete") {
  Context.Commands.acShapeAddText.Serve([this] { acShapeAddTextExecute(); });
  acTextEdit.Serve([this] {
    if (Document.HasSelection() && !Context.Editing()) Document.DoEditStart(Document.GetSelection(0));
    Context.View.setFocus();
  });
  acTextDelete.Serve([this] { DeleteText(); });

  TEditorNotices& notices = Context.Notices;
  Hear(notices.EditStarted, [this](TdtpShape*) {
    Context.UndoObj.ShapesSelect();
    Context.UpdateMenu();
  });
  Hear(notices.EditClosed, [this](TdtpShape* shape) { EditClosed(shape); });
  Hear(notices.ShapeChanged, [this](TdtpShape* shape) {
    if (shape && shape == FJustEdited && !Context.Editing()) SettleTag(std::exchange(FJustEdited, nullptr));
  });
  Hear(notices.ShapeDestroy, [this](TdtpShape* shape) {
    if (shape == FJustEdited) FJustEdited = nullptr;
  });
  Document.OnMarkedReplaced = [this] { Context.UndoObj.AddMarked(); };
  Document.OnEditEmoticons = [this](const QByteArray&) {
    PostTo(*this, [] {
      MainApp.GetUIServices()->ShowWarningMessage(
          _("Sie haben versucht, ein Emoji einzufügen.\rEmojis können in Textfeldern nicht verwendet "
            "werden.\rBitte fügen Sie das Emoji als Bilddatei in Ihre Gestaltung ein."));
    });
  };
}

Variables::FontText_rec TTextCommands::GetTextSettings(bool useDefaultAlignment) const {
  Variables::FontText_rec text = Variables::Defaults.FontText;
  if (!useDefaultAlignment) text.FontAlignment = taCenter;
  text.FontSize = Rounded(text.FontSize);
  try {
    const auto design = Context.UseDesignTextSettings ? Context.Designs().GetCurrentDesign() : nullptr;
    if (!design) return text;
    const TDesignTextAlignment alignment = design->GetDesignTextAlignment();
    if (alignment != dtaUnknown)
      text.FontAlignment = alignment == dtaLeft    ? taLeftJustify
                           : alignment == dtaRight ? taRightJustify
                                                   : taCenter;
    // A design is only made for pages that the catalogue knows; this raises for others.
    TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
        .GetArticlePageDpi(TProductGroupHelper::Parse(Context.Product()), Context.Article(),
                           Context.PageType());
    text.FontSize = Rounded(design->GetFontSize());
    if (const QString font = design->GetFontName(); !font.isEmpty()) text.FontName = font;
    text.FontColor = design->GetFontColor();
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Error(
        "TfrmCreativeEditor.GetTextSettings",
        Format("Reading text-settings from designservice-design failed (%s) with message \"%s\"",
               {ExceptionClassName(error), ExceptionMessage(error)}));
    LogExceptAction("TfrmCreativeEditor", "GetTextSettings", error, eaRemoved);
  }
  return text;
}

void TTextCommands::acShapeAddTextExecute() {
  CreativeEditorTools::UnselectAll(Document);
  TdtpPage& page = Context.Page();
  TFloatRect place = Context.Designs().GetTextBoxPosition(page).value_or(UsualTextPlace(page));
  const bool isHalfPage = ShowsSinglePage(Context);
  if (isHalfPage) {
    const auto left = static_cast<float>(PrintedPartOfPage(Context).left());
    place = {left, place.Top, left + place.Width(), place.Bottom};
  }

  auto created = std::make_unique<TdtpPolygonMemo>();
  TdtpPolygonMemo& box = *created;
  {
    const TBusyFlag busy(Context.Busy);
    const TUndoBracket step(Context.UndoObj);
    const Variables::FontText_rec text = GetTextSettings(isHalfPage);
    box.SetFontColor(text.FontColor);
    box.SetFontName(text.FontName);
    box.SetFontHeightPts(text.FontSize);
    box.SetFontStyle(text.FontStyles);
    box.SetAlignment(text.FontAlignment);
    box.SetWordWrap(true);
    ResetText(box);
    box.SetName("MEMO");
    StartFromSheet();
    TFloatPoint corner = NextPlace(place);
    if (isHalfPage) corner.X = LeftOnHalf(PrintedPartOfPage(Context), corner.X, place.Width());
    box.SetDocBounds(corner.X, corner.Y, place.Width(), place.Height());
    // The box shrinks to one line, but there is to be room for the next ones.
    Context.View.ScrollTo(
        page.RectOnScreen({corner.X, corner.Y, corner.X + place.Width(), corner.Y + place.Height()}));
    Document.ShapeInsert(TDtpExtractor(page).GetFrontPosition(true), std::move(created));
    box.AdjustBounds();
    MakeReadable(box, page);
    Document.AddToSelection(&box);
    KeepPlace(box);
  }
  Context.View.setFocus();
  Document.DoEditStart(&box);
  // Of a box that is wider than the view, the place of the words counts.
  for (const TdtpTextSpan& line : box.Spans())
    Context.View.ScrollTo(
        box.RectOnScreen({line.Left, line.Top, line.Left + line.Width, line.Top + line.Height}));
}

/// Under a design each sheet has a place for its first text, and the others follow the last one on it.
void TTextCommands::StartFromSheet() {
  if (!Context.Designs().GetCurrentDesign()) return;
  TextLastPos.Initialized = false;
  ForEachShape(Context.Page(), [this](TdtpShape& shape) {
    if (ShapeRoles::AsTextBox(&shape)) KeepPlace(shape);
  });
}

void TTextCommands::KeepPlace(const TdtpShape& box) {
  const TFloatPoint corner = dtpPoint(CreativeEditorTools::CornerOnPage(box, Context.Page()).Corner);
  TextLastPos.Initialized = true;
  TextLastPos.Left = corner.X;
  TextLastPos.Top = corner.Y;
  TextLastPos.Width = box.DocWidth();
  TextLastPos.Height = box.DocHeight();
}

/// Each new box lies a little lower and further right than the last, so that none hides another.
TFloatPoint TTextCommands::NextPlace(const TFloatRect& first) {
  Variables::Rec_LastShapePos& last = TextLastPos;
  if (!std::exchange(last.Initialized, true)) {
    last.HorizontalShift = 10;
    return {first.Left, first.Top};
  }
  TdtpPage& page = Context.Page();
  const bool fitsAcross = page.DocWidth() > last.Left + first.Width();
  const TFloatPoint below{last.Left + 10, last.Top + 20};
  // A box that begins beyond the page could be neither read nor reached.
  const auto isOnPage = [&page](TFloatPoint corner) {
    return corner.X < page.DocWidth() - LeastOnPage && corner.Y < page.DocHeight() - LeastOnPage;
  };
  if (fitsAcross && page.DocHeight() > last.Top + first.Height() && isOnPage(below)) return below;
  last.HorizontalShift += fitsAcross ? 20 : 5;
  if (!isOnPage({last.HorizontalShift, 0})) last.HorizontalShift = 10;
  return {last.HorizontalShift, page.GetMarginTop() + FromMargin};
}

void TTextCommands::DeleteText() {
  if (TdtpShape* edited = Document.Interaction.EditedShape) {
    Context.Offers.LeaveFontSize();
    return edited->KeyDown(ekDelete, {});
  }
  TdtpShape* first = Document.GetSelection(0);
  if (!first) return;
  {
    const TUndoBracket step(Context.UndoObj);
    if (first->Tag() != ContentTag) {
      Document.DeleteSelectedShapes();
    } else if (ShapeRoles::AsText(first)) {
      ResetText(*first);
    } else {
      for (int i = 0; i < Document.GetSelectionCount(); ++i)
        TDefaultLogger::GetInstance()->Warn(
            "TfrmCreativeEditor.btnTextDeleteClick",
            Format("Document.Selection[%d]: %s", {qint64{i}, Document.GetSelection(i)->ClassName()}));
    }
  }
  Context.Layouts().RefreshAutoLayoutPreviewsForeground();
  Context.UpdateMenu();
}

void TTextCommands::EditClosed(TdtpShape* shape) {
  if (ShapeRoles::AsText(shape)) {
    SettleTag(shape);
    FJustEdited = shape;
    PostTo(*this, [this] {
      FJustEdited = nullptr;
      if (!Context.Editing() && !Document.IsDragging()) Context.UndoObj.ShapesSelect();
    });
    Context.Layouts().RefreshAutoLayoutPreviewsForeground();
  }
  Context.UndoObj.AddUndoSel();
  // A rejected text is put back after this, and that step alone must bring it again.
  Context.UndoObj.ShapesSelect();
  Context.UpdateMenu();
}

void TTextCommands::SettleTag(TdtpShape* shape) {
  const TBusyFlag updating(Context.Updating);
  if (CreativeEditorTools::IsWritten(ShapeRoles::AsText(shape)->Text()))
    shape->SetTag(ContentTag);
  else
    ResetText(*shape);
}

#include "editors/creative/content/PageBackgrounds.h"

#include "document/tools/DtpExtractor.h"
#include "editors/creative/content/ContentMessages.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/lookdialogs/ScopeDialogs.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureNames.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/BackgroundPictures.h"
#include "operations/templates/Backgrounds.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageError.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/services/UsageEvents.h"

#include <QRadioButton>

namespace {

constexpr int EditorTileDpi = 300;
constexpr int CardFrontIndex = 0, CardBackIndex = 2;

bool HasLockedBackground(TdtpPage& page) {
  const TdtpShape* background = CreativeEditorTools::FindShapeByName("BACKGROUND", page);
  return background && !background->AllowSelect();
}

/// Lays one choice under pages.
class TBackgroundLayer {
 public:
  TBackgroundLayer(TEditorContext& context, const TBackgroundChoice& choice, TColor color)
      : FContext(context), FChoice(choice), FColor(color) {
    const TdtpShape* photo = ShapeRoles::AsPhotoBox(context.Document.GetSelection(0));
    FTag = choice.IsFromPhoto && photo ? photo->Tag() : PlainPictureTag;
  }

  void LayUnder(TdtpPage& page, const QString& name) {
    if (FChoice.Kind == "CLEANING") return DeleteBackgrounds(page, name, true);
    if (HasLockedBackground(page)) return;
    const bool fitsPage = FChoice.Kind == "TILE";
    QString& picture = FPictures[fitsPage ? page.Tag() : 0];
    if (picture.isEmpty()) picture = MakePicture(CreativeEditorTools::BackgroundPlace(page, name));
    Show(page, name, picture);
  }

  void LayUnderCard(TdtpPage& front, TdtpPage& back) {
    if (FChoice.Kind == "CLEANING") {
      for (TdtpPage* page : {&front, &back}) DeleteShapeByName(*page, "BACKGROUND");
      return;
    }
    auto [frontPicture, backPicture] = MakeCardPictures({front.DocWidth(), front.DocHeight()});
    if (FChoice.Mirrored) std::swap(frontPicture, backPicture);
    Show(front, "BACKGROUND", frontPicture);
    Show(back, "BACKGROUND", backPicture);
  }

  bool IsPoor = false;

 private:
  QString MakePicture(const TShapePlace& place) const {
    using namespace CreativeEditorTools;
    const QString &kind = FChoice.Kind, &file = FChoice.FileName;
    if (kind == "COLORS") return AddColorPicture(FColor);
    if (kind == "TILE") return AddTiledPicture(file, {place.Width, place.Height}, EditorTileDpi);
    return TPictureStore().Add(file, [&kind](const QString& picture, const QString& preview) {
      if (kind == "STRETCH")
        ImageTools::GetThumbnailFastFromJPG(picture, preview, 1024, 1024);
      else if (!ImageTools::GetThumbnailImageEnAdv(picture, preview, 2000, 2000))
        throw EImageError("No preview of " + picture.toStdString());
    });
  }

  CreativeEditorTools::TCardPictures MakeCardPictures(QSizeF face) const {
    using namespace CreativeEditorTools;
    const QString &kind = FChoice.Kind, &file = FChoice.FileName;
    if (kind == "COLORS") return AddCardColorPictures(FColor);
    if (kind == "TILE") return AddCardTiledPictures(file, face, EditorTileDpi);
    return AddCardPictures(file, face, GetImageBaseName(file), {}, kind == "STRETCH");
  }

  void Show(TdtpPage& page, const QString& name, const QString& picture) {
    using namespace CreativeEditorTools;
    DeleteBackgrounds(page, name, false);
    auto added = NewBackgroundBox(page, {FChoice.FileName, FChoice.Kind, name, FChoice.Opacity, FColor},
                                  picture, GetLowResDpi(*FContext.xmlProject));
    TdtpCropBitmap& box = *added;
    box.SetTag(FTag);
    const int whole = GetShapeByName("BACKGROUND", page);
    page.ShapeInsert(
        whole >= 0 ? whole + 1
                   : TDtpExtractor(page).GetBackgroundPosition(FContext.Designs().GetCurrentDesign().get()),
        std::move(added));
    box.SetTagVariant(FChoice.IsFromPhoto ? "img" : "");
    box.SetFlipped(FChoice.Flipped);
    box.SetMirrored(FChoice.Mirrored);
    if (FChoice.IsFromPhoto && box.QualityIsGood() == 0) IsPoor = true;
  }

  TEditorContext& FContext;
  const TBackgroundChoice& FChoice;
  const TColor FColor;
  int FTag;
  std::map<int, QString> FPictures;  ///< by the tag of the pages that share one
};

std::optional<TBackgroundScope> GetBackgroundProperties(TEditorContext& context, const QString& kind) {
  const TPageType type = context.PageType();
  const int index = context.Document.CurrentPageIndex(), last = context.Document.GetPageCount() - 1;
  if (type == ptPrintbookPage && index == 1) return {{"BACKGROUNDRIGHT", index, index}};
  if (type == ptPrintbookPage && index == last) return {{"BACKGROUNDLEFT", index, index}};
  const bool isCalendar = type == ptCalendarCoverSheet || type == ptCalendarMonthSheet;
  if (!isCalendar && type != ptPrintbookPage && type != ptPhotobookPage && type != ptSimplebookpage)
    return {{"BACKGROUND", index, index}};

  TfrmCreativeEditorBackground dialog(&context.Window);
  if (isCalendar) dialog.pnlPages->hide();
  dialog.pnlPages->setEnabled(kind != "CLEANING");
  if (dialog.ShowModal() != mrOk) return {};
  const QString name = dialog.rbtLeftPage->isChecked()    ? "BACKGROUNDLEFT"
                       : dialog.rbtRightPage->isChecked() ? "BACKGROUNDRIGHT"
                                                          : "BACKGROUND";
  if (!dialog.rbtAllPages->isChecked()) return {{name, index, index}};
  if (type == ptPrintbookPage && name != "BACKGROUND") return {{name, 2, last - 1}};
  return {{name, 1, last}};
}

void AddPelkoEventBackground(const TEditorContext& context, const TBackgroundChoice& choice,
                             const TBackgroundScope& scope, TColor color) {
  SendPelkoEvent("editor.setBackground", [&](TPelkoData& data) {
    const bool isColor = choice.Kind == "COLORS";
    const bool isPredefined = !isColor && choice.Kind != "CLEANING";
    data.AddElement("product", context.Product());
    data.AddElement("article", context.Article());
    data.AddElement("type", QString(isColor ? "color" : isPredefined ? "predefined" : "customer"));
    if (isColor) data.AddElement("color", ToQColor(color).name().mid(1));
    if (isPredefined) data.AddElement("filename", FileNameOf(choice.FileName));
    data.AddElement("fillmode.pages", QString(scope.First == scope.Last ? "current" : "all"));
    data.AddElement("fillmode.perpage", QString(scope.Name == "BACKGROUNDLEFT"    ? "left"
                                                : scope.Name == "BACKGROUNDRIGHT" ? "right"
                                                                                  : "both"));
  });
}

}  // namespace

void DeleteBackgrounds(TdtpPage& page, const QString& name, bool cleans) {
  for (TdtpShape* shape : ShapesOf(page)) {
    const QString own = shape->GetName().toUpper();
    const bool isHalf = own == "BACKGROUNDLEFT" || own == "BACKGROUNDRIGHT";
    if (own == name || (isHalf && name == "BACKGROUND") || (own == "BACKGROUND" && cleans))
      page.ShapeRemove(shape);
  }
}

bool SetBackground(TEditorContext& context, const TBackgroundChoice& choice, const TBackgroundScope& scope,
                   TColor color) {
  TdtpDocument& document = context.Document;
  TBackgroundLayer layer(context, choice, color);
  CreativeEditorTools::UnselectAll(document);
  const bool isCard = CreativeEditorTools::IsOutsideOfFoldedCard(context.Page());
  const bool isRange = !isCard && scope.Last > scope.First;
  const TPleaseWait wait(&context.Window, isRange);
  TUndoBracket step(context.UndoObj, isCard || isRange ? undoGlobal : undoPage);
  step.Cover(scope.First);
  const TDetachedEvents detached(context);
  if (isCard) {
    layer.LayUnderCard(*document.GetLoadedPages(CardFrontIndex), *document.GetLoadedPages(CardBackIndex));
  } else {
    for (int index = scope.First; index <= scope.Last; ++index) {
      layer.LayUnder(*document.GetLoadedPages(index), scope.Name);
      ShowWaitProgress(index - scope.First + 1, scope.Last - scope.First + 1);
    }
  }
  document.SetModified(true);
  return layer.IsPoor;
}

bool AddBackground(TEditorContext& context, const TBackgroundChoice& choice) {
  static const QStringList kinds = {"TILE", "STRETCH", "CROP", "COLORS", "CLEANING"};
  LogContent("AddBackground", "bgrFilename:" + choice.FileName + "|bgrKind:" + choice.Kind +
                                  "|brgOpacity:" + QString::number(choice.Opacity));
  if (!kinds.contains(choice.Kind)) {
    LogContent("AddBackground", "Unknown kind of background");
    return false;
  }
  TdtpDocument& document = context.Document;
  const bool isCard = CreativeEditorTools::IsOutsideOfFoldedCard(context.Page());
  const bool isLocked = isCard ? HasLockedBackground(*document.GetLoadedPages(CardFrontIndex)) ||
                                     HasLockedBackground(*document.GetLoadedPages(CardBackIndex))
                               : HasLockedBackground(context.Page());
  if (isLocked && choice.Kind != "CLEANING") return false;
  const std::optional<TColor> color =
      choice.Kind == "COLORS" ? context.Offers.GetColorFromDialog() : TColor();
  if (!color) return false;
  const std::optional<TBackgroundScope> scope =
      isCard ? TBackgroundScope{"BACKGROUND", CardFrontIndex, CardBackIndex}
             : GetBackgroundProperties(context, choice.Kind);
  bool isPoor = false;
  if (!scope ||
      !TryWithPicture("AddBackground", [&] { isPoor = SetBackground(context, choice, *scope, *color); }))
    return false;
  document.Repaint();
  if (isPoor) context.Offers.QualityDialog(std::nullopt, 1);
  AddPelkoEventBackground(context, choice, *scope, *color);
  context.Layouts().RefreshAutoLayoutPreviewsBackground();
  LogContent(
      "AddBackground",
      QString("End|shpKind:%1|pagStart:%2|pagStop:%3").arg(scope->Name).arg(scope->First).arg(scope->Last));
  return true;
}

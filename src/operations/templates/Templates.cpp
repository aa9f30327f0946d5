#include "operations/templates/Templates.h"

#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/effects/dtpShadowEffects.h"
#include "document/model/dtpDocument.h"
#include "document/text/PageText.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/DtpExtractor.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/FormatChange.h"
#include "operations/shapes/PictureNames.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/templates/Backgrounds.h"
#include "operations/templates/ResourceCatalogue.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Numbers.h"
#include "shell/state/Variables.h"

#include <map>
#include <ranges>

namespace CreativeEditorTools {

namespace {

/// The editor's sliders expect them on every photo box.
void AddCorrectionEffects(TdtpCropBitmap& box) {
  box.EffectAddClass<TdtpSepiaEffect>(false).SetDepth(0);
  box.EffectAddClass<TdtpBrightContrEffect>(false);
  box.EffectAddClass<TdtpHSLAdjustEffect>(false);
}

TPictureStore::TMakePreview PreviewWithin(QSize limits) {
  return [limits = limits.expandedTo({1, 1})](const QString& picture, const QString& preview) {
    const TImageFileInfo info = ReadImageInfo(picture);
    if (info.Width <= limits.width() && info.Height <= limits.height())
      return WriteFileSafely(preview, ReadFile(picture));
    ImageTools::GetThumbnailImageEn(picture, preview, limits.width(), limits.height(),
                                    ImageTools::TThumbnailFilter::Lanczos);
  };
}

/// Three pixels a millimetre.
TPictureStore::TMakePreview PreviewFor(const TShapePlace& place) {
  return PreviewWithin({static_cast<int>(place.Width * 3), static_cast<int>(place.Height * 3)});
}

/// Turns the components of one template into shapes of one page.
class TTemplatePlacer {
 public:
  TTemplatePlacer(const TXmlDocument& project, TdtpPage& page, const QString& path,
                  const TTemplateOptions& options)
      : FProject(project),
        FPage(page),
        FPath(path),
        FOptions(options),
        FContent(options.Content ? *options.Content : FNoContent),
        FType(PageTypeOf(page)),
        FPageIndex(options.PageIndex.value_or(page.GetPageIndex())) {}

  /// Photos and boxes of a double page meet from left to right, whichever of them lies on top.
  void TakePhotos(const std::vector<TTemplateComponent>& components) {
    using enum TTemplateComponent::TKind;
    const auto isBox = [](const TTemplateComponent& component) {
      return component.FileName.isEmpty() &&
             (component.Kind == Image || component.Kind == Bitmap || component.Kind == Clipart);
    };
    // Where a double page's template has too few boxes, the last photos of the project's list have none; the
    // others keep their order. One that was taken off the list comes before all others, for it could not be
    // fetched again from there.
    const auto waiting = FContent.Images | std::views::drop(FContent.ImageCounter);
    const auto boxes = std::ranges::count_if(components, isBox);
    if (std::ssize(waiting) > boxes && IsInnerBookPage(FType)) {
      const auto fromBehind = waiting | std::views::reverse;
      std::map<QString, int> listed;  // the list may be long
      for (const TPageContent::TPhoto& photo : waiting)
        listed[photo.Thumbnail] = GetImageIndex(FProject, photo.Thumbnail);
      for (auto place = fromBehind.begin(); fromBehind.end() - place > boxes; ++place) {
        const auto last = std::ranges::max_element(
            place, fromBehind.end(), {},
            [&listed](const TPageContent::TPhoto& photo) { return listed.at(photo.Thumbnail); });
        std::rotate(place, last, last + 1);
      }
    }
    std::ranges::stable_partition(waiting | std::views::take(boxes), &TPageContent::TPhoto::IsOnLeft);
    for (const bool onLeft : {true, false})
      for (const TTemplateComponent& component : components | std::views::filter(isBox))
        if (LiesOnLeft(component) == onLeft) FPhotos[&component] = TakePhoto();
  }

  void Add(const TTemplateComponent& component) {
    using enum TTemplateComponent::TKind;
    switch (component.Kind) {
      case Background:
        return AddBackground(component);
      case Bitmap:
      case Clipart:
        return AddPicture(component);
      case Image:
        return AddPhotoBox(component);
      case Memo:
        return AddMemo(component);
      case Text:
        return AddLine(component);
    }
  }

  /// Texts of this page for which the template has no field stay where they were.
  void RestoreOtherTexts() {
    for (TPageContent::TText& text : FContent.Texts)
      if (text.PageIndex == FPageIndex) Insert(std::move(text.Memo));
    std::erase_if(FContent.Texts, [](const TPageContent::TText& text) { return !text.Memo; });
  }

 private:
  void AddBackground(const TTemplateComponent& component) {
    TBackground background{.File = ResourceFile("Resources/Backgrounds/" + component.FileName),
                           .Name = component.Name};
    if (FileExists(background.File)) {
      const TXmlNode entry = GetResourceFileNode("backgrounds", component.FileName);
      if (!entry) return;
      background.Kind = entry.AttributeOr("type", "TILE").toUpper();
      background.Opacity = TextToInt32(entry.AttributeOr("opacity")).value_or(255);
    } else if (const std::optional<TColor> color = TextToColor(component.FileName)) {
      background = {.Kind = "COLORS", .Name = component.Name, .Color = *color};
    }
    AddBackgroundToPage(FProject, FPage, background, FPageIndex, FOptions.Pictures);
  }

  void AddPicture(const TTemplateComponent& component) {
    const TShapePlace place = PlaceOf(component);
    TPageContent::TPhoto photo{{}, 0};
    if (component.FileName.isEmpty()) {
      photo = FPhotos[&component];
      if (photo.Tag != PlaceholderTag) photo.Tag = PlainPictureTag;
    } else {
      QString file = ResourceFile(FPath + component.FileName);
      if (!FileExists(file) && FType != ptSimplebookCover)
        file = ResourceFile("Resources/Cliparts/" + component.FileName);
      photo.Thumbnail =
          Import(file, FType == ptSimplebookCover ? PreviewFor(place) : PreviewWithin({2048, 1024}));
    }
    if (photo.Thumbnail.isEmpty()) return;
    auto picture = NewPicture(LowResDpi(), place, AngleOf(component), photo.Thumbnail);
    picture->SetPreserveAspect(true);
    const bool isClipart = component.Kind == TTemplateComponent::TKind::Clipart;
    picture->SetTag(isClipart ? component.Tag.value_or(photo.Tag) : photo.Tag);
    Finish(std::move(picture), component, "IMAGE");
  }

  void AddPhotoBox(const TTemplateComponent& component) {
    const TShapePlace place = PlaceOf(component);
    const TPageContent::TPhoto photo =
        component.FileName.isEmpty()
            ? FPhotos[&component]
            : TPageContent::TPhoto{Import(ResourceFile(FPath + component.FileName),
                                          component.Name == "BACKGROUND" ? nullptr : PreviewFor(place)),
                                   0};
    auto box = NewPhotoBox(LowResDpi(), place, AngleOf(component), photo.Thumbnail);
    box->SetTag(photo.Tag);
    AddCorrectionEffects(*box);
    AddEffects(*box, component);
    Finish(std::move(box), component, "IMAGE");
  }

  void AddEffects(TdtpCropBitmap& box, const TTemplateComponent& component) const {
    if (!component.Mask.isEmpty()) {
      QString file = FType == ptSimplebookCover ? Import(ResourceFile(FPath + component.Mask), {})
                                                : ResourceFile("Resources/Masks/" + component.Mask);
      if (FileExists(file)) {
        // The shop may withdraw it from "Resources".
        if (FType != ptSimplebookCover) file = FOptions.Pictures.AddToThumbnails(file);
        TdtpBitmapResource& mask =
            box.EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpBitmapMask>().Image();
        mask.SetStorage(rsExternal);
        mask.LoadFromFile(file);
      }
    }
    if (component.Frame) {
      auto& frame = box.EffectAddClass<TdtpFrameEffect>();
      frame.SetFrameWidth(static_cast<float>(component.Frame->Width));
      frame.SetFrameColor(component.Frame->Color);
      frame.SetFrameSpacing(0);
    }
    if (component.Shadow) box.EffectAddClass<TdtpShadowEffect>().SetColor(*component.Shadow);
    if (component.SepiaDepth) {
      auto& sepia = *box.EffectByClass<TdtpSepiaEffect>();
      sepia.SetDepth(*component.SepiaDepth);
      sepia.SetEnabled(true);
    }
  }

  void AddMemo(const TTemplateComponent& component) {
    auto memo = std::make_unique<TdtpPolygonMemo>();
    memo->SetAutoSize(false);
    memo->SetWordWrap(component.Text.Wrap);
    component.Text.ApplyTo(*memo);
    FinishText(std::move(memo), component, PlaceOf(component));
  }

  void AddLine(const TTemplateComponent& component) {
    auto line = std::make_unique<TdtpPolygonText>();
    line->SetAutoSize(false);
    component.Text.ApplyTo(*line);
    TShapePlace place = PlaceOf(component);
    if (component.Name == "COVERTITLESLAVE") {
      const TdtpShape *left = FindShapeByName("SPINELEFT", FPage),
                      *right = FindShapeByName("SPINERIGHT", FPage);
      if (left && right) {
        place = {left->DocLeft(), left->DocBottom(), left->DocHeight(), right->DocLeft() - left->DocLeft()};
        line->SetVertAlign(alMiddle);
      }
      // It must still fit when the book is made as thin as it can be.
      if (IsCoverWithSpine(FType))
        for (const TXmlNode pages : AdditiveOf(CatalogueArticleOf(FProject), "PAGES"))
          line->SetFontHeightPts(LimitedFontSize(line->GetFontHeightPts(), pages));
    }
    FinishText(std::move(line), component, place);
  }

  /// The box follows the text only once both are there, so that it stays where the template has it.
  void FinishText(std::unique_ptr<TdtpPolygonText> text, const TTemplateComponent& component,
                  const TShapePlace& place) {
    TdtpShape field;
    field.SetName(component.Name);
    field.SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, AngleOf(component));
    const std::optional<TPageContent::TText> own = FContent.TakeText(SideOf(field, FPage));
    const QString words = own ? own->Memo->Text() : component.Text.Text;
    text->SetText(text->IsMultiLine() ? words : ToSingleLine(words));
    text->SetTag(own ? ContentTag : component.Tag.value_or(PlaceholderTag));
    text->SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, AngleOf(component));
    if (component.Text.AutoSize) text->SetAutoSize(true);
    text->SetAllowFontSizing(component.AllowsFontSizing);
    TdtpPolygonText& placed = *text;
    Finish(std::move(text), component, {});
    KeepAboveMargin(placed, field);
  }

  /// The customer may have more to say than the design has room for, and what lies below would be cut off.
  /// The text gives way as in another format, so the next one has it where it belongs.
  void KeepAboveMargin(TdtpPolygonText& text, const TdtpShape& field) const {
    const TFloatRect room = FPage.MarginRect();
    const TFormatChange upOrDown{
        .Room = {TFormatChange::Anywhere.Left, room.Top, TFormatChange::Anywhere.Right, room.Bottom}};
    if (text.DocAngle() == 0 && TFormatChange{.FormerRoom = room}.WasInside(field) &&
        !upOrDown.Reversed().WasInside(text))
      upOrDown.ScaleText(text);
  }

  void Finish(std::unique_ptr<TdtpShape> shape, const TTemplateComponent& component,
              const QString& usualName) {
    shape->SetName(component.Name.isEmpty() ? usualName : component.Name);
    shape->SetAnchors(component.Anchors);
    shape->SetMasterAlpha(component.Opacity);
    component.Permissions.ApplyTo(*shape);
    Insert(std::move(shape));
  }

  void Insert(std::unique_ptr<TdtpShape> shape) {
    const TDtpExtractor shapes(FPage);
    FPage.ShapeInsert(FOptions.Design ? shapes.GetVeririZadudeLayerFrontPos(*FOptions.Design) + 1
                                      : shapes.GetFrontPosition(true),
                      std::move(shape));
  }

  bool LiesOnLeft(const TTemplateComponent& component) const {
    const TShapePlace place = PlaceOf(component);
    TdtpShape field;
    field.SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, AngleOf(component));
    return IsOnLeft(field, FPage);
  }

  /// All boxes on the cover of a simple book show the same photo.
  TPageContent::TPhoto TakePhoto() {
    const TPageContent::TPhoto* photo = FContent.NextImage();
    if (!photo) return {PlaceholderPictureFile(), PlaceholderTag};
    if (FType != ptSimplebookCover) ++FContent.ImageCounter;
    return *photo;
  }

  QString Import(const QString& file, const TPictureStore::TMakePreview& makePreview) const {
    return FileExists(file) ? FOptions.Pictures.Add(file, makePreview) : QString();
  }

  TShapePlace PlaceOf(const TTemplateComponent& component) const {
    const auto millimetres = [](double tenths) { return static_cast<float>(tenths / 10); };
    return {LeftEdgeOf(component.Reference) + millimetres(component.Left), millimetres(component.Top),
            component.IsAsWideAsPage ? FPage.DocWidth() : millimetres(component.Width),
            millimetres(component.Height)};
  }

  float LeftEdgeOf(TTemplateComponent::TReference reference) const {
    using enum TTemplateComponent::TReference;
    // Of a softcover's first double page only the right half is printed.
    if (reference == LeftHalf && FType == ptPrintbookPage && FindShapeByName("PRINTBOOKPAGEFIRST", FPage))
      reference = RightHalf;
    if (reference == PageEdge || reference == LeftHalf) return 0;
    const TdtpShape* spine = reference == RightHalf ? FindShapeByName("SPINERIGHT", FPage) : nullptr;
    return spine ? spine->DocLeft() + 0.1F : FPage.DocWidth() / 2;
  }

  static float AngleOf(const TTemplateComponent& component) {
    return static_cast<float>(component.Angle / 10);
  }
  int LowResDpi() const { return GetLowResDpi(FProject); }

  const TXmlDocument& FProject;
  TdtpPage& FPage;
  const QString FPath;
  const TTemplateOptions& FOptions;
  TPageContent FNoContent;
  TPageContent& FContent;
  std::map<const TTemplateComponent*, TPageContent::TPhoto> FPhotos;  ///< of the template's empty boxes
  const TPageType FType;
  const int FPageIndex;
};

void ApplyToPage(const TXmlDocument& project, TdtpPage& page, const TTemplate& layout,
                 const TTemplateOptions& options) {
  RefreshThumbnail(page);
  AddTemplate(project, page, layout, options);
  UpdatePhotoBoxes(page);
}

}  // namespace

void AddScaleTemplate(const TXmlDocument& project, TdtpPage& page, const QString& templateFile,
                      const TTemplateOptions& options) {
  if (!FileExists(templateFile)) {
    if (!FileNameOf(templateFile).isEmpty())
      TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.AddScaleTemplate",
                                          "Template \"" + templateFile + "\" does not exist");
    return;
  }
  const TTemplateFile file(templateFile);
  TdtpDocument& document = DocumentOf(page);
  const TPageType type = PageTypeOf(page);
  if (file.IsPackage()) {
    for (const auto& [isFirst, part] : file.PackageParts()) {
      TTemplateOptions ofPart = options;
      ofPart.PageIndex = isFirst ? 0 : document.GetPageCount() - 1;
      ApplyToPage(project, *document.GetLoadedPages(*ofPart.PageIndex), part, ofPart);
    }
  } else {
    TTemplate layout = file.ForPage(TPageTypeHelper::ToString(type),
                                    options.PageIndex.value_or(page.GetPageIndex()), document.GetPageCount());
    if (IsCoverWithSpine(type) || IsInnerBookPage(type) || type == ptCanvas || type == ptCollage)
      layout = ResizeTemplate(project, page, std::move(layout), options.FitToPage);
    ApplyToPage(project, page, layout, options);
  }
  if (type == ptPrintbookCover || type == ptPhotobookCover) FitSpineTitle(page);
}

void AddTemplate(const TXmlDocument& project, TdtpPage& page, const TTemplate& layout,
                 const TTemplateOptions& options) {
  TTemplatePlacer placer(project, page, layout.Path, options);
  placer.TakePhotos(layout.Components);
  int done = 0;
  for (const TTemplateComponent& component : layout.Components) {
    placer.Add(component);
    if (options.Progress) options.Progress(++done, static_cast<int>(layout.Components.size()));
  }
  placer.RestoreOtherTexts();
}

void AddAssistent(TdtpPage& page, TPageContent& content) {
  const float half = page.DocWidth() / 2;
  float edge = 0;
  for (int taken = 0; taken < 2 && content.NextImage(); ++taken) {
    const TPageContent::TPhoto& photo = content.Images[content.ImageCounter++];
    if (!HasContent(photo.Thumbnail)) continue;
    const TImageFileInfo pixels = ReadImageInfo(photo.Thumbnail);
    const float aspect = static_cast<float>(pixels.Width) / static_cast<float>(pixels.Height);
    float width = page.DocHeight() * 0.9F * aspect;
    if (aspect >= 1) width = std::min(width, half * 0.9F);
    const float height = width / aspect;
    const int dpi =
        GetLowResDpi(TProductGroupHelper::Parse(Variables::Select.Product), Variables::Select.Article);
    auto box = NewPhotoBox(dpi, {edge + (half - width) / 2, (page.DocHeight() - height) / 2, width, height},
                           0, photo.Thumbnail);
    box->SetAnchors({});
    box->SetTag(photo.Tag);
    box->SetName("IMAGE");
    AddCorrectionEffects(*box);
    page.ShapeInsert(TDtpExtractor(page).GetFrontPosition(true), std::move(box));
    edge = half;
  }
}

bool StringIsColor(const QString& text) { return TextToColor(text).has_value(); }

}  // namespace CreativeEditorTools

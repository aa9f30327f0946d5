#include "operations/templates/Furniture.h"

#include "document/drawn/dtpOutlinedShapes.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/DtpExtractor.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/PictureStore.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/TemplateFile.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

namespace CreativeEditorTools {

namespace {

class TFurnisher {
 public:
  TFurnisher(const TXmlDocument& project, const QString& projectFile, TdtpPage& page, TXmlNode section)
      : FProject(project),
        FPictures(ChangeExtension(projectFile, "")),
        FPage(page),
        FType(PageTypeOf(page)),
        FSection(section),
        FCatalogueSection(SectionOf(CatalogueArticleOf(project), FType)),
        FWidth(page.DocWidth()),
        FHeight(page.DocHeight()) {}

  void AddFoldAndSpine() {
    const bool isFolded =
        FType == ptCardInsideSheet || (IsDoublepage(FPage.Tag()) && !IsCoverWithSpine(FType));
    if (isFolded) AddBand("FOLDLINE", {FWidth / 2 - 0.5F, 0, 1, FHeight}, 200);
    if (!IsCoverWithSpine(FType)) return;
    const float reach = MillimetresOf(FSection, "spine") / 2 + 0.1F;
    FSpineLeft = &AddSpineLine("SPINELEFT", FWidth / 2 - reach);
    FSpineRight = &AddSpineLine("SPINERIGHT", FWidth / 2 + reach);
  }

  void AddMargins() {
    const float left = std::max(FPage.GetMarginLeft(), 0.F), right = std::max(FPage.GetMarginRight(), 0.F);
    const float top = FPage.GetMarginTop(), bottom = FPage.GetMarginBottom();
    if (left > 0) AddBand("MARGINLEFT", {0, 0, left, FHeight}, 100);
    if (right > 0) AddBand("MARGINRIGHT", {FWidth - right, 0, right, FHeight}, 100);
    if (top > 0) AddBand("MARGINTOP", {left, 0, FWidth - left - right, top}, 100);
    if (bottom > 0) AddBand("MARGINBOTTOM", {left, FHeight - bottom, FWidth - left - right, bottom}, 100);
  }

  void AddComponents(int pageCount) {
    static const QStringList types = {"IMAGE", "IMAGE1", "BITMAP", "TEXT", "HINT"};
    const TdtpCreateTemplate reading(false);
    for (const TXmlNode component : FProject.Root().Child("components")) {
      const QString type = component.AttributeOr("type");
      if (!component.AttributeIs("owner", TPageTypeHelper::ToString(FType)) || !types.contains(type) ||
          !IsMeant(component.AttributeOr("index"), pageCount))
        continue;
      FPlace = PlaceOf(component);
      if (type == "BITMAP") AddBitmap(component);
      if (type == "IMAGE") AddImage(component);
      if (type == "TEXT") AddSpineText(component);
      if (type == "HINT") AddHint(component);
    }
  }

 private:
  TdtpRectangleShape& AddRectangle(const QString& name, const TShapePlace& place) {
    auto shape = std::make_unique<TdtpRectangleShape>();
    shape->SetDocBounds(place.Left, place.Top, place.Width, place.Height);
    shape->SetName(name);
    shape->SetTag(FurnitureTag);
    FixInPlace(*shape);
    return FPage.ShapeAddNew(std::move(shape));
  }

  void AddBand(const QString& name, const TShapePlace& place, int alpha) {
    const TdtpNoRecording quiet(FPage.Document());
    TdtpRectangleShape& band = AddRectangle(name, place);
    band.SetFillColor({0xC0C0C0});
    band.SetFillAlpha(alpha);
    band.SetUseOutline(false);
  }

  TdtpShape& AddSpineLine(const QString& name, float left) {
    const TdtpNoRecording quiet(FPage.Document());
    TdtpRectangleShape& line = AddRectangle(name, {left, 0, 0.2F, FHeight});
    line.SetOutlineColor({});
    line.SetOutlineWidth(0.2F);
    line.SetUseFill(false);
    return line;
  }

  static void FixInPlace(TdtpShape& shape) {
    shape.SetAllowResize(false);
    shape.SetAllowMove(false);
    shape.SetAllowSelect(false);
  }

  bool IsMeant(const QString& index, int pageCount) const {
    const int page = FPage.GetPageIndex();
    if (index == "ALL") return true;
    if (index == "FIRST") return page == 0;
    if (index == "FIRSTPAGE") return pageCount > 1 && page == 1;
    return (index == "LAST" || index == "LASTPAGE") && pageCount > 1 && page == pageCount - 1;
  }

  /// By how much the project's section differs from the catalogue's, for which components are measured.
  float Growth(const char* attribute) const {
    return MillimetresOf(FSection, attribute) - MillimetresOf(FCatalogueSection, attribute);
  }

  TShapePlace PlaceOf(TXmlNode component) const {
    const float width = MillimetresOf(component, "width"), height = MillimetresOf(component, "height");
    const float x = MillimetresOf(component, "x"), y = MillimetresOf(component, "y");
    const float right = FWidth - width, bottom = FHeight - height, middle = FWidth / 2;
    const QString reference = component.AttributeOr("reference");
    if (reference == "NONE") return {x, y, width, height};
    if (reference == "TOPLEFT") return {0, 0, width, height};
    if (reference == "TOPRIGHT") return {right, 0, width, height};
    if (reference == "BOTTOMLEFT") return {x + Growth("margin_left"), bottom - y, width, height};
    if (reference == "BOTTOMRIGHT") return {right - x - Growth("margin_right"), bottom - y, width, height};
    if (reference == "BOTTOMMIDDLE")
      return {middle - x - width - Growth("spine") / 2, bottom - y, width, height};
    if (reference == "LEFT") return {0, 0, width, FHeight};
    if (reference == "RIGHT") return {right, 0, width, FHeight};
    if (reference == "TOP") return {0, 0, FWidth, height};
    if (reference == "BOTTOM" || reference == "BOTTOMTURVY") return {0, bottom, FWidth, height};
    if (reference == "BOTTOMTOPSY") return {0, FHeight, FWidth, height};
    if (reference == "MIDDLE") return {right / 2, 0, width, FHeight};
    if (reference == "LEFTMIDDLE") return {(middle - width) / 2, bottom / 2, width, height};
    if (reference == "RIGHTMIDDLE") return {(middle - width) / 2 + middle, bottom / 2, width, height};
    return {FPlace.Left, FPlace.Top, width, height};
  }

  /// When the copy fails, the one that an earlier call has made still serves.
  QString CopyOf(const QString& image) const {
    const QString file = ResourceFile("Resources/" + image);
    const QString copy = file.isEmpty() ? QString() : FPictures.ThumbnailFile(FileNameOf(file));
    try {
      if (FileExists(file)) return FPictures.Add(file);
    } catch (const EFileError& error) {
      LogExceptAction("CreativeEditorTools", "AddAccessories", error, eaRemoved);
    }
    TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.AddAccessories",
                                        Format("Could not copy file \"%s\" to \"%s\"", {file, copy}));
    return copy;
  }

  void AddBitmap(TXmlNode component) {
    auto picture = NewPicture(GetLowResDpi(FProject), FPlace, 0, CopyOf(component.AttributeOr("image")));
    TShapePermissions::Read(component).ApplyTo(*picture);
    Finish(std::move(picture), component, FPage.GetShapeCount());
  }

  void AddImage(TXmlNode component) {
    QString image = component.AttributeOr("image");
    for (const TXmlNode additive : FProject.Root().Child("additives"))
      image.replace('{' + additive.AttributeOr("id") + '}', additive.AttributeOr("value"));
    auto box = NewPhotoBox(GetLowResDpi(FProject), FPlace, 0, CopyOf(image));
    FixInPlace(*box);
    box->SetAllowEdit(false);
    const QString name = component.AttributeOr("name"), preview = component.AttributeOr("previewimage");
    if ((name == "VISUAL" || name == "VISUALBACK") && !preview.isEmpty())
      if (const QString file = ResourceFile("Resources/" + preview); FileExists(file)) box->SetHint(file);
    const bool isGround = name == "MARGIN" || name == "VISUALBACK";
    Finish(std::move(box), component,
           isGround ? TDtpExtractor(FPage).GetBackPosition() : FPage.GetShapeCount());
  }

  void AddSpineText(TXmlNode component) {
    if (!component.AttributeIs("reference", "SPINE") || !FSpineLeft) return;
    const float height = FSpineRight->DocRight() - FSpineLeft->DocLeft() - 2;
    auto memo = std::make_unique<TdtpMemoShape>();
    memo->SetAutoSize(false);
    TTextLook{.Font = "Arial", .Alignment = TTextLook::ReadAlignment(component)}.ApplyTo(*memo);
    memo->SetFontHeight(std::max(height - 2, 1.F));
    memo->SetText(PlaceholderText);
    TShapePermissions{.Edit = true}.ApplyTo(*memo);
    FinishText(std::move(memo), component, {FPlace.Left, FPlace.Top, FSpineLeft->DocHeight(), height});
  }

  void AddHint(TXmlNode component) {
    const TXmlNode text = component.Child("text");
    if (!text) return;
    TTextLook look = TTextLook::Read(text);
    look.Style.setFlag(fsUnderline, text.AttributeIs("untderline", "1"));  // so the catalogues spell it
    if (!look.Alignment) look.Alignment = TTextLook::ReadAlignment(component);
    auto memo = std::make_unique<TdtpMemoShape>();
    memo->SetAutoSize(false);
    memo->SetWordWrap(look.Wrap);
    look.ApplyTo(*memo);
    memo->SetText(look.Text);
    TShapePermissions().ApplyTo(*memo);
    FinishText(std::move(memo), component, FPlace);
  }

  void FinishText(std::unique_ptr<TdtpMemoShape> memo, TXmlNode component, const TShapePlace& place) {
    const auto angle = static_cast<float>(TextToInt32(component.AttributeOr("angle")).value_or(0));
    memo->SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, angle);
    Finish(std::move(memo), component, FPage.GetShapeCount());
  }

  void Finish(std::unique_ptr<TdtpShape> shape, TXmlNode component, int position) {
    const bool isPrinted = TextToBoolean(component.AttributeOr("printable")).value_or(false);
    shape->SetName(component.AttributeOr("name"));
    shape->SetTag(isPrinted ? PrintedComponentTag : ComponentTag);
    FPage.ShapeInsert(position, std::move(shape));
  }

  const TXmlDocument& FProject;
  const TPictureStore FPictures;
  TdtpPage& FPage;
  const TPageType FType;
  const TXmlNode FSection, FCatalogueSection;
  const float FWidth, FHeight;
  const TdtpShape *FSpineLeft = nullptr, *FSpineRight = nullptr;
  TShapePlace FPlace{};  ///< of the last component: one without a known reference goes there too
};

}  // namespace

void AddAccessories(const TXmlDocument& project, const QString& projectFile, TdtpPage& page, int pageCount) {
  const TXmlNode section = SectionOf(project.Root(), PageTypeOf(page));
  if (!section) return;
  TFurnisher furnisher(project, projectFile, page, section);
  furnisher.AddFoldAndSpine();
  furnisher.AddMargins();
  furnisher.AddComponents(pageCount);
}

void RemoveAccessories(TdtpPage& page) {
  page.LoadPageAsNeeded();
  for (int i = page.GetShapeCount() - 1; i >= 0; --i)
    if (const TdtpShape* shape = page.GetShapes(i); shape && shape->Tag() >= FurnitureTag)
      page.ShapeDelete(i);
}

}  // namespace CreativeEditorTools

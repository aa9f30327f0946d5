#include "operations/templates/TemplateThumbnails.h"

#include "document/model/dtpDocument.h"
#include "document/text/dtpMemoShapes.h"
#include "foundation/core/Exceptions.h"
#include "foundation/imaging/PhotoFile.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/Furniture.h"
#include "operations/templates/Templates.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageFile.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"

#include <QTemporaryDir>

#include <cerrno>

namespace CreativeEditorTools {

namespace {

/// A document of one page for a template. The pictures that it needs are gone with it.
class TTemplateSample {
 public:
  TTemplateSample(const TXmlDocument& project, const QString& templateFile)
      : FFile(templateFile),
        FTemplate(templateFile),
        Root(FTemplate.Root()),
        Type(TPageTypeHelper::ParseFromString(Root.AttributeOr("type"))),
        Width(MillimetresOf(Root, "width")),
        Height(MillimetresOf(Root, "height")) {
    if (!FFolder.isValid()) throw EFileError(FFolder.path(), FFolder.errorString(), errno);
    if (!(Width > 0 && Height > 0 && Height < 100 * Width && Width < 100 * Height))
      Raise(EInvalidFileException("Template \"" + templateFile + "\" has no size"));
    // The thumbnail serves all projects, so it shows a book as thick as the template has it.
    CopyXmlNode(project.Root(), FProject.SetRoot("project"), false);
    for (const char* name : {"product", "article"})
      FProject.Root().SetAttribute(name, project.Root().AttributeOr(name));
    SectionOf(FProject.Root(), Type).SetAttribute("spine", Root.AttributeOr("spine"));
    FDocument.New();
    FDocument.SetUndoEnabled(false);
    FDocument.SetColor({0xFFFFFF});
    Page().SetIsDefaultPage(false);
    Page().SetTag(TPageTypeHelper::ToPageTag(Type));
  }

  TdtpPage& Page() const { return *FDocument.GetPages(0); }

  float WholeWidth() const {
    if (IsCoverWithSpine(Type)) return 2 * Width + MillimetresOf(Root, "spine");
    return IsInnerBookPage(Type) || Type == ptFoldingcard ? 2 * Width : Width;
  }

  void SetUpPage(float width) {
    Page().DocResize(width, Height);
    FDocument.SetThumbnailWidth(ThumbnailWidth);
    FDocument.SetThumbnailHeight(static_cast<int>(Round(ThumbnailWidth * Height / width)));
    const TXmlNode section = SectionOf(FProject.Root(), Type);
    if (!section) return;
    Page().SetMarginLeft(MillimetresOf(section, "margin_left"));
    Page().SetMarginTop(MillimetresOf(section, "margin_top"));
    Page().SetMarginRight(MillimetresOf(section, "margin_right"));
    Page().SetMarginBottom(MillimetresOf(section, "margin_bottom"));
  }

  void Furnish() { AddAccessories(FProject, FFolder.filePath("sample.prj"), Page(), 1); }

  void Apply(int pageIndex) {
    AddScaleTemplate(FProject, Page(), FFile,
                     {.PageIndex = pageIndex, .Pictures = TPictureStore(FFolder.path())});
  }

  void SaveThumbnail(const QString& file) const {
    WriteFileSafely(file, EncodeJpeg(*Page().GetThumbnail(), {.Quality = BestQuality}));
  }

 private:
  static constexpr int ThumbnailWidth = 350;

  const QString FFile;
  const TTemplateFile FTemplate;
  const QTemporaryDir FFolder;
  TXmlDocument FProject;
  TdtpDocument FDocument;

 public:
  const TXmlNode Root;
  const TPageType Type;
  const float Width, Height;
};

std::unique_ptr<TdtpShape> EngravedShape(TXmlNode component) {
  const TShapePlace place{MillimetresOf(component, "left"), MillimetresOf(component, "top"),
                          MillimetresOf(component, "width"), MillimetresOf(component, "height")};
  const float angle = MillimetresOf(component, "angle");  // counted in tenths too
  if (component.AttributeIs("name", "CLIPART")) {
    const QString file = ResourceFile("Resources/Cliparts/LAS/" + component.AttributeOr("filename"));
    return FileExists(file) ? NewPicture(120, place, angle, file) : nullptr;
  }
  if (!component.AttributeIs("name", "MEMO")) return nullptr;
  TTextLook look = TTextLook::Read(component.Child("text"));
  look.Color = {};
  look.Style.setFlag(fsUnderline, false);
  if (look.Size <= 0) look.Size = 11;
  const QString caption = CatalogueDocuments::NameOf(component).trimmed();
  auto memo = std::make_unique<TdtpPolygonMemo>();
  memo->SetAutoSize(false);
  look.ApplyTo(*memo);
  memo->SetText(caption.isEmpty() ? PlaceholderText : caption);
  memo->SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, angle);
  return memo;
}

}  // namespace

void GetResourcesThumbnail(const TXmlDocument& project, const QString& templateFile,
                           const QString& thumbnailFile, int pageIndex) {
  if (FileExists(thumbnailFile)) return;
  TTemplateSample sample(project, templateFile);
  const bool isBookSheet = sample.Type == ptPrintbookSheet;
  sample.SetUpPage(isBookSheet                             ? 2 * sample.Width
                   : sample.Root.AttributeIs("sheet", "1") ? sample.Width
                                                           : sample.WholeWidth());
  sample.Furnish();
  sample.Apply(0);  // as on no particular page: the first of a softcover would halve its background
  TdtpPage& page = sample.Page();
  RemoveAccessories(page);
  if (isBookSheet) {
    page.SetDocWidth(sample.Width);
    for (int i = 0; pageIndex == 1 && i < page.GetShapeCount(); ++i)
      if (TdtpShape& shape = *page.GetShapes(i); shape.GetName().startsWith("BACKGROUND"))
        shape.SetDocLeft(shape.DocLeft() - sample.Width);
  }
  sample.SaveThumbnail(thumbnailFile);
}

void GetResourcesThumbnailAdv(const TXmlDocument& project, const QString& templateFile,
                              const QString& thumbnailFile, int pageIndex) {
  if (FileExists(thumbnailFile)) return;
  TTemplateSample sample(project, templateFile);
  sample.SetUpPage(sample.WholeWidth());
  sample.Apply(pageIndex);
  const double scale = 500 / std::max(sample.WholeWidth(), sample.Height);
  SaveImageFile(sample.Page().ExportToBitmap(static_cast<int>(Round(scale * sample.WholeWidth())),
                                             static_cast<int>(Round(scale * sample.Height)),
                                             TStretchFilter::Nearest, TDeviceType::dtPrinter),
                thumbnailFile);
}

void GetResourcesThumbnailLAS(const TXmlDocument& project, const QString& templateFile,
                              const QString& thumbnailFile) {
  if (FileExists(thumbnailFile)) return;
  TTemplateSample sample(project, templateFile);
  sample.SetUpPage(sample.Width);
  for (const TXmlNode component : sample.Root.Child("components"))
    sample.Page().ShapeAdd(EngravedShape(component));
  sample.SaveThumbnail(thumbnailFile);
}

}  // namespace CreativeEditorTools

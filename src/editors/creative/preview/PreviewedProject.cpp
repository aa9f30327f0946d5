#include "editors/creative/preview/PreviewedProject.h"

#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/DtpTools.h"
#include "document/tools/HiddenHints.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/dialogs/PriceText.h"
#include "editors/creative/preview/ProjectPreview.h"
#include "foundation/core/Broker.h"
#include "foundation/core/Exceptions.h"
#include "operations/pages/DragDropHints.h"
#include "operations/pages/PagePreviews.h"
#include "operations/pages/ProductPicture.h"
#include "operations/photowall/Photowall.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"
#include "platform/text/Numbers.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/ProjectPaths.h"
#include "projects/model/CalendarArticle.h"
#include "projects/model/Project.h"
#include "shell/state/Translation.h"

#include <QPainter>

namespace {

TCalendarStart StoredCalendarStart(const QString& projectFile) {
  const auto project = TDefaultBroker().Load<TBaseProject>(projectFile);
  const TArticle& article = project->GetArticle(0);
  if (const auto* calendar = dynamic_cast<const TCalendarArticleV3*>(&article))
    return {calendar->GetStartYear(), calendar->GetStartMonth()};
  const auto* older = dynamic_cast<const TCalendarArticle*>(&article);
  if (!older)
    Raise(EInternalError("Found project of unexpected type"), TRaisedIn("TPreviewedProject.Create"));
  const QDate start = FromDateTime(older->GetStartDate()).date();
  return {start.year(), start.month()};
}

/// One article is a sheet of eight of its page.
TBitmap32 EightTimes(const TBitmap32& page) {
  constexpr int Columns = 4, Rows = 2, Gap = 10;
  TBitmap32 sheet(Columns * (page.Width() + Gap) - Gap, Rows * (page.Height() + Gap) - Gap, {0xFFFFFFFF});
  QImage image = sheet.AsImage();
  QPainter painter(&image);
  for (int place = 0; place < Columns * Rows; ++place)
    painter.drawImage(place % Columns * (page.Width() + Gap), place / Columns * (page.Height() + Gap),
                      page.AsImage());
  return sheet;
}
}  // namespace

TPreviewedProject::TPreviewedProject(const QString& projectFile, IDocumentLender* lender)
    : FProjectFile(projectFile), FPictures(projectFile) {
  if (!FileExists(projectFile)) return;
  xmlProject = TXmlDocument::FromFile(projectFile);
  if (lender) {
    FDocument = &lender->LentDocument();
    FRenewsProductPicture = lender->IsProjectList();
  } else if (const QString file = ProjectPaths::DatFileOf(projectFile); FileExists(file)) {
    FOwnDocument = DtpTools::OpenRebuildProject(FolderOf(projectFile), ProjectPaths::IdOf(projectFile));
    FDocument = FOwnDocument.get();
  }
  FCaptions = {
      xmlProject->Root().AttributeOr("product"), xmlProject->Root().AttributeOr("article"), PageCount(), {}};
  if (PageCount() < 2) return;
  const TPageType first = CreativeEditorTools::PageTypeOf(*FDocument->GetLoadedPages(0));
  if (first == ptCalendarCoverSheet || first == ptCalendarMonthSheet)
    FCaptions.Start = StoredCalendarStart(projectFile);
  FCaptions.HasCoverSheet = first != ptCalendarMonthSheet;
}

TPreviewedProject::~TPreviewedProject() = default;

int TPreviewedProject::PageCount() const { return FDocument ? FDocument->GetPageCount() : 0; }

bool TPreviewedProject::IsPhotowall() const { return FileNameOf(FProjectFile).startsWith("PWA"); }

TPreviewedProject::TDescription TPreviewedProject::Description(int quantity) const {
  if (!xmlProject) return {};
  if (PortalTools::GetProductModule(FCaptions.Product) == "PHOTOWALL") return DescribePhotowall(quantity);
  return {PortalTools::GetProductDescription(FCaptions.Product),
          PortalTools::GetDescriptionAdv(*xmlProject, true),
          ArticlePriceText(FCaptions.Product, FCaptions.Article, GetOrderPrice(*xmlProject, quantity))};
}

TPreviewedProject::TDescription TPreviewedProject::DescribePhotowall(int quantity) const {
  QString name = PortalTools::GetProductDescription("PWA");
  if (!FDocument) return {{}, name, {}};
  const QString size = xmlProject->Root().AttributeOr("elementsize");
  if (SameSizeElements(*FDocument) && !size.isEmpty())
    name += ' ' + size.left(1).toUpper() + size.mid(1).toLower();
  const int count = TextToInt32(xmlProject->Root().AttributeOr("elementcount"))
                        .value_or(GetPhotowallElementCount(*FDocument));
  return {name, count == 1 ? _("1 Element") : QString::number(count) + _(" Elemente"),
          IsPhotowallOffered(*FDocument) ? PriceText(qint64{GetProjectPricePWA(*FDocument)} * quantity) + '*'
                                         : QString()};
}

QSize TPreviewedProject::StripPictureSize() const { return TStripPictures::SizeIn(*FDocument); }

QString TPreviewedProject::StripCaption(int index) const {
  return FCaptions.OfNewItem(CreativeEditorTools::PageTypeOf(*FDocument->GetLoadedPages(0)), index);
}

QImage TPreviewedProject::StripPicture(int index) const {
  TdtpPage& page = *FDocument->GetLoadedPages(index);
  const THiddenHints hidden(page);
  // An empty page of a stored project has a prompt that only the editor shows.
  const bool hasPrompts = hidden.IsNeeded() || CreativeEditorTools::IsPageFreeOfShapes(page);
  const bool isAsStored = !hasPrompts && !LacksPictures(page);
  QImage picture = isAsStored ? FPictures.Load(index) : QImage();
  if (!picture.isNull()) return picture;
  if (hasPrompts) {
    // The page's thumbnail is the editor's, like the stored pictures, and has to show the prompts again.
    const bool wasOutdated = page.IsThumbnailModified();
    page.SetThumbnail({});
    picture = TStripPictures::Paint(*FDocument, page);
    page.SetThumbnail({});
    page.SetIsThumbnailModified(wasOutdated);
  } else {
    picture = TStripPictures::Paint(*FDocument, page);
    if (isAsStored) FPictures.Save(index, picture);
  }
  if (index != FDocument->CurrentPageIndex()) page.DropPictures();
  return picture;
}

QImage TPreviewedProject::Render(int index, QSize pixels) {
  FDocument->SetCurrentPageIndex(index);
  TdtpPage& page = *FDocument->GetCurrentPage();
  const QString file = FPictures.PageFile(index);
  if (IsPhotowall()) {
    GetPageJpgPWA(page, file, pixels.width(), pixels.height());
    return LoadImageFile(file).AsImage().copy();
  }
  const bool isLaser = FileNameOf(FProjectFile).startsWith("LAS");
  const bool isWhole = !LacksPictures(page);  // asked first: a photo may come while the page is painted
  TBitmap32 picture =
      CreativeEditorTools::PaintProductPicture(page, *xmlProject, isLaser ? pixels : pixels + QSize(50, 50));
  if (FCaptions.Article == "GIF000055") picture = EightTimes(picture);
  if (!isWhole) return picture.AsImage().copy();
  try {
    CreateFolder(FPictures.Folder());
    SaveImageFile(picture, file);
    if (!isLaser && std::exchange(FRenewsProductPicture, false))
      CreativeEditorTools::MakePreviewImage(*FDocument, FileNameOf(FProjectFile).left(3),
                                            FolderOf(FProjectFile), ProjectPaths::IdOf(FProjectFile));
  } catch (const std::exception& error) {
    // A full disk must not keep the customer from seeing the pages.
    LogExceptAction("TPreviewedProject", "Render", error, eaRemoved, file, llWarn);
  }
  return picture.AsImage().copy();
}

bool TPreviewedProject::QualityGood() const {
  static const QStringList Backgrounds = {"BACKGROUND", "BACKGROUNDLEFT", "BACKGROUNDRIGHT"};
  bool isGood = true;
  ForEachShape(*FDocument->GetCurrentPage(), [&](TdtpShape& shape) {
    TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(&shape);
    if (!box || !ShapeRoles::HoldsPhoto(*box)) return;
    const bool isPhoto = box->GetName() == "IMAGE" || IsPhotowall() ||
                         (Backgrounds.contains(box->GetName()) && box->TagVariant() == "img");
    if (isPhoto && box->QualityIsGood() == 0) isGood = false;
  });
  return isGood;
}

/*
 * Answers questions about a photo wall from its document and draws its page as a JPEG.
 * Description, price, sizes and offer go through ModelOf, which builds a project anew at each call
 * from the names of the boxes on the first page. When it returns null, each caller has its own
 * answer. Element count and validity look at the boxes alone and need no catalogue.
 */
#include "operations/photowall/Photowall.h"

#include "catalogue/model/DefProduct.h"
#include "catalogue/model/SpecProduct.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "document/tools/HiddenHints.h"
#include "foundation/imaging/PhotoFile.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "projects/files/DatFileReaderFactory.h"
#include "projects/files/ProjectPaths.h"
#include "projects/model/NonPrintProject.h"
#include "shell/state/MainApp.h"

namespace {

// A document whose first page is not loaded counts as one without elements.
std::vector<TdtpCropBitmap*> ElementsOf(TdtpDocument& document) {
  const TdtpPage* page = document.GetLoadedPages(0);
  return page ? GetPhotowallElements(*page) : std::vector<TdtpCropBitmap*>();
}

/// With sizes, prices and texts; null when the catalogue lacks an element.
std::unique_ptr<TPhotowallProject> ModelOf(TdtpDocument& document) {
  QStringList articles;
  // Two boxes of the same article give two entries, so both count towards the price.
  for (const TdtpCropBitmap* box : ElementsOf(document)) articles << box->GetName();
  try {
    const auto product = MainApp.GetContainer()->GetMasterdata()->Get(prgPhotoWall);
    const auto prices = MainApp.GetContainer()->GetSpecification()->Get(prgPhotoWall);
    auto wall = std::make_unique<TPhotowallProject>();
    wall->AddElements(articles);
    wall->SetDefProduct(product);
    wall->ResolvePrices(*prices);
    for (const auto& element : wall->GetArticles()) {
      element->ResolveForeign(*product);
      element->ResolveGroupDescription(*prices);
    }
    return wall;
  } catch (const EKeyNotFoundException&) {
    return nullptr;
  }
}

// Empty in one of three ways: still a placeholder, its picture file missing, or showing the
// default picture, which is known by the end of its path in whatever case.
bool IsEmptyElement(TdtpCropBitmap* box) {
  return box->Tag() == PlaceholderTag || box->IsPictureMissing() ||
         NativePath(box->Image().GetFileName()).endsWith("/KeyAccount/Default.jpg", Qt::CaseInsensitive);
}

}  // namespace

QString GetPhotowallDescription(TdtpDocument& document, const TXmlDocument& project) {
  if (const auto wall = ModelOf(document); wall && wall->GetArticleCount() > 0) {
    // An attribute that is absent or matches none of the three names leaves the size as the
    // project has it.
    for (const TElementSize size : {esMini, esMedium, esMaxi})
      if (SameText(project.Root().AttributeOr("elementsize"), TElementSizeHelper::ToString(size)))
        wall->SetElementSize(size);
    return wall->GetDescription();
  }
  // Reached without a model and also for a wall without elements; the text is empty if the product
  // itself is not found.
  const auto* prices = MainApp.GetContainer()->GetSpecification()->Find(prgPhotoWall);
  return prices ? (*prices)->GetDescription() : QString();
}

// Gives 0 when there is no model, so ask IsPhotowallOffered before taking 0 for a price.
int GetProjectPricePWA(TdtpDocument& document) {
  const auto wall = ModelOf(document);
  return wall ? wall->GetPrice() : 0;
}

bool SameSizeElements(TdtpDocument& document) {
  const auto wall = ModelOf(document);
  return wall && wall->ContainsOnlySameElementSizes();
}

int GetPhotowallElementCount(TdtpDocument& document) { return static_cast<int>(ElementsOf(document).size()); }

bool IsPhotowallOffered(TdtpDocument& document) { return ModelOf(document) != nullptr; }

bool CheckPhotowallValid(const QString& projectFile) {
  try {
    // Not used by name: it acts by being alive while the document loads, so it has to be declared
    // first.
    const TdtpCreateTemplate structureOnly;
    TdtpDocument document;
    document.LoadFromFile(ProjectPaths::DatFileOf(projectFile));
    const std::vector<TdtpCropBitmap*> elements = ElementsOf(document);
    // none_of is true for an empty list, hence the separate test.
    return !elements.empty() && std::ranges::none_of(elements, IsEmptyElement);
  } catch (const std::exception& error) {
    LogExceptAction("Photowall", "CheckPhotowallValid", error, eaRemoved, projectFile, llWarn);
    return false;
  }
}

void GetPageJpgPWA(TdtpPage& page, const QString& fileName, int maxWidth, int maxHeight) {
  // Works for as long as it lives, so it has to stand before the export.
  const THiddenHints hidden(page);
  // A page of 3000 x 2000 in a box of 300 x 300 becomes 300 x 200. One of 4000 x 4 in 200 x 200
  // would round to a height of 0, which expandedTo lifts to 1.
  const QSize size = QSizeF(page.DocWidth(), page.DocHeight())
                         .scaled(maxWidth, maxHeight, Qt::KeepAspectRatio)
                         .toSize()
                         .expandedTo({1, 1});
  // As it is printed: the screen would add margins and a shadow.
  const TBitmap32 picture =
      page.ExportToBitmap(size.width(), size.height(), TStretchFilter::Linear, TDeviceType::dtPrinter);
  CreateFolderFor(fileName);
  WriteFileSafely(fileName, EncodeJpeg(picture, {.Quality = BestQuality}));
}

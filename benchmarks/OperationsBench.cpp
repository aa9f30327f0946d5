// From a tile to a new project, and what the editors do with templates, previews and backgrounds.

#include "PeakMemory.h"
#include "Photos.h"
#include "Rounds.h"
#include "operations/newproject/ProductStart.h"
#include "operations/pages/PagePreviews.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/templates/Backgrounds.h"
#include "operations/templates/ResourceLists.h"
#include "operations/templates/Templates.h"
#include "platform/application/Application.h"
#include "platform/images/ImageFile.h"
#include "platform/images/Png.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/thumbnails/ExplorerList.h"
#include "support/NewProjectFixture.h"

using namespace CreativeEditorTools;

namespace {

constexpr char Book[] = "ALB000020";

// A project on disk for the life of the object. BeginProject selects the article first, and the
// file name is read once ProjectCreate has run; the destructor deletes the project, so the next
// benchmark starts without it.
struct TOpenProject {
  explicit TOpenProject(const QString& article) {
    TSampleProgram::BeginProject(article);
    ProjectCreate({}, {}, false, {}, {});
    Xml = TXmlDocument::FromFile(Variables::Project.FileName);
    Document = TSampleProgram::OpenDocument(Variables::Project.FileName);
  }
  ~TOpenProject() { ProjectPathDelete(); }

  std::shared_ptr<TXmlDocument> Xml;
  std::unique_ptr<TdtpDocument> Document;
};

// A new project. --------------------------------------------------------------------------------------------

struct TControllerWithEditor : TApplicationController {
  // Counts the call instead of opening a window, so the time of NewBook ends where the editor
  // would start.
  void ExecuteOnTop(const QString&, const TActionParam&) override { ++Opened; }
  int Opened = 0;
};

/// The book goes straight to the editor, and its cover has no background.
void PrepareBook() {
  TXmlNode article = CatalogueDocuments::DefArticle("ALB", Book);
  article.SetAttribute("action", "EDITOR");
  TSampleProgram::TakeOverCatalogue();
  const QString file = TemplateFileOf(SectionOf(article, ptPhotobookCover));
  const auto cover = TXmlDocument::FromFile(file);
  TXmlNode components = cover->Root().Child("components");
  components.Remove(
      CatalogueDocuments::Xml().NodeByAttributeValue(components, "component", "type", "BACKGROUND"));
  // Goes back to the template's own file, so projects made later from this template start from the
  // changed cover. That is why main calls this before the rounds.
  cover->SaveToFile(file);
}

// The argument is the number of pages, passed on as an additive: NewBook/24 selects {"pages;",
// "24"}.
void NewBook(benchmark::State& state) {
  const auto controller = std::make_shared<TControllerWithEditor>();
  MainApp.SetController(controller);
  Variables::Select.Product = "ALB";
  Variables::Select.Article = Book;
  Variables::Select.Additives = {"pages;", QString::number(state.range(0))};
  for (auto _ : state) {
    TProductStart().GetProduct();
    // Deleting the project is no part of the figure, but it has to happen in each iteration, so
    // that the next one again starts without a project.
    state.PauseTiming();
    ProjectPathDelete();
    state.ResumeTiming();
  }
  // Without this check, a start that gave up early would pass as a very fast one.
  if (controller->Opened == 0) state.SkipWithError("no editor was opened");
}
// The page counts become part of the names by which main asks for the two figures.
BENCHMARK(NewBook)->Arg(24)->Arg(100)->UseRealTime()->Unit(benchmark::kMillisecond);

// Templates and previews. -----------------------------------------------------------------------------------

/// Working copies as the import makes them.
TPageContent SixPhotos() {
  TPageContent content;
  for (unsigned i = 0; i < 6; ++i) {
    const QString file = ProgramFolder() + QString("photo%1.jpg").arg(i);
    // A photo that is already there is kept, so only the first call pays for drawing and encoding.
    // The number is also the seed, which makes the six differ.
    if (!FileExists(file)) SaveImageFile(MakePhoto(1024, 683, i), file, {.Quality = 90});
    content.Images.push_back({file});
  }
  return content;
}

// Clears page 1 and fills it from the template. It throws instead of marking a state, as it also
// serves as preparation for PagePicture.
void PlaceSixPhotos(const TOpenProject& project, const TPageContent& photos) {
  // A new content for each call: the template counts the photos it uses in ImageCounter, and the
  // check below needs the count of this call alone.
  TPageContent content{.Images = photos.Images};
  TdtpPage& page = *project.Document->GetLoadedPages(1);
  GetClearPage(page);
  AddScaleTemplate(*project.Xml, page, ResourcesFolder() + "Templates/ALB/ALB000020_P07.xml",
                   {.Content = &content});
  if (content.ImageCounter != 6) throw std::runtime_error("the template has no six boxes");
}

void TemplateOfSixPhotos(benchmark::State& state) {
  const TOpenProject project(Book);
  project.Document->SetCurrentPageIndex(1);
  // Made before the loop, so that encoding the photos stays out of the time.
  const TPageContent photos = SixPhotos();
  for (auto _ : state) PlaceSixPhotos(project, photos);
}
BENCHMARK(TemplateOfSixPhotos)->UseRealTime()->Unit(benchmark::kMillisecond);

// Lists 200 templates that are copies of a single one. The project is opened first, while the
// program's own resources are still in place; only then does the made-up list replace them.
void ListOfTemplates(benchmark::State& state) {
  const TOpenProject project(Book);
  const QString folder = ResourcesFolder() + "Many/",
                sample = ResourcesFolder() + "Templates/ALB/ALB000020_P07";
  CreateFolder(folder);
  QString items, files;
  for (int i = 0; i < 200; ++i) {
    // QFile::copy does not overwrite, so in a later round the copies from the first are simply
    // used again.
    for (const char* extension : {".xml", ".jpg"})
      QFile::copy(sample + extension, folder + QString::number(i) + extension);
    // Item and file entry are tied by their id: item 7 belongs to the file entry 7 with 7.xml,
    // beside which lies 7.jpg.
    items += QString("<item id='%1' type='PHOTOBOOKPAGE'/>").arg(i);
    files += QString("<file id='%1' filename='%1.xml' installed='1' images='6'/>").arg(i);
  }
  // The list is global, so the old one is kept and put back after the loop. SampleBackground looks
  // for its backgrounds in the same variable, and this list has none.
  const auto sampleResources = std::exchange(
      Variables::xmlResources,
      TXmlDocument::FromBytes(("<resources><templates article='MANY' path='Resources/Many/'><categories>"
                               "<category id='ALL' type='item'><items>" +
                               items + "</items></category></categories><files>" + files +
                               "</files></templates></resources>")
                                  .toUtf8()));
  for (auto _ : state) {
    // A new list for each iteration, so that the count of 200 is checked for this call alone.
    TExplorerList list;
    GetResourcesItems(*project.Xml, "templates", "ALL", {}, {}, "MANY", *project.Document->GetCurrentPage(),
                      list);
    if (list.Count() != 200) state.SkipWithError("templates are missing");
  }
  Variables::xmlResources = sampleResources;
}
BENCHMARK(ListOfTemplates)->UseRealTime()->Unit(benchmark::kMillisecond);

// Both variants share the page and the loop, so their ratio shows what GetPageJpg adds to drawing
// and encoding. The bare one keeps the JPEG in memory.
template <bool IsBare>
void PagePicture(benchmark::State& state) {
  const TOpenProject project(Book);
  PlaceSixPhotos(project, SixPhotos());
  TdtpPage& page = *project.Document->GetLoadedPages(1);
  for (auto _ : state) {
    // Makes each iteration prepare the photos again; otherwise all but the first could draw from
    // pictures that the page has kept. It is timed in both variants alike.
    page.DropPictures();
    if (IsBare)
      benchmark::DoNotOptimize(EncodeJpeg(
          page.ExportToBitmap(1200, 854, TStretchFilter::Linear, TDeviceType::dtScreen), {.Quality = 100}));
    else
      GetPageJpg(page, *project.Xml, ProgramFolder() + "Temp/page.jpg", 1200, 1200);
  }
}
BENCHMARK(PagePicture<false>)->Name("PageJpg")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(PagePicture<true>)->Name("PageJpgBare")->UseRealTime()->Unit(benchmark::kMillisecond);

// Backgrounds. ----------------------------------------------------------------------------------------------

QString ArticleWithLargestPage() {
  // The first three characters of an article's id name its product, as "ALB" does for "ALB000020".
  // Only the first section is measured.
  const auto area = [](const QString& id) {
    const TXmlNode section = CatalogueDocuments::DefArticle(id.left(3), id).Child("sections").FirstChild();
    return MillimetresOf(section, "width") * MillimetresOf(section, "height");
  };
  // Gives the id, not the area, as the area is just the projection to compare by. The list must
  // not be empty.
  return std::ranges::max(TSampleProgram::DesignedArticles(), {}, area);
}

TBackground SampleBackground(const QString& kind) {
  const TXmlNode files = Variables::xmlResources->Root().Child("backgrounds").Child("files");
  const TXmlNode entry = CatalogueDocuments::Xml().NodeByAttributeValue(files, "file", "type", kind);
  return {ResourcesFolder() + "Backgrounds/" + entry.AttributeOr("filename"), kind};
}

void Background(benchmark::State& state, const char* kind) {
  const TOpenProject project(ArticleWithLargestPage());
  for (auto _ : state) {
    // Made in each iteration, as the peak has to be reset before the background is added. The
    // counter is overwritten each time and ends with the value of the last iteration.
    const TPeakMemory peak(state);
    AddBackgroundToPage(*project.Xml, *project.Document->GetCurrentPage(), SampleBackground(kind), 0);
    peak.Count();
  }
}

/// Encodes and writes the very pixels that Background has made.
void BackgroundBare(benchmark::State& state, const char* kind) {
  // The same article and background as in Background, added once and untimed. The loop then only
  // encodes and writes the picture and its thumbnail, which were loaded beforehand.
  const TOpenProject project(ArticleWithLargestPage());
  AddBackgroundToPage(*project.Xml, *project.Document->GetCurrentPage(), SampleBackground(kind), 0);
  const TPictureStore store;
  const QString name = ListFiles(store.ImageFile({}), "IMG*").last();
  const TBitmap32 pictures[] = {LoadImageFile(store.ImageFile(name)),
                                LoadImageFile(store.ThumbnailFile(name))};
  // The name's ending picks the encoder, so the bare run does the same kind of work as the store
  // did: fast PNG or JPEG of quality 100. Both pictures go to one file, the second over the first.
  for (auto _ : state)
    for (const TBitmap32& picture : pictures)
      WriteFileSafely(store.ImageFile("bare"), name.endsWith(".PNG")
                                                   ? EncodePng(picture, 300, TPngCompression::Fast)
                                                   : EncodeJpeg(picture, {.Quality = 100}));
}
// The word in the middle becomes the part of the name after the slash, as in Background/tile; the
// string is the kind passed to the function.
BENCHMARK_CAPTURE(Background, tile, "TILE")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BackgroundBare, tile, "TILE")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Background, gradient, "GRADIENT")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BackgroundBare, gradient, "GRADIENT")->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  const TSampleProgram program;
  TDefaultLogger::SetInstance(nullptr);
  PrepareBook();
  // A name with # asks for a counter of that run, such as the MiB that TPeakMemory sets. The
  // ratios set a benchmark against its bare twin.
  return RunRounds(
      argc, argv,
      {Below("New book of 24 pages", "NewBook/24", 200), Below("New book of 100 pages", "NewBook/100", 400),
       Below("Template with six photos", "TemplateOfSixPhotos", 100),
       Below("List of 200 templates", "ListOfTemplates", 100),
       Ratio("Preview of a page with six photos", "PageJpg", "PageJpgBare", 2),
       Ratio("Tiled background, largest page", "Background/tile", "BackgroundBare/tile", 2),
       Below("Tiled background: peak memory", "Background/tile#MiB", NoLimit),
       Ratio("Gradient background, largest page", "Background/gradient", "BackgroundBare/gradient", 2),
       Below("Gradient background: peak memory", "Background/gradient#MiB", NoLimit)});
}

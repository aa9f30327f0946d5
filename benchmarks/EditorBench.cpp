// The page editor's window with all its controllers, over a book of 50 double pages with 300 placed photos
// and a pool of 1,000.

#include "OpenEditor.h"
#include "PeakMemory.h"
#include "Photos.h"
#include "Rounds.h"
#include "Timing.h"
#include "editors/creative/content/PageBackgrounds.h"
#include "editors/creative/content/ResourceTabs.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/look/ShapeEffects.h"
#include "editors/creative/preview/StripPictures.h"
#include "foundation/imaging/ImageEnTools.h"
#include "operations/pages/PagePreviews.h"
#include "operations/photolist/PhotoList.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/ResourceCatalogue.h"
#include "platform/application/Application.h"
#include "platform/images/ImageFile.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "products/lookups/MessagePages.h"
#include "shell/thumbnails/ExplorerList.h"
#include "support/NewProjectFixture.h"

#include <QBuffer>
#include <QComboBox>
#include <QDropEvent>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QMimeData>
#include <QSlider>

using namespace CreativeEditorTools;

namespace {

constexpr int PoolSize = 1000, PhotosOnPage = 6;

/// Every photo has files of its own, so each is decoded anew; on the disk they are one.
QString NewBook(int pages) {
  const QString full = ProgramFolder() + "full.jpg", working = ProgramFolder() + "working.jpg";
  if (!FileExists(full)) {
    SaveImageFile(MakePhoto(3600, 2400, 1), full, {.Quality = 90});
    SaveImageFile(MakePhoto(1024, 683, 1), working, {.Quality = 90});
  }
  TSampleProgram::BeginProject("ALB000020");
  const QString folder = Variables::Project.GetPatch() + Variables::Project.GetName();
  std::vector<TNewProjectImage> photos;
  for (int i = 0; i < PoolSize; ++i) {
    const QString name = QString("IMG%1.JPG").arg(i);
    photos.push_back(
        {"/Urlaub/" + name, folder + "/Images/" + name, folder + "/Thumbnails/" + name, 3600, 2400});
    LinkFileTo(full, photos.back().Duplicate);
    LinkFileTo(working, photos.back().Thumbnail);
  }
  ProjectCreate(photos, {}, false, "pages;", QString::number(pages) + ';');
  const QString file = Variables::Project.FileName;
  const auto document = TSampleProgram::OpenDocument(file);
  for (int i = 0; i < (document->GetPageCount() - 1) * PhotosOnPage; ++i) {
    const TShapePlace place{15.F + 135.F * float(i % 3), 40.F + 110.F * float(i / 3 % 2), 125, 95};
    auto box = NewPhotoBox(150, place, 0, photos[size_t(i)].Thumbnail);
    box->SetName("IMAGE");
    box->SetTag(ContentTag);
    TdtpPage& page = *document->GetLoadedPages(1 + i / PhotosOnPage);
    page.ShapeInsert(0, std::move(box));
    page.SetModified(true);
  }
  document->SaveToFile(ProjectPaths::DatFileOf(file));
  const auto project = TXmlDocument::FromFile(file);
  project->Root().SetAttribute("saved", "1");
  project->SaveToFile(file);
  return file;
}

void DropFromPool(const TOpenEditor& editor, int item) {
  TPhotoList& pool = *editor.Window.findChild<TPhotoList*>("vrtPool");
  pool.SelectOnly(item);
  const auto data = editor.Context.Drops.MimeDataOf(pool);
  const QPointF pos = editor.PixelOf(60, 20);
  QDragEnterEvent enter(pos.toPoint(), Qt::CopyAction, data.get(), Qt::LeftButton, {});
  QDropEvent drop(pos, Qt::CopyAction, data.get(), Qt::LeftButton, {});
  QCoreApplication::sendEvent(editor.Context.View.viewport(), &enter);
  QCoreApplication::sendEvent(editor.Context.View.viewport(), &drop);
  ProcessMessages();  // places it
  ProcessMessages();  // and shows it
}

/// With valid previews.
const QString& Book() {
  static const QString file = [] {
    const QString book = NewBook(100);
    const TOpenEditor first(book);
    return book;
  }();
  return file;
}

// Opening. --------------------------------------------------------------------------------------------------

double SecondsToOpen() {
  std::optional<TOpenEditor> editor;
  const QString& file = Book();
  return Seconds([&] { editor.emplace(file); });
}

void Open(benchmark::State& state) {
  for (auto _ : state) state.SetIterationTime(SecondsToOpen());
}

void OpenWithoutPreviewsLonger(benchmark::State& state) {
  for (auto _ : state) {
    const double with = SecondsToOpen();
    RemoveFolder(PreviewsFolderOf(Book()));
    state.SetIterationTime(SecondsToOpen() - with);
  }
}

void PreviewsBare(benchmark::State& state) {
  const auto document = TSampleProgram::OpenDocument(Book());
  for (int index = 0; index < document->GetPageCount(); ++index) document->GetLoadedPages(index);
  const TStripPictures files(ProgramFolder() + "Bare.prj");
  for (auto _ : state)
    state.SetIterationTime(Seconds([&] {
      for (int index = 0; index < document->GetPageCount(); ++index) {
        TdtpPage& page = *document->GetPages(index);
        GetPagePreviewOld(page, files.PageFile(index));
        files.Save(index, TStripPictures::Paint(*document, page));
        page.DropPictures();
      }
    }));
}

// Working on a page. ----------------------------------------------------------------------------------------

void DragStep(benchmark::State& state) {
  TOpenEditor editor(Book());
  editor.TurnTo(5);
  editor.TimeDragSteps(state, editor.PixelOf(40, 60));
}

void TypedLetter(benchmark::State& state) {
  TOpenEditor editor(Book());
  editor.TurnTo(5);
  editor.Context.Commands.acShapeAddText.trigger();
  TdtpPolygonMemo* text = nullptr;
  for (TdtpShape* shape : ShapesOf(editor.Context.Page()))
    if (!text) text = ShapeRoles::AsTextBox(shape);
  if (!text) return state.SkipWithError("no text box");
  if (!text->IsEditing()) editor.Context.Document.DoEditStart(text);
  TimeSlowSteps(state, [&](int i) {
    QKeyEvent key(QEvent::KeyPress, i % 7 ? Qt::Key_A : Qt::Key_Space, {}, i % 7 ? "a" : " ");
    QCoreApplication::sendEvent(&editor.Context.View, &key);
    ProcessMessages();
  });
  if (text->Text().size() < 100) state.SkipWithError("nothing was typed");
}

/// The mean of ten, each with photos that were not seen yet.
void TimeTen(benchmark::State& state, const std::function<double(TOpenEditor&, int)>& seconds) {
  TOpenEditor editor(Book());
  editor.TurnTo(1);
  for (auto _ : state) {
    double sum = 0;
    for (int i = 0; i < 10; ++i) sum += seconds(editor, i);
    state.SetIterationTime(sum / 10);
  }
}

void TurnPage(benchmark::State& state) {
  TimeTen(state, [](TOpenEditor& editor, int i) { return Seconds([&] { editor.TurnTo(2 + i); }); });
}

void DropPhoto(benchmark::State& state) {
  TimeTen(state, [&](TOpenEditor& editor, int i) {
    const double seconds = Seconds([&] { DropFromPool(editor, 500 + i); });
    if (!editor.Context.UndoObj.CanUndo()) state.SkipWithError("nothing was placed");
    editor.Undo();
    return seconds;
  });
}

void UndoDrop(benchmark::State& state) {
  TimeTen(state, [](TOpenEditor& editor, int i) {
    DropFromPool(editor, 500 + i);
    return Seconds([&] { editor.Undo(); });
  });
}

void Recount(benchmark::State& state) {
  TimeTen(state, [](TOpenEditor& editor, int) { return Seconds([&] { editor.Context.SetImagePool(); }); });
}

// The look of photos. ---------------------------------------------------------------------------------------

TdtpCropBitmap& SelectFirstPhoto(const TOpenEditor& editor) {
  for (TdtpShape* shape : ShapesOf(editor.Context.Page()))
    if (shape->GetName() == "IMAGE" && ShapeRoles::HoldsPhoto(*shape)) {
      editor.Context.Document.AddToSelection(shape);
      ProcessMessages();
      return *ShapeRoles::AsPhotoBox(shape);
    }
  throw std::runtime_error("no photo on the page");
}

/// The slowest of all four bars, on a photo that fills the double page.
void ReleaseBar(benchmark::State& state) {
  TOpenEditor editor(Book());
  editor.TurnTo(5);
  TdtpCropBitmap& photo = SelectFirstPhoto(editor);
  photo.SetTag(PlainPictureTag);
  photo.SetDocBounds(0, 0, editor.Context.Page().DocWidth(), editor.Context.Page().DocHeight());
  ProcessMessages();
  for (auto _ : state) {
    double slowest = 0;
    for (const char* name : {"trbOpacity", "trbBrightness", "trbContrast", "trbSaturation"}) {
      QSlider& bar = *editor.Window.findChild<QSlider*>(name);
      editor.Context.UndoObj.UndoClear();
      slowest = std::max(slowest, Seconds([&] {
                           bar.setValue(bar.value() - 100);
                           ProcessMessages();
                         }));
      if (!editor.Context.UndoObj.CanUndo()) state.SkipWithError("nothing has changed");
    }
    state.SetIterationTime(slowest);
  }
}

/// Until the strip shows it too. Told of a saving, the strip paints at once what it would paint in pauses.
double SecondsWithStrip(TOpenEditor& editor, const std::function<void()>& command) {
  return Seconds([&] {
    command();
    ProcessMessages();
    editor.Context.Notices.Saved.Call();
  });
}

void FrameAllPages(benchmark::State& state, bool timesUndo) {
  for (auto _ : state) {
    TOpenEditor editor(Book());
    editor.TurnTo(5);
    const double framing = SecondsWithStrip(editor, [&] { SetFrame(editor.Context, scopeProject, {}, 2); });
    const double undoing = SecondsWithStrip(editor, [&] { editor.Undo(); });
    state.SetIterationTime(timesUndo ? undoing : framing);
  }
}

/// The pages as `change` leaves them. `more` is timed with them.
void LoadAndPaintBare(
    benchmark::State& state, const std::function<void(TEditorContext&)>& change,
    const std::function<void()>& more = [] {}) {
  QBuffer stored;
  stored.open(QIODevice::ReadWrite);
  {
    TOpenEditor editor(Book());
    change(editor.Context);
    editor.Context.Document.SaveToStream(stored);
  }
  for (auto _ : state)
    state.SetIterationTime(Seconds([&] {
      more();
      TdtpDocument document;
      stored.seek(0);
      document.LoadFromStream(stored);
      for (int index = 0; index < document.GetPageCount(); ++index) {
        TdtpPage& page = *document.GetLoadedPages(index);
        TStripPictures::Paint(document, page);
        page.DropPictures();
      }
    }));
}

void FrameAllPagesBare(benchmark::State& state, int width) {
  LoadAndPaintBare(state, [width](TEditorContext& context) { SetFrame(context, scopeProject, {}, width); });
}

/// A photo of 24 megapixels in a book of its own, for turning saves the pages.
void TurnPhoto(benchmark::State& state, bool isBare) {
  static const QByteArray large = EncodeJpeg(MakePhoto(6000, 4000, 1), {.Quality = 90});
  for (auto _ : state) {
    {
      const QString file = NewBook(100);
      TOpenEditor editor(file);
      editor.TurnTo(5);
      const QString working = SelectFirstPhoto(editor).Image().GetFileName();
      const QString full = editor.Context.ProjectFolder() + "Images/" + FileNameOf(working);
      WriteFileSafely(full, large);
      state.SetIterationTime(Seconds([&] {
        if (isBare) {
          for (const QString& copy : {full, working}) ImageEnTools::JpegRotate(copy, copy + ".jpg", 90);
          editor.Context.Document.SaveToFile(ProjectPaths::DatFileOf(file));
        } else {
          editor.Context.Commands.acShapeRotateRight.trigger();
          ProcessMessages();
        }
      }));
      if (!isBare && !editor.Context.UndoObj.CanUndo()) state.SkipWithError("nothing was turned");
    }
    ProjectPathDelete();
  }
}

// Ready-made content. ---------------------------------------------------------------------------------------

void TileInnerPages(TEditorContext& context) {
  SetBackground(context, {ResourcesFolder() + "Backgrounds/leinen.jpg", "TILE"},
                {"BACKGROUND", 1, context.Document.GetPageCount() - 1});
}

void TileAllPages(benchmark::State& state) {
  for (auto _ : state) {
    const TPeakMemory peak(state);
    TOpenEditor editor(Book());
    editor.TurnTo(5);
    state.SetIterationTime(SecondsWithStrip(editor, [&] { TileInnerPages(editor.Context); }));
    peak.Count();
  }
}

void TileAllPagesBare(benchmark::State& state) {
  TBitmap32 picture;
  LoadAndPaintBare(
      state,
      [&picture](TEditorContext& context) {
        TileInnerPages(context);
        TdtpShape* background = FindShapeByName("BACKGROUND", *context.Document.GetLoadedPages(1));
        picture = LoadImageFile(context.ProjectFolder() + "Images/" +
                                FileNameOf(ShapeRoles::AsBitmap(background)->Image().GetFileName()));
      },
      [&picture] { benchmark::DoNotOptimize(EncodeJpeg(picture, {.Quality = 100})); });
}

/// The shop's own and so many copies of them, in a new last category of that kind.
void InstallCopies(TXmlNode resources, const QString& kind, int count) {
  TXmlNode resource = GetResourceNode(resources, kind, {}, "ALB000020");
  TXmlNode files = resource.Child("files"), category = resource.Child("categories").Append("category");
  for (const auto& [name, value] : {std::pair{"id", "NEW"}, {"type", "item"}, {"de", "Neu"}})
    category.SetAttribute(name, value);
  const QString folder = ProgramFolder() + resource.AttributeOr("path");
  const int originals = files.ChildCount();
  for (int i = 0; i < count; ++i) {
    TXmlNode file = files.AppendCopy(files.ChildAt(i % originals));
    const QString original = folder + file.AttributeOr("filename"), id = kind + QString::number(i);
    for (const QString& extension : {ExtensionOf(original), QString(".jpg")})
      LinkFileTo(ChangeExtension(original, extension), folder + id + extension);
    file.SetAttribute("id", id);
    file.SetAttribute("filename", id + ExtensionOf(original));
    TXmlNode item = category.ChildOrAppend("items").Append("item");
    item.SetAttribute("id", id);
    item.SetAttribute("type", "PHOTOBOOKCOVER");
  }
}

/// The five sheets alone, over the book and with more than 2,000 resources. Here the book has the sheet of
/// templates, which the automatic layout takes from it in the whole editor.
struct TManyResources {
  TManyResources() {
    static const auto many = [] {
      const auto list = TXmlDocument::FromBytes(Variables::xmlResources->ToBytes());
      for (const auto& [kind, count] : {std::pair{"templates", 200},
                                        {"designs", 100},
                                        {"masks", 300},
                                        {"backgrounds", 600},
                                        {"cliparts", 800}})
        InstallCopies(list->Root(), kind, count);
      return list;
    }();
    Context.ProjectLoad(Book());
    Usual = std::exchange(Variables::xmlResources, many);
    Context.Sheets.setGeometry(0, 0, 340, 900);
    Context.View.hide();
    Window.resize(340, 900);
    Window.show();
    ProcessMessages();
  }
  ~TManyResources() {
    Context.Close();
    Variables::xmlResources = Usual;
  }

  void Fill() {
    Context.Notices.Loaded.Call();
    ProcessMessages();
  }

  TForm Window;
  TEditorContext Context{Window};
  TResourceTabs Tabs{Context};
  std::shared_ptr<TXmlDocument> Usual;
};

void FillLists(benchmark::State& state) {
  TManyResources lists;
  for (auto _ : state) state.SetIterationTime(Seconds([&] { lists.Fill(); }));
  if (lists.Tabs.Templates.List->Count() < 200 || lists.Tabs.Cliparts.List->Count() < 800)
    state.SkipWithError("the lists lack something");
}

/// The slowest of all sheets, until the first row has its pictures.
void ChangeCategory(benchmark::State& state) {
  TManyResources lists;
  lists.Fill();
  TResourceTabs& tabs = lists.Tabs;
  for (auto _ : state) {
    double slowest = 0;
    for (TResourceSheet* sheet :
         {&tabs.Templates, &tabs.Designs, &tabs.Masks, &tabs.Backgrounds, &tabs.Cliparts}) {
      lists.Context.Sheets.SelectTab(sheet->Kind.Tab);
      TExplorerList& list = *sheet->List;
      slowest = std::max(slowest, Seconds([&] {
                           sheet->Categories->setCurrentIndex(sheet->Categories->count() - 1);
                           emit sheet->Categories->activated(sheet->Categories->currentIndex());
                           for (int index = 0; index < list.Columns(); ++index)
                             while (!list.Loader().Find(list.Item(index).FileName)) ProcessMessages();
                           list.viewport()->repaint();
                         }));
    }
    state.SetIterationTime(slowest);
  }
}

// The whole book. -------------------------------------------------------------------------------------------

void AddDoublePage(benchmark::State& state) {
  {
    TOpenEditor editor(NewBook(98));
    editor.TurnTo(5);
    const int tile = editor.Strip.Count() - 1;
    for (auto _ : state)
      state.SetIterationTime(
          Seconds([&] { emit editor.Strip.ItemClicked(tile, editor.Strip.CellRect(tile).topRight()); }));
    if (editor.Context.Document.GetPageCount() != 51) state.SkipWithError("no page was added");
  }
  ProjectPathDelete();
}

void VisitEveryPage(benchmark::State& state) {
  const QString& file = Book();
  for (auto _ : state) {
    const TPeakMemory peak(state);
    TOpenEditor editor(file);
    state.SetIterationTime(Seconds([&] {
      for (int index = 1; index < editor.Context.Document.GetPageCount(); ++index) editor.TurnTo(index);
    }));
    peak.Count();
  }
}

}  // namespace

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  TSampleProgram program;
  program.Parts.Settings().SetPrgDirectory(ProgramFolder());
  TDefaultLogger::SetInstance(nullptr);
  for (const char* message : {"qualityeditor", "spineadjustment"}) PortalTools::DisableMessage(message);

  const std::pair<const char*, void (*)(benchmark::State&)> runs[] = {
      {"Open", Open},
      {"OpenLonger", OpenWithoutPreviewsLonger},
      {"PreviewsBare", PreviewsBare},
      {"DragStep", DragStep},
      {"TypedLetter", TypedLetter},
      {"TurnPage", TurnPage},
      {"DropPhoto", DropPhoto},
      {"UndoDrop", UndoDrop},
      {"Recount", Recount},
      {"ReleaseBar", ReleaseBar},
      {"FrameAll", [](benchmark::State& state) { FrameAllPages(state, false); }},
      {"FrameAllBare", [](benchmark::State& state) { FrameAllPagesBare(state, 2); }},
      {"UndoFrameAll", [](benchmark::State& state) { FrameAllPages(state, true); }},
      {"UndoFrameAllBare", [](benchmark::State& state) { FrameAllPagesBare(state, 0); }},
      {"TurnPhoto", [](benchmark::State& state) { TurnPhoto(state, false); }},
      {"TurnPhotoBare", [](benchmark::State& state) { TurnPhoto(state, true); }},
      {"TileAll", TileAllPages},
      {"TileAllBare", TileAllPagesBare},
      {"FillLists", FillLists},
      {"ChangeCategory", ChangeCategory},
      {"AddDoublePage", AddDoublePage},
      {"VisitEveryPage", VisitEveryPage}};
  for (const auto& [name, run] : runs)
    benchmark::RegisterBenchmark(name, run)->UseManualTime()->Iterations(1)->Repetitions(3)->Unit(
        benchmark::kMillisecond);
  // These photos name no camera, and nobody is here to answer the question about them.
  RemoveFolder(ResourcesFolder() + "Html/IMAGEENHANCEMENTINFO");
  return RunRounds(
      argc, argv,
      {Below("Editor: open a book of 100 pages", "Open", 1000),
       Ratio("Editor: longer without previews", "OpenLonger", "PreviewsBare", 1.3),
       Below("Editor: drag step, 95th percentile", "DragStep", 16),
       Below("Editor: typed letter, 95th percentile", "TypedLetter", 16),
       Below("Editor: turn a page", "TurnPage", 100), Below("Editor: drop a photo", "DropPhoto", 150),
       Below("Editor: undo the drop", "UndoDrop", 150), Below("Editor: recount", "Recount", 20),
       Below("Editor: from a bar to the repainted page", "ReleaseBar", 150),
       Ratio("Editor: a frame on all pages", "FrameAll", "FrameAllBare", 1.5),
       Ratio("Editor: undo that frame", "UndoFrameAll", "UndoFrameAllBare", 1.5),
       Ratio("Editor: turn a photo of 24 MP", "TurnPhoto", "TurnPhotoBare", 1.3),
       Ratio("Editor: a tiled background on all pages", "TileAll", "TileAllBare", 1.5),
       Below("Editor: peak memory with that", "TileAll#MiB", 800),
       Below("Editor: fill the lists with 2,000 resources", "FillLists", 300),
       Below("Editor: first tiles of another category", "ChangeCategory", 100),
       Below("Editor: add a double page", "AddDoublePage", 1000),
       Below("Editor: peak memory", "VisitEveryPage#MiB", 600)});
}

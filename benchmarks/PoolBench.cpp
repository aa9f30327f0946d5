// Both ways of import with 200 photos of 24 megapixels, beside their bare calls on as many threads, and a
// folder of 5,000 photos in a list. POOL_BENCH_PHOTOS names another number for the import.
#include <vips/vips.h>  // before Qt, whose keywords it uses as names

// Ours and Qt's.
#include "PeakMemory.h"
#include "Photos.h"
#include "Rounds.h"
#include "foundation/imaging/PhotoFile.h"
#include "operations/photolist/PhotoList.h"
#include "operations/pool/ImageImport.h"
#include "operations/pool/PhotoWorkers.h"
#include "operations/pool/PoolImages.h"
#include "operations/pool/ProjectImagePool.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/Turn.h"
#include "platform/images/Exif.h"
#include "platform/images/Icc.h"
#include "platform/images/Thumbnail.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/dialogs/UiServices.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"
#include "support/Profiles.h"

#include <QBuffer>
#include <QElapsedTimer>
#include <QScrollBar>
#include <QTemporaryDir>
#include <QTimer>

namespace {
// Times the photo import of RunImport, in both its ways, against loops on a thread pool that make
// just the needed library calls, and times a photo list over a large folder. main() builds a
// temporary program folder and the global settings, then hands RunRounds the figures, which find
// their benchmarks by name and arguments. Photos are made at first use of their kind and reused by
// later runs, while the project folder is emptied before the loop of each import. The counters
// carry what one iteration time can't: stalls, peak memory, sorting and scrolling.
constexpr int Side = 1024, DecodedAtOnce = 4, PhotosInFolder = 5000;
// The order counts: the values index the four lists in Photos(), name the folders Photos0 to
// Photos3, and stand in the benchmark names that main() looks up, where "kind:1" is Telephone.
enum TPhotoKind { Plain, Telephone, Grey, GreyWithProfile };
enum TWay { ByEditor, ByProjectPool };

/// Camera data of the sample shop's photos, with another orientation.
QByteArray ExampleExif(int number, int orientation) {
  // Relative to the working directory. The examples are taken in turn, so the folder must hold at
  // least one file, or the remainder divides by zero.
  const QStringList examples = ListFiles("examples");
  return WithExifOrientation(ReadImageInfo("examples/" + examples[number % examples.size()]).Exif,
                             orientation);
}

/// As scanners write old family photos.
QByteArray GreyJpeg(int number, const QByteArray& profile) {
  QBuffer file;
  MakePhoto(6000, 4000, number).AsImage().convertToFormat(QImage::Format_Grayscale8).save(&file, "jpg", 92);
  QByteArray jpeg = file.data();
  if (profile.isEmpty()) return jpeg;
  // The length is given because the text holds a zero byte, at which a plain literal would end: 11
  // letters, the zero, then the piece's number and the number of pieces, both 1.
  const QByteArray content = QByteArray("ICC_PROFILE\0\1\1", 14) + profile;
  // A JPEG segment's length counts its own two bytes but not the marker, high byte first. A
  // profile of 500 bytes gives 514 of content and a length of 516, written as 2 and 4. Two bytes
  // hold 65,535 at most, which leaves 65,519 for the profile.
  const auto length = content.size() + 2;
  // Position 2 is just behind the two bytes that open every JPEG file.
  return jpeg.insert(2, QByteArray("\xFF\xE2") + char(length >> 8) + char(length) + content);
}

QByteArray MakeJpeg(qint64 kind, int number) {
  if (kind == Grey || kind == GreyWithProfile)
    return GreyJpeg(number, kind == Grey ? QByteArray() : GreyProfileOf(1.8));
  // Orientation 6 asks for a quarter turn to the right, so a Telephone photo has to be both turned
  // and converted from its wide profile; a Plain one has orientation 1 and no profile.
  return EncodeJpeg(MakePhoto(6000, 4000, number),
                    {.Quality = 92,
                     .Exif = ExampleExif(number, kind == Plain ? 1 : 6),
                     .IccProfile = kind == Plain ? QByteArray() : WideProfile()});
}

/// Names for a few different files: they are in the system's cache, and take little room.
QStringList WriteFolder(const QString& folder, int count, int different,
                        const std::function<QByteArray(int)>& photo) {
  CreateFolder(folder);
  QStringList files;
  for (int number = 0; number < count; ++number) {
    // The name is appended as it is, so the folder must end with a slash.
    files << folder + QString("DSC%1.jpg").arg(number);
    // With two different photos, numbers 0 and 1 are written, 2 links to 0, 3 to 1, and so on. The
    // target is there already, since its number is below "different". The cast gives both branches
    // the type void.
    number < different ? WriteFileSafely(files.back(), photo(number))
                       : void(LinkFileTo(files[number % different], files.back()));
  }
  return files;
}

const QStringList& Photos(qint64 kind) {
  // An empty list means that this kind has not been made yet. The lists live as long as the
  // program, so the reference handed out stays valid for later repetitions.
  static QStringList folders[4];
  if (folders[kind].isEmpty())
    folders[kind] = WriteFolder(ProgramFolder() + QString("Photos%1/").arg(kind),
                                qEnvironmentVariable("POOL_BENCH_PHOTOS", "200").toInt(), 2,
                                std::bind_front(MakeJpeg, kind));
  return folders[kind];
}

// ALB_1 must agree with the id in RunImport and with the name that main() gives to
// Variables::Project.
QString EmptyProject() {
  const QString project = ProgramFolder() + "Projects/ALB_1/";
  RemoveFolder(project);
  for (const char* folder : {"Images", "Thumbnails"}) CreateFolder(project + folder);
  return project;
}

/// Gives how many have entered.
int RunImport(qint64 way, const QStringList& photos) {
  // List and images are new with each call, so the count holds this import's photos alone and can
  // be compared with photos.size().
  if (way == ByEditor) {
    TThumbnailList list;
    TPoolImages images;
    AddImagesToPoolNew(photos, list, images);
    return images.GetItemCount();
  }
  TNonPrintProject project;
  project.SetProjectId("ALB_1");
  TProjectImagePool pool(MainApp.GetContainer()->GetSettings());
  pool.SetSourceProject(&project);
  TFileErrors errors;
  return pool.AddNewImages(photos, *MainApp.GetUIServices(), errors);
}

// Taken from nanoseconds to keep fractions: 2,500,000 ns give 2.5, where elapsed() would give 2.
double Milliseconds(const QElapsedTimer& clock) { return static_cast<double>(clock.nsecsElapsed()) / 1e6; }

void Import(benchmark::State& state) {
  // Made ahead of the loop, so that writing the photos is not on the clock.
  const QStringList& photos = Photos(state.range(0));
  EmptyProject();
  const TPeakMemory memory(state);
  double stall = 0;
  QElapsedTimer sinceBeat;
  QTimer beat;
  // The beat comes through the message loop of this thread. While the import keeps the thread busy
  // no beat arrives, and the gap between two beats is the time for which a window would have stood
  // still.
  beat.callOnTimeout([&] {
    stall = std::max(stall, Milliseconds(sinceBeat));
    sinceBeat.start();
  });
  beat.start(5);
  sinceBeat.start();
  // An import that drops photos would look fast, so a smaller count ends the run with an error.
  for (auto _ : state)
    if (RunImport(state.range(1), photos) != photos.size()) return state.SkipWithError("photos were refused");
  // The stretch since the last beat counts as well. Without it, an import that never handles
  // messages would show a stall of 0.
  state.counters["ms"] = std::max(stall, Milliseconds(sinceBeat));
  memory.Count();
}

/// From the click, two seconds into an import, to its end.
void Abort(benchmark::State& state) {
  const QStringList& photos = Photos(Telephone);
  EmptyProject();
  QElapsedTimer sinceClick;
  QTimer click;
  click.setSingleShot(true);
  // Runs inside the import, when that handles messages, and presses abort by setting the flag of
  // the progress window, if this is the modal one. The clock starts first, so that the reaction is
  // measured from here.
  click.callOnTimeout([&] {
    sinceClick.start();
    if (auto* form = qobject_cast<TfrmPleaseWaitProgress*>(QApplication::activeModalWidget()))
      form->Err = true;
  });
  click.start(2000);
  for (auto _ : state) {
    // All photos entered means that the click came too late or had no effect, and then there is no
    // time to report.
    if (RunImport(state.range(0), photos) == photos.size()) return state.SkipWithError("it was not aborted");
    // The library wants seconds: 850 ms are handed over as 0.85. As the time is set by hand, the
    // two seconds before the click are left out.
    state.SetIterationTime(Milliseconds(sinceClick) / 1000);
  }
}

template <class TWork>
void OnThreads(benchmark::State& state, TPhotoKind kind, TWork work) {
  const QStringList& photos = Photos(kind);
  const QString project = EmptyProject();
  QThreadPool threads;
  // Lowers the number of threads but never raises it: 16 become 4, while 2 stay 2.
  if (kind == Telephone) threads.setMaxThreadCount(std::min(DecodedAtOnce, threads.maxThreadCount()));
  for (auto _ : state) {
    for (const QString& photo : photos)
      threads.start([=] {
        work(photo, project + "Images/" + FileNameOf(photo), project + "Thumbnails/" + FileNameOf(photo));
      });
    // start() may just queue a task. Without waiting, the clock would stop before the work is
    // done.
    threads.waitForDone();
  }
}

void WriteThumbnail(const QString& copy, const QString& thumbnail) {
  // Reads the copy, not the source, so the copy must be complete before this is called.
  SavePhoto(LoadThumbnail(copy, {Side, Side}), thumbnail, {.Quality = 90});
}

void BarePlain(benchmark::State& state) {
  OnThreads(state, Plain, [](const QString& photo, const QString& copy, const QString& thumbnail) {
    CopyFileTo(photo, copy);
    WriteThumbnail(copy, thumbnail);
  });
}

void PlainByVips(benchmark::State& state) {
  OnThreads(state, Plain, [](const QString& photo, const QString& copy, const QString& thumbnail) {
    CopyFileTo(photo, copy);
    VipsImage* image = nullptr;
    void* jpeg = nullptr;
    size_t size = 0;
    // The options end with a null pointer. libvips computes pixels on demand, so much of the work
    // falls into the saving; if the first call fails, the second is not made.
    if (vips_thumbnail(qPrintable(copy), &image, Side, "height", Side, "no_rotate", TRUE, nullptr) != 0 ||
        vips_jpegsave_buffer(image, &jpeg, &size, "Q", 90, nullptr) != 0)
      qFatal("%s", vips_error_buffer());
    // The bytes are wrapped, not copied, so the buffer may be freed only after the file is
    // written.
    WriteFileSafely(thumbnail,
                    QByteArray::fromRawData(static_cast<const char*>(jpeg), static_cast<qsizetype>(size)));
    g_free(jpeg);
    g_object_unref(image);
  });
}

void BareTelephone(benchmark::State& state) {
  OnThreads(state, Telephone,
            [wide = WideProfile(), srgb = SrgbProfile()](const QString& photo, const QString& copy,
                                                         const QString& thumbnail) {
              TBitmap32 picture = LoadJpeg(ReadFile(photo));
              // The colours go from the profile that MakeJpeg embeds to sRGB, then the picture is
              // turned as orientation 6 asks, 6000 by 4000 becoming 4000 by 6000. The thumbnail
              // comes last, from the finished copy.
              ConvertColors(picture, wide, srgb);
              TurnRight(picture);
              SavePhoto(picture, copy, {.Quality = BestQuality});
              WriteThumbnail(copy, thumbnail);
            });
}

/// The time to the first tile with its picture; as counters that to the final order, and the slowest of the
/// steps through the folder but for one in twenty.
void LargeFolder(benchmark::State& state) {
  const QString folder = ProgramFolder() + "Large/";
  // Made once for all repetitions: 30 files are written, the other 4,970 are links to them.
  if (!FolderExists(folder)) {
    const TBitmap32 photo = MakePhoto(3000, 2000, 1);
    WriteFolder(folder, PhotosInFolder, 30,
                [&](int number) { return EncodeJpeg(photo, {.Exif = ExampleExif(number, 1)}); });
  }
  TPhotoList list;
  list.resize(1200, 800);
  list.SetColumns(6);
  list.SetOrder({isoPictureDate});
  list.show();
  // The empty list is shown and painted before the clock starts, so building the window is not
  // counted.
  ProcessMessages();
  QElapsedTimer clock;
  for (auto _ : state) {
    clock.start();
    list.ShowFolder(folder, "*.jpg");
    ProcessMessagesWhile([&] { return list.Loader().Files().isEmpty(); });
    // The clock runs on after this, so "ms to sort" also counts from ShowFolder and includes the
    // time to the first tile.
    state.SetIterationTime(Milliseconds(clock) / 1000);
    ProcessMessagesWhile([&] { return list.IsReading(); });
    state.counters["ms to sort"] = Milliseconds(clock);
  }
  std::vector<double> steps;
  for (int step = 0; step < 200; ++step) {
    clock.start();
    list.verticalScrollBar()->triggerAction(QAbstractSlider::SliderSingleStepAdd);
    ProcessMessages();
    steps.push_back(Milliseconds(clock));
    // Waits until 16 ms have passed since the step began and handles messages meanwhile, so
    // loading can go on between steps. Its time is not in the measured value, which was stored
    // just before.
    ProcessMessagesWhile([&] { return clock.elapsed() < 16; });
  }
  std::ranges::sort(steps);
  // Of 200 sorted steps this takes index 190, which leaves the nine slowest above it.
  state.counters["ms a step"] = steps[steps.size() * 19 / 20];
}

void Once(benchmark::internal::Benchmark* run) {
  // One iteration, because the project folder is emptied before the loop and not within it. Each
  // repetition calls the function anew. The three here take the place of the eleven that RunRounds
  // asks for by default.
  run->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3);
}
// Eight runs, four kinds by two ways. Real time is needed because work on other threads would be
// missing from this thread's processor time.
BENCHMARK(Import)
    ->ArgNames({"kind", "pool"})
    ->ArgsProduct({{Plain, Telephone, Grey, GreyWithProfile}, {ByEditor, ByProjectPool}})
    ->Apply(Once)
    ->UseRealTime();
BENCHMARK(Abort)->ArgName("pool")->Arg(ByEditor)->Arg(ByProjectPool)->Apply(Once)->UseManualTime();
BENCHMARK(BarePlain)->Apply(Once)->UseRealTime();
BENCHMARK(PlainByVips)->Apply(Once)->UseRealTime();
BENCHMARK(BareTelephone)->Apply(Once)->UseRealTime();
BENCHMARK(LargeFolder)->Apply(Once)->UseManualTime();

struct TBenchContainer : TAppDataContainer {
  TSettings& GetSettings() override { return Settings; }
  TSettings Settings;
};
}  // namespace

int main(int argc, char** argv) {
  std::vector<TFigure> figures;
  // "0" and "1" are ByEditor and ByProjectPool as they appear in the benchmark names. What follows
  // a # is the name of a counter, which must be spelt as the benchmark sets it.
  for (const std::string way : {"0", "1"}) {
    const std::string name = way == "0" ? "Editor's import: " : "Assistant's import: ";
    const std::string plain = "Import/kind:0/pool:" + way, turned = "Import/kind:1/pool:" + way;
    figures.insert(figures.end(),
                   {Ratio(name + "plain photos / bare calls", plain, "BarePlain", 1.3),
                    Ratio(name + "plain photos / libvips", plain, "PlainByVips", 1),
                    Ratio(name + "turned, wide gamut / bare calls", turned, "BareTelephone", 1.3),
                    Ratio(name + "grey with a profile / without", "Import/kind:3/pool:" + way,
                          "Import/kind:2/pool:" + way, 1.3),
                    Below(name + "peak of added memory", turned + "#MiB", 1200),
                    Below(name + "longest stall, plain photos", plain + "#ms", 100),
                    Below(name + "longest stall, turned photos", turned + "#ms", 100),
                    Below(name + "abort", "Abort/pool:" + way, 3000)});
  }
  figures.insert(figures.end(),
                 {Below("Folder of 5,000 photos: first tiles", "LargeFolder", 300),
                  Below("Folder of 5,000 photos: sorted by date", "LargeFolder#ms to sort", 1000),
                  Below("Folder of 5,000 photos: scrolling", "LargeFolder#ms a step", 16)});
  // liborc, which compiles loops for libvips, frees them without a lock: several threads would crash. So it
  // keeps them.
  qputenv("ORC_CODE", "debug");
  // The variable above is set first, so that it is in place when libvips starts.
  if (VIPS_INIT(argv[0]) != 0) return 1;
  // One thread for each libvips call, as OnThreads already runs many calls side by side. The cache
  // of operations is off, or a repetition could get the thumbnail of the same path from memory.
  vips_concurrency_set(1);
  vips_cache_set_max(0);
  const TApplication application(argc, argv);
  const QTemporaryDir folder;
  // Comes before the first ProgramFolder() below, as settings, photos and projects all take their
  // paths from it. The temporary folder goes when main() ends.
  SetProgramFolder(folder.path());
  const auto container = std::make_shared<TBenchContainer>();
  container->Settings.SetPrgDirectory(ProgramFolder());
  container->Settings.SetProjectsPath(ProgramFolder() + "Projects/");
  container->Settings.SetPoolImageAutoRotate(true);
  MainApp.SetContainer(container);
  MainApp.SetUIServices(std::make_shared<TUIServices>());
  Variables::Project.SetPatch(ProgramFolder() + "Projects/");
  Variables::Project.SetName("ALB_1");
  return RunRounds(argc, argv, figures);
}

#include "layout/auto/LayoutCoordinator.h"

#include "foundation/core/UserInterfaceThread.h"
#include "layout/auto/Layouter.h"
#include "layout/auto/PageLayouter.h"
#include "layout/auto/PhotoFit.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/text/Format.h"

#include <QCoreApplication>
#include <QThreadPool>

#include <mutex>
#include <optional>

namespace {

/// Where one layout cuts off a head, the next of its type may show it.
constexpr int MostDraws = 4;
/// The last layout need not suit the photos, so chance has more to choose from.
constexpr int MostLastDraws = 12;

/// A suggestion more or less is no reason to trouble the customer.
void IgnoringErrors(const QString& method, const std::function<void()>& work) try {
  work();
} catch (const std::exception& error) {
  const QString unit = "TLayoutCoordinator";
  const QString ignored =
      Format("Exception of type %s with message \"%s\" is ignored. Raised from method \"%s\"",
             {ExceptionClassName(error), ExceptionMessage(error), QualifiedName(method, unit)});
  if (QCoreApplication::closingDown())
    LogExceptAction(unit, method, error, eaRemoved, "Application is destroyed. " + ignored, llInfo);
  else
    LogExceptAction(unit, method, error, eaRemoved, ignored + ". Callstack: " + GetExceptionStackTrace(error),
                    llWarn);
}

/// What the tasks of a job share, and keep alive.
struct TLayoutJob {
  void RunTask(int slot, TChance chance) {
    const TSingleCore alone;
    QList<TLayoutBoxInfo> boxes;
    IgnoringErrors("CreateAndRunTask", [&] {
      TOptions options = Options;
      const auto types = Config.LayoutTypes.size();
      options.LayoutType = Config.LayoutTypes.at(slot % types);
      const TPageInfo& page = Pages.at(slot / types);
      boxes = GentlestOf(MostDraws, page, [&] {
        return TPageLayouter(Config, chance.Split(), Stop).CreatePageLayout(page, Images, options);
      });
    });
    const std::scoped_lock lock(Lock);
    Results[slot] = boxes;
    while (Delivered < Results.size() && Results[Delivered]) Deliver(*Results[Delivered++]);
    if (Delivered == Results.size()) Finish();
  }

  QList<TLayoutBoxInfo> GentlestOf(int draws, const TPageInfo& page,
                                   const std::function<QList<TLayoutBoxInfo>()>& draw) const {
    TGentlestLayout gentlest(Images, {0, 0, page.Width, page.Height});
    // Where chance picks the photos, another draw would show others.
    if (Options.BoxCount < Images.size()) draws = 1;
    for (; draws > 0 && gentlest.Missing() > 0 && !Stop.stop_requested(); --draws) gentlest.Offer(draw());
    return gentlest.Boxes();
  }

  void Finish() {
    if (!HasFoundLayout && !Stop.stop_requested())
      IgnoringErrors("Finish", [&] {
        const TPageInfo& page = Pages.front();
        Deliver(GentlestOf(MostLastDraws, page, [&] {
          return GetAdditionalInvalidLayout(Config, Config.LayoutTypes, page, Images, Options,
                                            LastChance.Split());
        }));
      });
    Post(Receiver.LayoutCreationFinished);
  }

  void Deliver(const QList<TLayoutBoxInfo>& boxes) {
    if (boxes.isEmpty()) return;
    HasFoundLayout = true;
    for (const TImageInfo& photo : Photos)
      if (photo.GetBitmap && !Stop.stop_requested()) IgnoringErrors("Deliver", photo.GetBitmap);
    Post([receive = Receiver.LayoutBoxFinished, boxes] { receive(boxes); });
  }

  /// The job is stopped in the thread that asks here, so no receiver is called after it has gone.
  void Post(const std::function<void()>& call) const {
    if (Stop.stop_requested()) return;
    RunLater([call, stop = Stop] {
      if (!stop.stop_requested()) IgnoringErrors("Post", call);
    });
  }

  TDefVeririZadudeConfig Config;
  QList<TPageInfo> Pages;
  QList<TInputImage> Images;
  std::vector<TImageInfo> Photos;
  TOptions Options;
  TLayoutCoordinator::TReceiver Receiver;
  std::stop_token Stop;
  TChance LastChance;
  std::mutex Lock;  ///< of what follows
  std::vector<std::optional<QList<TLayoutBoxInfo>>> Results;
  size_t Delivered = 0;
  bool HasFoundLayout = false;
};

}  // namespace

void TLayoutCoordinator::GenerateLayout(const TDefVeririZadudeConfig& config, const QList<TPageInfo>& pages,
                                        const TImageFilenameResolver& photos, const TOptions& options) {
  const auto job = std::make_shared<TLayoutJob>();
  job->Config = config;
  job->Pages = pages;
  job->Images = photos.GetInputImageArray();
  for (const int id : photos.GetImageInfoKeys()) job->Photos.push_back(photos.GetImageInfo(id));
  job->Options = options;
  job->Receiver = FReceiver;
  job->Stop = FStop.get_token();
  const auto taskCount = static_cast<int>(pages.size() * config.LayoutTypes.size());
  job->Results.resize(taskCount);
  if (taskCount == 0) job->Finish();
  for (int slot = 0; slot < taskCount; ++slot)
    QThreadPool::globalInstance()->start([job, slot, chance = TChance()] { job->RunTask(slot, chance); });
}

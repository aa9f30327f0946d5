#pragma once

#include <QEventLoop>
#include <QStringList>
#include <QThreadPool>

#include <exception>
#include <functional>
#include <stop_token>
#include <type_traits>

/// Ends the work on a photo after the import was stopped; no fault of the photo.
class EImportStopped : public std::exception {};
void CheckNotStopped(const std::stop_token& stop);

/// Works on photos side by side, one thread for each processor, in the order in which they were started.
/// Made and used in the user-interface thread.
class TPhotoWorkers {
 public:
  using TWork = std::function<void(const std::stop_token&)>;
  /// Called in the user-interface thread for every work, with what it raised.
  using TDone = std::function<void(const std::exception_ptr&)>;

  TPhotoWorkers() = default;
  /// Stops, and waits until every work has reported.
  ~TPhotoWorkers();

  void Start(TWork work, TDone done);
  /// Work that has not begun ends with EImportStopped; the rest looks at its token.
  void Stop() { FStop.request_stop(); }
  bool IsStopped() const { return FStop.stop_requested(); }
  int BusyCount() const { return FBusyCount; }
  /// So many photos under way keep every thread fed. More would only fill the disk with unfinished ones.
  int PhotosAtOnce() const { return 2 * FThreads.maxThreadCount(); }

 private:
  std::stop_source FStop;
  int FBusyCount = 0;
  QThreadPool FThreads;
};

/// Lets messages run, and asks between them whether to go on.
void ProcessMessagesWhile(const std::function<bool()>& isBusy, QEventLoop::ProcessEventsFlags flags = {});

/// Runs all of them side by side, on any thread; what they raise is dropped. The windows go on painting
/// meanwhile, and take no input.
void WorkOnEach(qsizetype count, const std::function<void(qsizetype index)>& work);

/// What `look` finds out about each file; a default value where it has raised. Hundreds of files on a card
/// take seconds.
template <class TLook>
auto LookAtFiles(const QStringList& files, const TLook& look) {
  QList<std::invoke_result_t<TLook, const QString&>> found(files.size());
  WorkOnEach(files.size(),
             [&, results = found.data()](qsizetype index) { results[index] = look(files[index]); });
  return found;
}

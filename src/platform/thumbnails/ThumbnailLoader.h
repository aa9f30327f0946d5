#pragma once

#include <QCache>
#include <QDateTime>
#include <QHash>
#include <QImage>
#include <QMutex>
#include <QObject>
#include <QThreadPool>

#include <stop_token>
#include <vector>

/// Loads the pictures of files on several threads and keeps those that were shown last. Only what is wanted
/// now is loaded: whoever scrolls past a thousand photos does not wait for them.
class TThumbnailLoader : public QObject {
  Q_OBJECT
 public:
  struct TWanted {
    QString File;
    QSize Limits;
  };
  /// A picture as it was loaded; the limits tell whether a larger one is worth loading.
  struct TLoaded {
    QImage Picture;  ///< as it is stored; empty when the file cannot be shown
    QSize Limits;
    int Orientation = 1;  ///< that the camera has noted
    /// The file's time from before it was read: a change meanwhile makes the picture an old one.
    QDateTime Changed = {};
  };

  TThumbnailLoader();
  ~TThumbnailLoader() override;

  /// The picture when it is there, perhaps a smaller one than wanted now; none before it was loaded.
  const TLoaded* Find(const QString& file) const { return FLoaded.object(file); }
  /// Takes the place of all earlier wishes that no thread has begun yet.
  void Want(std::vector<TWanted> wanted);
  /// The file has changed.
  void Forget(const QString& file);

  QStringList Files() const { return FLoaded.keys(); }
  void Insert(const QString& file, const TLoaded& loaded);

 signals:
  void Loaded(const QString& file);

 private:
  void Work();
  void TakeOver(const QString& file, int ticket, const TLoaded& loaded);

  QCache<QString, TLoaded> FLoaded;
  QMutex FMutex;
  std::vector<TWanted> FPending;  ///< the last one goes first
  QHash<QString, int> FInWork;    ///< file and ticket; a result without its ticket is out of date
  int FTickets = 0, FWorkers = 0;
  std::stop_source FEnd;
  QThreadPool FThreads;
};

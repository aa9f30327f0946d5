#pragma once

#include <QByteArray>
#include <QIODevice>
#include <QString>

#include <vector>

/// Where the bytes of a stream are: in memory, in the file that the container was loaded from, or in its
/// working file (a temporary one, or the container file itself when that is worked on in place).
enum class TnqPlace { Memory, External, Working };

struct TnqIndexItem {
  QString Name;
  TnqPlace Place = TnqPlace::Memory;
  qint64 Start = 0, Size = 0;
  QByteArray Content = {};  ///< only in memory
};
using TnqIndex = std::vector<TnqIndexItem>;

/// The head and the list of streams as they stand in a container file. Raises EStorageError when they do not
/// fit the bytes that are really there.
TnqIndex ReadHeaderAndIndex(QIODevice& source);

/// The two forms of head and list: a saved container names its maker, one that is worked on in place does
/// not.
enum class TnqForm { Packed, InPlace };
QByteArray HeaderAndIndex(const TnqIndex& index, TnqForm form);
qint64 HeaderAndIndexSize(const TnqIndex& index, TnqForm form);

/// The first gap between streams of the working file that is large enough, else the end of the last one. The
/// first stream of all leaves the list room to grow.
qint64 FindSlot(const TnqIndex& index, qint64 size);
/// Where the last stream of the working file ends; 0 without any.
qint64 LastStreamPosition(const TnqIndex& index);

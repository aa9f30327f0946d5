/*
 * Runs TnqStorage, a container of named byte streams, through its packed form, its ways of using a
 * file and its failures. A plain map mostly holds what is expected, and ExpectSame compares the
 * storage with it, often through a second TnqStorage that opens the file anew, so that the disk is
 * checked and not just the memory. Some tests pin offsets of the format; others fill the disk,
 * kill a saving process or damage bytes, and expect the old state or an exception.
 */
#include "document/storage/nqStorage.h"
#include "platform/files/SafeFile.h"
#include "support/FullDisk.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QBuffer>
#include <QTemporaryDir>

#include <csignal>
#include <map>
#include <random>

namespace {
QByteArray Packed(TnqStorage& storage) {
  QBuffer target;
  target.open(QIODevice::WriteOnly);
  storage.SaveToStream(target);
  return target.data();
}

using TPlainMap = std::map<QString, QByteArray>;

// Equal counts plus a match for each expected name leave no room for extra streams. ASSERT returns
// from this function only, so a caller that must stop has to ask HasFatalFailure itself.
void ExpectSame(const TnqStorage& storage, const TPlainMap& expected) {
  ASSERT_EQ(storage.GetStreamCount(), static_cast<int>(expected.size()));
  for (const auto& [name, content] : expected)
    ASSERT_EQ(storage.StreamRead(name), content) << name.toStdString();
}
}  // namespace

TEST(Storage, WritesTheFormThatOldVersionsRead) {
  TnqStorage storage;
  const QByteArray empty = Packed(storage);
  // 4 bytes of mark, 2 of version, 8 for the position of the list (0x45 = 69, low byte first),
  // text up to byte 69 and a 4-byte count make 73.
  EXPECT_EQ(empty.size(), 73);
  EXPECT_TRUE(empty.startsWith(QByteArray("STOR\1\1\x45\0\0\0\0\0\0\0\r\nCreated with Zantor - Info: ", 44)));
  storage.StreamWrite("Index.xml", "0123456789");
  const QByteArray one = Packed(storage);
  // An entry takes 8 bytes of position, 8 of size, 4 of name length and the name: 73 + 20 + 9 =
  // 102, where the ten bytes of content start.
  EXPECT_EQ(one.size(), 112);
  EXPECT_EQ(one.indexOf("0123456789"), 102);
}

/// Written by hand from the format: the order of the list is not that of the streams, between which gaps have
/// come about.
TEST(Storage, ReadsWhatOldVersionsWorkedOnInPlace) {
  // The list follows the 14-byte head directly (0x0e). Its entries take 29, 32, 25 and 38 bytes,
  // so with the count and two spare bytes the contents begin at 14 + 4 + 124 + 2 = 144 = 0x90. The
  // empty stream points at 0xa5, the very end of the file, which must be accepted. Name lengths
  // count UTF-8 bytes: 18 for the 17 characters of the picture's path.
  const QByteArray bytes = QByteArray::fromHex(
                               "53544f52 01 01 0e00000000000000 04000000"
                               "a000000000000000 0500000000000000 09000000 496e6465782e786d6c"
                               "9000000000000000 0400000000000000 0c000000 50616765303030312e786d6c"
                               "a500000000000000 0000000000000000 05000000 656d707479"
                               "9800000000000000 0300000000000000 12000000"
                               "433a5c42696c6465725c42c3a4722e6a7067 ffff") +
                           "page----jpg-----index";
  const QTemporaryDir folder;
  const QString file = folder.filePath("book.dat");
  WriteFileSafely(file, bytes);
  TPlainMap expected = {
      {"Index.xml", "index"}, {"Page0001.xml", "page"}, {"empty", ""}, {"C:\\Bilder\\Bär.jpg", "jpg"}};
  TnqStorage storage;
  storage.LoadFromFile(file);
  ExpectSame(storage, expected);
  EXPECT_EQ(storage.GetStreamNames(3), "C:\\Bilder\\Bär.jpg");
  storage.LoadCopyFromFile(file);
  ExpectSame(storage, expected);
  storage.WorkOnFile(file);
  ExpectSame(storage, expected);
  // The first write replaces a stream, the second adds one, and 50 bytes fit neither gap.
  // Reopening after each write shows that the list on disk is right without a save.
  for (const char* name : {"Page0001.xml", "Page0002.xml"}) {
    expected[name] = QByteArray(50, 'p');
    storage.StreamWrite(name, expected[name]);
    TnqStorage reopened;
    reopened.LoadFromFile(file);
    ExpectSame(reopened, expected);
  }
}

TEST(Storage, RefusesWhatIsNoContainer) {
  TnqStorage storage;
  storage.StreamWrite("Index.xml", "0123456789");
  const QByteArray whole = Packed(storage);
  const auto load = [](QByteArray bytes) {
    QBuffer source(&bytes);
    source.open(QIODevice::ReadOnly);
    TnqStorage loaded;
    loaded.LoadCopyFromStream(source);
    return loaded.StreamRead("index.XML");
  };
  EXPECT_EQ(load(whole), "0123456789");
  EXPECT_EQ(load(QByteArray(whole).replace(4, 2, QByteArray("\0\7", 2))), "0123456789")
      << "older, second ignored";
  // Offsets into the packed form with one stream: 4 is the version, 6 the position of the list, 69
  // the count, and 81 the size in the entry that starts at 73. Eight bytes of FF make that size
  // -1.
  const struct {
    const char* Name;
    QByteArray Bytes;
    const char* Message;
  } cases[] = {
      {"other file", QByteArray(200, 'x'), "File is not a storage file"},
      {"empty", "", "File is not a storage file"},
      {"later version", QByteArray(whole).replace(4, 1, "\2"), "File is wrong (future) version"},
      {"cut off", whole.chopped(1), "File is not a storage file"},
      {"index outside", QByteArray(whole).replace(6, 4, "\xFF\xFF\xFF\x7F"), "File is not a storage file"},
      {"negative size", QByteArray(whole).replace(81, 8, QByteArray(8, '\xFF')),
       "File is not a storage file"},
      {"huge count", QByteArray(whole).replace(69, 4, "\xFF\xFF\xFF\x7F"), "File is not a storage file"},
  };
  for (const auto& test : cases) try {
      load(test.Bytes);
      ADD_FAILURE() << test.Name;
    } catch (const EStorageError& error) {
      EXPECT_STREQ(error.what(), test.Message) << test.Name;
    }
}

// On Linux the lowest addresses of a process are not mapped, so reading there gives an error and
// not an early end. It must come out as EFileError, or a good file on a failing disk would pass
// for a damaged one.
TEST(Storage, TellsAFailingDiskFromDamage) {
  TnqStorage storage;
  // Every read of its first bytes fails in the system.
  EXPECT_THROW(storage.LoadFromFile("/proc/self/mem"), EFileError);
}

TEST(Storage, NamesIgnoreCaseAndMissingOnesAreTold) {
  TnqStorage storage;
  storage.StreamWrite("Page0001.xml", "page");
  // This hits the same stream, and the new spelling of the name replaces the old one.
  storage.StreamWrite("PAGE0001.XML", "other");
  EXPECT_EQ(storage.GetStreamCount(), 1);
  EXPECT_EQ(storage.GetStreamNames(0), "PAGE0001.XML");
  EXPECT_EQ(storage.GetStreamNames(1), "");
  // Deleting or renaming a missing stream does nothing, while reading one throws.
  storage.StreamDelete("missing");
  storage.StreamRename("missing", "found");
  EXPECT_THROW(storage.StreamRead("missing"), EStorageError);
  const QString name = storage.GetUniqueStreamName(".jpg");
  EXPECT_EQ(name.size(), 14);
  EXPECT_TRUE(TnqStorage::StreamIsUnique(name) && name.endsWith(".jpg"));
}

TEST(Storage, WorksInPlaceWithRoomForItsList) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("book.dat");
  TnqStorage storage;
  storage.WorkOnFile(file);
  EXPECT_EQ(ReadFile(file).size(), 18);
  storage.StreamWrite("first", "FIRST");
  // Head, count and the single entry of 25 bytes need 43 bytes, so 481 are left for the list to
  // grow.
  EXPECT_EQ(ReadFile(file).indexOf("FIRST"), 524);
  // These entries need 10 * 35 + 90 * 36 = 3590 bytes, far more than that room, so the list and
  // the first content cannot both stay where they are.
  for (int i = 0; i < 100; ++i) storage.StreamWrite(QString("a longer name %1").arg(i), i % 3 ? "text" : "");
  TnqStorage reopened;
  reopened.LoadFromFile(file);
  EXPECT_EQ(reopened.GetStreamCount(), 101);
  EXPECT_EQ(reopened.StreamRead("first"), "FIRST") << "the list has run over it";
}

/// Random changes, savings and reopenings, each checked against a map that cannot be wrong.
class StorageAgainstMap : public testing::TestWithParam<int> {};
// Range leaves out its end, so the seeds are 1 to 9. Their remainder by three picks the mode: 1 a
// small memory cache, 0 work in place, 2 neither.
INSTANTIATE_TEST_SUITE_P(Seeds, StorageAgainstMap, testing::Range(1, 10));

TEST_P(StorageAgainstMap, HoldsTheSame) {
  std::mt19937 random(static_cast<unsigned>(GetParam()));
  const auto pick = [&random](int count) {
    return static_cast<int>(random() % static_cast<unsigned>(count));
  };
  const QTemporaryDir folder;
  const QString file = folder.filePath("book.dat");
  const bool isInPlace = GetParam() % 3 == 0;
  TPlainMap expected;
  TnqStorage storage;
  if (GetParam() % 3 == 1) storage.SetMemoryCache(5000);  // most of it goes to a temporary file
  if (isInPlace) storage.WorkOnFile(file);
  const auto anyName = [&] { return QString("Stream %1").arg(pick(40)); };
  for (int step = 0; step < 600; ++step) {
    const QString name = anyName(), other = anyName();
    switch (pick(10)) {
      case 0:
      case 1:
        storage.StreamDelete(name);
        expected.erase(name);
        break;
      case 2:
        // A taken target is skipped, since the map's insert would not overwrite it. A missing
        // source is let through: extract gives an empty node, and the storage must stay unchanged
        // too.
        if (expected.contains(other)) break;
        storage.StreamRename(name, other);
        if (auto node = expected.extract(name)) {
          node.key() = other;
          expected.insert(std::move(node));
        }
        break;
      case 3:
        // Half of the savings are followed by reopening the same file, so later steps start from
        // what was saved.
        storage.SaveToFile(file);
        if (pick(2) == 0) break;
        isInPlace ? storage.WorkOnFile(file)
        : pick(3) ? storage.LoadFromFile(file)
                  : storage.LoadCopyFromFile(file);
        break;
      default:
        expected[name] = QByteArray(pick(4) ? pick(300) : pick(6000), static_cast<char>('a' + pick(26)));
        storage.StreamWrite(name, expected[name]);
    }
    if (step % 25 == 0) ExpectSame(storage, expected);
    if (HasFatalFailure()) FAIL() << "after step " << step;
  }
  QByteArray packed = Packed(storage);
  QBuffer source(&packed);
  source.open(QIODevice::ReadOnly);
  TnqStorage copy;
  copy.LoadCopyFromStream(source);
  ExpectSame(copy, expected);
}

TEST(Storage, KeepsTheOldFileWhenTheDiskIsFull) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("book.dat");
  TPlainMap expected = {{"Index.xml", "old"}, {"Page0001.xml", QByteArray(3000, 'p')}};
  TnqStorage storage;
  for (const auto& [name, content] : expected) storage.StreamWrite(name, content);
  storage.SaveToFile(file);
  const QByteArray saved = ReadFile(file);
  storage.LoadFromFile(file);
  expected["Page0001.xml"] = QByteArray(9000, 'q');
  storage.StreamWrite("Page0001.xml", expected["Page0001.xml"]);
  // The contents alone come to 9003 bytes, so even the largest room is too small. In the packed
  // form this list ends at 134, so rooms up to 130 give out before the first content and 2000
  // within the contents.
  for (const int room : {0, 1, 50, 100, 130, 2000, 9000}) {
    {
      const TFullDisk disk(room);
      EXPECT_THROW(storage.SaveToFile(file), EFileError) << room;
    }
    EXPECT_EQ(ReadFile(file), saved) << room;
    ExpectSame(storage, expected);
  }
  storage.SaveToFile(file);
  TnqStorage reopened;
  reopened.LoadFromFile(file);
  ExpectSame(reopened, expected);
}

TEST(Storage, GoesOnInMemoryWithoutATemporaryFile) {
  TnqStorage storage;
  storage.SetMemoryCache(100);
  TPlainMap expected;
  for (int i = 0; i < 20; ++i) {
    const QString name = QString::number(i);
    expected[name] = QByteArray(70 * i, static_cast<char>('a' + i));
    // From the ninth stream on there is room for 3000, while all contents add up to 13300 bytes
    // and the cache is set to 100. StreamWrite must still not throw.
    const TFullDisk disk(i < 8 ? 1 << 20 : 3000);
    storage.StreamWrite(name, expected[name]);
  }
  ExpectSame(storage, expected);
}

TEST(Storage, InPlaceAFullDiskChangesNothing) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("book.dat");
  TnqStorage storage;
  storage.WorkOnFile(file);
  TPlainMap expected = {{"one", QByteArray(400, '1')}, {"two", QByteArray(100, '2')}};
  for (const auto& [name, content] : expected) storage.StreamWrite(name, content);
  // One name replaces a stream, the other adds one. The old 400 bytes of "one" must outlive the
  // failed write in the object and in the file.
  for (const char* name : {"one", "three"}) {
    const TFullDisk disk(1200);
    EXPECT_THROW(storage.StreamWrite(name, QByteArray(900, '3')), EFileError);
  }
  ExpectSame(storage, expected);
  TnqStorage reopened;
  reopened.LoadFromFile(file);
  ExpectSame(reopened, expected);
}

TEST(Storage, AKillWhileSavingLeavesAWholeFile) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("book.dat");
  TnqStorage storage;
  const auto fill = [&storage](char content) {
    for (int i = 0; i < 30; ++i) storage.StreamWrite(QString::number(i), QByteArray(20000, content));
  };
  fill('a');
  // Without this save an early kill could leave no file to load.
  storage.SaveToFile(file);
  for (int round = 0; round < 25; ++round) {
    const pid_t child = fork();
    if (child == 0) {
      for (char content = 'a';; content = content == 'z' ? 'a' : static_cast<char>(content + 1)) {
        fill(content);
        storage.SaveToFile(file);
      }
    }
    // The wait grows from 1 to 17.8 milliseconds, so the kills fall at different points of filling
    // and saving.
    usleep(static_cast<useconds_t>(1000 + round * 700));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    TnqStorage found;
    found.LoadFromFile(file);
    ASSERT_EQ(found.GetStreamCount(), 30);
    // One letter must run through all thirty streams; a mix would mean that the file holds parts
    // of two savings.
    const char content = found.StreamRead("0")[0];
    for (int i = 0; i < 30; ++i) ASSERT_EQ(found.StreamRead(QString::number(i)), QByteArray(20000, content));
  }
}

TEST(Storage, SurvivesDamage) {
  TnqStorage storage;
  for (int i = 0; i < 8; ++i) storage.StreamWrite(QString::number(i), QByteArray(i * 10, 'x'));
  const QByteArray whole = Packed(storage);
  std::mt19937 random(5);
  // The list ends at 73 + 8 * 21 = 241, so positions below 300 hit the head, the list and the
  // first contents.
  for (int round = 0; round < 3000; ++round) {
    QByteArray damaged = whole;
    for (int i = 0; i < 1 + round % 4; ++i)
      damaged[static_cast<qsizetype>(random() % 300)] = static_cast<char>(random());
    QBuffer source(&damaged);
    source.open(QIODevice::ReadOnly);
    TnqStorage loaded;
    try {
      loaded.LoadCopyFromStream(source);
      for (int i = 0; i < loaded.GetStreamCount(); ++i) loaded.StreamRead(loaded.GetStreamNames(i));
    } catch (const EStorageError&) {
      // A refused load must leave nothing behind. As a throw from StreamRead ends here too,
      // whatever was loaded has to be readable in full.
      EXPECT_EQ(loaded.GetStreamCount(), 0);
    }
  }
}

TEST(Storage, RefusesCallsFromInsideAnother) {
  // SaveToStream calls writeData in the midst of its work, which lets this device call back into
  // the same storage.
  class TCurious : public QBuffer {
   public:
    explicit TCurious(TnqStorage& storage) : FStorage(storage) { open(QIODevice::WriteOnly); }
    qint64 writeData(const char* data, qint64 length) override {
      EXPECT_THROW(FStorage.StreamExists("any"), EStorageError);
      return QBuffer::writeData(data, length);
    }

   private:
    TnqStorage& FStorage;
  };
  TnqStorage storage;
  TCurious target(storage);
  storage.SaveToStream(target);
  EXPECT_EQ(target.data().size(), 73);
  EXPECT_FALSE(storage.StreamExists("any"));
}

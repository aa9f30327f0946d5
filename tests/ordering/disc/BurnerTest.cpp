/*
 * Burns a small order folder through TCDBurningHelper, with shell scripts in place of the drives
 * and the writer program. The scripts decide what the medium reports and how writing ends, and
 * Drives.Calls() tells which commands were run and in which order. The last test burns to a plain
 * file instead, so that the finished disc can be read.
 */
#include "ScriptedDrives.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

namespace {

class Burner : public testing::Test {
 protected:
  Burner() {
    CreateFolder(Source);
    WriteFileSafely(Source + "ORDER.ZIP", QByteArray(2'048'000, 'x'));
  }
  TBurnResult Burn(TCDBurningHelper& burner, int device = 2, const QString& label = "Velmora") {
    // The device number counts from 1 in the list fetched here, so 2 is /dev/sr1.
    burner.GetBurningDevices();
    const TBurnResult result = burner.BurnMedia(device, label, Source);
    // However the burning ends, the temporary image must be gone.
    EXPECT_FALSE(FileExists(Image));
    return result;
  }

  const QTemporaryDir Folder;
  const QString Source = Folder.filePath("Order/"), Image = Folder.filePath("Disc.iso");
  const TScriptedDrives Drives;
  TRecordingLog Log;
};

TEST_F(Burner, ListsEveryDriveByNameAndNoneWithoutItsProgram) {
  EXPECT_EQ(TCDBurningHelper(Image, Drives.With("")).GetBurningDevices(),
            QStringList({"DVD-RW 24", "Device 2"}));
  EXPECT_EQ(TCDBurningHelper(Image, {.Writer = {.Writer = "no-such-writer"}}).GetBurningDevices(),
            QStringList());
}

TEST_F(Burner, WritesOnlyABlankDiscWithRoomInTheChosenDrive) {
  const auto blank = [](int sectors) {
    return QByteArray("echo 'Media status : is blank'; echo 'Media space  : " + QByteArray::number(sectors) +
                      "s'");
  };
  // The order takes 2,048,000 bytes, exactly 1000 sectors of 2048, and 1000 free sectors are still
  // refused. The medium that changes leaves a marker file at the first question, so only the
  // second answer says "written". The writer that dies after reporting success shows that its
  // words alone do not count.
  const struct {
    const char* Name;
    QByteArray Medium, Write;
    TBurnResult Result;
    const char* Calls;
  } cases[] = {
      {"no disc", "echo 'Media status : is not present'; exit 32", "", brMediaNotFound, "eject /dev/sr1"},
      {"a silent drive", "exit 5", "", brMediaNotFound, "eject /dev/sr1"},
      {"closed", "echo 'Media status : is written , is closed'; exit 32", "", brMediaNotEmpty, ""},
      {"appendable", "echo 'Media status : is written , is appendable'", "", brMediaNotEmpty, ""},
      {"unsuitable", "echo 'Media status : is unsuitable'", "", brMediaNotEmpty, ""},
      {"just too small", blank(1000), "", brNoFreeSpace, "eject /dev/sr1"},
      {"just enough", blank(1001), "", brSuccess, "write dev=/dev/sr1|eject /dev/sr1"},
      {"changed while the image was made",
       "if [ -e \"$0.asked\" ]; then echo 'Media status : is written'; else touch \"$0.asked\"; " +
           blank(5000) + "; fi",
       "", brUnknownError, ""},
      {"fails in mid-write", blank(5000), TScriptedDrives::Writes + QByteArray("exit 5"), brUnknownError,
       "write dev=/dev/sr1"},
      {"dies after its last word", blank(5000), "echo 'completed successfully.' >&2; kill -9 $$",
       brUnknownError, "write dev=/dev/sr1"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    TCDBurningHelper burner(Image, Drives.With(each.Medium, each.Write));
    EXPECT_EQ(Burn(burner), each.Result);
    EXPECT_EQ(Drives.Calls(), each.Calls);
  }
  TCDBurningHelper burner(Image, Drives.With(TScriptedDrives::Blank));
  EXPECT_EQ(Burn(burner, 1), brMediaNotEmpty);
}

TEST_F(Burner, ACancelWaitsUntilTheWriterHasReleasedTheDrive) {
  TCDBurningHelper burner(Image, Drives.With(TScriptedDrives::Blank,
                                             TScriptedDrives::Writes + QByteArray(TScriptedDrives::Stays)));
  int callsWithTimes = 0;
  burner.OnDiscBurn = [&](bool& cancel, const QString& action, int total, int elapsed, int remaining) {
    if (total == 0) return;
    EXPECT_EQ(action, "Daten werden geschrieben");
    EXPECT_EQ(elapsed + remaining, total);
    // The cancel comes with the third call that has times, when writing is well under way. The
    // script's "released" must then appear before BurnMedia returns.
    cancel = ++callsWithTimes > 2;
  };
  EXPECT_EQ(Burn(burner), brAborted);
  EXPECT_EQ(Drives.Calls(), "write dev=/dev/sr1|released");
}

TEST_F(Burner, ADiscThatIsBeingClosedIsFinishedDespiteACancel) {
  // The script waits for the file that the callback writes, so the cancel is certain to arrive
  // while the disc is being closed and not after it.
  TCDBurningHelper burner(Image,
                          Drives.With(TScriptedDrives::Blank,
                                      "echo 'xorriso : UPDATE : Closing track/session.' >&2\n"
                                      "until [ -e '" +
                                          Source.toUtf8() + "heard' ]; do sleep 0.05; done; sleep 0.3"));
  burner.OnDiscBurn = [&](bool& cancel, const QString& action, int, int, int) {
    cancel = action == "Daten werden finalisiert";
    if (cancel) WriteFileSafely(Source + "heard", "yes");
  };
  EXPECT_EQ(Burn(burner), brSuccess);
}

TEST_F(Burner, CutsALongLabelBetweenTwoCharactersAndNeverWritesOverItsOwnDisc) {
  const QString disc = Folder.filePath("disc");
  TCDBurningHelper burner(Image, {.Drives = {{{"stdio:" + disc}}}});
  ASSERT_EQ(Burn(burner, 1, "Fotobücher für die ganze Groüfamilie"), brSuccess);
  // ISO 9660 keeps the volume label in sector 16, at byte 40, with room for 32 bytes. The 29
  // characters expected below fill it exactly, as each of the three "ü" takes two bytes in UTF-8.
  constexpr int labelOffset = 16 * 2048 + 40;
  EXPECT_EQ(QString(ReadFile(disc).mid(labelOffset, 32)).trimmed(), "Fotobücher für die ganze Groü");
  const QByteArray written = ReadFile(disc);
  EXPECT_EQ(Burn(burner, 1), brMediaNotEmpty);
  EXPECT_TRUE(ReadFile(disc) == written);
}

}  // namespace

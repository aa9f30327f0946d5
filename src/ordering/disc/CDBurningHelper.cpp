/*
 * Burns a folder to a blank disc by asking for the medium, building an image file, asking again,
 * writing the image and ejecting. GetBurningDevices must run first, because it fills FDrives, from
 * which BurnMedia takes its drive. A medium that does not suit comes back as a result value, while
 * a failing program raises EDiscProgramError, which is turned into a result here. FAborted is
 * shared by the whole run: AskAbort and TellProgress hand it by reference to the events, whose
 * listener may set it, and it decides whether an exception counts as brAborted or as an error.
 */
#include "ordering/disc/CDBurningHelper.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

#include <QScopeGuard>

namespace {
constexpr qint64 SectorBytes = 2048;
constexpr char EvaluatedLater[] =
    "Exception while burning. Exception is removed as burn-result will be evaluated later";

QString GetWriteAction(TWriteAction action) {
  switch (action) {
    case waValidatingMedia:
      return _("Datenträger wird geprüft");
    case waFormattingMedia:
      return _("Datenträger wird formatiert");
    case waPreparing:
      break;
    case waWritingData:
      return _("Daten werden geschrieben");
    case waFinalization:
      return _("Daten werden finalisiert");
    case waCompleted:
      return _("Brennvorgang wird abgeschlossen");
    case waVerifying:
      return _("Daten werden geprüft");
  }
  return {};
}
}  // namespace

QStringList TCDBurningHelper::GetBurningDevices() {
  FDrives = FEquipment.Drives ? *FEquipment.Drives : FEquipment.Writer.FindDrives();
  QStringList names;
  for (const TDiscDrive& drive : FDrives) {
    const QString name = drive.Product.isEmpty() ? drive.Vendor : drive.Product;
    // The number is the drive's place in the list, counted from 1 as BurnMedia expects it: a third
    // drive without vendor and product is shown as "Device 3".
    names << (name.isEmpty() ? Format("Device %d", {qint64{names.size() + 1}}) : name);
  }
  return names;
}

TBurnResult TCDBurningHelper::BurnMedia(int device, const QString& volumeName, const QString& sourceTree) {
  // Device 1 is FDrives[0]. A 0 or a number beyond the list makes at() throw std::out_of_range,
  // which leaves BurnMedia because the try block begins later.
  const TDiscDrive drive = FDrives.at(static_cast<size_t>(device - 1));
  // Must come before the first question to the writer, or a cancel from the last run would end
  // this one.
  FAborted = false;
  if (const auto refusal = RefuseMedium(drive, sourceTree)) return *refusal;
  try {
    Write(drive, volumeName, sourceTree);
  } catch (const EDiscProgramError& error) {
    // A program that was ended raises the same exception as one that failed, so only the flag
    // tells the two apart.
    if (FAborted) return brAborted;
    LogExceptAction("BurnMedia", error, eaRemoved, EvaluatedLater);
    GetLogger()->Warn(QualifiedName("BurnMedia", this), "Burning failed. Exception occured");
    return brUnknownError;
  }
  Eject(drive);
  return brSuccess;
}

// Gives nullopt when the medium may be written. A medium that is not blank stays in the drive,
// while one that cannot be read or is too small is ejected.
std::optional<TBurnResult> TCDBurningHelper::RefuseMedium(const TDiscDrive& drive,
                                                          const QString& sourceTree) {
  TDiscMedium medium;
  try {
    medium = FEquipment.Writer.AskMedium(drive, [this] { return AskAbort(); });
  } catch (const EDiscProgramError& error) {
    if (FAborted) return brAborted;
    LogExceptAction("BurnMedia", error, eaRemoved, EvaluatedLater);
    Eject(drive);
    return brMediaNotFound;
  }
  if (!medium.IsBlank) return brMediaNotEmpty;
  // The free space must be greater than the folder, not equal: 1000 sectors are 2048000 bytes, and
  // a folder of exactly that size is refused.
  if (medium.FreeSectors * SectorBytes > FolderSize(sourceTree)) return std::nullopt;
  Eject(drive);
  return brNoFreeSpace;
}

void TCDBurningHelper::Write(const TDiscDrive& drive, const QString& volumeName, const QString& sourceTree) {
  // Set up before the image is begun, so that a half-made file is removed too when MakeImage
  // raises.
  const auto removeImage = qScopeGuard([this] { RemoveFile(FImageFile); });
  const TDiscWriter& writer = FEquipment.Writer;
  writer.MakeImage(FImageFile, volumeName, sourceTree, [this] { return AskAbort(); });
  // Making the image can take minutes, in which the disc may have been changed; the writer asks nobody.
  if (!writer.AskMedium(drive, [this] { return AskAbort(); }).IsBlank || AskAbort())
    Raise(EDiscProgramError("The medium is not to be written any more"));
  writer.WriteImage(drive, FImageFile, [this](const TWriteProgress& now) { return TellProgress(now); });
}

void TCDBurningHelper::Eject(const TDiscDrive& drive) {
  // The listener is still asked, which keeps the window alive, but its answer is dropped: ejecting
  // is not cut short, and the result of the run is already settled.
  FEquipment.Writer.Eject(drive, [this] {
    AskAbort();
    return false;
  });
}

bool TCDBurningHelper::AskAbort() {
  if (OnDiscImageAbort) OnDiscImageAbort(FAborted);
  return FAborted;
}

// The remaining time is held at 0 or more, as the total is 0 while it is unknown: 0 - 12 would
// give -12. The return value relies on the order of TWriteAction, in which waFinalization and what
// follows it come after the writing.
bool TCDBurningHelper::TellProgress(const TWriteProgress& progress) {
  if (OnDiscBurn)
    OnDiscBurn(FAborted, GetWriteAction(progress.Action), progress.TotalTime, progress.ElapsedTime,
               std::max(progress.TotalTime - progress.ElapsedTime, 0));
  // A disc that is only being closed is finished sooner than given up.
  return FAborted && progress.Action < waFinalization;
}

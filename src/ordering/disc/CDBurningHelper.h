#pragma once

#include "foundation/core/LoggedObject.h"
#include "ordering/disc/DiscWriter.h"

#include <optional>

enum TBurnResult { brSuccess, brAborted, brNoFreeSpace, brMediaNotEmpty, brMediaNotFound, brUnknownError };

/// What the burner works with, where it is not the machine's own.
struct TDiscEquipment {
  TDiscWriter Writer = {};
  std::optional<std::vector<TDiscDrive>> Drives = {};
};

/// Writes a folder to a blank CD or DVD. Nothing is ever erased or written over. It blocks; its two events
/// come about ten times a second, so that the caller's window lives and can cancel.
class TCDBurningHelper : public TLoggedObject {
  LOGGED_CLASS(TCDBurningHelper)
 public:
  /// The image of a disc lies in the file while it is written.
  TCDBurningHelper(const QString& imageFile, TDiscEquipment equipment = {})
      : FImageFile(imageFile), FEquipment(std::move(equipment)) {}

  /// The times are seconds, and the total is 0 as long as it is unknown.
  std::function<void(bool& cancel, const QString& currentAction, int totalTime, int elapsedTime,
                     int remainingTime)>
      OnDiscBurn;
  /// During all but the write itself.
  std::function<void(bool& cancel)> OnDiscImageAbort;

  QStringList GetBurningDevices();
  /// `device` counts from 1 in the list that was given last.
  TBurnResult BurnMedia(int device, const QString& volumeName, const QString& sourceTree);

 private:
  std::optional<TBurnResult> RefuseMedium(const TDiscDrive& drive, const QString& sourceTree);
  void Write(const TDiscDrive& drive, const QString& volumeName, const QString& sourceTree);
  void Eject(const TDiscDrive& drive);
  bool AskAbort();
  bool TellProgress(const TWriteProgress& progress);

  const QString FImageFile;
  const TDiscEquipment FEquipment;
  std::vector<TDiscDrive> FDrives;
  bool FAborted = false;
};

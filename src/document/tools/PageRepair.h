#pragma once

#include "document/photos/dtpCropRect.h"
#include "document/tools/ProjectPictures.h"
#include "platform/xml/Xml.h"

/// What the repair of a page came to. After a failed download the page stays as it was stored.
enum TPageRepairState { pgrDownloadFailed = -1, pgrSound, pgrMended };

/// Mends the stored XML of the pages of one project. A picture or mask that cannot be found keeps everything
/// it is: its file may be late, or on a disk that is not there today.
class TPageRepair {
 public:
  TPageRepair(const QString& projectsFolder, const QString& projectId)
      : FPictures(projectsFolder, projectId) {}

  TPageRepairState RepairPage(int pageIndex, TXmlNode page);
  /// Gives every picture file below the node its confined place, also those that only previews look at.
  void ConfinePictures(TXmlNode node) const;

 private:
  void RepairShape(TXmlNode shape);
  void FreeText(TXmlNode shape);
  void RepairCalendarTag(TXmlNode shape);
  void RepairPicture(TXmlNode shape, TXmlNode image);
  void SetFile(TXmlNode image, const QString& file);
  void RepairCrop(TXmlNode shape, const QString& picture);
  void RepairMask(TXmlNode mask);
  void DeletePreviews(int pageIndex) const;

  TProjectPictures FPictures;
  TPageRepairState FState = pgrSound;
  bool FIsCalendarChanged = false;
};

#pragma once

#include "ordering/generation/OrderErrors.h"
#include "ordering/generation/OrderIssues.h"
#include "platform/graphics/Bitmap32.h"

struct TBaseImageHandlerParam {
  const TProjectReference& ProjectReference;
  QString SourceFilename, DestFilename;
  int Page = 0, PageCount = 0;  ///< both 0 for a print
};

/// Makes one picture of an order from one of a project. This class serves cliparts and masks, which are
/// copied, or made black on white for an engraving.
///
/// A handler takes all that it needs when it is made. Validate and Execute may run in any thread.
class TBaseOrderImageHandler : public TLoggedInterfacedObject {
  LOGGED_CLASS(TBaseOrderImageHandler)
 public:
  explicit TBaseOrderImageHandler(const TBaseImageHandlerParam& param);

  const TBaseImageHandlerParam& Param() const { return FParam; }
  /// False for a source that is missing or no picture; the log says why. Writes nothing.
  virtual bool Validate() const;
  /// What the customer is told then. It asks the project, so it is for the user-interface thread.
  virtual TOrderIssue Failure() const;
  virtual void Execute() const;
  /// About how many bytes of memory the work takes.
  qint64 Footprint() const;

 protected:
  static constexpr int UsualQuality = 85;

  /// As the pages show it: also a photo whose last lines are missing. Raises EInvalidImageData.
  TBitmap32 LoadSource() const;
  /// Whether that would succeed, in a fraction of its time and memory.
  bool CanLoadSource() const;
  void CopySource() const;
  /// As JPEG with the source's camera data and profile; the file's name is written in capitals.
  void SaveImage(const TBitmap32& image, int quality) const;
  void LogError(const QString& text) const;
  static TBitmap32 PartInSize(const TBitmap32& image, const QRect& part, QSize size);
  static EInvalidCrop InvalidCropError(const QString& file, QPoint cropEnd, QSize image);

  const TBaseImageHandlerParam FParam;

 private:
  const bool FIsEngraved;
};

#pragma once

#include "catalogue/types/Design.h"
#include "catalogue/types/ImageFilenameResolver.h"
#include "document/model/dtpPage.h"
#include "foundation/core/LoggedObject.h"

class TdtpCropBitmap;

/// Answers questions about one page, and changes nothing on it. Positions are indexes into the page's own
/// shapes, 0 at the bottom; a shape that is inserted at one pushes the others up.
class TDtpExtractor : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDtpExtractor)
 public:
  /// Reads the page where needed; it must outlive the extractor.
  explicit TDtpExtractor(TdtpPage& page);

  /// Millimetres to the tenths in which the automatic layout counts.
  int RecalcMeasure(float millimetres) const;
  /// Raises EUnexpectedCaselabel for a kind of page that is not laid out automatically.
  TPageInfo GetPageInfo();
  /// The customer's photos, with ids from 0 in painting order; none is decoded in this thread. Raise
  /// EReadException.
  void FillResolver(TImageFilenameResolver& resolver);
  void UpdateResolver(TImageFilenameResolver& resolver);
  QStringList GetPhotoFiles() const;  ///< of those photos
  /// Photo boxes that take the customer's photos, also inside groups.
  int GetImageBoxCount() const;

  /// The topmost shape below the page's furniture, or the place above it.
  int GetFrontPosition(bool returnInsertIndex) const;
  /// The place just above backgrounds and margins.
  int GetBackPosition() const;
  /// The topmost and the lowest shape of a design's layer; the front position where it has none.
  int GetDesignLayerFrontPosition(TLayerType layerType) const;
  int GetDesignLayerBackPosition(TLayerType layerType) const;
  /// Between which positions the automatic layout puts its photos under a design.
  int GetVeririZadudeLayerFrontPos(const TDesign& design) const;
  int GetVeririZadudeLayerBackPos(const TDesign& design) const;
  /// The place above the backgrounds; the design may be null.
  int GetBackgroundPosition(const TDesign* design) const;

  /// Ignores case and looks into groups; null without one.
  TdtpShape* GetShapeByName(const QString& name) const;
  /// The sizes of the four margin strips, in millimetres; 0 for one that is not there.
  TFloatRect GetPageMargins() const;

 private:
  void VisitUserPhotos(const QString& method, const std::function<void(TdtpCropBitmap&)>& visit) const;

  TdtpPage& FPage;
};

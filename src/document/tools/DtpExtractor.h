#pragma once

#include "document/model/dtpPage.h"
#include "foundation/core/LoggedObject.h"
#include "layout/types/Design.h"
#include "layout/types/ImageFilenameResolver.h"

class TdtpCropBitmap;

/// Answers questions about one page, and changes nothing on it. Positions are indexes into the page's own
/// shapes, 0 at the bottom; a shape that is inserted at one pushes the others up.
class IDtpExtractor : public IBaseInterface {
 public:
  /// Millimetres to the tenths in which the automatic layout counts.
  virtual int RecalcMeasure(float millimetres) const = 0;
  /// Raises EUnexpectedCaselabel for a kind of page that is not laid out automatically.
  virtual TPageInfo GetPageInfo() = 0;
  /// The customer's photos, with ids from 0 in painting order; none is decoded in this thread. Raise
  /// EReadException.
  virtual void FillResolver(IImageFilenameResolver& resolver) = 0;
  virtual void UpdateResolver(IImageFilenameResolver& resolver) = 0;
  /// Photo boxes that take the customer's photos, also inside groups.
  virtual int GetImageBoxCount() const = 0;

  /// The topmost shape below the page's furniture, or the place above it.
  virtual int GetFrontPosition(bool returnInsertIndex) const = 0;
  /// The place just above backgrounds and margins.
  virtual int GetBackPosition() const = 0;
  /// The topmost and the lowest shape of a design's layer; the front position where it has none.
  virtual int GetDesignLayerFrontPosition(TLayerType layerType) const = 0;
  virtual int GetDesignLayerBackPosition(TLayerType layerType) const = 0;
  /// Between which positions the automatic layout puts its photos under a design.
  virtual int GetVeririZadudeLayerFrontPos(const TDesign& design) const = 0;
  virtual int GetVeririZadudeLayerBackPos(const TDesign& design) const = 0;
  /// The place above the backgrounds; the design may be null.
  virtual int GetBackgroundPosition(const TDesign* design) const = 0;

  /// Ignores case and looks into groups; null without one.
  virtual TdtpShape* GetShapeByName(const QString& name) const = 0;
  /// The sizes of the four margin strips, in millimetres; 0 for one that is not there.
  virtual TFloatRect GetPageMargins() const = 0;
};

class TDtpExtractor : public TLoggedInterfacedObject, public IDtpExtractor {
  LOGGED_CLASS(TDtpExtractor)
 public:
  /// Reads the page where needed; it must outlive the extractor.
  explicit TDtpExtractor(TdtpPage& page);
  int RecalcMeasure(float millimetres) const override;
  TPageInfo GetPageInfo() override;
  void FillResolver(IImageFilenameResolver& resolver) override;
  void UpdateResolver(IImageFilenameResolver& resolver) override;
  QStringList GetPhotoFiles() const;  ///< of those photos
  int GetImageBoxCount() const override;
  int GetFrontPosition(bool returnInsertIndex) const override;
  int GetBackPosition() const override;
  int GetDesignLayerFrontPosition(TLayerType layerType) const override;
  int GetDesignLayerBackPosition(TLayerType layerType) const override;
  int GetVeririZadudeLayerFrontPos(const TDesign& design) const override;
  int GetVeririZadudeLayerBackPos(const TDesign& design) const override;
  int GetBackgroundPosition(const TDesign* design) const override;
  TdtpShape* GetShapeByName(const QString& name) const override;
  TFloatRect GetPageMargins() const override;

 private:
  void VisitUserPhotos(const QString& method, const std::function<void(TdtpCropBitmap&)>& visit) const;

  TdtpPage& FPage;
};

class IDtpExtractorFactory : public IBaseInterface {
 public:
  /// Raises EParamNotAssignedException without a page.
  virtual std::shared_ptr<IDtpExtractor> CreateDtpExtractor(TdtpPage* page) = 0;
};

class TDtpExtractorFactory : public TLoggedInterfacedObject, public IDtpExtractorFactory {
  LOGGED_CLASS(TDtpExtractorFactory)
 public:
  std::shared_ptr<IDtpExtractor> CreateDtpExtractor(TdtpPage* page) override;
};

#pragma once

#include "document/model/dtpDocumentSettings.h"
#include "document/model/dtpGuides.h"
#include "document/shapes/dtpShape.h"

#include <array>
#include <optional>

class QPainter;
class TdtpDocument;

/// A line at which a dragged shape stands level with another; page millimetres.
struct LineObjRec {
  TFloatPoint LineBegin, LineEnd;
  bool Visible = false;
};
using TLineArray = std::array<LineObjRec, 4>;

enum class TRulerMouse { Down, Move, Up };

struct TdtpPrintOptions {
  float Resolution = 0;  ///< pixels per millimetre; 0 takes what the target has
  int Rotation = 0;      ///< quarter turns counter-clockwise
  bool Mirrored = false, Flipped = false;
};

/// One page of a document: a shape whose children stand on it, with paper, guides and a thumbnail.
///
/// Pages of an opened document are read when someone first asks for their content. A page that cannot be read
/// raises whenever someone asks, and is never written, so what the file holds of it is not lost.
class TdtpPage : public TdtpShape {
 public:
  TdtpPage();
  ~TdtpPage() override;
  QString ClassName() const override { return "TdtpPage"; }
  void SetDocument(ShapeHost* value) override;
  int GetPageIndex() const;  ///< -1 without a document
  /// "Page 1" and so on, where it has no name of its own.
  QString GetName() const override;

  // Reading on demand. --------------------------------------------------------------------------------------
  bool IsLoaded() const { return FReading == TReading::Done; }
  void SetIsLoaded(bool value) { FReading = value ? TReading::Done : TReading::Open; }
  bool IsDamaged() const { return FReading == TReading::Failed; }
  void LoadPageAsNeeded();

  // Paper. Getters give what is shown: the document's look for a default page. ------------------------------
  bool GetIsDefaultPage();
  void SetIsDefaultPage(bool value);
  const TdtpPageLook& Look();
  float GetMarginLeft() { return Look().MarginLeft; }
  float GetMarginTop() { return Look().MarginTop; }
  float GetMarginRight() { return Look().MarginRight; }
  float GetMarginBottom() { return Look().MarginBottom; }
  float GetGridSize() { return Look().GridSize; }
  TColor GetGridColor() { return Look().GridColor; }
  TColor GetPageColor() { return Look().PageColor; }
  bool GetBackgroundTiled() { return Look().BackgroundTiled; }
  TdtpBitmapResource::TBitmapRef GetBackgroundBitmap();
  // Helpers, margins and view style are always the document's; without one the page shows no helpers.
  TdtpHelperMethodType GetHelperMethod() const;
  bool GetShowMargins() const;
  TdtpViewStyleType GetViewStyle() const;
  // The first own value of a default page makes it an ordinary one that keeps all the others.
  void SetMarginLeft(float value) { SetOwn(&TdtpPageLook::MarginLeft, value); }
  void SetMarginTop(float value) { SetOwn(&TdtpPageLook::MarginTop, value); }
  void SetMarginRight(float value) { SetOwn(&TdtpPageLook::MarginRight, value); }
  void SetMarginBottom(float value) { SetOwn(&TdtpPageLook::MarginBottom, value); }
  void SetGridSize(float value) { SetOwn(&TdtpPageLook::GridSize, value); }
  void SetGridColor(TColor value) { SetOwn(&TdtpPageLook::GridColor, value); }
  void SetPageColor(TColor value) { SetOwn(&TdtpPageLook::PageColor, value); }
  void SetBackgroundTiled(bool value) { SetOwn(&TdtpPageLook::BackgroundTiled, value); }
  TdtpBitmapResource& BackgroundImage() { return FBackgroundImage; }
  bool ShowBackgroundImage() const { return FShowBackgroundImage; }
  void SetShowBackgroundImage(bool value);
  TFloatRect MarginRect();
  bool IsCreativeTemplate() const { return FIsCreativeTemplate; }
  void SetIsCreativeTemplate(bool value) { FIsCreativeTemplate = value; }

  void SetDocSize(float width, float height) override;
  void SetDocBoundsAndAngle(float left, float top, float width, float height, float angle) override;
  /// Where the view puts the page; changes nothing about it.
  void AdjustLeftTop(float left, float top) { SetDocPosition(left, top); }
  TFloatPoint AdjustToGrid(TFloatPoint point) const override;

  // Changes since the last save, and since their users last looked. -----------------------------------------
  void SetModified(bool value) override;
  bool PageModified() const { return FPageModified; }
  void SetPageModified(bool value) { FPageModified = value; }

  // Thumbnail. ----------------------------------------------------------------------------------------------
  bool IsThumbnailModified() const { return FIsThumbnailModified; }
  void SetIsThumbnailModified(bool value) { FIsThumbnailModified = value; }
  /// Painted anew where it is missing or out of date; null without a document.
  const TBitmap32* GetThumbnail();
  void SetThumbnail(std::optional<TBitmap32> value);
  /// Lets other threads decode the photos for it. True when painting it need not wait for them.
  bool PrepareThumbnail();
  void UpdateThumbnail();  ///< and tells the document's listeners
  /// On white, of any width; nothing when the page cannot be painted.
  std::optional<TBitmap32> GetThumbnail24Bit(int width);

  // Guides. Points are page millimetres. --------------------------------------------------------------------
  TdtpPageGuides& PageGuides() { return FPageGuides; }
  const TdtpPageGuides& PageGuides() const { return FPageGuides; }
  void DeleteAllGuides();
  bool StartGuideMove(TFloatPoint point);  ///< false without a guide there
  void MoveSelectedGuide(TFloatPoint point);
  void FinishGuideMove(TFloatPoint point);  ///< outside the page the guide goes
  bool SelectedGuideIsMoving() const { return FSelectedGuideIsMoving; }
  /// Pulls a new guide out of a ruler; `pos` are pixels of the view, and may lie outside it.
  void RulerOnEvent(bool isTopRuler, TRulerMouse event, QPoint pos);
  TLineArray LineArray;  ///< set and painted by the view

  void SaveToXml(TXmlNode node) override;
  void LoadFromXml(TXmlNode node) override;
  void AddArchiveResourceNames(QStringList& names) const override;

  // Printing, piece by piece, so that no bitmap grows large. ------------------------------------------------
  void Print(QPainter& printer, const QRect& target, const TdtpPrintOptions& options);
  /// Only a part of the page, at the place that it has on the sheet.
  void PrintCurrRect(QPainter& printer, const QRect& target, const TFloatRect& part,
                     const TdtpPrintOptions& options);
  void PrintFast(QPainter& printer, const QRect& target, TdtpPrintOptions options);  ///< at 150 dpi
  /// In one piece and in the resolution of the view, without one in no more than `largestDpm`. It stands in
  /// the target's left top corner as large as it comes, or is fitted into its middle.
  void PrintScreen(QPainter& printer, const QRect& target, bool isFitted, float largestDpm);

 protected:
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;
  void PaintForeground(TBitmap32& target, const TDeviceContext& context) override;

 private:
  enum class TReading { Open, Done, Failed };
  friend class TdtpDocument;

  template <class T>
  void SetOwn(T TdtpPageLook::*setting, T value) {
    if (Look().*setting == value) return;
    SetIsDefaultPage(false);
    FLook.*setting = value;
    Refresh();
    Changed();
  }
  const TdtpPageLook& ShownLook() const;
  void TakeLookOfDocument();
  QRect PaperRect(const TDeviceContext& context) const;
  void PaintPaper(TBitmap32& target, const QRect& paper, const TDeviceContext& context);
  void PaintHelpers(TBitmap32& target, const QRect& paper);
  TDeviceContext PrintContext(float dpm);
  bool IsShown() const;
  TDeviceContext ThumbnailContext();
  TBitmap32 PaintThumbnail();

  TdtpDocument* FOwner = nullptr;
  TReading FReading = TReading::Done;
  bool FIsDefaultPage = true, FIsCreativeTemplate = false, FShowBackgroundImage = true;
  TdtpPageLook FLook;
  TdtpBitmapResource FBackgroundImage;
  bool FPageModified = false, FIsThumbnailModified = false;
  std::optional<TBitmap32> FThumbnail;

  TdtpPageGuides FPageGuides{*this};
  int FSelectedGuideIndex = -1;
  bool FSelectedGuideIsMoving = false;
  QPoint FGuideStartPos;
};

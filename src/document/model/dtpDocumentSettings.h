#pragma once

#include "document/storage/dtpBitmapResource.h"
#include "platform/graphics/Color.h"

/// Whether the page lies on a ground with a shadow or fills the view. The numbers are stored.
enum TdtpViewStyleType { vsPrintLayout, vsNormal };
/// What the screen shows on the paper, to place shapes by.
enum TdtpHelperMethodType { hmNone, hmDots, hmGrid, hmPattern };
enum TdtpHZScrollingType { hzsNoScroll, hzsAlways, hzsWhenMouseDown };

/// How the paper looks. A page has its own look, or follows that of its document.
struct TdtpPageLook {
  float MarginLeft = 10, MarginTop = 10, MarginRight = 10, MarginBottom = 10;  ///< millimetres
  float GridSize = 5;
  TColor GridColor{0xFFFFC0}, PageColor{0xFFFFFF};
  bool BackgroundTiled = false;

  /// Margins, grid and colour; `prefix` stands before the names of the elements.
  void SaveToXml(TXmlNode node, const QString& prefix) const;
  void LoadFromXml(TXmlNode node, const QString& prefix, const TdtpPageLook& missing);
};

/// What a document stores beside its pages. The values here are those of a new one.
struct TdtpDocumentSettings {
  static constexpr const char* Version = "2.91";

  TColor HandleColor{0xFFFFFF}, HandleEdgeColor;
  TdtpHZScrollingType HotzoneScrolling = hzsNoScroll;
  TStretchFilter Quality = TStretchFilter::Linear;  ///< of prints
  bool ReadOnly = false;
  float ScreenDpm = 5.905512F;  ///< screen pixels per millimetre
  bool StoreThumbnails = true, ShowMargins = true, SnapToGrid = false;
  float StepAngle = 0;
  TdtpViewStyleType ViewStyle = vsPrintLayout;
  float DefaultPageWidth = 210, DefaultPageHeight = 297;
  TdtpPageLook DefaultLook;
  int ThumbnailWidth = 80, ThumbnailHeight = 60;
  bool FontEmbedding = false;
  QString CreatedWithVersion = Version, ModifiedWithVersion = Version;
  bool GuidesToFront = false, GuidesVisible = true, SnapToGuides = false;
  bool ShowPageShadow = true;
  TColor PageShadowColor = TextToColor("clScrollBar").value();
  bool UseDocumentBoard = false;

  void SaveToXml(TXmlNode node, TdtpBitmapResource& background) const;
  /// What is missing does not always get the value of a new document.
  void LoadFromXml(TXmlNode node, TdtpBitmapResource& background);
};

/// A background in its present form, or in the old one, in which the picture itself stands in the XML.
void LoadBackground(TXmlNode node, const QString& name, TdtpBitmapResource& background);
/// Saves a background, also one whose picture cannot be read just now; nothing without any.
void SaveBackground(TXmlNode node, const QString& name, TdtpBitmapResource& background);

#pragma once

#include "platform/graphics/Color.h"

#include <QPointF>
#include <QStringList>

#include <functional>
#include <optional>

class IUIDetailedProgress;
class QWidget;
class TdtpBitmapShape;
class TdtpCropBitmap;
class TfrmCropBitmap;

template <class TSignature>
class TOffer;

/// A routine that one controller offers to the others: it assigns a function in its constructor. Before
/// that, and once the editor is closed, a call does nothing and gives an empty value.
template <class TResult, class... TArguments>
class TOffer<TResult(TArguments...)> {
 public:
  TOffer& operator=(std::function<TResult(TArguments...)> routine) {
    FRoutine = std::move(routine);
    return *this;
  }
  TResult operator()(TArguments... arguments) const { return FRoutine ? FRoutine(arguments...) : TResult(); }

 private:
  std::function<TResult(TArguments...)> FRoutine;
};

/// What a page is to get as its background.
struct TBackgroundChoice {
  QString FileName;  ///< empty for "COLORS" and "CLEANING"
  QString Kind;      ///< "TILE", "STRETCH", "CROP", "COLORS" or "CLEANING"
  int Opacity = 255;
  bool IsFromPhoto = false, Flipped = false, Mirrored = false;
};

/// What controllers do for each other, by who offers it. No controller includes another.
struct TEditorOffers {
  // The window. ---------------------------------------------------------------------------------------------
  /// Tells that photos are too small for their boxes; the captions name the pages, where there are several.
  TOffer<void(const std::optional<QStringList>& pageCaptions, int imageCount)> QualityDialog;
  /// The banner about shapes at the page's edge: too near it, or else beyond it; none without text or
  /// picture.
  TOffer<void(bool trimming, bool text, bool picture)> SetRandMessage;
  /// While the editor opens: how much is loaded, of 200.
  TOffer<void(int position)> ShowOpeningProgress;
  TOffer<void()> ProjectDescription;  ///< the footer's words and price; follows the notices by itself

  // Interaction. It follows turned pages and recorded steps by itself. --------------------------------------
  TOffer<void()> SetDefaultZoom;  ///< the whole page, measured anew
  TOffer<void()> ApplyZoom;       ///< the present zoom once more
  TOffer<void()> DisableToolsBox;
  TOffer<void()> CheckShapePosition;
  TOffer<void(TdtpCropBitmap&)> ShowCropWindow;  ///< with its undo step, but without PrepareCropDialog
  /// For the box that floats over a selected text: a row above its buttons, and further buttons before them.
  TOffer<void(QWidget* row, QWidget* buttons)> AddToTextTools;

  // Pages. --------------------------------------------------------------------------------------------------
  TOffer<QStringList()> PageCaptions;  ///< one for each page
  TOffer<void()> UpdatePageCaption;
  TOffer<void()> AllPagesChanged;  ///< every picture of the strip is renewed
  TOffer<void(IUIDetailedProgress&)> ReloadPagePreviews;
  TOffer<void(bool askAgain)> ShowLightbox;

  // Photos. -------------------------------------------------------------------------------------------------
  TOffer<void(IUIDetailedProgress&)> ReloadPoolImages;
  TOffer<QStringList()> GetDistributedImages;
  TOffer<void(const QString& imageFile)> ShowInPool;  ///< selects it in the list and scrolls there

  // The look of shapes. -------------------------------------------------------------------------------------
  TOffer<int(const QString& imageFile)> IsImageEnhancementActivated;  ///< a new photo's EnhancementTag
  /// Shows the dialog of the article's options; true when it has changed `xmlProject`, which the caller
  /// saves.
  TOffer<bool()> ChangeOptions;
  TOffer<void(TfrmCropBitmap&)> PrepareCropDialog;  ///< the one that a double click opens
  TOffer<std::optional<TColor>()> GetColorFromDialog;
  /// A size typed for a text counts once the keyboard has left its field. Neither a button nor the key that
  /// saves takes it from there.
  TOffer<void()> LeaveFontSize;

  // The content of pages. -----------------------------------------------------------------------------------
  TOffer<void(const TBackgroundChoice&)> AddBackground;
  /// At a place in millimetres of the current page; without one in its middle.
  TOffer<void(const QString& file, std::optional<QPointF> place, int tag)> AddClipart;
  TOffer<void(TdtpBitmapShape&)> EditQrCode;
  TOffer<void(const QString& templateFile)> StoreTemplateNameOf;
  TOffer<void(const QString& templateFile)> SelectDesign;  ///< in the list of designs
  TOffer<void()> SettingsResources;
  TOffer<void()> LoadMoreDesigns;
};

#pragma once

#include "document/graphics/DeviceContext.h"
#include "document/graphics/dtpHandles.h"
#include "platform/graphics/Canvas.h"
#include "platform/xml/Xml.h"

#include <functional>
#include <memory>

class TdtpPage;
class TdtpShape;

enum TdtpProgressType { ptLoad, ptSave, ptPrint, ptWizard };

/// What a document tells its host, at once and in the middle of the change. A host takes its handlers off
/// while it changes much.
struct TdtpDocumentEvents {
  using TNotifyEvent = std::function<void()>;
  using TNotifyPageEvent = std::function<void(TdtpPage*)>;
  using TNotifyShapeEvent = std::function<void(TdtpShape*)>;
  using TdtpPaintEvent = std::function<void(TCanvas&, const TDeviceContext&, const QRect& page)>;

  TNotifyEvent OnDocumentChanged, OnSelectionChanged, OnShapeListChanged, OnAnimate;
  TNotifyPageEvent OnPageChanged, OnGuideStart, OnGuideEnd;
  TNotifyShapeEvent OnShapeChanged, OnFocusShape, OnShapeDestroy, OnShapeEditStart, OnShapeEditClosed;
  /// Before what is marked in the edited text gives way to a key, a menu or an input method.
  TNotifyEvent OnMarkedReplaced;
  /// `part` of 1 is done.
  std::function<void(TdtpProgressType, int count, int total, double part)> OnProgress;
  std::function<void(TdtpShape& parent, const QString& reason)> OnLoadError;
  /// A print came out without this picture: whoever prints for others must not go on as if all were well.
  std::function<void(TdtpShape&, const QString& file)> OnPictureMissing;
  TdtpPaintEvent OnPaintBackground, OnPaintForeground;
  /// Before a poor picture gets its mark, which the host may move, or draw itself and answer true. `quality`
  /// is in percent of what print needs.
  std::function<bool(TdtpShape&, TCanvas&, QRect& place, int quality)> OnDrawQualityIndicator;

  // The host's own elements in what is stored.
  std::function<void(TXmlNode)> OnLoadAdditionalInfo, OnSaveAdditionalInfo;
  std::function<void(TdtpShape&, TXmlNode)> OnShapeLoadAdditionalInfo, OnShapeSaveAdditionalInfo;

  /// May put the name of an existing file in the place of a stored one.
  std::function<void(QString&)> OnLocateFilename;
  std::function<std::unique_ptr<TdtpHandlePainter>(const TdtpShape&)> OnCreateHandlePainter;
  /// Someone wants to paste small faces, which no font draws.
  std::function<void(const QByteArray&)> OnEditEmoticons;
};

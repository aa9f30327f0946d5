#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QString>

enum TQrKind { qrWebsite, qrEmail, qrPhone, qrSms, qrText };

/// What a QR code says and how it looks. Its shape keeps this, so that the code can be changed later.
struct TQrCode {
  static constexpr int Dpi = 300, SmallestWidth = 3, LargestWidth = 10;

  /// Never raises: damaged settings give an empty code.
  static TQrCode FromSettings(const QString& settings);
  QString ToSettings() const;

  /// An address as it is meant, though it was copied from a text that broke it into lines.
  static QString JoinLines(QString address);

  /// `entry` is the address, the number or the text; only an SMS has a message.
  void SetContent(TQrKind kind, const QString& entry, const QString& message = {});
  QString Entry() const;
  QString Message() const;

  /// False for an empty text, and for one that is too long for the largest symbol.
  bool FitsIntoSymbol() const;
  /// Raises EInvalidParamException when the text does not fit.
  TBitmap32 Draw() const;

  TQrKind Kind = qrWebsite;
  int Width = SmallestWidth;  ///< centimetres
  TColor Color;
  QString Text;  ///< as it is encoded: "mailto:…"
};

#include "editors/creative/extras/QrCode.h"

#include "foundation/core/Exceptions.h"
#include "foundation/imaging/ImageTools.h"
#include "platform/text/Numbers.h"
#include "platform/xml/Xml.h"

#include <qrencode.h>

#include <QRegularExpression>

namespace {

constexpr const char* QrPrefixes[] = {"", "mailto:", "tel:", "smsto:", ""};

using TQrSymbol = std::unique_ptr<QRcode, decltype(&QRcode_free)>;

TQrSymbol EncodeQrSymbol(const QString& text) {
  const QByteArray bytes = text.toUtf8();
  return {QRcode_encodeData(static_cast<int>(bytes.size()), reinterpret_cast<const uchar*>(bytes.constData()),
                            0, QR_ECLEVEL_M),
          QRcode_free};
}

}  // namespace

TQrCode TQrCode::FromSettings(const QString& settings) {
  TXmlDocument document;
  try {
    document.Load(settings.toUtf8());
  } catch (const EXmlSyntaxError&) {
    return {};
  }
  const auto number = [&](const char* name) {
    return TextToInt32(document.Root().Find(name).Text()).value_or(0);
  };
  if (number("type") < qrWebsite || number("type") > qrText) return {};
  return {static_cast<TQrKind>(number("type")), std::clamp(number("width"), SmallestWidth, LargestWidth),
          TColor{static_cast<quint32>(number("color"))}, document.Root().Find("text").Text()};
}

QString TQrCode::ToSettings() const {
  TXmlDocument document;
  TXmlNode root = document.SetRoot("barcode");
  root.Append("width").SetText(QString::number(Width));
  root.Append("type").SetText(QString::number(Kind));
  root.Append("color").SetText(QString::number(ResolveColor(Color).Value));
  root.Append("text").SetText(Text);
  return QString::fromUtf8(document.ToBytes(TXmlLayout::Compact));
}

QString TQrCode::JoinLines(QString address) {
  static const QRegularExpression lineEnd("\\s*\\R\\s*", QRegularExpression::UseUnicodePropertiesOption);
  return address.remove(lineEnd);
}

void TQrCode::SetContent(TQrKind kind, const QString& entry, const QString& message) {
  Kind = kind;
  Text = QrPrefixes[kind] + (kind == qrText ? entry : JoinLines(entry.trimmed()));
  if (kind == qrWebsite && !Text.contains("://")) Text.prepend("http://");
  if (kind == qrSms) Text += ':' + message;
}

QString TQrCode::Entry() const {
  const QString entry = QString(Text).remove(QrPrefixes[Kind]);
  return Kind == qrSms ? entry.section(':', 0, 0) : entry;
}

QString TQrCode::Message() const {
  constexpr int longest = 512;
  return Kind == qrSms ? QString(Text).remove(QrPrefixes[Kind]).section(':', 1).left(longest) : QString();
}

bool TQrCode::FitsIntoSymbol() const { return EncodeQrSymbol(Text) != nullptr; }

TBitmap32 TQrCode::Draw() const {
  const TQrSymbol symbol = EncodeQrSymbol(Text);
  if (!symbol) Raise(EInvalidParamException("No QR code can hold the text", TParamName("Text")));
  const int side = ImageTools::GetPixelFromCm({static_cast<double>(Width)}, {Dpi});
  const auto size = static_cast<int>(Round(side - side * 2.0 / 23)),
             margin = static_cast<int>(Round(side / 23.0));
  const int modules = symbol->width;
  TBitmap32 picture(side, side, TColor32::FromArgb(255, 255, 255, 255));
  const TColor32 bars = ToColor32(Color);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x)
      if (symbol->data[y * modules / size * modules + x * modules / size] & 1)
        picture.SetPixel(margin + x, margin + y, bars);
  return picture;
}

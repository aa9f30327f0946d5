/*
 * Sets a fixed light palette and a fixed typeface on the application object and holds them there.
 * UseOwnLook applies both and hooks an event filter to qApp; when Qt reports a changed application
 * palette or font, the filter calls UseOwnLook again, which sets back only what differs. A change
 * of typeface also posts a second pass of the current style sheet through UseStyleSheet. qApp must
 * exist before either function is called.
 */
#include "shell/skin/OwnLook.h"

#include "platform/application/Messages.h"

#include <QApplication>
#include <QEvent>
#include <QPalette>

namespace {
/// Not the style's standard palette, which follows the desktop.
QPalette LightPalette() {
  static constexpr struct {
    QPalette::ColorRole Role;
    QRgb Usual, Disabled;
  } colors[] = {
      {QPalette::WindowText, 0x000000, 0xBEBEBE},    {QPalette::Button, 0xEFEFEF, 0xEFEFEF},
      {QPalette::Light, 0xFFFFFF, 0xFFFFFF},         {QPalette::Midlight, 0xCACACA, 0xCACACA},
      {QPalette::Dark, 0x9F9F9F, 0xBEBEBE},          {QPalette::Mid, 0xB8B8B8, 0xB8B8B8},
      {QPalette::Text, 0x000000, 0xBEBEBE},          {QPalette::BrightText, 0xFFFFFF, 0xFFFFFF},
      {QPalette::ButtonText, 0x000000, 0xBEBEBE},    {QPalette::Base, 0xFFFFFF, 0xEFEFEF},
      {QPalette::Window, 0xEFEFEF, 0xEFEFEF},        {QPalette::Shadow, 0x767676, 0xB1B1B1},
      {QPalette::Highlight, 0x308CC6, 0x919191},     {QPalette::HighlightedText, 0xFFFFFF, 0xFFFFFF},
      {QPalette::Link, 0x0000FF, 0x0000FF},          {QPalette::LinkVisited, 0xFF00FF, 0xFF00FF},
      {QPalette::AlternateBase, 0xF7F7F7, 0xF7F7F7}, {QPalette::PlaceholderText, 0x808080, 0x808080},
      {QPalette::ToolTipBase, 0xFFFFDC, 0xFFFFDC},   {QPalette::ToolTipText, 0x000000, 0x000000},
  };
  QPalette palette;
  for (const auto& [role, usual, disabled] : colors) {
    // The order matters: All writes every colour group, so setting it second would wipe out the
    // disabled colours. WindowText ends as 0x000000 in the active and inactive groups and 0xBEBEBE
    // in the disabled one.
    palette.setColor(QPalette::All, role, QColor(usual));
    palette.setColor(QPalette::Disabled, role, QColor(disabled));
  }
  return palette;
}

QFont Typeface() {
  QFont font;
  font.setFamilies({"Open Sans", "Liberation Sans"});
  font.setPointSizeF(10);
  return font;
}

class TLookKeeper : public QObject {
 public:
  using QObject::QObject;

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override {
    if (event->type() == QEvent::ApplicationPaletteChange || event->type() == QEvent::ApplicationFontChange)
      UseOwnLook();
    return QObject::eventFilter(watched, event);
  }
};
}  // namespace

void UseOwnLook() {
  static const QPalette light = LightPalette();
  static const QFont typeface = Typeface();
  static QObject* const keeper = new TLookKeeper(qApp);
  // Runs on each call, yet the filter does not pile up: Qt moves an installed filter to the front
  // instead of adding it twice.
  qApp->installEventFilter(keeper);
  // Setting the palette makes Qt send ApplicationPaletteChange, which leads back here through the
  // filter. The comparison ends that circle.
  if (QApplication::palette() != light) QApplication::setPalette(light);
  if (QApplication::font() == typeface) return;
  QApplication::setFont(typeface);
  // What the sheet has sized for itself keeps the desktop's letters until it is dressed anew.
  PostTo(*qApp, [] {
    if (const QString sheet = qApp->styleSheet(); !sheet.isEmpty()) UseStyleSheet(sheet);
  });
}

void UseStyleSheet(const QString& sheet) {
  qApp->setStyleSheet(sheet);
  // With a first sheet Qt brings back the letters that the desktop has for its menus and tool buttons.
  QApplication::setFont(QApplication::font());
}

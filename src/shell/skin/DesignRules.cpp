/*
 * Carries the attributes of a design entry over to a control. ApplyComponent and ApplyDefaults
 * wrap the design, the control and the entry in a TRule, then pick functions from tables by the
 * control's class; each function calls the TRule methods that suit that class. Forms and frames
 * have tables of their own, since they differ in what a missing attribute means. Defaults have to
 * be applied before the single components, or they would overwrite them.
 */
#include "shell/skin/DesignRules.h"

#include "foundation/core/ILogger.h"
#include "foundation/tools/ColorTools.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "platform/forms/ControlStyle.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "shell/skin/DesignColors.h"
#include "shell/skin/DesignTools.h"

#include <QAbstractButton>
#include <QLineEdit>

namespace {
/// One entry and the control that it is for.
class TRule {
 public:
  // Design and control are held by reference, so a rule must not outlive the call that made it.
  TRule(const TDesignSource& design, QWidget& control, TXmlNode entry)
      : FDesign(design), FControl(control), FEntry(entry) {}

  bool Has(const char* attribute) const { return FEntry.HasAttribute(attribute); }
  // Goes through the colour table, so an attribute may hold a name or a colour. Without the
  // attribute the result is black.
  TColor Color(const char* attribute) const {
    return GetDesignColor(FDesign.Colors, FEntry.AttributeOr(attribute));
  }
  QString Css(const char* attribute) const { return ColorToHtmlText(Color(attribute)); }
  // Style sheets need a form such as "#000000", which QColor::name gives. ResolveColor comes
  // first.
  static QString ColorToHtmlText(TColor color) { return ToQColor(ResolveColor(color)).name(); }

  // Writes the text even when the entry has none, which empties the control. Placeholders stay as
  // they are.
  void Text() const { SetText(FEntry.AttributeOr(FDesign.Language)); }
  // An attribute that is present but empty still clears the text. This is the variant that
  // replaces placeholders.
  void TextIfPresent() const {
    if (FEntry.HasAttribute(FDesign.Language))
      SetText(ReplacePlaceholders(FEntry.AttributeOr(FDesign.Language)));
  }
  // Here an empty attribute counts like a missing one, and the control keeps its text.
  void TextIfNotEmpty() const {
    if (!FEntry.AttributeOr(FDesign.Language).isEmpty()) SetText(FEntry.AttributeOr(FDesign.Language));
  }
  // Without the attribute the control is shown, because Switch takes a missing value for 1.
  // VisibleIfPresent leaves it as it was.
  void Visible() const { FControl.setVisible(Switch("visible")); }
  void VisibleIfPresent() const {
    if (Has("visible")) Visible();
  }
  // Enables the control when the attribute is missing, in the same way as Visible shows it.
  void Enabled() const { FControl.setEnabled(Switch("enabled")); }
  void EnabledIfPresent() const {
    if (Has("enabled")) Enabled();
  }
  void FontColor() const { SetControlStyle(FControl, "color", Css("color")); }
  void FontColorIfPresent() const {
    if (Has("color")) FontColor();
  }

  // A TPanel keeps its colour itself and gets it directly; other controls take it from their style
  // sheet.
  void Background(const char* attribute) const {
    if (!Has(attribute)) return;
    if (auto* panel = qobject_cast<TPanel*>(&FControl))
      panel->SetColor(Color(attribute));
    else
      SetControlStyle(FControl, "background-color", Css(attribute));
  }

  // If the file cannot be loaded, the picture that is already there stays.
  void Picture() const {
    const QImage image = Image("image");
    if (auto* picture = qobject_cast<TPicture*>(&FControl); picture && !image.isNull())
      picture->SetImage(image);
  }

  /// Without its file the button loses its picture.
  void Glyph() const {
    // Without the attribute the icon is kept. Only an entry that names a picture may replace or
    // remove it.
    if (!Has("image")) return;
    if (auto* button = qobject_cast<QAbstractButton*>(&FControl))
      button->setIcon(QPixmap::fromImage(Image("image")));
  }

  // The two images are independent: one that cannot be loaded leaves the button's present one in
  // place.
  void ButtonImages() const {
    auto* button = qobject_cast<TImageButton*>(&FControl);
    if (!button) return;
    if (const QImage normal = Image("imagenormal"); !normal.isNull()) button->SetNormalImage(normal);
    if (const QImage hover = Image("imagehover"); !hover.isNull()) button->SetHoverImage(hover);
  }

  void MaximumLength() const {
    auto* edit = qobject_cast<QLineEdit*>(&FControl);
    if (!edit || !Has("maxlength")) return;
    // This is QLineEdit's own default. A length of 0 or less brings it back, so an earlier limit
    // does not remain.
    constexpr int noLimit = 32767;
    const int length = static_cast<int>(Color("maxlength").Value);
    edit->setMaxLength(length > 0 ? length : noLimit);
  }

  // The border and the top of the bar take "color", and the filled part runs down to "colorto".
  // "::chunk" is the filled part in Qt's style sheets.
  void Progress() const {
    SetControlStyle(FControl, "border", "1px solid " + Css("color"));
    SetControlStyle(
        FControl, "background-color",
        "qlineargradient(x1:0, y1:0, x2:0, y2:1, stop:0 " + Css("color") + ", stop:1 " + Css("colorto") + ")",
        "::chunk");
  }

  // Colours the handle and the part of the groove before it. The ":disabled" rules are more
  // specific, so they win while the control is disabled.
  void Track(const QString& enabled, const QString& disabled) const {
    SetControlStyle(FControl, "background-color", enabled, "::handle");
    SetControlStyle(FControl, "background-color", enabled, "::sub-page");
    SetControlStyle(FControl, "background-color", disabled, "::handle:disabled");
    SetControlStyle(FControl, "background-color", disabled, "::sub-page:disabled");
  }
  void TrackDefaults() const { Track(Css("enabledcolor"), Css("disabledcolor")); }
  // Reads the colour directly, without the colour table, and uses it for both states. The
  // parameter is the colour for an entry without "color".
  void TrackLiteral(const QString& missing) const {
    const QString color = ColorToHtmlText(ColorTools::StringToColor(FEntry.AttributeOr("color", missing)));
    Track(color, color);
  }

  void List() const {
    auto* list = qobject_cast<TThumbnailList*>(&FControl);
    if (!list) return;
    // Starts from the list's present colours, so that those not set here survive. Each of the
    // three that are set becomes black if its attribute is missing.
    TThumbnailColors colors = list->Colors();
    colors.Border = ToQColor(Color("bordercolor"));
    colors.SelectedBorder = ToQColor(Color("borderselectcolor"));
    colors.SelectedText = ToQColor(Color("textselectcolor"));
    list->SetColors(colors);
  }

  void ImageView() const {
    auto* list = qobject_cast<TThumbnailList*>(&FControl);
    if (!list) return;
    TThumbnailColors colors = list->Colors();
    colors.Border = ToQColor(Color("bordercolor"));
    colors.SelectedBorder = ToQColor(Color("borderselectcolor"));
    // Widths that are missing or no number become 3 for the selected border and 1 for the other.
    colors.SelectedBorderWidth = Integer("borderselectwidth", 3);
    colors.BorderWidth = Integer("borderwidth", 1);
    list->SetColors(colors);
  }

  void HtmlText() const {
    auto* label = qobject_cast<THtmlLabel*>(&FControl);
    if (!label) return;
    // The colour is set without a check, so an entry without "color" gives black text. Links have
    // a colour of their own.
    label->SetHtml(FEntry.AttributeOr(FDesign.Language));
    FontColor();
    label->SetLinkColor(ToQColor(Color("urlcolor")));
  }

 private:
  int Integer(const char* attribute, int missing) const {
    return TextToInt32(FEntry.AttributeOr(attribute)).value_or(missing);
  }
  // Only 1 is true. A missing or unreadable number counts as 1, while 0 and 2 both give false.
  bool Switch(const char* attribute) const { return Integer(attribute, 1) == 1; }

  void SetText(const QString& text) const {
    // An HTML label needs its markup untouched. Other controls are reached through the Qt property
    // "text", which spares a cast for each kind of button, label or edit.
    if (auto* label = qobject_cast<THtmlLabel*>(&FControl))
      label->SetHtml(text);
    else
      FControl.setProperty("text", ToDisplayLines(text));
  }

  /// Empty when there is no such file.
  QImage Image(const char* attribute) const {
    const QString file = FDesign.Resources + FEntry.AttributeOr(attribute);
    if (QImage image = LoadPicture(file); !image.isNull()) return image;
    // Chooses only the source named in the log. Speed buttons are logged under the form's name
    // even within a frame.
    const bool for_frame = FDesign.IsFrame && !IsControlClass(FControl, "TSpeedButton");
    TDefaultLogger::GetInstance()->Warn(for_frame ? "DesignTools.GetFrameDesign" : "DesignTools.LoadDesign",
                                        "File does not exist:" + file);
    return {};
  }

  const TDesignSource& FDesign;
  QWidget& FControl;
  TXmlNode FEntry;
};

// The functions capture nothing, which lets the tables hold them as plain function pointers.
struct TClassRule {
  const char* Classes;  ///< one of them, parted by blanks
  void (*Apply)(const TRule&);
};

// clang-format off
const TClassRule FormRules[] = {
  {"TImage THotSpotImage", [](const TRule& rule) { rule.Picture(); }},
  {"TPNGButton", [](const TRule& rule) { rule.ButtonImages(); rule.Enabled(); rule.TextIfNotEmpty(); }},
  {"TButton", [](const TRule& rule) {
     rule.TextIfPresent(); rule.VisibleIfPresent(); rule.EnabledIfPresent(); }},
  {"TSpeedButton", [](const TRule& rule) {
     rule.Glyph(); rule.VisibleIfPresent(); rule.EnabledIfPresent(); rule.TextIfNotEmpty(); }},
  {"TBitBtn", [](const TRule& rule) { rule.Glyph(); rule.VisibleIfPresent(); rule.EnabledIfPresent(); }},
  {"TsCheckBox", [](const TRule& rule) { rule.Text(); rule.FontColor(); rule.Visible(); }},
  {"TsRadioButton", [](const TRule& rule) { rule.VisibleIfPresent(); rule.TextIfPresent(); }},
  {"TEdit TsEdit", [](const TRule& rule) { rule.MaximumLength(); }},
  {"TsLabel", [](const TRule& rule) {
     rule.TextIfPresent(); rule.FontColorIfPresent(); rule.Visible(); rule.Background("background"); }},
  {"TLabel", [](const TRule& rule) { rule.TextIfPresent(); rule.FontColorIfPresent(); rule.Visible(); }},
  {"TPanel TsPanel TSplitter", [](const TRule& rule) { rule.VisibleIfPresent(); rule.Background("color"); }},
  {"TAdvProgressBar", [](const TRule& rule) { rule.Progress(); }},
  {"TAdvTrackBar", [](const TRule& rule) { rule.TrackLiteral("$00000000"); }},
  {"TVirtualMultiPathExplorerEasyListview TEasyListview", [](const TRule& rule) { rule.List(); }},
  {"THTMLabel", [](const TRule& rule) { rule.HtmlText(); }},
  {"TShape", [](const TRule& rule) { rule.Background("color"); }},
};

// Most of these set the visibility without asking for the attribute, so a frame's control is shown
// unless its entry says otherwise. For TsLabel, Text first empties a label that has no text, then
// TextIfPresent writes the text again with its placeholders replaced.
const TClassRule FrameRules[] = {
  {"TPanel TsPanel", [](const TRule& rule) { rule.Background("color"); rule.Visible(); }},
  {"TImage", [](const TRule& rule) { rule.Picture(); rule.Visible(); }},
  {"TPNGButton", [](const TRule& rule) { rule.ButtonImages(); rule.Visible(); }},
  {"TsCheckBox", [](const TRule& rule) { rule.Text(); rule.FontColor(); rule.Visible(); }},
  {"TsLabel", [](const TRule& rule) { rule.Text(); rule.TextIfPresent(); rule.FontColor(); rule.Visible(); }},
  {"TsEdit", [](const TRule& rule) { rule.Visible(); }},
  {"TAdvProgressBar", [](const TRule& rule) { rule.Progress(); rule.Visible(); }},
  {"TAdvTrackBar", [](const TRule& rule) { rule.TrackLiteral("$00FFFFFF"); rule.Visible(); }},
  {"TVirtualMultiPathExplorerEasyListview TEasyListview", [](const TRule& rule) { rule.List(); rule.Visible(); }},
  {"TSpeedButton", [](const TRule& rule) {
     rule.Glyph(); rule.VisibleIfPresent(); rule.EnabledIfPresent(); rule.TextIfNotEmpty(); }},
  {"TShape", [](const TRule& rule) { rule.Background("color"); }},
};

// Each row names a single class, since ApplyDefaults also uses the text as the name of the entry
// to look for.
const TClassRule FormDefaults[] = {
  {"TAdvProgressBar", [](const TRule& rule) { rule.Progress(); }},
  {"TAdvTrackBar", [](const TRule& rule) { rule.TrackDefaults(); }},
  {"TImageEnMView", [](const TRule& rule) { rule.ImageView(); }},
  {"TVirtualMultiPathExplorerEasyListview", [](const TRule& rule) { rule.List(); }},
  {"TEasyListview", [](const TRule& rule) { rule.List(); }},
};
// clang-format on

bool Fits(const QWidget& control, const char* classes) {
  // One matching name is enough: "TEdit TsEdit" fits a control of either class.
  for (const QString& name : QString(classes).split(' '))
    if (IsControlClass(control, name)) return true;
  return false;
}

// Does not stop at the first match. Where several rows fit, they run in table order and the later
// ones overwrite what the earlier ones set.
template <size_t N>
void ApplyAll(const TClassRule (&rules)[N], const TRule& rule, const QWidget& control) {
  for (const auto& entry : rules)
    if (Fits(control, entry.Classes)) entry.Apply(rule);
}
}  // namespace

void ApplyComponent(const TDesignSource& design, QWidget& control, TXmlNode entry) {
  const TRule rule(design, control, entry);
  if (design.IsFrame)
    ApplyAll(FrameRules, rule, control);
  else
    ApplyAll(FormRules, rule, control);
}

void ApplyDefaults(const TDesignSource& design, QWidget& control, TXmlNode components) {
  for (const auto& rule : FormDefaults) {
    const QString name = rule.Classes;
    // In frames only the two list classes take defaults; progress bars, track bars and image views
    // are passed over.
    const bool for_frames = name.endsWith("EasyListview");
    if ((design.IsFrame && !for_frames) || !IsControlClass(control, name)) continue;
    for (const TXmlNode entry : components)
      if (SameText(entry.AttributeOr("name"), name)) {
        rule.Apply(TRule(design, control, entry));
        // The first entry with the class's name is used and later ones are ignored. The outer loop
        // goes on, so a control of both list classes ends with the values of "TEasyListview".
        break;
      }
  }
}

/*
 * Finds the design of a form or frame in the portal's data and applies it to the named controls
 * inside. LoadDesign and GetFrameDesign fill in the missing language and path, then share Apply,
 * which sets class defaults, button fonts and single components in that order. LoadDesign goes on
 * to set the window's title and height from the entry that Apply returns. Both do nothing until
 * the portal's data and the container exist.
 */
#include "shell/skin/DesignTools.h"

#include "foundation/config/Settings.h"
#include "foundation/tools/ColorTools.h"
#include "platform/controls/ControlClass.h"
#include "platform/forms/ControlStyle.h"
#include "platform/forms/Form.h"
#include "platform/forms/Frame.h"
#include "platform/graphics/Color.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"
#include "shell/skin/DesignColors.h"
#include "shell/skin/DesignRules.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

namespace {
struct TSources {
  QString Language, Path;
};

// Each value is replaced on its own, so a caller may give only one of them. The settings come from
// the container, which has to exist by now.
TSources GetDefaultsFromSettings(const QString& language, const QString& path) {
  auto& settings = MainApp.GetContainer()->GetSettings();
  return {language.isEmpty() ? settings.GetLanguageId() : language,
          path.isEmpty() ? settings.GetPrgDirectory() : path};
}

// Ignores case and takes the first match. Without one the result is a null node.
TXmlNode FindForm(TXmlNode forms, const QString& name) {
  for (const TXmlNode form : forms)
    if (SameText(form.AttributeOr("id"), name)) return form;
  return {};
}

void ApplyButtonFonts(const QList<QWidget*>& controls, TXmlNode font) {
  const QString color =
      ToQColor(ResolveColor(ColorTools::StringToColor(font.AttributeOr("color", "clBlack")))).name();
  for (auto* control : controls) {
    const bool skinned = IsControlClass(*control, "TsSpeedButton") || IsControlClass(*control, "TsButton") ||
                         IsControlClass(*control, "TsBitBtn");
    if (!skinned) continue;
    // The quotes keep a family name with blanks in one piece.
    SetControlStyle(*control, "font-family", '"' + font.AttributeOr("name") + '"');
    SetControlStyle(*control, "color", color);
  }
}

/// The part that forms and frames share; gives the element of the form, when there is one.
TXmlNode Apply(QWidget& owner, const QString& name, const TSources& sources, bool isFrame) {
  // Dereferenced without a check: callers have to make sure that the portal's data is loaded.
  const TXmlNode design = Variables::xmlPortal->Root().Child("design");
  const TXmlNode defaults = design.Child("defaults");
  // The folder is appended as it stands, so the path has to end with a separator.
  const TDesignSource rules{defaults.Child("colors"), sources.Language, sources.Path + "Resources/", isFrame};
  const auto controls = NamedControls(owner);
  // General values come first, so that the entry of a single control below can overwrite them.
  for (auto* control : controls) ApplyDefaults(rules, *control, defaults.Child("components"));
  if (const TXmlNode font = defaults.Child("buttons").Child("font"); font && !isFrame)
    ApplyButtonFonts(controls, font);

  const TXmlNode form = FindForm(design.Child("forms"), name.isEmpty() ? owner.objectName() : name);
  // An entry whose control is not in the window is skipped.
  for (const TXmlNode component : form.Child("components"))
    if (auto* control = FindNamedControl(owner, component.AttributeOr("name")))
      ApplyComponent(rules, *control, component);
  return form;
}

void SetClientHeight(TForm& form, int height) {
  // Equal limits mean a fixed height. A form fixed at 400 would stay at 400 after a mere resize to
  // 450, so the limits have to move too.
  if (form.minimumHeight() == form.maximumHeight())
    form.setFixedHeight(height);
  else
    form.resize(form.width(), height);
}
}  // namespace

void LoadDesign(TForm& form, const QString& formName, const QString& language, const QString& path) {
  TDefaultLogger::GetInstance()->Info("DesignTools.LoadDesign",
                                      "dsgForm:" + form.objectName() + "|dsgFormName:" + formName);
  // Messages of the first moments come before the portal's data.
  if (!Variables::xmlPortal || !MainApp.HasContainer()) return;
  const TXmlNode entry = Apply(form, formName, GetDefaultsFromSettings(language, path), false);
  if (const auto title = entry.Attribute(MainApp.GetContainer()->GetSettings().GetLanguageId()))
    form.setWindowTitle(*title);
  // A height that is missing or no number leaves the form's size alone.
  if (const auto height = TextToInt32(entry.AttributeOr("height"))) SetClientHeight(form, *height);
}

void GetFrameDesign(QWidget& frame, const QString& frameName, const QString& language, const QString& path) {
  TDefaultLogger::GetInstance()->Info("DesignTools.GetFrameDesign",
                                      "dsgForm:" + frame.objectName() + "|dsgFormName:" + frameName);
  // Has to come before the next line, which reads the settings from the container.
  if (!Variables::xmlPortal || !MainApp.HasContainer()) return;
  Apply(frame, frameName, GetDefaultsFromSettings(language, path), true);
}

QString ReplacePlaceholders(const QString& text) {
  // Text without the placeholder returns early and so needs no container. The match is
  // case-sensitive, and each occurrence is replaced.
  if (!text.contains("{COMPANY}")) return text;
  return QString(text).replace("{COMPANY}", MainApp.GetContainer()->GetSettings().GetCompany());
}

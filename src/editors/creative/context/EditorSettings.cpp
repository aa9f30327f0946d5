#include "editors/creative/context/EditorSettings.h"

#include "editors/creative/context/RememberedValues.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "shell/state/Variables.h"

namespace {

constexpr std::pair<const char*, int TEditorSettings::*> ColumnCounts[] = {
    {"cliparts", &TEditorSettings::ColsCliparts},
    {"backgrounds", &TEditorSettings::ColsBackgrounds},
    {"masks", &TEditorSettings::ColsMasks},
    {"templates", &TEditorSettings::ColsTemplates},
    {"designs", &TEditorSettings::ColsDesigns},
    {"auto", &TEditorSettings::ColsAuto},
    {"favorites", &TEditorSettings::ColsFavorites},
    {"designservice", &TEditorSettings::ColsDesignService},
    {"pool", &TEditorSettings::ColsPool}};
constexpr std::pair<const char*, TFontStyle> StyleSwitches[] = {
    {"bold", fsBold}, {"italic", fsItalic}, {"underline", fsUnderline}};
constexpr int DefaultFontSize = 12, LargestFontSize = 1000;

int SettingOf(TXmlNode node, const char* name, int missing) {
  return TextToInt32(node.AttributeOr(name)).value_or(missing);
}

void WriteSetting(TXmlNode node, const char* name, qint64 value) {
  node.SetAttribute(name, QString::number(value));
}

void LoadTextDefaults(TXmlNode node) {
  Variables::FontText_rec& text = Variables::Defaults.FontText;
  text.FontName = node.AttributeOr("font").trimmed();
  if (text.FontName.isEmpty()) text.FontName = "Arial";
  const int size = SettingOf(node, "size", 0);
  text.FontSize = static_cast<float>(size > 0 && size <= LargestFontSize ? size : DefaultFontSize);
  text.FontColor = TextToColor(node.AttributeOr("color")).value_or(TColor{0});
  text.FontStyles = {};
  for (const auto& [name, style] : StyleSwitches)
    text.FontStyles.setFlag(style, SettingOf(node, name, 0) == 1);
  const int alignment = SettingOf(node, "alignment", 0);
  text.FontAlignment = alignment == 1 ? taCenter : alignment == 2 ? taRightJustify : taLeftJustify;
}

void SaveTextDefaults(TXmlNode node) {
  const Variables::FontText_rec& text = Variables::Defaults.FontText;
  node.SetAttribute("font", text.FontName);
  WriteSetting(node, "size", Round(text.FontSize));
  node.SetAttribute("color", ColorToText(text.FontColor));
  for (const auto& [name, style] : StyleSwitches) WriteSetting(node, name, text.FontStyles.testFlag(style));
  WriteSetting(node, "alignment",
               text.FontAlignment == taCenter         ? 1
               : text.FontAlignment == taRightJustify ? 2
                                                      : 0);
}

QStringList ProgramIds(TXmlNode list, const QString& warning) {
  QStringList ids;
  for (const TXmlNode program : list) ids << program.AttributeOr("id");
  if (ids.isEmpty()) TDefaultLogger::GetInstance()->Warn("TfrmCreativeEditor.LoadExplorerSettings", warning);
  return ids;
}

}  // namespace

void TEditorSettings::LoadExplorerSettings() {
  TXmlNode editor = RememberedValues("creativeeditor");
  SortColumn = SettingOf(editor, "sortcolumn", 0);
  ReverseSort = SettingOf(editor, "reversesort", 0) == 1;
  LeftPanel = SettingOf(editor, "leftpanel", 0);
  RightPanel = SettingOf(editor, "rightpanel", 0);
  const TXmlNode thumbnails = editor.FindOrAppend("thumbnails");
  for (const auto& [name, count] : ColumnCounts) this->*count = SettingOf(thumbnails, name, 2);
  LoadTextDefaults(RememberedValues("text"));

  const auto predefined = TXmlDocument::FromFile(ResourcesFolder() + "Predefined.xml");
  Progs = ProgramIds(predefined->Root().Find("progs"), "No Progs defined.");
  IgnoreProgs = ProgramIds(predefined->Root().Find("ignoreprogs"), "No IgnoreProgs defined.");
}

void TEditorSettings::SaveExplorerSettings() const {
  TXmlNode editor = RememberedValues("creativeeditor");
  if (!editor) return;
  WriteSetting(editor, "sortcolumn", SortColumn);
  WriteSetting(editor, "reversesort", ReverseSort);
  WriteSetting(editor, "leftpanel", LeftPanel);
  WriteSetting(editor, "rightpanel", RightPanel);
  const TXmlNode thumbnails = editor.FindOrAppend("thumbnails");
  for (const auto& [name, count] : ColumnCounts) WriteSetting(thumbnails, name, this->*count);
  SaveTextDefaults(RememberedValues("text"));
  SaveRememberedValues();
}

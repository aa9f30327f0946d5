#pragma once

#include "platform/xml/Xml.h"

#include <optional>

class TdtpDocument;

/// The window in which the customer corrects the spelling of a text.
class ISpellCheckWindow {
 public:
  virtual ~ISpellCheckWindow() = default;
  /// Shows it modally. The text as it was confirmed; nothing when the window was left otherwise.
  virtual std::optional<QString> Correct(const QString& text) = 0;
};

namespace CreativeEditorFunctions {

/// Checks the spelling of the selected text, and takes the result over.
void TextCorrection(TdtpDocument* document, ISpellCheckWindow& window);

}  // namespace CreativeEditorFunctions

namespace CreativeEditorTools {

/// Tells that a photo which is corrected by hand is no longer enhanced, unless the customer has had enough of
/// that. The answer goes into the open project's file and into `project`, the editor's document of it.
void ShowImageEnhancementMessage(TXmlDocument& project);

}  // namespace CreativeEditorTools

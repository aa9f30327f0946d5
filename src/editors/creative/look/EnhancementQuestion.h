#pragma once

#include <QString>

#include <optional>

class QWidget;

struct TEnhancementAnswer {
  bool IsEnhanced;
  bool HoldsForAll;  ///< further edited photos of the project are not to be asked about
};

/// Shows a photo that was edited in a graphics program, and asks whether the shop shall improve it all the
/// same. Nothing when the window is closed without an answer, or the portal lacks its page.
std::optional<TEnhancementAnswer> AskAboutEnhancement(QWidget* owner, const QString& photo);

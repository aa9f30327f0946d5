#pragma once

#include "editors/creative/context/EditorController.h"

class TScopeDialog;

/// The tool bar's frame, shadow and colour effect: each asks its dialog, preset from the selection.
class TEffectCommands : public TEditorController {
 public:
  explicit TEffectCommands(TEditorContext& context);

 private:
  void btnFrameClick();
  void btnShadowClick();
  void btnImageEffectsClick();
  /// `suits` sees every selected shape, also inside groups. True when the dialog is confirmed.
  bool Ask(TScopeDialog& dialog, const std::function<bool(TdtpShape&)>& suits);
};

#pragma once

#include "editors/creative/context/EditorContext.h"

/// Which pages get a background, and which half of them.
struct TBackgroundScope {
  QString Name = "BACKGROUND";  ///< or "BACKGROUNDLEFT" and "BACKGROUNDRIGHT"
  int First = 0, Last = 0;
};

/// Asks for colour and pages where there is a choice, and lays the background there. False when nothing was
/// done; a failure is told to the customer.
bool AddBackground(TEditorContext& context, const TBackgroundChoice& choice);

/// The work itself, as one step. Locked backgrounds stay, but for "CLEANING". On the outside of a folded card
/// it covers front and back, whatever the scope. Raises, and then changes nothing. True when the picture is
/// too small for its page.
bool SetBackground(TEditorContext& context, const TBackgroundChoice& choice, const TBackgroundScope& scope,
                   TColor color = {});

/// Deletes the backgrounds that one of this name replaces or, when `cleans`, removes.
void DeleteBackgrounds(TdtpPage& page, const QString& name, bool cleans);

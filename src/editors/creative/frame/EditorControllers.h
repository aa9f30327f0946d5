#pragma once

#include "editors/creative/calendar/DesignController.h"
#include "editors/creative/content/ContentController.h"
#include "editors/creative/extras/ExtrasController.h"
#include "editors/creative/interaction/Interaction.h"
#include "editors/creative/look/Look.h"
#include "editors/creative/pages/PagesController.h"
#include "editors/creative/photos/PhotosController.h"
#include "editors/creative/suggestions/LayoutPanels.h"

/// All that plugs into the editor's context. They hear the notices in the order in which they stand here.
struct TEditorControllers {
  explicit TEditorControllers(TEditorContext& context) : Context(context) {}

  TEditorContext& Context;
  TDesignController Designs{Context};
  TInteraction Interaction{Context};
  TExtrasController Extras{Context};
  TPhotosController Photos{Context};
  TPagesController Pages{Context};
  TContentController Content{Context};
  TLook Look{Context};
  TLayoutPanels Layouts{Context};
};

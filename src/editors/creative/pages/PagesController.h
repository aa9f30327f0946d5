#pragma once

#include "editors/creative/pages/PageCommands.h"
#include "editors/creative/pages/PagePictures.h"
#include "editors/creative/pages/PageStripPanel.h"
#include "editors/creative/pages/ProductPreviewPanel.h"
#include "editors/creative/preview/PageCaptions.h"
#include "editors/creative/preview/ProjectPreview.h"

class TNavigatorButtons;

/// The product as a whole: the strip of its pages with their commands, the buttons that turn them, the page
/// on the product, and the preview.
class TPagesController : public TEditorController, private IDocumentLender {
 public:
  explicit TPagesController(TEditorContext& context);

  /// For the window to place. Each shows itself when the project has been loaded, if the article has it.
  TPageStripPanel& Strip;
  TProductPreviewPanel& ProductPreview;
  TNavigatorButtons& Navigator;
  TPagePictures Pictures;

  /// As the customer does it; nothing while the editor is busy.
  void TurnTo(int index);

 private:
  void ConnectStrip();
  void Load();
  TPageCaptions Captions() const;
  void SetPages();
  void UpdatePageCaption();
  void ShowPicture(int index);
  void SetPreviewNavigatorLabel();
  void ShowDocumentPreview();
  TdtpDocument& LentDocument() override { return Document; }

  TPageStripList& vrtPages;
  TPageCommands FCommands;
};

#pragma once

#include "editors/creative/content/PageTemplates.h"
#include "editors/creative/content/ResourceTabs.h"

/// Puts what the customer picks in the right panel onto the page, by a double click or a drop, and serves the
/// buttons of the sheets. It narrows what the editing commands enable, so it is made after them.
class TContentController : public TEditorController {
 public:
  explicit TContentController(TEditorContext& context);

  TResourceTabs Tabs;

 private:
  /// Gets the selected file, and the drop unless it was a double click.
  using TUse = std::function<void(const QString& file, TPageDrop* drop)>;
  void Offer(TResourceSheet& sheet, const TUse& use);
  QToolButton* NewButton(const QString& name, const QString& icon, const QString& caption,
                         const std::function<void()>& command);
  void Run(const std::function<void()>& command);

  void AddButtons();
  void UseBackground(const TBackgroundChoice& choice);
  void AskAndSetMask(bool enabled, const QString& file);
  void UseTemplate(const QString& preview, bool isDesign, TPageDrop* drop);
  void KeepPageAsTemplate();
};

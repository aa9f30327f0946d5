#pragma once

#include "editors/creative/context/EditorController.h"

#include <QActionGroup>
#include <QMenu>

class TEnhancementPanel;

/// The shop improves photos before it prints them, unless the customer says no: for one photo, for all of the
/// project, or for those that are placed from now on. A photo's answer is its tag.
class TImageEnhancement : public TEditorController {
 public:
  explicit TImageEnhancement(TEditorContext& context);

  QWidget& Panel() const;  ///< the switch for the selection; a sheet takes it

  /// The tag of a photo that is being placed. May ask the customer.
  int IsImageEnhancementActivated(const QString& file);
  /// Switching on takes away what was corrected by hand.
  void SetIEForAllImages(bool enhanced);

  QMenu pmuSettingsIe, pmuBitmapIe;

 private:
  /// As the project file numbers them.
  enum TSetting { ieOff, ieOn, ieAsk };

  void BuildSettingsMenu();
  void BuildBitmapMenu();
  void AddSetting(QActionGroup& group, TSetting setting, const QString& name, const QString& caption);
  void AddItem(QMenu& menu, const QString& name, const QString& caption, const std::function<void()>& click);
  void Run(const std::function<void()>& command);

  void ReadIeSettings();
  void ResetImageEnhancementSettings();
  void SaveIeSettings();
  void SetEnhancement(bool enhanced);
  void ConfirmForAllImages(bool enhanced);
  void mimIeINFOClick();
  void UpdateMenu();

  TEnhancementPanel* FPanel;
  /// Their checked items are the settings: for photos that were edited in a graphics program, and for others.
  QActionGroup FEdited{this}, FUnedited{this};
  QAction *mimBitmapIeOn, *mimBitmapIeOff;
};

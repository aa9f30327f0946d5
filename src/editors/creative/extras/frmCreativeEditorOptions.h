#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/extras/ProductOptions.h"

class QScrollArea;
class TfrmCreativeEditorOptionsGroup;
class THtmlLabel;
class TPicture;

/// "Produkt ändern": format, paper and the other options of a project, with what they cost.
class TfrmCreativeEditorOptions : public TEditorDialog {
  Q_OBJECT
 public:
  /// True when the customer has confirmed something other than `projectFile` holds; `project` has it then,
  /// and is untouched otherwise. The caller converts the pages and saves both together: a file that named the
  /// new article over the old pages would be printed wrongly.
  static bool ChangeOptions(QWidget* owner, TXmlDocument& project, const QString& projectFile);

  std::vector<TfrmCreativeEditorOptionsGroup*> Groups;
  QScrollArea* scbOptions;
  THtmlLabel *lblDescription, *lblDescriptionShort;
  TPicture* imgPreview;
  QLabel *lblDescriptionTitleTopShort, *lblDescriptionTitleMiddleShort, *lblPrice;
  QPushButton *btnResetSettings, *btnBackward, *btnForward;

 protected:
  void BeforeShow() override;

 private:
  TfrmCreativeEditorOptions(QWidget* owner, const TXmlDocument& project, const QString& projectFile);
  QWidget* NewRightPanel();
  void LoadSettings();
  void ChangeSettings(size_t group, const QString& itemId);
  void UpdateDescriptions();
  void FitFormSize();

  TProductOptions FOptions;
};

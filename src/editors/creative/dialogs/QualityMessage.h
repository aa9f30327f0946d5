#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

#include <QStringList>

#include <optional>

class QCheckBox;
class THtmlLabel;

/// Tells that photos have too few pixels for their size, and what helps.
class TfrmCreativeEditorQualityMessage : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorQualityMessage(QWidget* owner = nullptr);

  THtmlLabel* lblMessage;
  QCheckBox* chbDisable;
  QPushButton* btnClose;
};

/// Shows it for so many photos, unless it is open already or the customer has switched it off. The captions
/// of the pages concerned are listed for a document of several pages.
void ShowQualityMessage(QWidget* owner, const std::optional<QStringList>& pageCaptions, int imageCount,
                        int pageCount);

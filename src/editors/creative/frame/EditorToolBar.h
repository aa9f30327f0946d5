#pragma once

#include "editors/creative/context/EditorCommands.h"
#include "platform/controls/Panel.h"

#include <vector>

class QToolButton;
class TPicture;

/// The row of commands over the editor. Where it gets narrow, the buttons that everybody knows by their
/// picture give up their captions first.
class TEditorToolBar : public TPanel {
 public:
  TEditorToolBar(QWidget* parent, TEditorCommands& commands);

  TPicture* imgLogo;
  QToolButton* btnSave;

 protected:
  void resizeEvent(QResizeEvent* event) override;

 private:
  struct TButton {
    QToolButton* Button;
    int Rank;  ///< captions go by rising ranks
  };
  QToolButton* Add(const QString& name, QAction& command, int rank);
  /// Before a group of commands; shown once the first of them is.
  void AddRule(QAction& first);
  void FitCaptions();

  std::vector<TButton> FButtons;
};

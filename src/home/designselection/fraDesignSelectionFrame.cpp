/*
 * Shows a browser pane above a clickable hint and passes the pane's events on to callbacks that
 * the owner sets. The question before a navigation is answered at once, because the answer decides
 * whether the page loads; errors are posted and reach the owner later. FIsFinalized, set by
 * Finalize or by the destructor, silences both.
 */
#include "home/designselection/fraDesignSelectionFrame.h"

#include "foundation/core/ILogger.h"
#include "platform/application/Messages.h"
#include "platform/controls/ControlClass.h"
#include "platform/forms/ActionLink.h"
#include "platform/web/BrowserPane.h"

#include <QAction>
#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>

namespace {

// Left and Right count only together with Ctrl or Alt; alone they stay usable within the page.
bool LeavesPage(const QKeyEvent& event) {
  const int key = event.key();
  if (key == Qt::Key_Left || key == Qt::Key_Right) return event.modifiers() & (Qt::CTRL | Qt::ALT);
  return key == Qt::Key_Backspace || key == Qt::Key_Menu || key == Qt::Key_F5;
}

void RunBrowserEvent(const QString& method, const std::function<void()>& handler) {
  try {
    handler();
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Error(
        "TfraDesignSelectionFrame." + method,
        "Exception will be ignored in order to prevent access violation in ieframe.dll", &error);
  }
}

}  // namespace

TfraDesignSelectionFrame::TfraDesignSelectionFrame(QWidget* parent)
    : TFrame(parent), wbDesignSelection(new TBrowserPane(this)), lblHint(new QLabel(this)) {
  setObjectName("fraDesignSelectionFrame");
  wbDesignSelection->setObjectName("wbDesignSelection");
  lblHint->setObjectName("lblHint");
  SetSkinSection(*lblHint, "SELECTIONHINT");
  lblHint->setAlignment(Qt::AlignCenter);
  lblHint->setCursor(Qt::PointingHandCursor);
  auto* column = new QVBoxLayout(this);
  column->setContentsMargins({});
  column->setSpacing(0);
  column->addWidget(wbDesignSelection, 1);
  column->addWidget(lblHint);

  auto* hintClick = new QAction(this);
  connect(hintClick, &QAction::triggered, this, [this] {
    if (OnHintClick) OnHintClick();
  });
  LinkAction(*lblHint, hintClick);

  wbDesignSelection->SetKeyFilter(LeavesPage);
  wbDesignSelection->SetBeforeNavigate([this](const TNavigation& navigation) {
    // Also the answer when no handler is set, the frame is finalized or the handler throws: the
    // navigation then goes on.
    bool goesOn = true;
    if (!FIsFinalized && OnBeforeNavigate)
      RunBrowserEvent("BeforeNavigate", [&] { goesOn = OnBeforeNavigate(navigation.Address); });
    return goesOn;
  });
  wbDesignSelection->SetNavigateError([this](const QUrl& address) {
    // The address is copied because the reference may not outlive this call. FIsFinalized is
    // tested when the posted call runs, since the frame can be finalized between the two.
    PostTo(*this, [this, address] {
      if (!FIsFinalized && OnNavigateError)
        RunBrowserEvent("NavigateError", [&] { OnNavigateError(address); });
    });
  });
  connect(wbDesignSelection, &TBrowserPane::NavigationFinished, this, [this](const QUrl&, bool succeeded) {
    if (succeeded && isVisible()) wbDesignSelection->setFocus();
  });
}

TfraDesignSelectionFrame::~TfraDesignSelectionFrame() {
  // Comes first, so that a navigation set off by OnDestroy no longer reaches the owner's handler.
  FIsFinalized = true;
  if (OnDestroy) OnDestroy();
}

void TfraDesignSelectionFrame::Navigate(const QString& address) { wbDesignSelection->Navigate(address); }

void TfraDesignSelectionFrame::Finalize() {
  // The exchange lets only the first call release the window; later ones do nothing.
  if (!std::exchange(FIsFinalized, true)) ReleaseWindow(*this);
}

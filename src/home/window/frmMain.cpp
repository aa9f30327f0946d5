#include "home/window/frmMain.h"

#include "basket/offers/frmPromotion.h"
#include "foundation/config/CheckTools.h"
#include "home/startscreen/Carousels.h"
#include "home/startscreen/PortalLayout.h"
#include "home/startscreen/PortalValues.h"
#include "home/window/FirstShowing.h"
#include "home/window/TitleBar.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/application/SystemEnd.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/forms/ScreenRoom.h"
#include "shell/modules/EditorForm.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/skin/Skin.h"
#include "shell/state/AppConfiguration.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QScreen>
#include <QSessionManager>
#include <QShortcut>
#include <QTimer>
#include <QWindow>

#include <algorithm>

namespace {
constexpr QSize ClientSize(1022, 580);
constexpr int WhileBuildingMs = 50;

void LoadPortalSkin() {
  const QString skin = ResourcesFolder() + "KeyAccount/Skin.qss";
  if (FileExists(skin))
    LoadSkin(skin);
  else
    TDefaultLogger::GetInstance()->Warn("frmMain.FormCreate", "file not exists:" + skin);
}

/// Only while the desktop does not know the window yet does its position count the title bar in, which
/// would else lie above the edge of a low screen.
void CentreOnScreen(QWidget& window) {
  constexpr int usualTitleBar = 30;
  const QRect screen = window.screen()->availableGeometry();
  const QSize room = (screen.size() - window.size() - QSize(0, usualTitleBar)).expandedTo({0, 0});
  // What is moved before it is shown is the content, above which the title bar comes.
  window.move(screen.topLeft() + QPoint(room.width(), room.height()) / 2 + QPoint(0, usualTitleBar));
}

/// Nothing may be built on data that cannot be used.
void ReadData() {
  try {
    TCheckTools check({Variables::xmlPortal, Variables::xmlSpecifications, Variables::xmlMasterdata});
    if (!check.CheckXmlFiles())
      Raise(EInitializationFailed("CheckXmlFiles returned false. Application is terminated"));
    check.BackupXmlFiles();
    TContext<IXmlDelayedLoader>::GetInstance()->ReadUpdatableFiles();
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Error("frmMain.FormCreate", "Error occured while reading updatable files",
                                         &error);
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Stammdaten konnten nicht eingelesen werden.\rBitte wenden Sie sich an unseren Kundendienst."));
    Raise(EAbortShow("The data files cannot be used"));
  }
}

/// Of a key that is a menu's shortcut no other event comes by.
bool MayChangeWork(const QEvent& event) {
  constexpr QEvent::Type types[] = {QEvent::MouseButtonPress, QEvent::Wheel, QEvent::ShortcutOverride,
                                    QEvent::Drop};
  return std::ranges::find(types, event.type()) != std::end(types);
}
}  // namespace

TfrmMain::TfrmMain(QWidget* owner) : TForm(owner), FTitleBar(new TTitleBar(FScreen)) {
  setObjectName("frmMain");
  setWindowFlags(Qt::Window);
  setWindowTitle(ProgramTitle());
  LoadPortalSkin();
  ReadData();
  BuildStartScreen();
  ShowPromotion();
  AddEditorKey(Qt::CTRL | Qt::Key_Z, &IPageEditorForm::Undo);
  AddEditorKey(Qt::CTRL | Qt::Key_Y, &IPageEditorForm::Redo);
  TContext<IDesignSelection>::SetInstance(FDesignSelection);
  connect(qApp, &QGuiApplication::commitDataRequest, this, &TfrmMain::AnswerSessionEnd, Qt::DirectConnection);
  BeforeTheSystemEnds(*this, [this] { return FCloseRequest.KeepWork(); });
}

/// The call comes through the desktop's own library, which no exception may cross.
void TfrmMain::AnswerSessionEnd(QSessionManager& session) {
  qApp->installEventFilter(this);  // for the end itself, which may come before the answer
  bool mayEnd = false;
  try {
    mayEnd = FCloseRequest.MaySessionEnd([&session] { return session.allowsInteraction(); });
  } catch (...) {
    ReportException(std::current_exception());
  }
  if (mayEnd)
    session.release();
  else
    session.cancel();
}

/// A shortcut uses its key up, so the editor, which knows Ctrl+Y too, does not step a second time.
void TfrmMain::AddEditorKey(QKeyCombination key, void (IPageEditorForm::*command)()) {
  connect(new QShortcut(key, this), &QShortcut::activated, this, [this, command] {
    const IApplicationModule* module = MainApp.GetController()->GetActiveModule();
    if (!module || module->GetName() != "CREATIVEEDITOR") return;
    for (TForm* form : findChildren<TForm*>(Qt::FindDirectChildrenOnly))
      if (auto* editor = dynamic_cast<IPageEditorForm*>(form); editor && form->isVisible())
        (editor->*command)();
  });
}

TfrmMain::~TfrmMain() {
  if (TContext<IDesignSelection>::GetInitialized() &&
      TContext<IDesignSelection>::GetInstance() == FDesignSelection)
    TContext<IDesignSelection>::SetInstance(nullptr);
  TDefaultLogger::GetInstance()->Info("frmMain.FormDestroy", "Finished");
}

void TfrmMain::BuildStartScreen() {
  FScreen.OnActionLink = [this](const QString& link) { ExecuteActionLink(link); };
  FArticles.OnGetCauses = [this](TXmlNode causes) { FProducts.GetCauses(causes); };
  resize(ClientSize);
  SetPortal(FScreen);
  FTitleBar->ShowPictures();
  const QSize strip(0, FTitleBar->isHidden() ? 0 : FTitleBar->height());
  FSmallestSize = ClientSize + strip;
  setMinimumSize(FSmallestSize);
  resize(FSmallestSize);
  if (auto* main = FScreen.Find<QWidget>("MAIN")) main->installEventFilter(this);

  FCategories.Connect();
  FProducts.Connect();
  FStartPage.Connect();
  Variables::ClearProject();
  FProducts.GetProducts();
}

void TfrmMain::ShowDesignSelection(const QString& projectFile) {
  FDesignSelection->ShowDesignSelection(projectFile);
}

void TfrmMain::BeforeShow() {
  for (const char* name : {"PRODUCTSSELECTOR", "ARTICLESSELECTOR"})
    if (auto* control = FScreen.Find<QWidget>(name)) control->show();
  winId();
  windowHandle()->installEventFilter(this);
  KeepWithinScreen();
  CentreOnScreen(*this);
  // Only now, for this is the place to which the window returns later.
  if (PortalValues::IsOn(Variables::xmlPortal->Root(), "window")) setWindowState(Qt::WindowMaximized);
  connect(windowHandle(), &QWindow::screenChanged, this, &TfrmMain::KeepWithinScreen, Qt::UniqueConnection);
  FitStartScreen();
  // Before the first painting, so that users see the shop at once and not an empty window first.
  FProducts.OpenStartCategory();
  // Else the first button of the title bar would have the keyboard.
  if (!focusWidget()) setFocus();
}

/// Also when it is moved to another screen, and when a taskbar comes or goes.
void TfrmMain::KeepWithinScreen() {
  disconnect(FScreenWatch);
  FScreenWatch = connect(screen(), &QScreen::availableGeometryChanged, this, &TfrmMain::KeepWithinScreen);
  LimitSize();
  FitOnScreen(*this);
}

/// Never asks for more than there is, be it for a moment: that would end the window's being maximised. Such a
/// window still has its old size when the screen has become larger.
void TfrmMain::LimitSize() {
  const QSize smallest = FSmallestSize.boundedTo(RoomOnScreen(*this));
  setMinimumSize(isMaximized() ? smallest.boundedTo(size()) : smallest);
}

void TfrmMain::changeEvent(QEvent* event) {
  TForm::changeEvent(event);
  if (event->type() != QEvent::WindowStateChange) return;
  if (isVisible()) LimitSize();
  // The desktop does not ask before it changes the state; it can only be put back.
  if (FScreen.CanFormResize)
    FOldWindowState = windowState();
  else if (windowState() != FOldWindowState)
    setWindowState(FOldWindowState);
}

bool TfrmMain::eventFilter(QObject* watched, QEvent* event) {
  // The second press of a double click on "Nein" still reaches the window below, but nothing in it.
  if (MayChangeWork(*event) && watched->isWidgetType()) FCloseRequest.ForgetRefusal();
  // So the desktop ends the session. It has asked before, and waits until the program has ended.
  if (event->type() == QEvent::Quit && watched == qApp && isVisible()) {
    if (FCloseRequest.EndWithSession()) QCoreApplication::exit();
    return true;
  }
  // What follows an event here comes after it: the painting, and the new sizes of the controls.
  if (event->type() == QEvent::Expose && watched == windowHandle() && !std::exchange(FWasPainted, true))
    PostTo(*this, [this] { FinishFirstShowing(); });
  if (event->type() == QEvent::Resize && watched->objectName() == "MAIN" && !std::exchange(FNeedsFit, true))
    PostTo(*this, [this] { FitStartScreen(); });
  return TForm::eventFilter(watched, event);
}

void TfrmMain::FitStartScreen() {
  if (!FScreen.CanFormResize) {
    QTimer::singleShot(WhileBuildingMs, this, &TfrmMain::FitStartScreen);
    return;
  }
  FNeedsFit = false;
  Carousels::Fit(FScreen);
  if (!FScreen.SelectedCategory.isEmpty()) FArticles.SetArticlePosition(FScreen.SelectedCategory);
}

void TfrmMain::FinishFirstShowing() {
  // Now the desktop has told how high the title bar is.
  KeepWithinScreen();
  const TBusyFlag busy(FScreen.Busy);
  PrepareFirstUse(*this);
}

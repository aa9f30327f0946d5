// The three panels of the pool window, and what it remembers of them.

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/RememberedValues.h"
#include "editors/creative/poolwindow/frmCreativeEditorPool.h"
#include "foundation/config/Settings.h"
#include "operations/photolist/ImageSorter.h"
#include "operations/photolist/PhotoList.h"
#include "operations/photolist/PoolControls.h"
#include "platform/controls/FolderTree.h"
#include "platform/controls/Panel.h"
#include "platform/forms/MainWindow.h"
#include "platform/text/Numbers.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QSplitter>
#include <QToolButton>

#include <algorithm>

namespace {
constexpr auto PoolWindowEntry = "creativeeditorpool";

/// A heading over a list, and perhaps a bar under it.
QWidget* NewListPanel(const QString& name, int leastWidth, std::initializer_list<QWidget*> parts) {
  auto* panel = NewControl<TPanel>(name);
  panel->setMinimumWidth(leastWidth);
  auto* rows = new QVBoxLayout(panel);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  for (QWidget* part : parts) rows->addWidget(part);
  rows->setStretch(1, 1);
  return panel;
}

QToolButton* NewBarButton(const QString& name, const QString& icon, const QString& hint) {
  QToolButton* button = CreateSignButton(name, hint, nullptr);
  button->setIcon(EditorIcon(icon));
  button->setText(hint);
  return button;
}

QList<QWidget*> NewSortAndZoom(TPhotoList& list, const QString& sortName, const QString& zoomName, int step) {
  QToolButton* sort = NewBarButton(sortName, "sort", _("Sortieren nach"));
  new TImageSorter(list, *sort, {isoName, isoType, isoPictureDate});
  QToolButton* smaller = NewBarButton(zoomName + "Minus", "zoom-out", _("Vorschaugröße"));
  QToolButton* larger = NewBarButton(zoomName + "Plus", "zoom-in", _("Vorschaugröße"));
  QObject::connect(smaller, &QToolButton::clicked, &list, [&list, step] { list.Zoom(step); });
  QObject::connect(larger, &QToolButton::clicked, &list, [&list, step] { list.Zoom(-step); });
  return {sort, smaller, larger};
}

TPhotoList* NewPhotoList(const QString& name, const QString& title, int leastColumns, int mostColumns) {
  auto* list = NewControl<TPhotoList>(name);
  list->setAccessibleName(title);
  list->SetColumnLimits(leastColumns, mostColumns);
  SetSkinSection(*list, "PHOTOLIST");
  return list;
}

int RememberedNumber(TXmlNode entry, const QString& name, int missing) {
  return TextToInt32(entry.AttributeOr(name)).value_or(missing);
}

void LoadListSettings(TXmlNode entry, TPhotoList& list, const QString& prefix, const QString& columns,
                      int usualColumns) {
  list.SetOrder({static_cast<TSortBy>(RememberedNumber(entry, prefix + "sortcolumn", isoName)),
                 RememberedNumber(entry, prefix + "reversesort", 0) == 1});
  list.SetColumns(RememberedNumber(entry, columns, usualColumns));
}

void SaveListSettings(TXmlNode entry, const TPhotoList& list, const QString& prefix, const QString& columns) {
  entry.SetAttribute(QString(prefix + "sortcolumn"), QString::number(list.Order().Column));
  entry.SetAttribute(QString(prefix + "reversesort"), list.Order().IsDescending ? "1" : "0");
  entry.SetAttribute(columns, QString::number(list.Columns()));
}

/// The window has the main window's size, so it is large when that one is.
TXmlNode PanelWidthsOf(TXmlNode entry, const QWidget& window) {
  const bool isLarge = window.isMaximized() || (MainWindow() && MainWindow()->isMaximized());
  return entry.FindOrAppend(isLarge ? "maximized" : "normal");
}
}  // namespace

QWidget* TfrmCreativeEditorPool::CreateDevicesPanel() {
  ftShellTree = new TFolderTree(nullptr, _);
  ftShellTree->setObjectName("ftShellTree");
  ftShellTree->setAccessibleName(_("Mein Computer"));
  SetSkinSection(*ftShellTree, "FOLDERTREE");
  return NewListPanel("pnlDevices", 200,
                      {CreatePoolCaption("lblDevices", _("Mein Computer"), nullptr), ftShellTree});
}

QWidget* TfrmCreativeEditorPool::CreateShellPanel() {
  vrtShellList = NewPhotoList("vrtShellList", _("Fotos des Ordners"), 4, 12);
  vrtShellList->StoresPerFolder = false;  // we leave no files among the customer's photos
  lblFolder = CreatePoolCaption("lblFolder", {}, nullptr);
  lblFolder->setTextFormat(Qt::PlainText);
  lblShellList = CreateCountLabel("lblShellList", nullptr);
  btnShellList = NewControl<QPushButton>("btnShellList", _("Bilder hinzufügen"));
  SetSkinSection(*btnShellList, "BUTTONPREF");
  const QList<QWidget*> options =
      NewSortAndZoom(*vrtShellList, "btnShellListSort", "btnShellListThumbnails", 2)
      << nullptr << lblShellList << btnShellList;
  return NewListPanel("pnlShell", 420,
                      {lblFolder, vrtShellList, CreatePoolBar("pnlShellOptions", options, nullptr)});
}

QWidget* TfrmCreativeEditorPool::CreatePoolPanel() {
  vrtPool = NewPhotoList("vrtPool", _("Bildauswahl"), 1, 5);
  QLabel* caption = CreatePoolCaption("lblImagePool", _("Bildauswahl"), nullptr);
  lblPoolTotal = CreateCountLabel("lblPoolTotal", nullptr);
  auto* besideCaption = new QHBoxLayout(caption);
  besideCaption->setContentsMargins({});
  besideCaption->addWidget(lblPoolTotal, 0, Qt::AlignRight);
  lblPoolSelect = CreateCountLabel("lblPoolSelect", nullptr);
  btnImagePoolDelete =
      NewBarButton("btnImagePoolDelete", "delete", _("Markierte Fotos aus dem Bilder-Pool entfernen"));
  const QList<QWidget*> options = NewSortAndZoom(*vrtPool, "btnImagePoolSort", "btnPoolThumbnail", 1)
                                  << nullptr << lblPoolSelect << btnImagePoolDelete;
  return NewListPanel("pnlPool", 310, {caption, vrtPool, CreatePoolBar("pnlPoolOptions", options, nullptr)});
}

void TfrmCreativeEditorPool::LoadDefaultSettings() {
  const TXmlNode entry = RememberedValues(PoolWindowEntry);
  LoadListSettings(entry, *vrtShellList, "list", "pool", 6);
  LoadListSettings(entry, *vrtPool, "pool", "project", 2);
  const TXmlNode widths = PanelWidthsOf(entry, *this);
  const int left = std::clamp(RememberedNumber(widths, "leftpanel", 220), 0, width() / 2);
  const int right = std::clamp(RememberedNumber(widths, "rightpanel", 320), 0, std::max(0, width() - 690));
  FPanels->setSizes({left, width() - left - right, right});
}

void TfrmCreativeEditorPool::SaveDefaultSettings() {
  const TXmlNode entry = RememberedValues(PoolWindowEntry);
  TXmlNode widths = PanelWidthsOf(entry, *this);
  widths.SetAttribute("leftpanel", QString::number(FPanels->sizes().front()));
  widths.SetAttribute("rightpanel", QString::number(FPanels->sizes().back()));
  SaveListSettings(entry, *vrtShellList, "list", "pool");
  SaveListSettings(entry, *vrtPool, "pool", "project");
  SaveRememberedValues();
  try {
    if (const QString folder = ftShellTree->SelectedPath(); !folder.isEmpty())
      MainApp.GetContainer()->GetSettings().SetPoolPath(folder);
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditorPool", "SaveDefaultSettings", error, eaRemoved, {}, llWarn);
  }
}

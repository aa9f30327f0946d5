#include "products/windows/PriceList.h"

#include "foundation/config/Settings.h"
#include "platform/application/Application.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/forms/ControlStyle.h"
#include "platform/forms/Guards.h"
#include "platform/forms/MainWindow.h"
#include "platform/forms/RepaintLock.h"
#include "platform/text/DateTime.h"
#include "products/windows/PriceListPrint.h"
#include "products/windows/PriceRows.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/dialogs/Printing.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QElapsedTimer>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QListWidget>
#include <QProgressBar>
#include <QPushButton>
#include <QScopeGuard>
#include <QSplitter>
#include <QTreeWidget>

#include <optional>

namespace {
/// Below this a wait window would only flicker.
constexpr int PatienceMs = 300;

/// Rows with a price take turns in their ground, so that the eye finds from the name to the price.
class TPriceTree : public QTreeWidget {
 public:
  using QTreeWidget::QTreeWidget;

 protected:
  void drawRow(QPainter* painter, const QStyleOptionViewItem& options,
               const QModelIndex& index) const override {
    if (!index.model()->hasChildren(index)) painter->fillRect(options.rect, PriceRowColor(index.row()));
    QTreeWidget::drawRow(painter, options, index);
  }
};

QTreeWidget* CreateTree() {
  auto* tree = new TPriceTree;
  tree->setObjectName("vstPrices");
  tree->setColumnCount(3);
  tree->setHeaderHidden(true);
  tree->setSelectionMode(QAbstractItemView::NoSelection);
  tree->setEditTriggers(QAbstractItemView::NoEditTriggers);
  tree->setUniformRowHeights(true);
  tree->viewport()->setCursor(Qt::PointingHandCursor);
  tree->header()->setStretchLastSection(false);
  tree->header()->setSectionResizeMode(0, QHeaderView::Stretch);
  for (const int column : {1, 2}) tree->header()->setSectionResizeMode(column, QHeaderView::ResizeToContents);
  return tree;
}
}  // namespace

TfrmPriceList::TfrmPriceList(QWidget* owner)
    : TForm(owner),
      lbxProductGroups(new QListWidget),
      pnlHeader(new TPanel),
      imgLogo(new TPicture(pnlHeader)),
      vstPrices(CreateTree()),
      lblFootnote(new QLabel),
      btnPrint(new QPushButton(_("Drucken"))),
      btnClose(new QPushButton(_("Schließen"))) {
  setObjectName("frmPriceList");
  setWindowTitle(_("Produkte & Preise"));
  resize(1032, 590);
  lbxProductGroups->setObjectName("lbxProductGroups");
  pnlHeader->setObjectName("pnlHeader");
  pnlHeader->setFixedHeight(96);
  imgLogo->setObjectName("imgLogo");
  imgLogo->setGeometry(5, 11, 267, 77);
  lblFootnote->setObjectName("lblFootnote");
  btnPrint->setObjectName("btnPrint");
  btnClose->setObjectName("btnClose");
  SetSkinSection(*btnClose, "BUTTONPREF");

  auto* client = new QWidget;
  auto* rows = new QVBoxLayout(client);
  rows->setContentsMargins(0, 0, 0, 0);
  rows->addWidget(pnlHeader);
  rows->addWidget(vstPrices);
  auto* splitter = new QSplitter;
  splitter->addWidget(lbxProductGroups);
  splitter->addWidget(client);
  splitter->setSizes({206, 800});
  splitter->setStretchFactor(1, 1);
  splitter->setChildrenCollapsible(false);
  splitter->setHandleWidth(12);
  SetControlStyle(*splitter, "background-color", "transparent", "::handle");
  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(8);
  buttons->addWidget(lblFootnote);
  buttons->addStretch();
  buttons->addWidget(btnPrint);
  buttons->addWidget(btnClose);
  auto* all = new QVBoxLayout(this);
  all->setContentsMargins(16, 16, 16, 16);
  all->setSpacing(12);
  all->addWidget(splitter, 1);
  all->addLayout(buttons);

  lblFootnote->setText(FormatDateTime("dd.mm.yyyy", Now()) + ", " +
                       MainApp.GetContainer()->GetSettings().GetCompany());
  lbxProductGroups->addItems(TPriceRows::GetProducts());
  lbxProductGroups->setCurrentRow(0);
  // What has been listed so far is still worth reading.
  Guarded([this] { GetPrices(); });

  SetButtonResult(*btnClose, mrOk);
  SetKeyPreview(true);
  connect(btnPrint, &QPushButton::clicked, this, &TfrmPriceList::Print);
  connect(lbxProductGroups, &QListWidget::currentRowChanged, this, &TfrmPriceList::GetPrices);
  connect(lbxProductGroups, &QListWidget::itemClicked, vstPrices, [this] { vstPrices->setFocus(); });
}

void TfrmPriceList::BeforeShow() { pnlHeader->setVisible(!imgLogo->Image().isNull()); }

void TfrmPriceList::GetPrices() {
  const int product = lbxProductGroups->currentRow();
  if (product == FShownProduct) return;
  FShownProduct = product;
  const TWaitCursor cursor;
  const TRepaintLock lock(*vstPrices);
  vstPrices->clear();

  std::optional<TPleaseWait> wait;
  QElapsedTimer time;
  time.start();
  // The tree would look at each of its rows as it comes. When the list breaks off, it gets what there is.
  QTreeWidgetItem rows;
  const auto show = qScopeGuard([&] {
    vstPrices->addTopLevelItems(rows.takeChildren());
    if (product > 0) vstPrices->expandToDepth(0);
  });
  TPriceRows().GetPrices(rows, product, [&](int done, int of) {
    if (!wait && !frmPleaseWait && time.hasExpired(PatienceMs)) wait.emplace(MainWindow(), true);
    if (!wait) return;
    ShowWaitProgress(done, of);
    frmPleaseWait->repaint();
  });
}

void TfrmPriceList::Print() {
  const int product = lbxProductGroups->currentRow();
  PrintOrTell([&] {
    PrintPriceList(this, *vstPrices, imgLogo->Image(),
                   product > 0 ? lbxProductGroups->item(product)->text() : QString(), lblFootnote->text());
  });
}

bool TfrmPriceList::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}

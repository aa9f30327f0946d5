/*
 * Builds two banners that float over the foot of the page and decides which of them is seen. The
 * article's hint comes from the catalogue whenever an article is loaded or changed, while the
 * warning is switched through a callback in Context.Offers. Both paths end in Place, which lets
 * the warning displace the hint and fits the banners to the view.
 */
#include "editors/creative/frame/Banners.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/HelpPage.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/files/Paths.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>

// The labels take the banners as parents, so the banners must stay declared before them in the
// class.
TBanners::TBanners(TEditorContext& context)
    : TEditorController(context),
      pnlInfoMessage(NewBanner("pnlInfoMessage", "BANNER", "info")),
      pnlRandMessage(NewBanner("pnlRandMessage", "BANNERWARNING", "warning")),
      lblInfoMessage(new THtmlLabel(pnlInfoMessage)),
      lblRandMessage(new QLabel(pnlRandMessage)) {
  lblInfoMessage->setObjectName("lblInfoMessage");
  lblRandMessage->setObjectName("lblRandMessage");
  auto* more = new QToolButton(pnlRandMessage);
  more->setObjectName("btnRandInfos");
  more->setText(_("Mehr Infos"));
  more->setFocusPolicy(Qt::TabFocus);
  connect(more, &QToolButton::clicked, this, [this] {
    if (!Context.Busy) ShowHelpPage(HtmlPageFile("TRIMMINGEDGE/TrimmingEdge"));
  });
  pnlInfoMessage->layout()->addWidget(lblInfoMessage);
  pnlRandMessage->layout()->addWidget(lblRandMessage);
  pnlRandMessage->layout()->addWidget(more);

  // The banners are siblings of the view and in no layout, so they have to be told when it moves
  // or changes its size.
  Context.View.viewport()->installEventFilter(this);
  Context.View.installEventFilter(this);
  Context.Offers.SetRandMessage = [this](bool trimming, bool text, bool picture) {
    SetRandMessage(trimming, text, picture);
  };
  Hear(Context.Notices.Loaded, [this] { SetInfoMessages(); });
  Hear(Context.Notices.ArticleChanged, [this] { SetInfoMessages(); });
}

QWidget* TBanners::NewBanner(const QString& name, const char* skin, const QString& icon) {
  auto* banner = new TPanel(Context.View.parentWidget());
  banner->setObjectName(name);
  banner->setProperty("skin", skin);
  auto* sign = new QLabel(banner);
  sign->setPixmap(EditorIcon(icon).pixmap(QSize(18, 18), banner->devicePixelRatioF()));
  sign->setFixedWidth(18);
  auto* row = new QHBoxLayout(banner);
  row->setContentsMargins(8, 3, 8, 2);
  row->setSpacing(7);
  row->addWidget(sign);
  banner->hide();
  return banner;
}

// Returns false so that the view still gets its events.
bool TBanners::eventFilter(QObject*, QEvent* event) {
  if (event->type() == QEvent::Resize || event->type() == QEvent::Move) Place();
  return false;
}

void TBanners::SetInfoMessages() {
  const TXmlNode hint = CatalogueDocuments::DefArticle(Context.Product(), Context.Article()).Find("hint");
  lblInfoMessage->SetHtml(hint.AttributeOr(CatalogueDocuments::Settings().GetLanguageId()));
  Place();
}

// With trimming the text says that something lies too near the cutting edge, without it that it
// lies within the edge.
void TBanners::SetRandMessage(bool trimming, bool text, bool picture) {
  const bool isShown = text || picture;
  // Nothing is shown and nothing is to be shown, so placing can be spared.
  if (!isShown && pnlRandMessage->isHidden()) return;
  if (text && picture)
    lblRandMessage->setText(_(trimming ? "Ihr Bild oder Text liegt zu nahe am Beschnitrand!"
                                       : "Ihr Bild oder Text liegt im Beschnittrand!"));
  else if (picture)
    lblRandMessage->setText(
        _(trimming ? "Ihr Bild liegt zu nahe am Beschnittrand!" : "Ihr Bild liegt im Beschnittrand!"));
  else if (text)
    lblRandMessage->setText(
        _(trimming ? "Ihr Text liegt zu nahe am Beschnittrand!" : "Ihr Text liegt im Beschnittrand!"));
  pnlRandMessage->setVisible(isShown);
  Place();
}

void TBanners::Place() {
  constexpr int gap = 3, leastHeight = 22;
  // Depends on the warning's state, which is why SetRandMessage switches that before it calls
  // Place. isHidden also answers rightly while the window itself is not yet on screen.
  pnlInfoMessage->setVisible(!lblInfoMessage->Html().isEmpty() && pnlRandMessage->isHidden());
  // The viewport's geometry is relative to the view; the banners need it relative to the view's
  // parent.
  const QRect room = Context.View.viewport()->geometry().translated(Context.View.pos());
  for (QWidget* banner : {pnlInfoMessage, pnlRandMessage}) {
    if (banner->isHidden()) continue;
    banner->ensurePolished();
    // Drops the cached size, which may stem from an earlier text.
    banner->layout()->invalidate();
    // In a room 300 wide, a banner that wants 400 gets 300 - 2 * 3 = 294, and its height is then
    // asked for that width.
    const int width = std::min(banner->sizeHint().width(), room.width() - 2 * gap);
    const int height = std::max(leastHeight, banner->hasHeightForWidth() ? banner->heightForWidth(width)
                                                                         : banner->sizeHint().height());
    banner->setGeometry(room.center().x() - width / 2, room.bottom() - gap - height, width, height);
    banner->raise();
  }
}

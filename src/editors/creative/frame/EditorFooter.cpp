/*
 * Builds the footer with its buttons, the price list hint and the description of the product with
 * its price, and lays it out by hand. Notices from the editor renew the texts, and since the
 * layout is measured from them, ProjectDescription places the elements anew afterwards.
 * RepositionFooterElements fixes the outer elements first and divides the room between them.
 * PlaceDescription then shows the description either in two lines or as one shortened text.
 */
#include "editors/creative/frame/EditorFooter.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/dialogs/PriceText.h"
#include "foundation/xml/XmlTools.h"
#include "platform/forms/ActionLink.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QEvent>
#include <QLabel>
#include <QPushButton>

namespace {

constexpr int FooterHeight = 52, FooterMargin = 10, FooterGap = 12, FooterButtonHeight = 36;
constexpr int HintWidth = 150, ProductChangeWidth = 140, ProductChangeCaptionWidth = 116;
constexpr char ForwardCaption[] = "  In den Warenkorb";

/// As much of the text as fits into the label, with "..." for the rest.
QString Shortened(const QLabel& label, QString text) {
  // Measures against the label's present size, so the label must have its geometry before
  // Shortened is called.
  const auto fits = [&label](const QString& shown) {
    return label.fontMetrics().boundingRect(label.rect(), Qt::TextWordWrap, shown).height() <= label.height();
  };
  if (fits(text)) return text;
  while (!text.isEmpty() && !fits(text + "...")) text.chop(1);
  // If not even one character fits, the dots stand alone.
  return text + "...";
}

}  // namespace

TEditorFooter::TEditorFooter(TEditorContext& context)
    : TEditorController(context),
      pnlFooter(new TPanel(&context.Window)),
      acPriceList(context.Busy, "Preisliste öffnen") {
  pnlFooter->setObjectName("pnlFooter");
  pnlFooter->setProperty("skin", "FOOTER");
  pnlFooter->setFixedHeight(FooterHeight);
  btnBackward = new QPushButton(_("Abbrechen"), pnlFooter);
  btnBackward->setObjectName("btnBackward");
  lblHint = NewLabel(pnlFooter, "lblHint", "FOOTERHINT");
  lblHint->setWordWrap(true);
  acPriceList.Serve([] { MainApp.GetController()->ExecuteOnTop("PRICELIST"); });
  LinkAction(*lblHint, &acPriceList);
  btnProductChange = NewCommandButton(pnlFooter, "btnProductChange", Context.Commands.acProductChange,
                                      Qt::ToolButtonTextBesideIcon);
  pnlDescription = new QWidget(pnlFooter);
  pnlDescription->setObjectName("pnlDescription");
  lblDescription1 = NewLabel(pnlDescription, "lblDescription1", "FOOTERPRODUCT");
  lblDescription2 = NewLabel(pnlDescription, "lblDescription2", "FOOTERARTICLE");
  lblDescription3 = NewLabel(pnlDescription, "lblDescription3", "FOOTERPRODUCT");
  lblDescription3->setWordWrap(true);
  lblPreis = NewLabel(pnlDescription, "lblPreis", "FOOTERPRICE");
  for (QLabel* label : {lblDescription1, lblDescription2, lblDescription3, lblPreis})
    label->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  btnForward = new QPushButton(EditorIcon("basket"), _(ForwardCaption), pnlFooter);
  btnForward->setObjectName("btnForward");
  btnForward->setProperty("skin", "BUTTONPREF");
  btnForward->setIconSize({20, 20});
  pnlFooter->installEventFilter(this);

  Context.Offers.ProjectDescription = [this] { ProjectDescription(); };
  TEditorNotices& notices = Context.Notices;
  // Does not place anything itself. The new caption may change the button's width, which the
  // ProjectDescription registered next for the same notice takes into account.
  Hear(notices.Loaded, [this] { SetForwardButtonText(); });
  for (auto* notice : {&notices.Loaded, &notices.Saved, &notices.PageCountChanged, &notices.ArticleChanged,
                       &notices.DocumentReplaced})
    Hear(*notice, [this] { ProjectDescription(); });
  // Showing or hiding the command changes how much room the description has.
  connect(&Context.Commands.acProductChange, &QAction::visibleChanged, this,
          [this] { RepositionFooterElements(); });
}

QLabel* TEditorFooter::NewLabel(QWidget* parent, const QString& name, const char* skin) {
  auto* label = new QLabel(parent);
  label->setObjectName(name);
  label->setProperty("skin", skin);
  // Keeps Qt from taking a text with angle brackets for rich text.
  label->setTextFormat(Qt::PlainText);
  return label;
}

bool TEditorFooter::eventFilter(QObject*, QEvent* event) {
  if (event->type() == QEvent::Resize || event->type() == QEvent::Show) RepositionFooterElements();
  return false;
}

void TEditorFooter::ProjectDescription() {
  lblDescription1->setText(PortalTools::GetProductDescription(Context.Product()));
  lblDescription2->setText(PortalTools::GetDescriptionAdv(*Context.xmlProject, true));
  lblPreis->setText(
      ArticlePriceText(Context.Product(), Context.Article(), GetProjectPrice(*Context.xmlProject)));
  RepositionFooterElements();
}

// Lets the catalogue rename the button for an article. An entry without the current language gives
// the default caption; without an entry the button keeps the text it has.
void TEditorFooter::SetForwardButtonText() {
  const TXmlNode captions =
      CatalogueDocuments::SpecArticle(Context.Product(), Context.Article()).Find("captions");
  if (const TXmlNode caption =
          NodeByAttributesValues(captions, "caption", "form;component", "frmCreativeEditor;btnForward"))
    btnForward->setText(
        caption.AttributeOr(CatalogueDocuments::Settings().GetLanguageId(), _(ForwardCaption)));
}

void TEditorFooter::RepositionFooterElements() {
  // Applies the footer's style before the first size is measured.
  pnlFooter->ensurePolished();
  const int top = (FooterHeight - FooterButtonHeight) / 2 + 1;
  const auto row = [top](int left, int width) { return QRect(left, top, width, FooterButtonHeight); };
  btnBackward->setGeometry(row(FooterMargin, btnBackward->sizeHint().width() + FooterGap));
  lblHint->setGeometry(row(btnBackward->geometry().right() + FooterGap, HintWidth));
  const int forward = btnForward->sizeHint().width() + 2 * FooterGap;
  // Set from the right edge, so the middle part alone absorbs a change of the window's width.
  btnForward->setGeometry(row(pnlFooter->width() - FooterMargin - forward, forward));

  const int left = lblHint->geometry().right() + FooterGap, right = btnForward->x() - FooterGap;
  // The wider of the two lines, the gap and the price: what the two-line form needs.
  const int wanted = std::max(lblDescription1->sizeHint().width(), lblDescription2->sizeHint().width()) +
                     FooterGap + lblPreis->sizeHint().width();
  // The button gives up its picture, and else its caption, before the description gives up its form.
  const int spare = right - wanted - FooterGap - left;
  // With left 300, right 700 and 250 wanted, 700 - 250 - 12 - 300 = 138 is spare: too little for
  // 140, enough for 116, so the button shows its caption without the picture.
  const auto [change, style] =
      spare >= ProductChangeWidth          ? std::pair(ProductChangeWidth, Qt::ToolButtonTextBesideIcon)
      : spare >= ProductChangeCaptionWidth ? std::pair(ProductChangeCaptionWidth, Qt::ToolButtonTextOnly)
                                           : std::pair(FooterButtonHeight, Qt::ToolButtonIconOnly);
  // A hidden button takes neither its width nor the gap.
  const int beside = Context.Commands.acProductChange.isVisible() ? change + FooterGap : 0;
  // The description sits at the right unless that would push the button past left. In the example
  // above it begins at max(300 + 128, 450) = 450 and the button at 322. If the first value wins,
  // the room is narrower than wanted and the compact form is used.
  const int begin = std::max(left + beside, right - wanted);
  btnProductChange->setToolButtonStyle(style);
  btnProductChange->setGeometry(row(begin - beside, change));
  PlaceDescription(row(begin, right - begin), right - begin < wanted);
}

void TEditorFooter::PlaceDescription(const QRect& place, bool isCompact) {
  pnlDescription->setGeometry(place);
  // The price keeps its full width, and the words get what remains.
  const int price = lblPreis->sizeHint().width(), words = place.width() - price - FooterGap,
            half = place.height() / 2;
  lblPreis->setGeometry(place.width() - price, 0, price, place.height());
  lblDescription1->setGeometry(0, 0, words, half);
  // Overlaps the first line by one pixel and still ends with the place: of 36 in height it takes
  // 17 to 36.
  lblDescription2->setGeometry(0, half - 1, words, half + 1);
  lblDescription3->setGeometry(0, 0, words, place.height());
  const QString whole = lblDescription1->text() + " | " + lblDescription2->text();
  // The label has its geometry by now, which Shortened needs. The tooltip carries the whole text
  // in case it was cut.
  lblDescription3->setText(isCompact ? Shortened(*lblDescription3, whole) : whole);
  lblDescription3->setToolTip(whole);
  // The two lines and the single text occupy the same spot, so one form has to be hidden whenever
  // the other is shown.
  lblDescription1->setVisible(!isCompact);
  lblDescription2->setVisible(!isCompact);
  lblDescription3->setVisible(isCompact);
}

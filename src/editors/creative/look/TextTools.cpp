#include "editors/creative/look/TextTools.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/look/ShapeChanges.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "foundation/core/ILogger.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/forms/Guards.h"
#include "platform/glyphs/FontLookup.h"
#include "platform/glyphs/GlyphSource.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QAbstractItemView>
#include <QBoxLayout>
#include <QButtonGroup>
#include <QFontDatabase>
#include <QKeyEvent>
#include <QLineEdit>
#include <QRegularExpressionValidator>

namespace {

constexpr int TextToolHeight = 26;

struct TTextButton {
  const char *Name, *Icon, *Hint;
  int Id;
};

QHBoxLayout* NewToolRow(QWidget& row, int spacing) {
  auto* layout = new QHBoxLayout(&row);
  layout->setContentsMargins({});
  layout->setSpacing(spacing);
  return layout;
}

QButtonGroup* AddToggles(QWidget& row, std::initializer_list<TTextButton> buttons, bool isExclusive) {
  auto* group = new QButtonGroup(&row);
  group->setExclusive(isExclusive);
  for (const TTextButton& each : buttons) {
    QToolButton* button = NewIconButton(&row, each.Name, each.Icon, each.Hint);
    button->setCheckable(true);
    group->addButton(button, each.Id);
    row.layout()->addWidget(button);
  }
  auto* rule = new TPanel;
  SetSkinSection(*rule, "RULE");
  rule->setFixedWidth(9);
  row.layout()->addWidget(rule);
  return group;
}

void WarnOfTextSettings(const QString& message) {
  TDefaultLogger::GetInstance()->Warn("TfrmCreativeEditor.SetFontSettings", message);
}

}  // namespace

TTextTools::TTextTools(TEditorContext& context) : TEditorController(context) {
  Context.Offers.AddToTextTools(NewFontRow(), NewStyleButtons());
  Context.Offers.LeaveFontSize = [this] { LeaveFontSize(); };
  const auto show = [this](TdtpShape* shape) {
    if (const TdtpPolygonText* text = ShapeRoles::AsText(shape)) GetFontSettings(*text);
  };
  Hear(Context.Notices.FocusShape, show);
  Hear(Context.Notices.UpdateMenu, [this, show] {
    if (Document.GetSelectionCount() == 1) show(Document.GetSelection(0));
  });
}

QWidget* TTextTools::NewFontRow() {
  cboFont = NewControl<TChoiceBox>("cboFont");
  cboFont->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
  // Who closes the list without a choice types on in the text; here the next letter would choose a font.
  cboFont->setFocusPolicy(Qt::TabFocus);
  cboFontSize = NewControl<QComboBox>("cboFontSize");
  for (const int size : CreativeEditorTools::FontSizes) cboFontSize->addItem(QString::number(size));
  cboFontSize->setEditable(true);
  cboFontSize->setInsertPolicy(QComboBox::NoInsert);
  cboFontSize->setCompleter(nullptr);
  cboFontSize->setFixedWidth(70);
  cboFontSize->setFocusPolicy(Qt::StrongFocus);
  cboFontSize->view()->installEventFilter(this);
  const QString separator = QRegularExpression::escape(UserDecimalSeparator());
  cboFontSize->setValidator(
      new QRegularExpressionValidator(QRegularExpression("[0-9," + separator + "]{0,12}"), cboFontSize));
  btnFontColor = NewControl<TColorField>("btnFontColor");
  btnFontColor->setFixedSize(TextToolHeight + 2, TextToolHeight);
  btnFontColor->setFocusPolicy(Qt::TabFocus);
  btnFontColor->setToolTip(_("Schriftfarbe"));

  auto* row = new QWidget(&Context.Window);
  QHBoxLayout* layout = NewToolRow(*row, 4);
  for (const auto& [list, hint] :
       {std::pair<QComboBox*, QString>{cboFont, _("Schriftart")}, {cboFontSize, _("Schriftgröße")}}) {
    SetSkinSection(*list, "COMBOBOXADV");
    list->setToolTip(hint);
    list->setAccessibleName(hint);
    list->setFixedHeight(TextToolHeight);
    list->setMaxVisibleItems(12);
    list->installEventFilter(this);
    layout->addWidget(list, 1);
    connect(list, &QComboBox::activated, this, [this] {
      cboFontSizeChange();
      Context.View.setFocus();
    });
  }
  layout->addWidget(btnFontColor);
  connect(cboFontSize->lineEdit(), &QLineEdit::editingFinished, this, [this] {
    // Under a menu or another window an emptied field goes on waiting for its number.
    if (TypedFontSize() || Context.Window.window()->focusWidget() != cboFontSize) cboFontSizeChange();
  });
  connect(btnFontColor, &TColorField::clicked, this, &TTextTools::btnFontColorClick);
  return row;
}

QWidget* TTextTools::NewStyleButtons() {
  auto* row = new QWidget(&Context.Window);
  NewToolRow(*row, 1);
  FStyles = AddToggles(*row,
                       {{"btnTextBold", "text-bold", "Fett", fsBold},
                        {"btnTextItalic", "text-italic", "Kursiv", fsItalic},
                        {"btnTextUnderline", "text-underline", "Unterstrichen", fsUnderline}},
                       false);
  FAlignments = AddToggles(*row,
                           {{"btnTextLeftAlign", "text-left", "Linksbündig", taLeftJustify},
                            {"btnTextCenterAlign", "text-center", "Zentriert", taCenter},
                            {"btnTextRightAlign", "text-right", "Rechtsbündig", taRightJustify}},
                           true);
  for (const QButtonGroup* group : {FStyles, FAlignments})
    connect(group, &QButtonGroup::idClicked, this, [this] {
      LeaveFontSize();
      SetFontSettings();
    });
  return row;
}

/// Each name stands in its own letters, where the font has any.
void TTextTools::FillFonts() {
  const auto hasLetters = [](const QString& family) {
    const auto scripts = QFontDatabase::writingSystems(family);
    return (scripts.isEmpty() || scripts.contains(QFontDatabase::Latin)) && !IsFontOfSigns(family);
  };
  for (const QString& family : FontFamilies()) {
    cboFont->AddLine(family, family);
    const int line = cboFont->count() - 1;
    QFont sample = hasLetters(family) ? QFont(family) : cboFont->font();
    sample.setPixelSize(16);
    cboFont->setItemData(line, sample, Qt::FontRole);
    cboFont->setItemData(line, QSize(0, TextToolHeight), Qt::SizeHintRole);
  }
  cboFont->view()->setMinimumWidth(260);
}

/// The lists float over the page, where people scroll. An arrow key would choose something and hand the
/// keyboard back to the page, where the next one moves the text; Enter would press the window's main button.
bool TTextTools::eventFilter(QObject* watched, QEvent* event) {
  auto* list = qobject_cast<QComboBox*>(watched);
  if (!list) {
    // From the open sizes the keyboard would go back to their field, where a year meant for the text makes it
    // huge.
    if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape)
      Context.View.setFocus();
    return false;
  }
  if (event->type() == QEvent::Wheel) {
    event->ignore();
    return true;
  }
  // When the list of fonts closes, the keyboard goes back to whoever had it.
  if (event->type() == QEvent::MouseButtonPress && list == cboFont) LeaveFontSize();
  if (event->type() != QEvent::KeyPress) return false;
  const int key = static_cast<QKeyEvent*>(event)->key();
  if (key == Qt::Key_Up || key == Qt::Key_Down) {
    list->showPopup();
    return true;
  }
  // The list takes what is typed in it when it loses the keyboard.
  if (key == Qt::Key_Escape)
    Context.UpdateMenu();
  else if (key == Qt::Key_Return || key == Qt::Key_Enter)
    cboFontSizeChange();
  else
    return false;
  Context.View.setFocus();
  return true;
}

void TTextTools::GetFontSettings(const TdtpPolygonText& text) {
  if (cboFont->count() == 0) FillFonts();
  // A font that is not installed is no choice: the text keeps it until another one is chosen.
  cboFont->SetValue(text.FontName());
  if (!cboFont->Choose(text.FontName())) cboFont->setCurrentIndex(-1);
  ShowFontSize(text.GetFontHeightPts());
  btnFontColor->SetColor(text.FontColor());
  for (QAbstractButton* button : FStyles->buttons())
    button->setChecked(text.FontStyle().testFlag(static_cast<TFontStyle>(FStyles->id(button))));
  if (QAbstractButton* button = FAlignments->button(text.Alignment())) button->setChecked(true);
}

void TTextTools::ShowFontSize(float points) {
  cboFontSize->setCurrentIndex(cboFontSize->findText(QString::number(Round(points))));
  const double shown = static_cast<double>(Round(points * 100.0)) / 100;
  cboFontSize->setEditText(FloatToText(shown).replace('.', UserDecimalSeparator()));
}

std::optional<float> TTextTools::TypedFontSize() const {
  const auto size =
      TextToFloat(cboFontSize->currentText().replace(',', '.').replace(UserDecimalSeparator(), '.'));
  return size ? std::optional(static_cast<float>(*size)) : std::nullopt;
}

void TTextTools::SetFontSettings() {
  if (Context.Busy || Context.Updating || !Document.HasSelection()) return;
  // Read first: every change of a shape may have the controls show it anew.
  const QString font = cboFont->ChosenId(), sizeText = cboFontSize->currentText();
  const std::optional<float> size = TypedFontSize();
  const TColor color = btnFontColor->Color();
  const int alignment = FAlignments->checkedId();
  TFontStyles styles;
  for (QAbstractButton* button : FStyles->buttons())
    styles.setFlag(static_cast<TFontStyle>(FStyles->id(button)), button->isChecked());

  ChangeSelectedShapes(Context, [&](TdtpShape& shape) {
    TdtpPolygonText* text = ShapeRoles::AsText(&shape);
    if (!text) return WarnOfTextSettings(Format("Selected shape has wrong type \"%s\"", {shape.ClassName()}));
    Variables::FontText_rec& defaults = Variables::Defaults.FontText;
    if (!font.isEmpty()) text->SetFontName(defaults.FontName = font);
    text->SetFontColor(defaults.FontColor = color);
    text->SetFontStyle(defaults.FontStyles = styles | (text->FontStyle() & fsStrikeOut));
    if (alignment >= 0) text->SetAlignment(static_cast<TAlignment>(alignment));
    if (size)
      text->SetFontHeightPts(defaults.FontSize = *size);
    else
      WarnOfTextSettings(
          Format("Font-size-text \"%s\" from combobox can not be converted to float. Combobox-Index: %d",
                 {sizeText, cboFontSize->currentIndex()}));
    if (text->GetName() == "COVERTITLEMASTER") SetCoverTitleColor(Document, color);
  });
}

void TTextTools::cboFontSizeChange() {
  using CreativeEditorTools::FontSizes;
  if (Context.Busy || Context.Updating || !Context.IsOpen()) return;
  // An emptied field leaves the text as it is: the size chosen last may have been for another one.
  const TdtpPolygonText* text = ShapeRoles::AsText(Document.GetSelection(0));
  const float former = text ? text->GetFontHeightPts() : Variables::Defaults.FontText.FontSize;
  ShowFontSize(LimitedToSpine(
      std::clamp<float>(TypedFontSize().value_or(former), FontSizes.front(), FontSizes.back())));
  SetFontSettings();
  Context.UseDesignTextSettings = false;
}

/// Who goes on to a button or the fonts after typing a size has done with it, and types on in the text.
void TTextTools::LeaveFontSize() {
  if (cboFontSize->hasFocus()) Context.View.setFocus();
}

float TTextTools::LimitedToSpine(float points) const {
  const QString product = Context.Product();
  if ((product != "ALB" && product != "DPB") || Document.GetSelectionCount() != 1 ||
      Document.GetSelection(0)->GetName() != "COVERTITLESLAVE")
    return points;
  const int pages = PortalTools::GetCataloguePageCount(product, Document.GetPageCount());
  return CreativeEditorTools::LimitedFontSize(
      points, CreativeEditorTools::GetPagesItem(product, Context.Article(), pages));
}

void TTextTools::btnFontColorClick() {
  if (Context.Busy) return;
  LeaveFontSize();  // now, for the window is not active yet when that of the colours has closed
  std::optional<TColor> color;
  {
    const TBusyFlag busy(Context.Busy);
    color = TfrmColors::Execute(&Context.Window, btnFontColor->Color());
  }
  if (!color) return;
  Context.UseDesignTextSettings = false;
  btnFontColor->SetColor(*color);
  SetFontSettings();
}

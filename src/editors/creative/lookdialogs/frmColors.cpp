#include "editors/creative/lookdialogs/frmColors.h"

#include "editors/creative/context/RememberedValues.h"
#include "editors/creative/lookdialogs/HSVBox.h"
#include "foundation/core/LoggedObject.h"
#include "platform/controls/DigitsOnly.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "platform/xml/Xml.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QButtonGroup>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPainter>
#include <QPushButton>

#include <span>

namespace {
TXmlNode ChildWith(TXmlNode parent, const char* name, const char* attribute, const QString& value) {
  for (const TXmlNode child : parent)
    if (child.HasName(name) && child.AttributeIs(attribute, value)) return child;
  return {};
}

TXmlNode ChildWithOrAppend(TXmlNode parent, const char* name, const char* attribute, const QString& value) {
  TXmlNode child = ChildWith(parent, name, attribute, value);
  if (!child) (child = parent.Append(name)).SetAttribute(attribute, value);
  return child;
}

void ReadColorFields(TXmlNode colors, std::span<TColorField*> fields) {
  for (size_t i = 0; i < fields.size(); ++i)
    if (const auto color =
            TextToColor(ChildWith(colors, "color", "id", QString::number(i + 1)).AttributeOr("value")))
      fields[i]->SetColor(*color);
}

/// A number that is too long counts as the largest.
int TypedNumber(const QLineEdit* edit, int maximum) {
  return edit->text().isEmpty() ? 0 : std::min(TextToInt32(edit->text()).value_or(maximum), maximum);
}
}  // namespace

TColorField::TColorField() {
  setMinimumSize(22, 22);
  setCursor(Qt::PointingHandCursor);
}

void TColorField::SetColor(TColor color) {
  FColor = color;
  setAccessibleName(ToQColor(color).name());
  update();
}

void TColorField::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  const QColor color = ToQColor(FColor);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(hasFocus() ? QPen(palette().text(), 2) : QPen(QColor(0, 0, 0, 60), 1));
  painter.setBrush(color);
  painter.drawRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), 3, 3);
  painter.setPen(qGray(color.rgb()) < 110 ? Qt::white : Qt::black);
  painter.drawText(rect(), Qt::AlignCenter, isChecked() ? "X" : text());
}

std::optional<TColor> TfrmColors::Execute(QWidget* owner, std::optional<TColor> currentColor) {
  TfrmColors window(owner);
  window.GetDefaults();
  window.DefinedColors.front()->click();
  if (currentColor) window.ShowColor(*currentColor);
  const bool isChosen = window.ShowModal() == mrOk;
  window.SetDefaults();
  return isChosen ? std::optional(window.pnlColorPreview->Color()) : std::nullopt;
}

TfrmColors::TfrmColors(QWidget* owner) : TEditorDialog(owner, "frmColors", _("Farben")) {
  setFixedWidth(560);
  auto* columns = new QHBoxLayout;
  columns->setSpacing(24);
  columns->addLayout(NewPalettes());
  columns->addLayout(NewMixer(), 1);
  Body->addLayout(columns);
  btAbort = AddButton("btAbort", _("Abbrechen"), mrAbort);
  btNext = AddMainButton("btNext", _("Weiter"), mrOk);
}

QLayout* TfrmColors::NewPalettes() {
  auto* rows = new QVBoxLayout;
  const auto addPalette = [&](const QString& name, const QString& caption, std::span<TColorField*> fields) {
    rows->addWidget(NewLabel("lbl" + name, caption, "DIALOGSTRONG"));
    auto* grid = new QGridLayout;
    grid->setSpacing(3);
    rows->addLayout(grid);
    int count = 0;
    for (TColorField*& field : fields) {
      field = NewControl<TColorField>("pnl" + name + QString::number(count + 1).rightJustified(3, '0'));
      field->setFixedSize(24, 24);
      grid->addWidget(field, count / 8, count % 8);
      connect(field, &TColorField::clicked, this, [this, field] { ShowColor(field->Color()); });
      ++count;
    }
  };
  addPalette("PreDefinedColor", _("Vordefinierte Farben"), PreDefinedColors);
  rows->addStretch();
  addPalette("DefinedColor", _("Benutzerdefinierte Farben"), DefinedColors);
  auto* marked = new QButtonGroup(this);
  for (TColorField* field : DefinedColors) {
    field->setCheckable(true);
    marked->addButton(field);
  }
  btnSetColor = NewControl<QPushButton>("btnSetColor", _("Farbe hinzufügen"));
  rows->addWidget(btnSetColor);
  connect(btnSetColor, &QPushButton::clicked, this, [this] {
    for (TColorField* field : DefinedColors)
      if (field->isChecked()) field->SetColor(pnlColorPreview->Color());
  });
  return rows;
}

QLayout* TfrmColors::NewMixer() {
  HSVBox = NewControl<THSVBox>("HSVBox");
  connect(HSVBox, &THSVBox::Picked, this, [this] { HSVBoxChange(); });
  pnlColorPreview = NewControl<TColorField>("pnlColorPreview");
  pnlColorPreview->setEnabled(false);
  pnlColorPreview->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
  auto* grid = new QGridLayout;
  grid->setSpacing(6);
  grid->addWidget(HSVBox, 0, 0, 1, 4);
  grid->setRowStretch(0, 1);
  grid->setRowMinimumHeight(1, 34);
  grid->addWidget(NewLabel("lblColor", _("Gewählte Farbe"), "DIALOGSTRONG"), 1, 0, 1, 2);
  grid->addWidget(pnlColorPreview, 1, 2, 1, 2);
  int count = 0;
  const auto addEdit = [&](const QString& name, const QString& caption) {
    const bool isRgb = count >= 3;
    const int row = 2 + count++ % 3, column = isRgb ? 2 : 0;
    auto* edit = NewControl<QLineEdit>("edt" + name, "0");
    edit->setValidator(new TDigitsOnly(*edit));
    edit->setAccessibleName(caption);
    edit->setFixedWidth(60);
    QLabel* label = NewLabel("lbl" + name, caption);
    label->setIndent(isRgb ? 16 : 0);
    grid->addWidget(label, row, column);
    grid->addWidget(edit, row, column + 1);
    connect(edit, &QLineEdit::textEdited, this, [this, edit, isRgb] {
      if (isRgb)
        HSVBox->SetColor({TypedNumber(edtRed, 255), TypedNumber(edtGreen, 255), TypedNumber(edtBlue, 255)});
      else
        HSVBox->SetHsv(TypedNumber(edtHue, 359), TypedNumber(edtSat, 100), TypedNumber(edtVal, 100));
      HSVBoxChange(edit);
    });
    return edit;
  };
  edtHue = addEdit("Hue", _("Farbton"));
  edtSat = addEdit("Sat", _("Sättigung"));
  edtVal = addEdit("Val", _("Helligkeit"));
  edtRed = addEdit("Red", _("Rot"));
  edtGreen = addEdit("Green", _("Grün"));
  edtBlue = addEdit("Blue", _("Blau"));
  return grid;
}

void TfrmColors::ShowColor(TColor color) {
  HSVBox->SetColor(ToQColor(color));
  HSVBoxChange();
}

void TfrmColors::HSVBoxChange(const QLineEdit* typedIn) {
  const QColor color = HSVBox->Color();
  pnlColorPreview->SetColor(FromQColor(color));
  for (const auto& [edit, value] : {std::pair{edtHue, HSVBox->Hue()},
                                    {edtSat, HSVBox->Sat()},
                                    {edtVal, HSVBox->Val()},
                                    {edtRed, color.red()},
                                    {edtGreen, color.green()},
                                    {edtBlue, color.blue()}})
    if (edit != typedIn || TypedNumber(edit, value + 1) != value) edit->setText(QString::number(value));
}

void TfrmColors::GetDefaults() {
  if (Variables::xmlDefaults)
    ReadColorFields(ChildWith(Variables::xmlDefaults->Root(), "colors", "type", "DEFINED"), DefinedColors);
  const auto predefined = TXmlDocument::FromFile(ResourcesFolder() + "Predefined.xml");
  ReadColorFields(predefined->Root().Child("colors"), PreDefinedColors);
}

void TfrmColors::SetDefaults() const {
  if (!Variables::xmlDefaults || !Variables::xmlDefaults->Root()) return;
  const TXmlNode colors = ChildWithOrAppend(Variables::xmlDefaults->Root(), "colors", "type", "DEFINED");
  for (size_t i = 0; i < DefinedColors.size(); ++i)
    ChildWithOrAppend(colors, "color", "id", QString::number(i + 1))
        .SetAttribute("value", ColorToText(DefinedColors[i]->Color()));
  SaveRememberedValues();
}

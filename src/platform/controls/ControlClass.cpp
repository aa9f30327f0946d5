/*
 * Answers which old class names a control goes by. The names come from a list kept on the control
 * itself or, failing that, from a table searched by Qt type; ControlClasses makes that choice and
 * IsControlClass builds on it. SetSkinSection stands apart: it stores the property that style
 * sheet selectors look at and has the style applied again.
 */
#include "platform/controls/ControlClass.h"

#include "platform/controls/HtmlLabel.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>
#include <QSlider>
#include <QSplitter>
#include <QStyle>
#include <QToolButton>
#include <QVariant>

namespace {
const char* const Property = "controlClasses";

struct TKind {
  const QMetaObject* Type;
  QStringList Classes;
};

/// The first fitting row counts.
const std::vector<TKind>& Kinds() {
  // A row also answers for the descendants of its type, so a derived type needs its row before
  // that of its base.
  static const std::vector<TKind> kinds = {
      {&TImageButton::staticMetaObject, {"TPNGButton"}},
      {&QToolButton::staticMetaObject, {"TsSpeedButton", "TSpeedButton"}},
      {&QCheckBox::staticMetaObject, {"TsCheckBox", "TCheckBox"}},
      {&QRadioButton::staticMetaObject, {"TsRadioButton", "TRadioButton"}},
      {&QPushButton::staticMetaObject, {"TsBitBtn", "TBitBtn", "TButton"}},
      {&TPicture::staticMetaObject, {"TImage"}},
      {&THtmlLabel::staticMetaObject, {"THTMLabel"}},
      {&QLabel::staticMetaObject, {"TsLabel", "TLabel"}},
      {&QLineEdit::staticMetaObject, {"TsEdit", "TEdit"}},
      {&QComboBox::staticMetaObject, {"TsComboBox", "TComboBox"}},
      {&QProgressBar::staticMetaObject, {"TAdvProgressBar"}},
      {&QSlider::staticMetaObject, {"TAdvTrackBar"}},
      {&QSplitter::staticMetaObject, {"TSplitter"}},
      {&TPanel::staticMetaObject, {"TsPanel", "TPanel"}},
  };
  return kinds;
}
}  // namespace

void SetControlClasses(QWidget& control, const QStringList& classes) {
  control.setProperty(Property, classes);
}

QStringList ControlClasses(const QWidget& control) {
  const QVariant own = control.property(Property);
  // A list set on the control replaces the table's names. Even an empty list is a valid value, and
  // then the control has no class at all.
  if (own.isValid()) return own.toStringList();
  for (const auto& kind : Kinds())
    if (control.metaObject()->inherits(kind.Type)) return kind.Classes;
  return {};
}

bool IsControlClass(const QWidget& control, const QString& name) {
  return ControlClasses(control).contains(name, Qt::CaseInsensitive);
}

void SetSkinSection(QWidget& control, const QString& section) {
  // A property that was not set reads as "", so asking for "" on a fresh control changes nothing.
  if (control.property("skin").toString() == section) return;
  control.setProperty("skin", section);
  // The style sheet looks at properties only when it polishes a control.
  control.style()->unpolish(&control);
  control.style()->polish(&control);
}

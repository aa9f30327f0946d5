#include "home/startscreen/PortalValues.h"

#include "foundation/core/ILogger.h"
#include "foundation/tools/ColorTools.h"
#include "platform/files/Paths.h"
#include "platform/forms/ControlLayout.h"
#include "platform/forms/ControlStyle.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/skin/DesignColors.h"

#include <QWidget>

using namespace CatalogueDocuments;

namespace {
void ApplyFont(QWidget& control, TXmlNode font, std::optional<TColor> color) {
  const int size = Integer(font, "size");
  const QString name = font.AttributeOr("name");
  SetControlStyles(control, {{"font-family", name.isEmpty() ? name : '"' + name + '"'},
                             {"font-size", size > 0 ? QString::number(size) + "pt" : QString()},
                             {"font-weight", PortalValues::IsOn(font, "bold") ? "bold" : "normal"},
                             {"font-style", PortalValues::IsOn(font, "italic") ? "italic" : "normal"},
                             {"color", color ? u'#' + ColorToHtml(ResolveColor(*color)) : QString()}});
}
}  // namespace

bool PortalValues::IsOn(TXmlNode node, QAnyStringView attribute, bool missing) {
  return Xml().ReadAttributeInteger(node, attribute, missing) == 1;
}

TColor PortalValues::ReadColor(TXmlNode node, QAnyStringView attribute) {
  return ColorTools::StringToColor(node.AttributeOr(attribute));
}

std::optional<TColor> PortalValues::TryReadColor(TXmlNode node, const QString& warning) {
  const auto color = TextToColor(node.AttributeOr("color"));
  if (!color) TDefaultLogger::GetInstance()->Warn("frmMain.GetArticles", warning);
  return color;
}

QString PortalValues::FileOf(TXmlNode node) { return ProgramFolder() + node.AttributeOr("file"); }

void PortalValues::SetBounds(QWidget& control, TXmlNode node) {
  control.setGeometry(Integer(node, "left"), Integer(node, "top"), Integer(node, "width"),
                      Integer(node, "height"));
}

void PortalValues::SetAnchors(QWidget& control, TXmlNode node) {
  const TXmlNode entry = node.Child("anchors");
  if (!entry) return;
  TAnchors anchors;
  anchors.setFlag(akLeft, IsOn(entry, "left"));
  anchors.setFlag(akTop, IsOn(entry, "top"));
  anchors.setFlag(akRight, IsOn(entry, "right"));
  anchors.setFlag(akBottom, IsOn(entry, "bottom"));
  ControlLayout::SetAnchors(control, anchors);
}

Qt::Alignment PortalValues::ReadAlignment(TXmlNode node, Qt::Alignment missing) {
  const QString value = node.AttributeOr("alignment");
  if (value == "left") return Qt::AlignLeft;
  if (value == "right") return Qt::AlignRight;
  return value == "center" ? Qt::AlignHCenter : missing;
}

void PortalValues::SetFont(QWidget& control, TXmlNode node) {
  if (const TXmlNode font = node.Child("font")) ApplyFont(control, font, ReadColor(font));
}

void PortalValues::SetFont(QWidget& control, TXmlNode node, const QString& colorWarning) {
  if (const TXmlNode font = node.Child("font")) ApplyFont(control, font, TryReadColor(font, colorWarning));
}

/*
 * Hides a page's hints and placeholders and switches off the helper method on construction, and
 * puts both back on destruction.
 */
#include "document/tools/HiddenHints.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/shapes/ShapeTags.h"

THiddenHints::THiddenHints(TdtpPage& page) : FDocument(dynamic_cast<TdtpDocument*>(page.Document())) {
  page.LoadPageAsNeeded();
  HideBelow(page);
  if (!FDocument) return;
  FHelperMethod = FDocument->HelperMethod();
  FDocument->SetHelperMethod(hmNone);
}

THiddenHints::~THiddenHints() {
  // FHidden holds only shapes that Hide itself switched off, so one that was invisible before
  // stays so.
  for (TdtpShape* shape : FHidden) {
    shape->SetIsShown(true);
    shape->Parent()->MustRegenerate();
  }
  if (FDocument) FDocument->SetHelperMethod(FHelperMethod);
}

void THiddenHints::Hide(TdtpShape& shape) {
  if (!shape.Visible()) return;
  FHidden.push_back(&shape);
  shape.SetIsShown(false);
  shape.Parent()->MustRegenerate();
}

// Names count in their exact case. A hidden group is not searched further, as its children vanish
// with it.
void THiddenHints::HideBelow(TdtpShape& parent) {
  static const QStringList names = {"DRAGDROPHINT", "CALENDERSETTINGS", "CALENDERHOLIDAYS", "MARGIN"};
  for (int i = 0; i < parent.GetShapeCount(); ++i) {
    TdtpShape& shape = *parent.GetShapes(i);
    if (shape.Tag() == PlaceholderTag || names.contains(shape.GetName()) ||
        shape.GetName().startsWith("HINT"))
      Hide(shape);
    else if (dynamic_cast<TdtpGroupShape*>(&shape))
      HideBelow(shape);
  }
}

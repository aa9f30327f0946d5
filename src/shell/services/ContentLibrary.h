#pragma once

#include <QString>

/// What the library's window opens with. Product, article and project are those of Variables.
struct TContentRequest {
  QString Resource;  ///< "Backgrounds", "Cliparts", "Masks", "Templates" or "Designs"
  QString Category, Template, PageKind, CloseCaption;
  QString Tabs;  ///< "1" or "0" for cliparts, backgrounds, masks, templates, designs and patterns
};

/// Shows the window of Tessary() modally and reads "Resources.xml" anew. Gives the library's answer: what has
/// changed, and the chosen file of each kind, all ended by ";". Empty without the library.
QString RunContentLibrary(const TContentRequest& request);

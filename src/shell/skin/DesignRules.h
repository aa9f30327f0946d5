#pragma once

#include "platform/xml/Xml.h"

#include <QString>

class QWidget;

/// What the rules for the single kinds of controls need to know.
struct TDesignSource {
  TXmlNode Colors;    ///< the colour table
  QString Language;   ///< the attribute that holds the texts
  QString Resources;  ///< the folder of the pictures
  bool IsFrame = false;
};

/// Applies one entry of a form's components to a control, by the classes that it belongs to. Several may
/// apply.
void ApplyComponent(const TDesignSource& design, QWidget& control, TXmlNode entry);

/// Applies the defaults that the portal gives for whole classes of controls.
void ApplyDefaults(const TDesignSource& design, QWidget& control, TXmlNode components);

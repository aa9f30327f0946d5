#pragma once

#include "platform/xml/Xml.h"

/// Old gifts ("GIF") and cases for telephones ("SCA").
namespace PortalTools {

/// The first four cases become their successors, with whose size the page and its shapes grow or shrink.
/// Saves the page document.
void ConvertSmartCase(TXmlDocument& project, const QString& file);

/// Colour and size become additives.
void ConvertGIF(TXmlDocument& project);
/// What was the colour of this article is its effect.
void ConvertGIF000038(TXmlDocument& project);

/// A gift gets the components of today's catalogue, in its file and on its pages, which are saved.
void CheckPrjComponents(TXmlDocument& project, const QString& file);

}  // namespace PortalTools

#pragma once

#include "platform/xml/Xml.h"

/// Old projects of prints and posters, with one section for each photo.
namespace PortalTools {

/// A photo without a quantity is printed once. False for prints without "sections".
bool CheckPrintsAndPosters(TXmlDocument& project);

/// Gives each photo the crop and the effects with which it used to be printed. Raises EFileError while one is
/// away.
void ConvertPoster(TXmlDocument& project, const QString& file);

}  // namespace PortalTools

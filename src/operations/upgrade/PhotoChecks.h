#pragma once

#include "platform/xml/Xml.h"

/// The photos that a project lists. The entry of one whose file is not there stays: the file may be late.
namespace PortalTools {

/// Points entries whose files are gone at the project's own copies. Saves the project file when something has
/// changed.
void CheckImagePool(TXmlDocument& project, const QString& file);

/// Removes what is no picture, and makes missing thumbnails anew. It deletes and writes only in the project's
/// own "Images" and "Thumbnails", and leaves alone what it cannot open. Raises EFileError when a thumbnail of
/// a sound photo cannot be written.
void CheckImagesAndThumbnails(TXmlDocument& project, const QString& file);

}  // namespace PortalTools

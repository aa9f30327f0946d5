#pragma once

#include "platform/xml/Xml.h"

/// The photos that a project lists. The entry of one whose file is not there stays: the file may be late.
namespace PortalTools {

/// Points entries whose files are gone at the project's own copies, and takes over what lies in another
/// project of the same folder. Saves the project file when something has changed.
void CheckImagePool(TXmlDocument& project, const QString& file);

/// Makes missing thumbnails anew, in the project's own "Thumbnails" only. What is no picture stays, too: it
/// may be half there. Raises EFileError when a thumbnail of a sound photo cannot be written.
void CheckImagesAndThumbnails(const TXmlDocument& project, const QString& file);

}  // namespace PortalTools

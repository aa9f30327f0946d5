#pragma once

#include <QStringList>

class TPoolImages;
class TThumbnailList;

/// Brings the photos that the customer picked into the open project (Variables::Project), under a progress
/// window that alone takes input, and tells afterwards which could not be used or are gone. Those that enter
/// stand at the end of the pool and of the list, in the order in which they were picked: an item's FileName
/// is the thumbnail, its TagText the picked file and its Caption that file's name. Other kinds of files, and
/// photos that the pool has already, are passed over. The project's file is the caller's to save.
///
/// True when a file was missing; it says nothing of success. Not to be called inside a drop event.
bool AddImagesToPoolNew(const QStringList& filenames, TThumbnailList& listView, TPoolImages& poolImages);

#pragma once

class TPhotoList;
class TPoolImage;
class TPoolImages;
class TUseCounts;

/// What the editor's list of its pool and the window "Bildauswahl" do alike. Both work on the open project.

/// Shows the pool's photos in the list's order, with their names and sizes as hints. The pool must outlive
/// the list's use.
void FillPoolList(TPhotoList& list, const TPoolImages& images);

/// Small copies that an earlier version has made have the time of their making, which would put photos
/// without camera data behind all others.
void TakeOverPhotoTimes(const TPoolImages& images);

/// Whether the marked photos are to leave the pool. More than one may have been marked by mistake, so it asks
/// about them.
bool ConfirmRemoval(const TPhotoList& list);

/// Deletes the copy and the thumbnail of a photo that leaves the pool, unless a page still shows it. The
/// project's file may name any path: only what lies in its own "Images" and "Thumbnails" is deleted.
void DeleteUnusedPoolFiles(const TPoolImage& image, const TUseCounts* useCounts);

#pragma once

#include "document/storage/nqStorage.h"

/// How the pages of a document lie in its container: each has a stream and perhaps one with its thumbnail,
/// named by its number. Indices count from 0, the numbers in the names from 1.

inline constexpr char HeaderStream[] = "Index.xml", FontStream[] = "Fonts.dat";
QString PageStream(int index);
QString ThumbnailStream(int index);

/// The highest number of a page; there may be gaps below it.
int CountPageStreams(const TnqStorage& archive);
/// Makes room for a page, or closes the gap that one leaves.
void InsertPageStreams(TnqStorage& archive, int index, int pageCount);
void DeletePageStreams(TnqStorage& archive, int index, int pageCount);
void MovePageStreams(TnqStorage& archive, int from, int to);

/// Drops pictures that neither the header nor a page names any more. While a page cannot be read, all stay.
void DropUnusedStreams(TnqStorage& archive);

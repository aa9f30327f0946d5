#pragma once

#include <QString>

#include <optional>

class TPictureStore;

/// A photo is turned by showing another file: "IMG1_090.jpg" is "IMG1.jpg" a quarter further clockwise. This
/// is the name of the next one, without a folder.
QString TurnedPhotoName(const QString& file, bool clockwise);

/// Makes that copy in both folders of the project, where it is not there yet, and gives the one that pages
/// show. Nothing when one of them cannot be made; no half-written file stays then.
std::optional<QString> TurnedPhoto(const TPictureStore& store, const QString& file, bool clockwise);

#pragma once

#include <QString>

/// The template for a QTemporaryFile that lies in the folder until it is whole and gets its real name. The
/// first call for a folder removes those that a killed program has left there, and no other file.
QString UnfinishedFileIn(const QString& folder);

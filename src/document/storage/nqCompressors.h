#pragma once

#include <QByteArray>

#include <climits>

/// Lossless transforms of byte blocks, as old documents hold their pictures. Each decoder checks what it
/// reads: damaged blocks raise EStorageError.

QByteArray RLECompress(const QByteArray& source);
/// A few bytes may stand for gigabytes: more than `most` counts as damaged.
QByteArray RLEDecompress(const QByteArray& source, qsizetype most = INT_MAX);

/// Codes bytes by how often they occur.
QByteArray QuelmCompress(const QByteArray& source);
QByteArray QuelmDecompress(const QByteArray& source);

/// Each byte as the difference to the one before it.
QByteArray DifferentialMap(const QByteArray& source);
QByteArray DifferentialUnmap(const QByteArray& source);

/// The differences, coded by how often they occur.
QByteArray DiffQuelmCompress(const QByteArray& source);
QByteArray DiffQuelmDecompress(const QByteArray& source);

/// The first byte of every group of `planeCount` (1 to 8) bytes, then all the second ones, and so on. Other
/// counts raise std::invalid_argument.
QByteArray TwiddleBytePlanes(const QByteArray& source, int planeCount);
QByteArray UntwiddleBytePlanes(const QByteArray& source, int planeCount);

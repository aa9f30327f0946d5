#pragma once

#include "support/Pictures.h"
#include "support/TestShapeHost.h"

#include <QFileInfo>

#include <gtest/gtest.h>

/// Compares with a picture that people have looked at and found right; edges may be smoothed in another way.
/// What was painted now lies in build/shots.
inline void ExpectLooksAs(TBitmap32& painted, const QString& file) {
  SaveShot(painted, QFileInfo(file).baseName());
  const QImage kept(file);
  ASSERT_EQ(QSize(painted.Width(), painted.Height()), kept.size()) << file.toStdString();
  const TBitmap32 reference = TBitmap32::FromImage(kept);
  EXPECT_LT(MeanDifference(reference, painted), 0.5) << file.toStdString();
  EXPECT_LT(LargestDifference(reference, painted), 60) << file.toStdString();
}

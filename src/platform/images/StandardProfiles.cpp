#include "platform/images/Icc.h"

#include <lcms2.h>

#include <array>
#include <cmath>

namespace {
/// Closes the profile.
QByteArray Saved(cmsHPROFILE profile) {
  cmsUInt32Number size = 0;
  cmsSaveProfileToMem(profile, nullptr, &size);
  QByteArray bytes(static_cast<qsizetype>(size), '\0');
  cmsSaveProfileToMem(profile, bytes.data(), &size);
  cmsCloseProfile(profile);
  return bytes;
}

void Describe(cmsHPROFILE profile, const char* text) {
  cmsMLU* description = cmsMLUalloc(nullptr, 1);
  cmsMLUsetASCII(description, "en", "US", text);
  cmsWriteTag(profile, cmsSigProfileDescriptionTag, description);
  cmsWriteTag(profile, cmsSigCopyrightTag, description);
  cmsMLUfree(description);
}

/// The colours of full inks one over the other, as seen against the paper. The index has a bit for each ink:
/// cyan, magenta, yellow, black.
constexpr cmsCIELab Overprints[16] = {{100, 0, 0},  {57, -37, -45}, {50, 78, -2}, {25, 23, -44},
                                      {93, -6, 95}, {52, -69, 29},  {49, 71, 51}, {24, 1, 2},
                                      {17, 0, 0},   {13, -7, -9},   {12, 13, -1}, {8, 4, -7},
                                      {16, -1, 10}, {12, -10, 5},   {12, 12, 7},  {6, 0, 0}};
/// Light spreads in the paper, so halftones look darker than the share of their dots.
constexpr double Spread = 2;

/// Mixes the overprints by the share that each has of the paper.
cmsInt32Number MixInks(const cmsUInt16Number inks[], cmsUInt16Number color[], void*) {
  std::array<double, 3> sum = {};
  for (size_t print = 0; print < std::size(Overprints); ++print) {
    double share = 1;
    for (size_t ink = 0; ink < 4; ++ink) {
      const double cover = inks[ink] / 65535.0;
      share *= print >> ink & 1 ? cover : 1 - cover;
    }
    cmsCIEXYZ light;
    cmsLab2XYZ(nullptr, &light, &Overprints[print]);
    sum[0] += share * std::pow(light.X, 1 / Spread);
    sum[1] += share * std::pow(light.Y, 1 / Spread);
    sum[2] += share * std::pow(light.Z, 1 / Spread);
  }
  const cmsCIEXYZ mixed = {std::pow(sum[0], Spread), std::pow(sum[1], Spread), std::pow(sum[2], Spread)};
  cmsCIELab lab;
  cmsXYZ2Lab(nullptr, &lab, &mixed);
  cmsFloat2LabEncoded(color, &lab);
  return TRUE;
}

QByteArray MakePrintProfile() {
  constexpr cmsUInt32Number pointsPerInk = 9;
  const cmsHPROFILE profile = cmsCreateProfilePlaceholder(nullptr);
  cmsSetProfileVersion(profile, 4.3);
  cmsSetDeviceClass(profile, cmsSigOutputClass);
  cmsSetColorSpace(profile, cmsSigCmykData);
  cmsSetPCS(profile, cmsSigLabData);
  Describe(profile, "Four inks on coated paper");
  cmsWriteTag(profile, cmsSigMediaWhitePointTag, cmsD50_XYZ());

  cmsPipeline* inksToColor = cmsPipelineAlloc(nullptr, 4, 3);
  cmsStage* table = cmsStageAllocCLut16bit(nullptr, pointsPerInk, 4, 3, nullptr);
  cmsStageSampleCLut16bit(table, MixInks, nullptr, 0);
  cmsPipelineInsertStage(inksToColor, cmsAT_END, cmsStageAllocToneCurves(nullptr, 4, nullptr));
  cmsPipelineInsertStage(inksToColor, cmsAT_END, table);
  cmsPipelineInsertStage(inksToColor, cmsAT_END, cmsStageAllocToneCurves(nullptr, 3, nullptr));
  cmsWriteTag(profile, cmsSigAToB0Tag, inksToColor);
  cmsPipelineFree(inksToColor);
  return Saved(profile);
}
}  // namespace

QByteArray SrgbProfile() { return Saved(cmsCreate_sRGBProfile()); }

QByteArray GreyProfile() {
  const double parameters[] = {2.4, 1 / 1.055, 0.055 / 1.055, 1 / 12.92, 0.04045};  // the curve of sRGB
  cmsToneCurve* curve = cmsBuildParametricToneCurve(nullptr, 4, parameters);
  const cmsHPROFILE profile = cmsCreateGrayProfile(cmsD50_xyY(), curve);
  cmsFreeToneCurve(curve);
  return Saved(profile);
}

QByteArray PrintProfile() {
  static const QByteArray profile = MakePrintProfile();
  return profile;
}

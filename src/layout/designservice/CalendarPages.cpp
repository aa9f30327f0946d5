#include "layout/designservice/CalendarPages.h"

bool TCalendarSettings::IsSet() const {
  return StartYear > 0 && StartMonth >= 1 && StartMonth <= 12 && !CountryCode.isEmpty() &&
         !RegionCode.isEmpty();
}

QString TCalendarSettings::ForLog() const {
  return Format("CountryCode: \"%s\" | RegionCode: \"%s\" | StartYear: %d | StartMonth: %d",
                {CountryCode, RegionCode, StartYear, StartMonth});
}

QList<TRenderParameters> RenderParametersOfPages(const QList<TPageType>& pages,
                                                 const TCalendarSettings& settings) {
  QList<TRenderParameters> result;
  int year = settings.StartYear, month = settings.StartMonth;
  for (const TPageType page : pages) {
    TRenderParameters& parameters = result.emplace_back();
    parameters.Add("Year", QString::number(year));
    parameters.Add("Month", QString::number(month));
    parameters.Add("Region", settings.RegionCode);
    parameters.Add("Country", settings.CountryCode);
    if (page == ptCalendarMonthSheet && ++month > 12) {
      month = 1;
      ++year;
    }
  }
  return result;
}

QList<std::shared_ptr<const TDesignLayer>> PictureLayersOf(const TDesign& design, TPageType pageType) {
  const TLayerTypes allowed = GetAllowedLayers(pageType);
  QList<std::shared_ptr<const TDesignLayer>> layers;
  for (int index = 0; index < design.GetLayerCount(); ++index) {
    const TLayerType type = design.GetLayer(index)->GetLayerType();
    if (allowed.Contains(type) && TLayerTypeHelper::GetContentType(type) == lctImage)
      layers << design.GetLayer(index);
  }
  return layers;
}

QString LayerFileName(int pageIndex, TLayerType type) {
  return Format("%.3d_%s%s",
                {pageIndex, TLayerTypeHelper::ToString(type), TFileTypeHelper::ToFileExtension(ftPng)});
}

#pragma once

#include "catalogue/model/MasterdataTools.h"

class IUIServices;

/// Raises a saved project to the current version of the files, one version at a time, with the converters of
/// TContext<IProjectConverterRegistry>. Where there is none, only the number changes.
class TProjectConverterManager : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectConverterManager)
 public:
  static constexpr int CurrentVersion = 3;

  TProjectConverterManager(std::shared_ptr<const TDefProductList> products,
                           std::shared_ptr<IUIServices> services);
  /// A current or newer project is not touched. Raises EProjectConversionError.
  void Convert(const QString& projectFilename) const;

 private:
  const std::shared_ptr<const TDefProductList> FDefProductList;
  const std::shared_ptr<IUIServices> FUIServices;
};

#pragma once

#include "foundation/core/Types.h"

#include <QString>

#include <memory>

class QWidget;
class TForm;

/// Gives windows and frames the look and the texts of the portal. An empty name stands for the object name of
/// the window, an empty language and path for those of the settings.
class IDesignTools : public IBaseInterface {
 public:
  virtual void LoadFormDesign(TForm& form, const QString& formName = {}, const QString& language = {},
                              const QString& path = {}) = 0;
  virtual void LoadFrameDesign(QWidget& frame, const QString& frameName = {}, const QString& language = {},
                               const QString& path = {}) = 0;
};

class IDesignToolsFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IDesignTools> DesignToolsInstance() = 0;
};

/// Implemented by windows that do more than the portal's data when their look changes.
class IDesignable {
 public:
  virtual ~IDesignable() = default;
  virtual void UpdateDesign() = 0;
  virtual std::shared_ptr<IDesignTools> GetDesignTools() const = 0;
  virtual void SetDesignTools(std::shared_ptr<IDesignTools> value) = 0;
};

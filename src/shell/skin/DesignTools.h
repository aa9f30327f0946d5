#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/skin/IDesignTools.h"

/// Applies the "design" section of the portal's file to a window: colours, pictures, texts in the user's
/// language, and what is visible. What the section does not name stays as it is, so it may be applied again.
/// An empty name stands for the window's object name, an empty language and path for those of the settings.
void LoadDesign(TForm& form, const QString& formName = {}, const QString& language = {},
                const QString& path = {});

/// The design of a frame, whose title, height and button fonts belong to its window.
void GetFrameDesign(QWidget& frame, const QString& frameName = {}, const QString& language = {},
                    const QString& path = {});

/// Puts the company's name for "{COMPANY}".
QString ReplacePlaceholders(const QString& text);

class TLegacyDesignTools : public TLoggedInterfacedObject, public IDesignTools {
  LOGGED_CLASS(TLegacyDesignTools)
 public:
  void LoadFormDesign(TForm& form, const QString& formName, const QString& language,
                      const QString& path) override {
    LoadDesign(form, formName, language, path);
  }
  void LoadFrameDesign(QWidget& frame, const QString& frameName, const QString& language,
                       const QString& path) override {
    GetFrameDesign(frame, frameName, language, path);
  }
};

class TLegacyDesignToolsFactory : public TLoggedInterfacedObject, public IDesignToolsFactory {
  LOGGED_CLASS(TLegacyDesignToolsFactory)
 public:
  std::shared_ptr<IDesignTools> DesignToolsInstance() override {
    return std::make_shared<TLegacyDesignTools>();
  }
};

inline std::shared_ptr<IDesignToolsFactory> LegacyFactory() {
  return std::make_shared<TLegacyDesignToolsFactory>();
}

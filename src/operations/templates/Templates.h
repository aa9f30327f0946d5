#pragma once

#include "operations/shapes/PictureStore.h"
#include "operations/templates/PageContent.h"
#include "operations/templates/TemplateFile.h"

class TDesign;

/// Puts the shapes of templates and designs onto pages. To replace what a page holds, collect it with
/// GetAllResources, call GetClearPage, and hand the content in.
namespace CreativeEditorTools {

struct TTemplateOptions {
  TPageContent* Content = nullptr;    ///< without it all boxes show placeholders
  bool FitToPage = false;             ///< scales by the whole page, not by what lies between its margins
  std::optional<int> PageIndex = {};  ///< where it is not the page's own
  const TDesign* Design = nullptr;    ///< of the design service: new shapes go just above its layout layer
  std::function<void(int done, int total)> Progress = {};
  TPictureStore Pictures = {};
};

/// Resizes the template where the kind of page asks for it, and applies it; a package goes onto the first and
/// the last page. A missing file does nothing, a damaged one raises before anything is placed.
void AddScaleTemplate(const TXmlDocument& project, TdtpPage& page, const QString& templateFile,
                      const TTemplateOptions& options = {});

/// Applies it as it stands.
void AddTemplate(const TXmlDocument& project, TdtpPage& page, const TTemplate& layout,
                 const TTemplateOptions& options = {});

/// From the measures of the catalogue's section to those of the page. A cover's spine is the project's own
/// while the document has one page only.
TTemplate ResizeTemplate(const TXmlDocument& project, TdtpPage& page, TTemplate layout, bool fitToPage);

/// The next two photos, each as large as its half of a double page allows.
void AddAssistent(TdtpPage& page, TPageContent& content);

bool StringIsColor(const QString& text);

}  // namespace CreativeEditorTools

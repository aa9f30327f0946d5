#pragma once

#include "platform/graphics/Color.h"
#include "platform/graphics/TextStyle.h"
#include "platform/xml/Xml.h"

#include <QString>

#include <memory>

/// What the windows and editors share beside the data container: whole catalogue documents, the open project
/// and the product that is being chosen. For the user-interface thread.
namespace Variables {

/// Files of "Resources". None before SetSettings and after FreeGlobalXmls; that of the photo wall is also
/// missing for a portal without it.
extern std::shared_ptr<TXmlDocument> xmlMasterdata, xmlSpecifications, xmlDefaults, xmlResources,
    xmlPhotowall, xmlPortal;

/// Loads the documents anew. One that cannot be read stays empty, without a root: whether the program can do
/// without it is for the check of the data files to say.
void SetSettings();
void FreeGlobalXmls();

/// The open project lies in the file `Patch` + `Name` + ".prj", beside a folder of that name.
class TProject {
 public:
  const QString& GetName() const { return FName; }
  const QString& GetPatch() const { return FPatch; }
  void SetName(const QString& value) { Set("SetName", FName, value); }
  void SetPatch(const QString& value) { Set("SetPatch", FPatch, value); }

  QString FileName;
  bool Saved = false;

 private:
  static void Set(const QString& method, QString& member, const QString& value);

  QString FName, FPatch;
};
extern TProject Project;
void ClearProject();

/// Names of additives and values in the same order, each followed by ";".
struct Additives_rec {
  QString Attributes, Values;
};

/// The product that the user is choosing on the start screen.
struct Select_rec {
  QString Product, Article, Additive, Surface, Template, AspectRatio, Category, Calendar, Startdate, Cause;
  Additives_rec Additives;
};
extern Select_rec Select;
/// Forgets the choice, except for the template and the additives.
void DefaultSelect();

struct FontText_rec {
  QString FontName;
  float FontSize = 0;  ///< points
  TFontStyles FontStyles;
  TColor FontColor;
  TAlignment FontAlignment = taLeftJustify;
};

/// What new text boxes look like. The editor reads it with its settings, and its text panel changes it.
struct Defaults_rec {
  FontText_rec FontText;
};
extern Defaults_rec Defaults;

/// Where an editor put its last new box, in millimetres, so that the next one does not cover it.
struct Rec_LastShapePos {
  float Left = 0, Top = 0, Width = 0, Height = 0, HorizontalShift = 0;
  bool Initialized = false;
  void Init() { *this = {}; }
};

/// Decided once at the start, by marker files of the portal.
struct Prg_rec {
  bool IsTestInstallation = false;  ///< the portal's makers see the names of its elements
  bool SkipsProjectUpgrade = false;
};
extern Prg_rec Prg;

/// Every "/" becomes the "\" of stored paths.
QString SetDelimiter(const QString& text);

}  // namespace Variables

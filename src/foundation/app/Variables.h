#pragma once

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

/// Loads the documents anew, in this order. The first one that cannot be read raises; it and those behind it
/// stay as they were.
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

/// Decided once at the start, by marker files of the portal.
struct Prg_rec {
  bool IsTestInstallation = false;  ///< the portal's makers see the names of its elements
  bool SkipsProjectUpgrade = false;
};
extern Prg_rec Prg;

/// Every "/" becomes the "\" of stored paths.
QString SetDelimiter(const QString& text);

}  // namespace Variables

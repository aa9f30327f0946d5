#pragma once

#include "document/shapes/FontStyle.h"
#include "document/shapes/ShapeAnchors.h"
#include "document/text/dtpTextBaseShape.h"
#include "platform/graphics/Color.h"
#include "platform/xml/Xml.h"

#include <optional>
#include <vector>

/// What the customer may do with a shape. Files grant with "1"; what they do not name is denied.
struct TShapePermissions {
  bool Resize = false, Delete = false, Move = false, Rotate = false, Select = false, Edit = false;

  static TShapePermissions Read(TXmlNode component);
  void ApplyTo(TdtpShape& shape) const;
};

/// The element "text" of templates and of the catalogue's components.
struct TTextLook {
  QString Font = {};
  TColor Color = {};
  int Size = 0;  ///< points
  TFontStyles Style = {};
  std::optional<TAlignment> Alignment = {};
  bool AutoSize = false, Wrap = true;
  QString Text = {};  ///< in the user's language

  static TTextLook Read(TXmlNode text);
  static std::optional<TAlignment> ReadAlignment(TXmlNode node);
  /// Font and alignment; what is not named stays as the shape has it.
  void ApplyTo(TdtpTextBaseShape& shape) const;
};

/// One shape of a template. Lengths are tenths of a millimetre, the angle tenths of a degree.
struct TTemplateComponent {
  enum class TKind { Background, Bitmap, Clipart, Image, Memo, Text };
  /// From where `Left` counts.
  enum class TReference { PageEdge, LeftHalf, RightHalf, Middle };
  struct TFrame {
    int Width;
    TColor Color;
  };

  TKind Kind = TKind::Image;
  TReference Reference = TReference::PageEdge;
  double Left = 0, Top = 0, Width = 0, Height = 0, Angle = 0;
  bool IsAsWideAsPage = false;
  TShapeAnchors Anchors = {};
  QString FileName = {}, Name = {};
  int Opacity = 0;
  TShapePermissions Permissions = {};
  std::optional<int> Tag = {};
  // Of photo boxes.
  QString Mask = {};
  std::optional<TFrame> Frame = {};
  std::optional<TColor> Shadow = {};
  std::optional<int> SepiaDepth = {};
  // Of texts.
  TTextLook Text = {};
  bool AllowsFontSizing = false;
};

/// The shapes for one page, the lowest first.
struct TTemplate {
  QString Path = {};  ///< of its pictures, counted from the program's folder
  std::vector<TTemplateComponent> Components = {};
  bool IsCustomers = false;
  /// Of the section of an article in whose measures it is kept, in millimetres; 0 when the file does not say.
  float Width = 0, Height = 0;
  /// Of the cover in whose measures it is kept, in tenths of a millimetre; 0 when the file does not say.
  double Spine = 0;
};

/// A file with one template, with one for each of several kinds of pages, or with a package, which has one
/// for the first and one for the last page. Components that cannot be read are left out.
class TTemplateFile {
 public:
  explicit TTemplateFile(const QString& file);  ///< raises EFileError and EXmlSyntaxError

  TXmlNode Root() const { return FDocument->Root(); }
  bool IsPackage() const;
  /// Without components when it has nothing for that page.
  TTemplate ForPage(const QString& pageTypeName, int pageIndex, int pageCount) const;
  /// In the order of the file; true for the first page, false for the last.
  std::vector<std::pair<bool, TTemplate>> PackageParts() const;

 private:
  std::shared_ptr<TXmlDocument> FDocument;
};

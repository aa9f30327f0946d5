#pragma once

#include <QPointF>
#include <QString>

#include <functional>

class TdtpCropBitmap;
class TdtpDocument;
class TdtpGroupShape;
class TdtpPage;
class TdtpShape;

/// What menus and commands want to know about pages. Nothing changes here but the selection.
namespace CreativeEditorTools {

/// The last of the page's own shapes with that name in whatever case: its index or -1, and itself or null.
int GetShapeByName(const QString& name, TdtpPage& page);
TdtpShape* FindShapeByName(const QString& name, TdtpPage& page);
/// Visits all photo boxes, also those in groups, in painting order.
void ForEachPhotoBox(TdtpShape& parent, const std::function<void(TdtpCropBitmap&)>& visit);
/// Where a shape is seen on its page, also one in groups, each of which counts from its own corner.
struct TPageCorner {
  QPointF Corner;  ///< its upper left one, around which it is turned
  double Angle;    ///< in degrees
};
TPageCorner CornerOnPage(const TdtpShape& shape, const TdtpPage& page);
/// Whether a shape that is turned by so many degrees shows its width as its height.
bool LiesOnSide(double angle);

/// What stands in a text field in which nobody has written yet. The tag of such a field is PlaceholderTag.
constexpr char PlaceholderText[] = "< Ihr Text >";
/// Whether a text says something: blanks do not, nor does the prompt.
inline bool IsWritten(const QString& text) {
  const QString words = text.trimmed();
  return !words.isEmpty() && words != PlaceholderText;
}

constexpr float SmallestQrCode = 30;  ///< millimetres; a smaller one could not be read

/// All photo boxes build their picture anew at the next painting.
void UpdatePhotoBoxes(TdtpPage& page);

bool IsBackgroundSelected(const TdtpPage& page);
bool IsBitmapSelected(const TdtpPage& page);  ///< photo boxes too
bool IsCropBitmapSelected(const TdtpPage& page);
bool IsTextFieldSelected(const TdtpPage& page);
/// Never: the document itself passes over what may not be deleted.
inline bool IsNotAllowDeleteSelected(const TdtpPage&) { return false; }
/// Deselects what may not be copied, and counts what stays selected.
int IsNotAllowCopySelected(TdtpPage& page);

void UnselectAll(TdtpDocument& document);
void SelectAll(TdtpDocument& document);
/// Takes over what was typed.
void EditClose(TdtpDocument& document);

/// How many pictures show a file of that name, in whatever folder and case.
int CheckShapeFilename(TdtpShape& shape, const QString& fileName);
int CheckGroupShapeFilename(TdtpGroupShape& group, const QString& fileName);
int IsFileUsedInDocument(TdtpDocument& document, const QString& fileName);

}  // namespace CreativeEditorTools

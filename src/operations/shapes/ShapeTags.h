#pragma once

#include <QString>

/// What the tag of a shape says about it, and the text of a field in which nobody has written yet.
namespace CreativeEditorTools {

constexpr int PlaceholderTag = -1;   ///< waits for a photo or a text; neither previewed nor printed
constexpr int ContentTag = 1;        ///< a text of the customer, a background, a photo that is enhanced
constexpr int PlainPictureTag = 2;   ///< a picture that is printed as it is
constexpr int FurnitureTag = 10000;  ///< fold, spine and margins; from here on nothing is the customer's
constexpr int ComponentTag = 10001;  ///< of the catalogue, not printed
constexpr int PrintedComponentTag = 10099;

constexpr char PlaceholderText[] = "< Ihr Text >";
/// Whether a text says something: blanks do not, nor does the prompt.
inline bool IsWritten(const QString& text) {
  const QString words = text.trimmed();
  return !words.isEmpty() && words != PlaceholderText;
}

constexpr float SmallestQrCode = 30;  ///< millimetres; a smaller one could not be read

}  // namespace CreativeEditorTools

#pragma once

class TdtpDocument;
class TdtpPage;
class TdtpShape;

/// Millimetres of a page.
struct TSingleRect {
  float Left = 0, Top = 0, Width = 0, Height = 0;
};

/// The picture "DRAGDROPHINT", which invites the customer to drag photos onto an empty page.
namespace CreativeEditorTools {

/// New hints are invisible, and a page never gets a second one. Raise EUnexpectedCaselabel for a page of
/// unknown kind.
void AddDragDropHint(TdtpDocument& document);
void AddDragDropHintToPage(TdtpPage* page, int pageIndex, int pageCount);

void SetVisibilityOfDragDropHintOfPage(TdtpPage& page);
/// Furniture, the paper inside a book, the cover's titles and the layers of a design do not count. Nor does
/// `butFor`, a box that waits for a photo; where one is given, the paper of any page does not count either.
bool IsPageFreeOfShapes(TdtpPage& page, const TdtpShape* butFor = nullptr);

/// Where photos belong: the front of a cover, the printed half of a book's first and last page, else all
/// between the margins; with some room around it.
TSingleRect GetDragDropTargetRect(TdtpPage& page, int pageIndex, int pageCount);

/// With what stands out beyond the page; 0 without a page.
float GetPageTotalWidth(const TdtpPage* page);
float GetPageTotalHeight(const TdtpPage* page);

}  // namespace CreativeEditorTools

#pragma once

#include "platform/xml/Xml.h"

class TdtpDocument;
class TdtpPage;

/// What list, preview and basket want to know of a saved photo wall. Its elements are the photo boxes of the
/// first page, each named after its article. Sizes, texts and prices are those of TPhotowallProject, so that
/// no two windows disagree.

/// The product's name alone for a wall with an element that the catalogue lacks.
QString GetPhotowallDescription(TdtpDocument& document, const TXmlDocument& project);
/// In hundredths.
int GetProjectPricePWA(TdtpDocument& document);
bool SameSizeElements(TdtpDocument& document);
int GetPhotowallElementCount(TdtpDocument& document);
/// False for a wall with an element that the catalogue lacks: it cannot be ordered.
bool IsPhotowallOffered(TdtpDocument& document);

/// Whether it has elements and each shows a photo or a colour. Rebuild the document first: that finds photos
/// which have moved.
bool CheckPhotowallValid(const QString& projectFile);

/// The whole page without hints, as large as fits; the page is unchanged afterwards.
void GetPageJpgPWA(TdtpPage& page, const QString& fileName, int maxWidth, int maxHeight);

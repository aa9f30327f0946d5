/*
 * Ties the paths of XML elements to the functions that read them; nothing is read here yet. Init
 * sets up the descriptive names and then fills the shared registry, first for the specifications
 * and then for the master data. When a file is read later, nested elements and variants are found
 * through these paths, so a path here and the one a reader asks for have to agree. Init must
 * therefore have run before the first file is read.
 */
#include "catalogue/readers/ProductConfiguration.h"

#include "catalogue/model/DescriptiveNames.h"
#include "catalogue/readers/NodeReaders.h"
#include "catalogue/types/PageType.h"
#include "foundation/core/Context.h"

// The registry is fetched here and not in Init, so it must be in the context before this object is
// created.
TProductConfiguration::TProductConfiguration()
    : FReaderReg(TContext<IProductsReaderRegistry>::GetInstance()) {}

// Whatever standard exception a step throws is logged and replaced by one with a fixed text, so
// the cause is found only in the log. Steps already done are not undone: after a failure the
// registry may be partly filled.
void TProductConfiguration::Init() {
  try {
    RegisterNameResolvers();
    RegisterSpecificationNodeReader();
    RegisterMasterdataNodeReader();
  } catch (const std::exception& error) {
    LogExceptAction("Init", error, eaWrapped);
    Raise(EInitializationFailed("Initialization of product-configuration failed"));
  }
}

void TProductConfiguration::RegisterNameResolvers() {
  // Each call puts a new factory into the context in place of the one before.
  TContext<IDescriptiveNamesFactory>::SetInstance(std::make_shared<TDescriptiveNamesFactory>());
}

void TProductConfiguration::RegisterSpecificationNodeReader() {
  // Ends with a backslash so that the rest can be appended directly: with "delivery" it becomes
  // specifications\products\product\delivery.
  const QString product = R"(specifications\products\product\)";
  FReaderReg->RegisterReader(product + "delivery", {"TSpecDeliveryReader", ReadSpecDelivery});
  FReaderReg->RegisterReader(product + R"(articles\article)", {"TSpecArticleReader", ReadSpecArticle});
  FReaderReg->RegisterReader(product + "handling", {"TSpecHandlingReader", ReadSpecHandling});
  FReaderReg->RegisterReader(product + "additives", {"TSpecAdditivesReader", ReadSpecAdditives});
  FReaderReg->RegisterReader(product + R"(articles\article\prices)",
                             {"TSpecArticlePriceReader", ReadSpecArticlePrice});
}

// There is no entry for the product element itself, because ReadMasterdata hands ReadProduct over
// directly; only its two variants are listed.
void TProductConfiguration::RegisterMasterdataNodeReader() {
  const QString product = R"(masterdata\products\product\)";
  // Two sorts of path are mixed here. Some are the place of an element, such as the one ending in
  // \hints\hint; others end in a word in capitals that names a variant, such as \PRINT or
  // \item\PAGEMARGIN. ReadProduct, ReadArticleType, ReadAdditive and the readers of additive items
  // choose these words while reading, so a word changed here must be changed there too.
  const struct {
    QString Path;
    TProductNodeReaderClass Reader;
  } readers[] = {
      {product + "PRINT", {"TDefPrintProductReader", ReadPrintProduct}},
      {product + R"(aspectratios\aspectratio)", {"TDefAspectRatioReader", ReadAspectRatio}},
      {product + R"(surfaces\surface)", {"TDefSurfaceReader", ReadSurface}},
      {product + "DESIGN", {"TDefDesignProductReader", ReadDesignProduct}},
      {product + R"(hints\hint)", {"TDefHintReader", ReadHint}},
      {product + R"(groups\group)", {"TDefGroupReader", ReadGroup}},
      {product + R"(groups\group\items)", {"TDefGroupItemsReader", ReadGroupItems}},
      {product + R"(groups\group\items\item)", {"TDefGroupItemReader", ReadGroupItem}},

      {ArticlePath, {"TDefArticleTypeReader", ReadArticleType}},
      {ArticlePath + R"(\EXTERNAL)", {"TDefExternalArticleReader", ReadExternalArticle}},
      {ArticlePath + R"(\PRINT)", {"TDefPrintArticleReader", ReadPrintArticle}},
      {ArticlePath + R"(\DESIGN)", {"TDefDesignArticleReader", ReadDesignArticle}},
      {ArticlePath + R"(\upselling\item)", {"TDefArticleUpsellingReader", ReadArticleUpselling}},
      {ArticlePath + R"(\group)", {"TDefArticleGroupReader", ReadArticleGroup}},
      {ArticlePath + R"(\components\component)", {"TDefArticleComponentReader", ReadArticleComponent}},
      {ArticlePath + R"(\crossselling)", {"TDefArticleCrosssellingReader", ReadArticleCrossselling}},
      {ArticlePath + R"(\veririzadude)", {"TDefArticleVeririZadudeReader", ReadArticleVeririZadude}},
      {ArticlePath + R"(\designservice)", {"TDefArticleDesignServiceReader", ReadArticleDesignService}},
      {ArticlePath + R"(\preview)", {"TDefArticlePreviewReader", ReadArticlePreview}},

      {AdditivePath, {"TDefAdditiveNodeReader", ReadAdditive}},
      {AdditivePath + R"(\PAGES)", {"TDefPageAdditiveReader", ReadPageAdditive}},
      {AdditivePath + R"(\item\PAGE)", {"TDefPageAdditiveItemReader", ReadPageItem}},
      {AdditivePath + R"(\item\PAGEMARGIN)", {"TDefPageMarginAdditiveItemReader", ReadPageMarginItem}},
      {AdditivePath + R"(\MISC)", {"TDefMiscAdditiveReader", ReadMiscAdditive}},
      {AdditivePath + R"(\item\COLOR)", {"TDefColorAdditiveItemReader", ReadColorItem}},
      {AdditivePath + R"(\item\FONTCOLOR)", {"TDefFontColorAdditiveItemReader", ReadFontColorItem}},
      {AdditivePath + R"(\item\IMAGE)", {"TDefImageAdditiveItemReader", ReadImageItem}},

      {SectionPath, {"TDefArticleSectionTypeReader", ReadSectionType}},
      // Projects hold sections and components as the catalogue does.
      {R"(project\sections\section)", {"TDefArticleSectionTypeReader", ReadSectionType}},
      {R"(project\components\component)", {"TDefArticleComponentReader", ReadArticleComponent}},
  };
  // The project paths need no variants of their own, since ReadSectionType looks for them under
  // SectionPath in any case.
  for (const auto& [path, reader] : readers) FReaderReg->RegisterReader(path, reader);

  // One entry for each page type that a section may have. Several types share a function and
  // differ only in path and reader name: collages and canvases both use ReadTemplateSection. A
  // type without an entry makes ReadSectionType raise, so a new page type has to be added here.
  const struct {
    TPageType Type;
    TProductNodeReaderClass Reader;
  } sections[] = {
      {ptImage, {"TArticleSectionImageReader", ReadImageSection}},
      {ptCollage, {"TArticleSectionCollageReader", ReadTemplateSection}},
      {ptCardFrontSheet, {"TArticleSectionCardFrontSheetReader", ReadTemplateSection}},
      {ptCanvas, {"TArticleSectionCanvasReader", ReadTemplateSection}},
      {ptCardInsideSheet, {"TArticleSectionCardInsideSheetReader", ReadTemplateSection}},
      {ptCardBackSheet, {"TArticleSectionCardBackSheetReader", ReadTemplateSection}},
      {ptCalendarCoverSheet, {"TArticleSectionCalendarCoversheetReader", ReadTemplateSection}},
      {ptCalendarMonthSheet, {"TArticleSectionCalendarMonthSheetReader", ReadTemplateSection}},
      {ptPrintbookCover, {"TArticleSectionPrintBookCoverReader", ReadCoverSection}},
      {ptPhotobookCover, {"TArticleSectionPhotoBookCoverReader", ReadCoverSection}},
      {ptPhotobookPage, {"TArticleSectionPhotoBookPageReader", ReadPageSection}},
      {ptPrintbookPage, {"TArticleSectionPrintBookPageReader", ReadPageSection}},
  };
  // The last part of the path is the text that ToString gives for the type, whereas
  // ReadSectionType appends the attribute as it stands in the XML. The two spellings must agree,
  // or the reader is not found.
  for (const auto& [type, reader] : sections)
    FReaderReg->RegisterReader(SectionPath + '\\' + TPageTypeHelper::ToString(type), reader);
}

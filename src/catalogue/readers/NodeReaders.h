#pragma once

#include "catalogue/readers/ProductsReaderRegistry.h"

/// The functions that read the catalogue's elements. Where each belongs, ProductConfiguration.cpp says.

using TReadNode = std::shared_ptr<IValue>(const TProductNodeReader& reader, TXmlNode node);

/// Files as a whole, from their root element.
TReadNode ReadMasterdata, ReadSpecifications;

/// Products of the master data.
TReadNode ReadPrintProduct, ReadDesignProduct, ReadAspectRatio, ReadSurface, ReadHint, ReadGroup,
    ReadGroupItems, ReadGroupItem;

/// Articles and what they carry.
TReadNode ReadArticleType, ReadExternalArticle, ReadPrintArticle, ReadDesignArticle;
TReadNode ReadArticleGroup, ReadArticlePreview, ReadArticleUpselling, ReadArticleComponent,
    ReadArticleCrossselling, ReadArticleVeririZadude, ReadArticleDesignService;
TReadNode ReadSectionType, ReadImageSection, ReadTemplateSection, ReadCoverSection, ReadPageSection;
TReadNode ReadAdditive, ReadPageAdditive, ReadMiscAdditive;
TReadNode ReadPageItem, ReadPageMarginItem, ReadColorItem, ReadFontColorItem, ReadImageItem;

/// Specifications: texts and prices.
TReadNode ReadSpecDelivery, ReadSpecHandling, ReadSpecAdditives, ReadSpecArticle, ReadSpecArticlePrice;

/// Where the readers of variants stand: the place of the element, "\" and a word.
inline const QString ArticlePath = R"(masterdata\products\product\articles\article)";
inline const QString SectionPath = ArticlePath + R"(\sections\section)";
inline const QString AdditivePath = ArticlePath + R"(\additives\additive)";

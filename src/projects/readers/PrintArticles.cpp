/*
 * Reads the articles of prints and decor posters. What both share is collected by
 * ReadBasePrintArticle in one TBasePrintArticleData; the other two functions have that reader run
 * on the same element, take over its data and add their own attributes. A print adds its effects,
 * a decor poster the template laid over the picture.
 */
#include "foundation/core/EnumTools.h"
#include "platform/text/Format.h"
#include "projects/model/PrintArticle.h"
#include "projects/readers/NodeReaders.h"

namespace {

constexpr auto Negative = "Attribute %s have negative value";

/// Prints write 1 for "yes"; whatever other number stands there is a "no".
bool ReadFlag(const TProjectNodeReader& reader, TXmlNode node, const char* name) {
  return reader.Wrapper.ReadAttributeInteger(node, name) == 1;
}

// A missing angle counts as 0 and a negative one is accepted, while the four edges are required
// and must not be negative.
TImageCrop ReadCrop(const TProjectNodeReader& reader, TXmlNode node) {
  TImageCrop crop;
  crop.Angle = reader.Wrapper.ReadAttributeInteger(node, "angle", 0);
  crop.Left = reader.ReadSize(node, "left", Negative);
  crop.Top = reader.ReadSize(node, "top", Negative);
  crop.Right = reader.ReadSize(node, "right", Negative);
  crop.Bottom = reader.ReadSize(node, "bottom", Negative);
  return crop;
}

TTemplateOrientation ReadOrientation(const TProjectNodeReader& reader, TXmlNode node) {
  // The position of a word is its value in TTemplateOrientation, so "landscape" stands for 0 and
  // "portrait" for 1. The order here must follow the enumeration.
  static const char* const words[] = {"landscape", "portrait"};
  const QString word = reader.Wrapper.ReadAttributeString(node, "templateposition");
  if (const auto orientation = FindWord<TTemplateOrientation>(words, word)) return *orientation;
  Raise(EInvalidParamException(Format("No template-orientation found for \"%s\"", {word}),
                               TParamName("OrientationName")));
}

}  // namespace

std::unique_ptr<TEntity> ReadBasePrintArticle(const TProjectNodeReader& reader, TXmlNode node) {
  TBasePrintArticleData data;
  data.Article = reader.Wrapper.ReadAttributeString(node, "article");
  data.Dpi = reader.ReadSize(node, "dpi", Negative);
  data.Enhanced = ReadFlag(reader, node, "enhance");
  data.FileId = reader.Wrapper.ReadAttributeString(node, "file");
  data.Height = reader.ReadSize(node, "height", Negative);
  data.Width = reader.ReadSize(node, "width", Negative);
  data.OriginalFilename = reader.Wrapper.ReadAttributeString(node, "original");
  data.Quality = ReadFlag(reader, node, "quality");
  data.Quantity = reader.ReadSize(node, "quantity", Negative);
  data.Crop = ReadCrop(reader, reader.ChildOf(node, "crop"));
  auto article = std::make_unique<TBasePrintArticle>();
  article->SetBaseData(data);
  return article;
}

std::unique_ptr<TEntity> ReadPrintArticle(const TProjectNodeReader& reader, TXmlNode node) {
  auto article = std::make_unique<TPrintArticle>();
  // The temporary base article lives until the end of this statement, long enough for SetBaseData
  // to take its data.
  article->SetBaseData(
      reader.ReadNodeAs<TBasePrintArticle>(ProjectPath::BasePrintSection, node)->GetBaseData());
  article->SetAspectratio(reader.Wrapper.ReadAttributeString(node, "aspectratio"));
  article->SetColorProfile(reader.Wrapper.ReadAttributeString(node, "icc", ""));
  const TXmlNode effects = reader.ChildOf(node, "effects");
  // An effects element without content gets its own message; otherwise the loop would report a
  // missing "brightness" instead. The source named in the error is the print's element, not
  // effects.
  if (!effects.FirstChild())
    Raise(EReadException(Format("Node %s have not child nodes", {"effects"}), TSource(node.Name())));
  // All three settings must be present, as each is fetched with ChildOf. The names are the
  // elements' names, and each pair ties one to its enumerator.
  for (const auto& [effect, name] :
       {std::pair(ieBrightness, "brightness"), {ieContrast, "contrast"}, {ieSaturation, "saturation"}}) {
    const TXmlNode setting = reader.ChildOf(effects, name);
    // What earlier versions wrote for "unchanged" when they converted old prints.
    const bool isOldDefault = effect == ieSaturation && setting.AttributeIs("value", "0.5");
    // "0.5" is no whole number, so it has to be caught before the integer read. A saturation of
    // "0.5" gives 0 and one of "12" gives 12; for brightness and contrast "0.5" has no such
    // exception.
    article->SetEffect(effect, isOldDefault ? 0 : reader.Wrapper.ReadAttributeInteger(setting, "value"));
  }
  return article;
}

std::unique_ptr<TEntity> ReadDecorposterArticle(const TProjectNodeReader& reader, TXmlNode node) {
  auto article = std::make_unique<TDecorposterArticle>();
  article->SetBaseData(
      reader.ReadNodeAs<TBasePrintArticle>(ProjectPath::BasePrintSection, node)->GetBaseData());
  TDecorposterTemplate frame;
  frame.Id = reader.Wrapper.ReadAttributeString(node, "template");
  frame.Name = reader.Wrapper.ReadAttributeString(node, "templatename");
  // The template's left and top may be negative, as they are read as plain integers; its width and
  // height go through ReadSize and may not.
  frame.Left = reader.Wrapper.ReadAttributeInteger(node, "templateleft");
  frame.Top = reader.Wrapper.ReadAttributeInteger(node, "templatetop");
  frame.Width = reader.ReadSize(node, "templatewidth", Negative);
  frame.Height = reader.ReadSize(node, "templateheight", Negative);
  // An unknown word raises here, before the template is handed to the article.
  frame.Orientation = ReadOrientation(reader, node);
  article->SetTemplate(frame);
  return article;
}

/*
 * Builds the project models, one function for each kind. A special kind has its general part read
 * by another reader from the same root element and then either extends that object or carries its
 * values into one of a derived class. Designed projects have one article, read from the root;
 * print projects have one for each section. Photos take a quick path that avoids a separate object
 * for each.
 */
#include "foundation/core/EnumTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/PrintProject.h"
#include "projects/readers/NodeReaders.h"

#include <charconv>
#include <cstring>

namespace {

/// Words of an attribute, in the order of the values that they stand for.
template <class E, size_t N>
E ReadWord(const char* const (&words)[N], const QString& text, const char* type, const char* name) {
  // The position of the word in the array becomes the enumerator's value. The name serves the
  // error message only and may differ from the attribute's, as "alignment" does for
  // elementalignment.
  if (const auto value = FindWord<E>(words, text)) return *value;
  Raise(EInvalidParamException(Format("No %s found for %s=\"%s\"", {QString(type), QString(name), text}),
                               TParamName(name)));
}

// A missing attribute arrives as a null pointer and counts the same as an empty one.
bool IsFilled(const char* text) { return text && *text; }

/// What is not simply a number from 0 on gives nothing.
std::optional<int> PlainSize(const char* text) {
  int size = -1;
  if (!text) return std::nullopt;
  const char* end = text + std::strlen(text);
  const auto [stop, error] = std::from_chars(text, end, size);
  // The whole text must be used up: "640" gives 640, while "640px" stops early, an empty text has
  // no digits, "-5" is below 0 and "99999999999" does not fit an int. Each of these gives nothing.
  return stop == end && error == std::errc() && size >= 0 ? std::optional(size) : std::nullopt;
}

/// A project may list thousands of photos. Nearly all are as they should be; any other goes to its own
/// reader, which knows what may pass and says what is wrong.
TStoredImages ReadImages(const TProjectNodeReader& reader, TXmlNode list) {
  TStoredImages images;
  images.Reserve(list.ChildCount());
  reader.ForEach(list, "image", [&](TXmlNode node) {
    const auto [file, duplicate, thumbnail, widthText, heightText] =
        node.AttributeBytes({"file", "duplicate", "thumbnail", "width", "height"});
    const auto width = PlainSize(widthText), height = PlainSize(heightText);
    // A missing file name does not lead to the slow path, since ReadProjectImage also turns it
    // into an empty text. Both branches must store the same for the same element, so an attribute
    // added to one belongs in the other too. Photos keep their order because both add to the same
    // list.
    if (IsFilled(duplicate) && IsFilled(thumbnail) && width && height)
      images.Add(file ? file : "", duplicate, thumbnail, *width, *height);
    else
      images.Add(*reader.ReadNode<TProjectImage>(node));
  });
  return images;
}

// In these three arrays a word's index is its enumerator's value, so "medium" stands for 1.
// Reordering them would change the meaning of existing project files.
const char* const Options[] = {"0", "1", "2"};
const char* const Alignments[] = {"landscape", "portrait", "quadro"};
const char* const Sizes[] = {"mini", "medium", "maxi"};

}  // namespace

// Reached from ReadImages for photos that fail the quick test. The original file may be missing;
// the other four attributes have no default, and a negative width or height is refused with a
// message.
std::unique_ptr<TEntity> ReadProjectImage(const TProjectNodeReader& reader, TXmlNode node) {
  auto image = std::make_unique<TProjectImage>();
  image->SetOriginalFilename(reader.Wrapper.ReadAttributeString(node, "file", ""));
  image->SetDuplicateFilename(reader.Wrapper.ReadAttributeString(node, "duplicate"));
  image->SetThumbnailFilename(reader.Wrapper.ReadAttributeString(node, "thumbnail"));
  image->SetWidth(reader.ReadSize(node, "width", "Attribute %s has negative value"));
  image->SetHeight(reader.ReadSize(node, "height", "Attribute %s has negative value"));
  return image;
}

std::unique_ptr<TEntity> ReadNonPrintProject(const TProjectNodeReader& reader, TXmlNode node) {
  const TDomXmlWrapper& wrapper = reader.Wrapper;
  auto project = std::make_unique<TNonPrintProject>();
  // The creation date is the one attribute here without a default; all others may be missing.
  project->SetCreationDate(wrapper.ReadAttributeDateTime(node, "created"));
  project->SetOrderDate(wrapper.ReadAttributeString(node, "transmitted", ""));
  project->SetDescribable(wrapper.ReadAttributeBool(node, "describable", false));
  project->SetEditorFrameVisible(wrapper.ReadAttributeBool(node, "editorframe", false));
  project->SetImgEnhOffMessage(wrapper.ReadAttributeBool(node, "ieoffmessage", false));
  project->SetImgEnhUnedited(wrapper.ReadAttributeBool(node, "ieunedited", false));
  project->SetTemplate(wrapper.ReadAttributeString(node, "template", ""));
  project->SetTitle(wrapper.ReadAttributeString(node, "description", ""));
  // A missing attribute is read as "0", the first value of TOptionStatus; any text other than the
  // three options raises.
  project->SetImgEnhEdited(ReadWord<TOptionStatus>(
      Options, wrapper.ReadAttributeString(node, "ieedited", "0"), "TOptionStatus", "ImgEnhEdited"));

  project->SetImages(ReadImages(reader, node.Child("images")));
  return project;
}

std::unique_ptr<TEntity> ReadNonPhotowallProject(const TProjectNodeReader& reader, TXmlNode node) {
  auto project = reader.ReadNodeAs<TNonPrintProject>(ProjectPath::NonPrint, node);
  // The article is read from the root element too, so such a project gets exactly one.
  project->AddArticle(reader.ReadNodeAs<TArticle>(ProjectPath::Article, node));
  return project;
}

std::unique_ptr<TEntity> ReadPhotowallProject(const TProjectNodeReader& reader, TXmlNode node) {
  const TDomXmlWrapper& wrapper = reader.Wrapper;
  constexpr auto negative = "Value for attribute \"%s\" must not be negative";
  auto project = std::make_unique<TPhotowallProject>();
  // The general reader returns a TNonPrintProject, which cannot become a photo wall, so its values
  // are copied into the base part of the new object.
  project->TNonPrintProject::Assign(*reader.ReadNodeAs<TNonPrintProject>(ProjectPath::NonPrint, node));
  project->SetHeight(reader.ReadSize(node, "heightcm", negative));
  project->SetWidth(reader.ReadSize(node, "widthcm", negative));
  project->SetColCount(static_cast<quint32>(wrapper.ReadAttributeInteger(node, "cols")));
  project->SetRowCount(static_cast<quint32>(wrapper.ReadAttributeInteger(node, "rows")));
  project->SetElementAlignment(ReadWord<TElementAlignment>(
      Alignments, wrapper.ReadAttributeString(node, "elementalignment"), "TElementAlignment", "alignment"));
  project->SetElementSize(ReadWord<TElementSize>(Sizes, wrapper.ReadAttributeString(node, "elementsize"),
                                                 "TElementSize", "size"));
  return project;
}

std::unique_ptr<TEntity> ReadBasePrintProject(const TProjectNodeReader& reader, TXmlNode node) {
  auto project = std::make_unique<TBasePrintProject>();
  project->SetEnhanced(reader.Wrapper.ReadAttributeBool(node, "enhance"));
  const TXmlNode sections = reader.ChildOf(node, "sections");
  // The sections element itself is required, but an empty one is allowed and gives a project
  // without articles.
  if (!sections.Child("section")) return project;
  // The reader is looked up once and reused for every section.
  const auto article = reader.GetReader(ProjectPath::Article);
  TBaseProject::TArticles articles;
  reader.ForEach(sections, "section",
                 [&](TXmlNode section) { articles.push_back(article->ReadAs<TArticle>(section)); });
  // The articles are handed over in one call after all sections have been read.
  project->AddArticles(std::move(articles));
  return project;
}

std::unique_ptr<TEntity> ReadPrintProject(const TProjectNodeReader& reader, TXmlNode node) {
  const auto base = reader.ReadNodeAs<TBasePrintProject>(ProjectPath::BasePrint, node);
  auto project = std::make_unique<TPrintProject>();
  // The base values are carried over one by one, so a value added to TBasePrintProject must be
  // added here as well. TakeArticles moves the articles out, and base is not used for them
  // afterwards.
  project->SetEnhanced(base->GetEnhanced());
  project->AddArticles(base->TakeArticles());
  project->SetAspectratio(reader.Wrapper.ReadAttributeString(node, "aspectratio"));
  project->SetSurface(reader.Wrapper.ReadAttributeString(node, "surface"));
  return project;
}

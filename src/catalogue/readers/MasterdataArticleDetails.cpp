/*
 * Reads the smaller parts that hang on an article: group, preview, upselling, design service,
 * component, cross-selling and the settings of the automatic layout. Each reader creates one model
 * object, fills it from the attributes of its element and returns it; they share no state and do
 * not call each other. The layout is the deepest of them: ReadArticleVeririZadude has ReadConfig
 * build one set of settings for each page type, with helpers for margins and for values limited to
 * a range.
 */
#include "catalogue/model/ArticleDetails.h"
#include "catalogue/readers/NodeReaders.h"
#include "platform/text/Format.h"

namespace {

TMargins ReadMargins(const TProductNodeReader& reader, TXmlNode node) {
  return {reader.Wrapper.ReadAttributeInteger(node, "left"), reader.Wrapper.ReadAttributeInteger(node, "top"),
          reader.Wrapper.ReadAttributeInteger(node, "right"),
          reader.Wrapper.ReadAttributeInteger(node, "bottom")};
}

// A side that is left out counts as 0, whereas ReadMargins gives no default. An element with only
// left="5" yields 5, 0, 0, 0 in the order left, top, right, bottom.
TMargins ReadMarginsOr0(const TProductNodeReader& reader, TXmlNode node) {
  return {reader.Wrapper.ReadAttributeInteger(node, "left", 0),
          reader.Wrapper.ReadAttributeInteger(node, "top", 0),
          reader.Wrapper.ReadAttributeInteger(node, "right", 0),
          reader.Wrapper.ReadAttributeInteger(node, "bottom", 0)};
}

// Reads a share in thousandths, though the attributes it is used for have "percent" in their
// names. Both ends of the range are allowed: 0, 250 and 1000 pass, -1 and 1001 raise. A missing
// attribute counts as 0. The name serves only the error message.
int ReadPerMille(const TProductNodeReader& reader, TXmlNode node, const char* attribute,
                 const QString& name) {
  const int value = reader.Wrapper.ReadAttributeInteger(node, attribute, 0);
  if (value < 0 || value > 1000)
    Raise(EInvalidReferenceData(Format("%s is invalid: %d", {name, qint64(value)})),
          TRaisedIn("TDefArticleVeririZadudeReader.ReadConfigCommonSettings"));
  return value;
}

// Builds the settings for one page type from one "item" element. Column counts and layout types
// are appended as they come, without a check for duplicates, so counts of 2, 3 and 2 give three
// entries.
TDefVeririZadudeConfig ReadConfig(const TProductNodeReader& reader, TXmlNode node) {
  TDefVeririZadudeConfig config;
  config.ColumnGap = reader.Wrapper.ReadAttributeInteger(node, "columngap");
  config.RowGap = reader.Wrapper.ReadAttributeInteger(node, "rowgap");
  config.RotationAngle = reader.Wrapper.ReadAttributeInteger(node, "rotationangle");
  config.MaxBoxCount = reader.Wrapper.ReadAttributeInteger(node, "maxboxcount");
  config.SplitPercent = ReadPerMille(reader, node, "splitpercent", "SplitPercent");
  config.IntersectPercent = ReadPerMille(reader, node, "intersectpercent", "IntersectPercent");
  reader.ForEach(node.Child("columns"), "column", [&](TXmlNode column) {
    config.AllowedColumnCount.append(reader.Wrapper.ReadAttributeInteger(column, "count"));
  });
  config.MarginsLayout = ReadMarginsOr0(reader, node.Child("marginslayout"));
  config.Margins = ReadMargins(reader, node.Child("margins"));
  config.MarginsRotated = ReadMargins(reader, node.Child("marginsrotated"));
  reader.ForEach(node.Child("layouttypes"), "item", [&](TXmlNode item) {
    config.LayoutTypes.append(TLayoutTypeHelper::Parse(reader.Wrapper.ReadString(item)));
  });
  return config;
}

}  // namespace

std::shared_ptr<IValue> ReadArticleGroup(const TProductNodeReader& reader, TXmlNode node) {
  auto group = std::make_shared<TDefArticleGroup>();
  group->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  group->SetDialog(reader.Wrapper.ReadAttributeBool(node, "dialog"));
  return group;
}

std::shared_ptr<IValue> ReadArticlePreview(const TProductNodeReader& reader, TXmlNode node) {
  auto preview = std::make_shared<TDefArticlePreview>();
  preview->SetTyp(reader.Wrapper.ReadAttributeString(node, "type"));
  preview->SetWidth(reader.Wrapper.ReadAttributeInteger(node, "width"));
  preview->SetHeight(reader.Wrapper.ReadAttributeInteger(node, "height"));
  return preview;
}

std::shared_ptr<IValue> ReadArticleUpselling(const TProductNodeReader& reader, TXmlNode node) {
  auto upselling = std::make_shared<TDefArticleUpselling>();
  upselling->SetArticleId(reader.Wrapper.ReadAttributeString(node, "id"));
  return upselling;
}

std::shared_ptr<IValue> ReadArticleDesignService(const TProductNodeReader& reader, TXmlNode node) {
  auto designService = std::make_shared<TDefArticleDesignService>();
  designService->SetEnabled(reader.Wrapper.ReadAttributeBool(node, "enabled"));
  return designService;
}

std::shared_ptr<IValue> ReadArticleComponent(const TProductNodeReader& reader, TXmlNode node) {
  const TDomXmlWrapper& wrapper = reader.Wrapper;
  // This reader is registered for the components of articles and for those of projects, so a
  // change to what it asks for affects both.
  reader.CheckNodeName(node, "component");
  auto component = std::make_shared<TDefArticleComponent>();
  component->SetOwner(wrapper.ReadAttributeString(node, "owner"));
  component->SetPageIndex(wrapper.ReadAttributeString(node, "index"));
  component->SetTyp(wrapper.ReadAttributeString(node, "type"));
  component->SetReference(wrapper.ReadAttributeString(node, "reference"));
  component->SetHeight(wrapper.ReadAttributeInteger(node, "height"));
  component->SetWidth(wrapper.ReadAttributeInteger(node, "width"));
  // Only a component that refers to nothing else has a position of its own. For any other
  // reference x and y are not read and keep the values from construction. The test asks the
  // component itself, so the reference must have been set before.
  if (component->GetReference() == "NONE") {
    component->SetX(wrapper.ReadAttributeInteger(node, "x"));
    component->SetY(wrapper.ReadAttributeInteger(node, "y"));
  }
  // A HINT is read without an image; for other types the attribute is asked for without a default.
  // This too relies on the type having been set above.
  if (component->GetTyp() != "HINT") component->SetImageFilename(wrapper.ReadAttributeString(node, "image"));
  component->SetPrintable(wrapper.ReadAttributeBool(node, "printable", false));
  component->SetName(wrapper.ReadAttributeString(node, "name", ""));
  return component;
}

std::shared_ptr<IValue> ReadArticleCrossselling(const TProductNodeReader& reader, TXmlNode node) {
  const TDomXmlWrapper& wrapper = reader.Wrapper;
  auto crossselling = std::make_shared<TDefArticleCrossselling>();
  crossselling->SetDescription(wrapper.ReadAttributeString(node, reader.LanguageId, ""));
  crossselling->SetImageFilename(wrapper.ReadAttributeString(node, "image"));
  const TXmlNode title = node.Child("title");
  // The title element itself must be there, but it may lack a text in the current language, which
  // then gives an empty title.
  reader.CheckNodeAssigned(title, "title");
  crossselling->SetTitle(wrapper.ReadAttributeString(title, reader.LanguageId, ""));
  reader.ForEach(node.Child("items"), "item", [&](TXmlNode item) {
    // The product is converted to its product group, while the article remains a plain id that is
    // not looked up here.
    crossselling->AddCrosssellingItem({StrToProductGroup(wrapper.ReadAttributeString(item, "product")),
                                       wrapper.ReadAttributeString(item, "article")});
  });
  const TXmlNode descriptions = node.Child("descriptions");
  reader.CheckNodeAssigned(descriptions, "descriptions");
  // Descriptions are kept in one element for each language, unlike the title, which has one
  // attribute for each. With the language "de", the lines under the id "en" are passed over.
  const TXmlNode description =
      wrapper.NodeByAttributeValue(descriptions, "description", "id", reader.LanguageId);
  reader.ForEach(description, "line", [&](TXmlNode line) {
    crossselling->AddDescriptionLine(
        {wrapper.ReadAttributeString(line, "type"), wrapper.ReadAttributeString(line, "value", "")});
  });
  return crossselling;
}

std::shared_ptr<IValue> ReadArticleVeririZadude(const TProductNodeReader& reader, TXmlNode node) {
  auto layout = std::make_shared<TDefArticleVeririZadude>();
  layout->SetEnabled(reader.Wrapper.ReadAttributeBool(node, "enabled"));
  const TXmlNode config = node.Child("config");
  reader.CheckNodeAssigned(config, "config");
  // Runs over all children, not just those named "item", so that CheckNodeName gets to see an
  // element with a wrong name instead of it being skipped.
  for (const TXmlNode item : config) {
    reader.CheckNodeName(item, "item");
    // The key is a page type, and ProofVeririZadudeConfigKeys later looks the settings up by the
    // type of a section. They are read even where the layout is not enabled, so they must be valid
    // there too.
    layout->AddConfig(TPageTypeHelper::ParseFromString(reader.Wrapper.ReadAttributeString(item, "key")),
                      ReadConfig(reader, item));
  }
  return layout;
}

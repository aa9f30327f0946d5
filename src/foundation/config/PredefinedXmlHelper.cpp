#include "foundation/config/PredefinedXmlHelper.h"

#include "foundation/core/Exceptions.h"
#include "foundation/tools/ColorTools.h"
#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

namespace {

QString PredefinedFile() { return ResourcesFolder() + "Predefined.xml"; }

/// Keeps the document alive together with the part of it that is asked for.
struct TSection {
  TSection(const QString& name, const QString& method) : Document(TXmlDocument::FromFile(PredefinedFile())) {
    Node = Document->Root().Child(name);
    TDomXmlValidator().CheckNodeAssigned(Node, QualifiedName<TPredefinedXmlHelper>(method), name);
  }
  std::shared_ptr<TXmlDocument> Document;
  TXmlNode Node;
};

TBgColorScheme ReadScheme(TXmlNode node) {
  const TDomXmlWrapper wrapper;
  const TDomXmlValidator validator;
  const QString method = QualifiedName<TPredefinedXmlHelper>("GetBgColorSchemes");
  TBgColorScheme scheme;
  scheme.CoverFontColor = ColorTools::StringToColor(wrapper.ReadAttributeString(node, "coverfontcolor"));
  scheme.CoverBgColor = ColorTools::StringToColor(wrapper.ReadAttributeString(node, "coverbgcolor"));
  validator.CheckChildNodesExists(node, "color", method);
  scheme.BgColors.clear();
  for (const TXmlNode color : node) {
    validator.CheckNodeName(color, "color", method);
    scheme.BgColors.push_back(ColorTools::StringToColor(wrapper.ReadString(color)));
  }
  return scheme;
}

}  // namespace

std::vector<TInfoResource> TPredefinedXmlHelper::GetInfoResources(const QString& languageId) const {
  const TDomXmlWrapper wrapper;
  const TSection resources("inforesources", "GetInfoResources");
  std::vector<TInfoResource> result;
  for (const TXmlNode node : resources.Node)
    result.push_back(
        {wrapper.ReadAttributeString(node, "id"), wrapper.ReadAttributeString(node, languageId.toLower())});
  return result;
}

QStringList TPredefinedXmlHelper::GetLaserFonts(const QString& articleId) const {
  const TDomXmlWrapper wrapper;
  const TSection fonts("laserfonts", "GetLaserFonts");
  for (const TXmlNode list : fonts.Node) {
    if (!wrapper.ReadAttributeString(list, "articleids").contains(articleId)) continue;
    QStringList result;
    for (const TXmlNode font : list) result << wrapper.ReadAttributeString(font, "id");
    return result;
  }
  Raise(EReadException("Node is not assigned", TSource("laserfont")));
}

QStringList TPredefinedXmlHelper::GetFontFiles(const QString& fontName) const {
  const TDomXmlWrapper wrapper;
  try {
    const TSection fonts("fonts", "GetFontFiles");
    for (const TXmlNode font : fonts.Node) {
      if (!wrapper.ReadAttributeString(font, "id").contains(fontName)) continue;
      QStringList files;
      for (const TXmlNode file : font) files << wrapper.ReadString(file);
      return files;
    }
    return {};
  } catch (const EReadException& error) {
    LogExceptAction("GetFontFiles", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("GetFontFiles", error, eaWrapped);
    Raise(EReadException(Format("Error while reading files for font with name \"%s\"", {fontName}),
                         TSource(PredefinedFile())));
  }
}

std::vector<TBgColorScheme> TPredefinedXmlHelper::GetBgColorSchemes() const {
  try {
    const TDomXmlWrapper wrapper;
    const TDomXmlValidator validator;
    const QString method = QualifiedName("GetBgColorSchemes", this);
    const TSection section("bgcolorschemes", "GetBgColorSchemes");
    validator.CheckChildNodesExists(section.Node, "bgcolorscheme", method);
    const int defaultIndex = wrapper.ReadAttributeInteger(section.Node, "defaultindex", 0);
    std::vector<TBgColorScheme> schemes;
    for (const TXmlNode node : section.Node) {
      validator.CheckNodeName(node, "bgcolorscheme", method);
      try {
        schemes.push_back(ReadScheme(node));
      } catch (const std::exception& error) {
        LogExceptAction("GetBgColorSchemes", error, eaWrapped);
        Raise(EReadException("Error on reading background-color-scheme", TSource("bgcolorscheme")));
      }
      schemes.back().IsDefault = static_cast<int>(schemes.size()) - 1 == defaultIndex;
    }
    return schemes;
  } catch (const EReadException& error) {
    LogExceptAction("GetBgColorSchemes", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("GetBgColorSchemes", error, eaWrapped);
    Raise(EReadException("error while reading background-color-schemes", TSource("bgcolorschemes")));
  }
}

bool TFeedbackXmlHelper::IsFeedbackModified() const {
  const auto document = TXmlDocument::FromFile(ResourcesFolder() + "Feedback.xml");
  return TextToBoolean(document->Root().AttributeOr("modify")).value_or(false);
}

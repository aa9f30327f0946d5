#include "projects/files/ProjectXmlHelper.h"

#include "foundation/tools/FileServices.h"
#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

namespace {

const TDomXmlWrapper Wrapper;

TXmlNode FindById(TXmlNode list, const char* name, const QString& id) {
  return list ? Wrapper.NodeByAttributeValue(list, name, "id", id) : TXmlNode();
}

TXmlNode FindImage(TXmlNode images, const TProjectImage& image) {
  return Wrapper.NodeByAttributeValue(images, "image", "duplicate", image.GetDuplicateFilename());
}

}  // namespace

void TProjectXmlHelper::CheckExists(const QString& method, const QString& fileName) const {
  if (!FileExists(fileName))
    Raise(EFileNotExists(Format("Project-file \"%s\" does not exist", {fileName}), TSource(fileName)),
          TRaisedIn(QualifiedName(method, this)));
}

std::shared_ptr<TXmlDocument> TProjectXmlHelper::Open(const QString& fileName) const {
  TFileRepairer().RemoveControlCharacters(fileName);
  return TXmlDocument::FromFile(fileName);
}

TXmlNode TProjectXmlHelper::Existing(TXmlNode node, const QString& name) const {
  TDomXmlValidator().CheckNodeAssigned(node, QualifiedName("CheckNode", this), name);
  return node;
}

template <class T, class F>
T TProjectXmlHelper::Read(const QString& method, const char* what, const QString& fileName, F use,
                          const char* fallback) const {
  CheckExists(method, fileName);
  try {
    const auto document = Open(fileName);
    return use(document->Root());
  } catch (const std::exception& error) {
    const QString message =
        Format("Exception (%s) with message \"%s\" while trying to read %s from project-file \"%s\"",
               {ExceptionClassName(error), ExceptionMessage(error), QString(what), fileName});
    if (fallback) {
      LogExceptAction(method, error, eaRemoved, message + ". " + fallback + " will be returned");
      return {};
    }
    LogExceptAction(method, error, eaWrapped);
    Raise(EReadException(message, TSource(fileName)), TRaisedIn(QualifiedName(method, this)));
  }
}

template <class F>
void TProjectXmlHelper::Write(const QString& method, const QString& what, const QString& fileName,
                              F change) const {
  CheckExists(method, fileName);
  const QString place = QualifiedName(method, this);
  try {
    const auto document = Open(fileName);
    if (!change(document->Root())) return;
    LogProjectAdditives(*FProjectChecker, *document, place);
    document->SaveToFile(fileName);
  } catch (const std::exception& error) {
    LogExceptAction(method, error, eaWrapped);
    Raise(EWriteException(Format("Error \"%s\" while trying to %s file \"%s\"",
                                 {ExceptionMessage(error), what, fileName}),
                          TSource(fileName)),
          TRaisedIn(place));
  }
}

QString TProjectXmlHelper::GetDescription(const QString& fileName) {
  return Read<QString>(
      "GetDescription", "description", fileName,
      [](TXmlNode root) { return root.AttributeOr("description"); }, "Empty string");
}

TProductGroup TProjectXmlHelper::GetProductId(const QString& fileName) {
  return Read<TProductGroup>("GetProductId", "product-id", fileName, [](TXmlNode root) {
    return TProductGroupHelper::Parse(root.AttributeOr("product"));
  });
}

QString TProjectXmlHelper::GetArticleId(const QString& fileName) {
  return Read<QString>("GetArticleId", "article-id", fileName,
                       [](TXmlNode root) { return root.AttributeOr("article"); });
}

TProjectRepairState TProjectXmlHelper::GetRepairState(const QString& fileName) {
  return Read<TProjectRepairState>(
      "GetRepairState", "repair-state", fileName,
      [](TXmlNode root) { return TProjectRepairStateHelper::Parse(root.AttributeOr("repairstate")); },
      "prsOk");
}

TDictionary<QString, QString> TProjectXmlHelper::GetAdditives(const QString& fileName) {
  return Read<TDictionary<QString, QString>>("GetAdditives", "additives", fileName, [](TXmlNode root) {
    TDictionary<QString, QString> additives;
    for (const TXmlNode additive : root.Child("additives"))
      additives.Add(additive.AttributeOr("id").toUpper(), additive.AttributeOr("value"));
    return additives;
  });
}

QString TProjectXmlHelper::GetDesignName(const QString& fileName) {
  return Read<QString>("GetDesignName", "design-name", fileName,
                       [](TXmlNode root) { return root.Child("design").AttributeOr("name"); });
}

void TProjectXmlHelper::SetRepairState(const QString& fileName, TProjectRepairState state) {
  const QString word = TProjectRepairStateHelper::ToString(state);
  Write("SetRepairState", Format("write repair-state \"%s\" to", {word}), fileName, [&](TXmlNode root) {
    if (Existing(root, "project").AttributeIs("repairstate", word)) return false;
    root.SetAttribute("repairstate", word);
    return true;
  });
}

void TProjectXmlHelper::DeleteCrosssellingFromProjectFile(const QString& fileName, int crosssellingId) {
  const QString method = "DeleteCrosssellingFromProjectFile";
  const QString id = QString::number(crosssellingId);
  Write(method, Format("delete crossselling (id=%s) from", {id}), fileName, [&](TXmlNode root) {
    TXmlNode list = root.Child("crosssellings");
    if (const TXmlNode item = FindById(list, "crossselling", id)) {
      list.Remove(item);
      return true;
    }
    GetLogger()->Warn(
        QualifiedName(method, this),
        Format("Crossselling with id %s cannot be deleted from project-file \"%s\" because %s",
               {id, fileName,
                list ? "no crossselling with specified id found" : "crosssellings-node is missing"}));
    return false;
  });
}

void TProjectXmlHelper::DeleteAllCrosssellingsFromProjectFile(const QString& fileName) {
  Write("DeleteAllCrosssellingsFromProjectFile", "delete crossselling from", fileName, [](TXmlNode root) {
    TXmlNode list = root.Child("crosssellings");
    if (!list.FirstChild()) return false;
    list.Clear();
    return true;
  });
}

void TProjectXmlHelper::UpdateCrosssellingQuantity(const QString& fileName, int crosssellingId,
                                                   int quantity) {
  Write("UpdateCrosssellingQuantity", "write crossselling-quantity to", fileName, [&](TXmlNode root) {
    const TXmlNode list = Existing(root.Child("crosssellings"), "crosssellings");
    Existing(FindById(list, "crossselling", QString::number(crosssellingId)), "crossselling")
        .SetAttribute("quantity", QString::number(quantity));
    return true;
  });
}

void TProjectXmlHelper::UpdateOrderDate(const QString& fileName, TDateTime orderDate) {
  Write("UpdateOrderDate", "write order-date to", fileName, [&](TXmlNode root) {
    Existing(root, "project").SetAttribute("transmitted", FormatDateTime("dd.mm.yyyy", orderDate));
    return true;
  });
}

void TProjectXmlHelper::UpdatePagesCount(const QString& fileName, int pagesCount) {
  Write("UpdatePagesCount", "write page-count to", fileName, [&](TXmlNode root) {
    Existing(FindById(root.Child("additives"), "additive", "PAGES"), "additives")
        .SetAttribute("value", QString::number(pagesCount));
    return true;
  });
}

void TProjectXmlHelper::AddImages(const QString& fileName, const TImages& images) {
  Write("AddImages", "write images to", fileName, [&](TXmlNode root) {
    TXmlNode list = Existing(root, "project").ChildOrAppend("images");
    for (const TProjectImage* image : images) {
      TXmlNode node = FindImage(list, *image);
      if (!node) node = list.Append("image");
      node.SetAttribute("file", image->GetOriginalFilename());
      node.SetAttribute("duplicate", image->GetDuplicateFilename());
      node.SetAttribute("thumbnail", image->GetThumbnailFilename());
      node.SetAttribute("width", QString::number(image->GetWidth()));
      node.SetAttribute("height", QString::number(image->GetHeight()));
    }
    return true;
  });
}

void TProjectXmlHelper::DeleteImages(const QString& fileName, const TImages& images) {
  Write("DeleteImages", "delete images from", fileName, [&](TXmlNode root) {
    TXmlNode list = Existing(root, "project").ChildOrAppend("images");
    for (const TProjectImage* image : images)
      if (const TXmlNode node = FindImage(list, *image)) list.Remove(node);
    return true;
  });
}

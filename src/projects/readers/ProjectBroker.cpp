/*
 * Reads a project file into a model whose class depends on the product attribute of the root
 * element. Load starts a node reader with ReadProject as its entry; that function picks the reader
 * for the kind of project, lets it build the model and then adds the values that all kinds have.
 */
#include "projects/readers/ProjectBroker.h"

#include "foundation/core/Context.h"
#include "projects/readers/NodeReaders.h"

namespace {

// Codes are compared exactly and nothing is rejected here: "PHS" gives Print, "DPP" gives
// BasePrint, and an unknown code is treated like a designed project.
QString RootPathOf(const QString& product) {
  if (product == "PHO" || product == "PHS" || product == "POS") return ProjectPath::Print;
  if (product == "DPO" || product == "DPP") return ProjectPath::BasePrint;
  return product == "PWA" ? ProjectPath::Photowall : ProjectPath::NonPhotowall;
}

std::unique_ptr<TEntity> ReadProject(const TProjectNodeReader& reader, TXmlNode node) {
  reader.Validator.CheckNodeName(node, "project", reader.Place());
  const QString product = reader.Wrapper.ReadAttributeString(node, "product");
  auto project = reader.ReadNodeAs<TBaseProject>(RootPathOf(product), node);
  project->SetArticleId(reader.Wrapper.ReadAttributeString(node, "article"));
  project->SetProduct(TProductGroupHelper::Parse(product));
  project->SetVersion(reader.GetVersion());
  project->SetSaved(reader.Wrapper.ReadAttributeBool(node, "saved", false));
  return project;
}

class TBaseProjectsReader : public TDomXmlReader<std::unique_ptr<TBaseProject>> {
  LOGGED_CLASS(TBaseProjectsReader)
 public:
  using TDomXmlReader::TDomXmlReader;

 protected:
  std::unique_ptr<TBaseProject> Load(TXmlNode root) override {
    // The version is needed before the node reader can be made. A file without one counts as
    // version 0, which ReadProject later stores in the model.
    const int version = CreateWrapper()->ReadAttributeInteger(root, "version", 0);
    const TProjectNodeReader reader({"TBaseProjectsReader", ReadProject},
                                    *TContext<IProjectsReaderRegistry>::GetInstance(), version);
    auto project = reader.ReadAs<TBaseProject>(root);
    // The id comes from the file's name and not from its content: "ab12.prj" gives "ab12".
    // TProjectReference builds the file name from the id in the opposite direction.
    project->SetProjectId(ChangeExtension(FileNameOf(FFilename), ""));
    return project;
  }
};

}  // namespace

std::shared_ptr<IReader<std::unique_ptr<TBaseProject>>> TProjectBroker::CreateReader(const QString& filename,
                                                                                     const QString&) {
  return std::make_shared<TBaseProjectsReader>(filename);
}

std::shared_ptr<IWriter<TBaseProject>> TProjectBroker::CreateWriter(const QString& filename, const QString&) {
  Raise(ENotImplementedException(
      Format("Project \"%s\" cannot be written from its model", {FileNameOf(filename)})));
}

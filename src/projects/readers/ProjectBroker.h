#pragma once

#include "foundation/xml/DomXmlBroker.h"
#include "projects/model/Project.h"

/// Reads project files; the id is the file's full path. `TDefaultBroker().Load<TBaseProject>(file)` gives a
/// new model, of the class that the product asks for. Raises EFileNotExists and EReadException.
///
/// Saving raises ENotImplementedException: project files are written by the editors, and single values
/// through TProjectXmlHelper.
class TProjectBroker : public TVaryingXmlFileBroker<TBaseProject> {
  LOGGED_CLASS(TProjectBroker)
 protected:
  std::shared_ptr<IReader<std::unique_ptr<TBaseProject>>> CreateReader(const QString& filename,
                                                                       const QString& objectId) override;
  std::shared_ptr<IWriter<TBaseProject>> CreateWriter(const QString& filename,
                                                      const QString& objectId) override;
};

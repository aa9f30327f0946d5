/*
 * Finds the reading function for a place in a project file and runs it with uniform error
 * handling. The factory maps path and version to a function and wraps a hit in a new
 * TProjectNodeReader, which keeps a reference to the factory so that its function can fetch
 * readers for nested elements. The factory must therefore outlive the readers that it hands out.
 */
#include "projects/readers/ProjectsReaderRegistry.h"

#include "platform/text/Format.h"

std::shared_ptr<TProjectNodeReader> TBaseProjectReaderFactory::GetReader(TXmlNode node, int version) const {
  return GetReader(TBaseNodeReader::GetXmlPath(node), version);
}

std::shared_ptr<TProjectNodeReader> TBaseProjectReaderFactory::GetReader(const QString& path,
                                                                         int version) const {
  const auto found = FReaders.find({path, version});
  if (found == FReaders.end()) {
    constexpr char message[] = "key not found in dictionary";
    // With readers for 2 and 3 only, version 4 raises EOtherProjectVersion, whereas an unknown
    // path in version 3 raises EKeyNotFoundException.
    if (std::ranges::none_of(FReaders, [=](const auto& reader) { return reader.first.Version == version; }))
      Raise(EOtherProjectVersion(message, TKeyName(path)));
    Raise(EKeyNotFoundException(message, TKeyName(path)));
  }
  return std::make_shared<TProjectNodeReader>(found->second, *this, version);
}

void TBaseProjectReaderFactory::RegisterReader(const QString& path, int version,
                                               const TProjectNodeReaderClass& readerClass) {
  if (!readerClass.Read)
    Raise(EInvalidParamException("Parameter \"readerClass\" is nil", TParamName("readerClass")));
  FReaders[{path, version}] = readerClass;
}

std::unique_ptr<TEntity> TProjectNodeReader::Read(TXmlNode node) const {
  try {
    // Checked inside the try, so that a missing node is reported through HandleException like
    // other errors.
    if (!node) Validator.CheckNodeAssigned(node, Place());
    return FClass.Read(*this, node);
  } catch (const std::exception& error) {
    HandleException(error, node, "Read");
  }
}

TXmlNode TProjectNodeReader::ChildOf(TXmlNode node, const QString& childName) const {
  const TXmlNode child = node.Child(childName);
  Validator.CheckNodeAssigned(child, Place(), childName);
  return child;
}

int TProjectNodeReader::ReadSize(TXmlNode node, const char* name, const char* message) const {
  const int value = Wrapper.ReadAttributeInteger(node, name);
  // Zero is accepted; -1 raises.
  if (value < 0)
    Raise(EReadException(Format(message, {QString(name)}), TSource(node.Name())), TRaisedIn(Place()));
  return value;
}

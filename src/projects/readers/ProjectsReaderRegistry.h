#pragma once

#include "foundation/core/Entity.h"
#include "foundation/core/Exceptions.h"
#include "foundation/xml/BaseNodeReader.h"
#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/DomXmlWrapper.h"

#include <map>

class TProjectNodeReader;

/// How one kind of element of a project's file is read: a plain function, and the name that errors and the
/// log give it.
struct TProjectNodeReaderClass {
  const char* Name = "";
  std::unique_ptr<TEntity> (*Read)(const TProjectNodeReader& reader, TXmlNode node) = nullptr;
};

/// Where a reader belongs. A path names either the elements from the root down, "project\images\image", or a
/// kind, "project\PRINT". Case counts.
struct TVersionedReaderKey {
  QString Path;
  int Version = 0;
  bool operator==(const TVersionedReaderKey&) const = default;
  bool operator<(const TVersionedReaderKey& other) const {
    return Version != other.Version ? Version < other.Version : Path < other.Path;
  }
};

/// For a project that is still to be upgraded, or that a newer program wrote: it is not damaged.
EXCEPTION_CLASS(EOtherProjectVersion, EKeyNotFoundException);

/// The readers of the elements of project files, for each version of the format. The program has one, in
/// TContext<IProjectsReaderRegistry>.
class IProjectsReaderRegistry : public IBaseInterface {
 public:
  /// Raise EKeyNotFoundException for what nobody registered, EOtherProjectVersion where that is all of a
  /// version.
  virtual std::shared_ptr<TProjectNodeReader> GetReader(TXmlNode node, int version) const = 0;
  virtual std::shared_ptr<TProjectNodeReader> GetReader(const QString& path, int version) const = 0;
  /// The last one registered for a place wins.
  virtual void RegisterReader(const QString& path, int version,
                              const TProjectNodeReaderClass& readerClass) = 0;
};

class TBaseProjectReaderFactory : public TLoggedObject, public IProjectsReaderRegistry {
  LOGGED_CLASS(TBaseProjectReaderFactory)
 public:
  std::shared_ptr<TProjectNodeReader> GetReader(TXmlNode node, int version) const override;
  std::shared_ptr<TProjectNodeReader> GetReader(const QString& path, int version) const override;
  void RegisterReader(const QString& path, int version, const TProjectNodeReaderClass& readerClass) override;
  int Count() const { return static_cast<int>(FReaders.size()); }

 private:
  std::map<TVersionedReaderKey, TProjectNodeReaderClass> FReaders;
};

/// Reads one kind of element, and lends its function what it needs. Whatever is wrong reaches the caller as
/// an EReadException that names the innermost element.
class TProjectNodeReader : public TBaseNodeReader, public IVersionable {
 public:
  TProjectNodeReader(const TProjectNodeReaderClass& readerClass, const IProjectsReaderRegistry& factory,
                     int version)
      : FClass(readerClass), FFactory(factory), FVersion(version) {}

  QString ClassName() const override { return FClass.Name; }
  int GetVersion() const override { return FVersion; }
  std::unique_ptr<TEntity> Read(TXmlNode node) const;
  /// Reads an entity as the class that the caller expects.
  template <class T>
  std::unique_ptr<T> ReadAs(TXmlNode node) const {
    auto entity = Read(node);
    auto& expected = dynamic_cast<T&>(*entity);
    entity.release();
    return std::unique_ptr<T>(&expected);
  }

  const TDomXmlWrapper Wrapper;
  const TDomXmlValidator Validator{};

  /// Has the element read by the reader of its own place, or by that of a kind; always of the same version.
  template <class T>
  std::unique_ptr<T> ReadNode(TXmlNode node) const {
    return FFactory.GetReader(node, FVersion)->template ReadAs<T>(node);
  }
  template <class T>
  std::unique_ptr<T> ReadNodeAs(const QString& path, TXmlNode node) const {
    return FFactory.GetReader(path, FVersion)->template ReadAs<T>(node);
  }
  std::shared_ptr<TProjectNodeReader> GetReader(const QString& path) const {
    return FFactory.GetReader(path, FVersion);
  }

  /// The child of that name; raises EReadException without one.
  TXmlNode ChildOf(TXmlNode node, const QString& childName) const;
  /// A number that cannot be negative; the message names the attribute.
  int ReadSize(TXmlNode node, const char* name, const char* message) const;
  /// Calls `use` for each child, which must have that name.
  template <class F>
  void ForEach(TXmlNode list, const char* childName, F use) const {
    for (const TXmlNode child : list) {
      if (!child.HasName(childName)) Validator.CheckNodeName(child, childName, Place());
      use(child);
    }
  }
  /// Reads a list, with all children read by the reader of the first one's place.
  template <class T, class F>
  void ReadList(TXmlNode list, const char* childName, F use) const {
    std::shared_ptr<TProjectNodeReader> reader;
    ForEach(list, childName, [&](TXmlNode child) {
      if (!reader) reader = FFactory.GetReader(child, FVersion);
      use(reader->ReadAs<T>(child));
    });
  }
  /// For errors: the qualified name of this reader's Read.
  QString Place() const { return QualifiedName("Read", this); }

 private:
  const TProjectNodeReaderClass FClass;
  const IProjectsReaderRegistry& FFactory;
  const int FVersion;
};

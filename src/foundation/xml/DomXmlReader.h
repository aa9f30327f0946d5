#pragma once

#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/DomXmlWrapper.h"

/// Reads one thing, as often as it is asked to. Readers of entities give a std::unique_ptr.
template <class T>
class IReader : public IBaseInterface {
 public:
  virtual T Read() = 0;
};

/// What the readers of all kinds of files share.
class TXmlFileReader : public TLoggedObject {
 public:
  explicit TXmlFileReader(const QString& filename) : FFilename(filename) {}

 protected:
  virtual std::shared_ptr<TDomXmlWrapper> CreateWrapper() const { return std::make_shared<TDomXmlWrapper>(); }
  virtual std::shared_ptr<TDomXmlValidator> CreateValidator() const {
    return std::make_shared<TDomXmlValidator>();
  }

  void CheckFileExists() const;
  /// For a caught exception: gives an EReadException without a source the file's name and lets it go on,
  /// turns a syntax error into an EReadException, and lets any other go on.
  [[noreturn]] void RaiseLoadFileException(std::exception& error) const;

  const QString FFilename;
};

/// Reads an XML file into an object: a derived class says in `Load` what it makes of the root element. Damage
/// of any kind reaches the caller as an EReadException that names the file.
template <class T>
class TDomXmlReader : public TXmlFileReader, public IReader<T> {
 public:
  using TXmlFileReader::TXmlFileReader;

  T Read() override {
    CheckFileExists();
    return LoadFile();
  }

 protected:
  /// The document lives only as long as this call.
  virtual T Load(TXmlNode root) = 0;
  /// Called inside the catch block; a derived class may give a result in place of the file's.
  virtual T HandleLoadFileException(std::exception& error) { RaiseLoadFileException(error); }

  T LoadFile() {
    try {
      const auto document = TXmlDocument::FromFile(FFilename);
      return Load(document->Root());
    } catch (std::exception& error) {
      return HandleLoadFileException(error);
    }
  }
};

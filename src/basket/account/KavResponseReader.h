#pragma once

#include "basket/account/KavResponse.h"
#include "foundation/core/Exceptions.h"
#include "foundation/net/RestCall.h"
#include "foundation/xml/BaseNodeReader.h"
#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "foundation/xml/IDomXmlNodeReader.h"

#include <functional>
#include <map>

/// Not an answer of the order service at all: no XML, or another root.
EXCEPTION_CLASS(EUnexpectedResponseContent, ESourceException);
/// An answer of the service that lacks something.
EXCEPTION_CLASS(EInvalidContent, ESourceException);

/// Keys of node readers: the name of a call, "@" and the path of an element.
namespace TPathBuilder {
QString BuildPath(const QString& call, const QString& nodePath = "response\\success\\data");
QString BuildPath(const QString& call, TXmlNode node);
/// The call and the path; both are empty for a text without "@".
std::pair<QString, QString> DecodePath(const QString& fullPath);
}  // namespace TPathBuilder

/// Base of the readers that make a TKavValue of the "data" of a successful answer. What fails in them leaves
/// as an EReadException.
class TKavBaseResponseNodeReader : public TBaseNodeReader, public IDomXmlNodeReader {
 public:
  std::shared_ptr<IValue> Read(TXmlNode node) final;

 protected:
  virtual std::shared_ptr<IValue> ReadData(TXmlNode data) = 0;
  /// Raises EReadException when there is no such child.
  TXmlNode RequiredChild(TXmlNode node, const QString& name) const;

  const TDomXmlWrapper FXmlWrapper;
};

/// Knows the reader for the data of each call. Keys are compared exactly.
class TResponseNodeReaderFactory : public TLoggedInterfacedObject, public IDomXmlNodeReaderFactory {
  LOGGED_CLASS(TResponseNodeReaderFactory)
 public:
  /// A second reader for a key takes the place of the first.
  template <std::derived_from<TKavBaseResponseNodeReader> TReader>
  void RegisterReader(const QString& path) {
    FReaders[path] = [] { return std::make_shared<TReader>(); };
  }
  std::shared_ptr<IDomXmlNodeReader> GetReader(const QString& xmlPath) const override;
  /// A node does not tell the call: raises ENotImplementedException.
  std::shared_ptr<IDomXmlNodeReader> GetReader(TXmlNode node) const override;

 private:
  std::map<QString, std::function<std::shared_ptr<IDomXmlNodeReader>()>> FReaders;
};

/// Reads the envelope of an answer, and leaves its data to the node readers of the client.
class TKavResponseReader : public TLoggedInterfacedObject {
  LOGGED_CLASS(TKavResponseReader)
 public:
  explicit TKavResponseReader(std::shared_ptr<const IDomXmlNodeReaderFactory> factory);
  /// Raises EUnexpectedResponseContent, EInvalidContent, or EInvalidConfiguration for data without a reader.
  /// None of them repeats the content.
  TKavResponse Parse(const QString& call, const QString& content) const;
  /// Also raises ENetworkTransferException, where a server in front of the service answers that it is away.
  TKavResponse Parse(const QString& call, const TRestCallResponse& answer) const;

 private:
  std::shared_ptr<TXmlDocument> Load(const QString& call, const QString& content) const;
  TKavResponse ReadResponse(const QString& call, TXmlNode root) const;
  std::shared_ptr<IValue> ReadData(const QString& call, TXmlNode data) const;
  [[noreturn]] void HandleException(const std::exception& error, const QString& call) const;

  std::shared_ptr<const IDomXmlNodeReaderFactory> FFactory;
};

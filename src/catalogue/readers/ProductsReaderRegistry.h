#pragma once

#include "foundation/xml/BaseNodeReader.h"
#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "foundation/xml/IDomXmlNodeReader.h"
#include "platform/xml/XmlName.h"

#include <future>
#include <unordered_map>

class TProductNodeReader;

/// How one kind of element of the catalogue is read: a plain function, and the name that errors and the log
/// give it.
struct TProductNodeReaderClass {
  const char* Name = "";
  std::shared_ptr<IValue> (*Read)(const TProductNodeReader& reader, TXmlNode node) = nullptr;
};

/// The readers of the catalogue's elements by their place in the file. The program has one, in
/// TContext<IProductsReaderRegistry>; readers of projects take those for sections and components from it.
class IProductsReaderRegistry : public IDomXmlNodeReaderFactory {
 public:
  /// The last one registered for a place wins.
  virtual void RegisterReader(const QString& xmlPath, const TProductNodeReaderClass& readerClass) = 0;
};

class TBaseProductReaderFactory : public TLoggedObject, public IProductsReaderRegistry {
  LOGGED_CLASS(TBaseProductReaderFactory)

 public:
  TBaseProductReaderFactory(const QString& languageId, const QString& currencyId);

  std::shared_ptr<IDomXmlNodeReader> GetReader(TXmlNode node) const override;
  std::shared_ptr<IDomXmlNodeReader> GetReader(const QString& xmlPath) const override;
  void RegisterReader(const QString& xmlPath, const TProductNodeReaderClass& readerClass) override;
  int Count() const { return static_cast<int>(FReaders.size()); }

 private:
  const QString FLanguageId, FCurrencyId;
  std::unordered_map<QString, TProductNodeReaderClass> FReaders;
};

/// Reads one kind of element, and lends its function what it needs. Whatever is wrong reaches the caller as
/// an EReadException that names the innermost element.
class TProductNodeReader : public TBaseNodeReader, public IDomXmlNodeReader {
 public:
  TProductNodeReader(const TProductNodeReaderClass& readerClass, const IDomXmlNodeReaderFactory& factory,
                     const QString& languageId, const QString& currencyId)
      : LanguageId(languageId), CurrencyId(currencyId), FClass(readerClass), FFactory(factory) {}

  QString ClassName() const override { return FClass.Name; }
  std::shared_ptr<IValue> Read(TXmlNode node) override;

  /// Texts for the user are attributes of this name.
  const QString LanguageId, CurrencyId;
  const TDomXmlWrapper Wrapper;

  /// Raise an EReadException in the name of this reader.
  void CheckNodeAssigned(TXmlNode node, QAnyStringView nodeName = {}) const;
  void CheckNodeName(TXmlNode node, QAnyStringView nodeName) const;
  void CheckChildNodesExists(TXmlNode node, QAnyStringView childName) const;

  std::shared_ptr<IDomXmlNodeReader> GetReader(const QString& xmlPath) const {
    return FFactory.GetReader(xmlPath);
  }
  /// Has the element read by the reader of its own place, or by that of another.
  template <class T>
  std::shared_ptr<T> ReadNode(TXmlNode node) const {
    return ReadNodeAs<T>(GetXmlPath(node), node);
  }
  template <class T>
  std::shared_ptr<T> ReadNodeAs(const QString& xmlPath, TXmlNode node) const {
    return std::dynamic_pointer_cast<T>(GetReader(xmlPath)->Read(node));
  }
  /// Checks that the list is there, holds something, and nothing else than what it should, and calls `use`
  /// for each child.
  template <class F>
  void ForEach(TXmlNode list, QAnyStringView childName, F use) const {
    CheckChildNodesExists(list, childName);
    const TXmlName wanted(childName);
    for (const TXmlNode child : list) {
      if (!wanted.Is(child.Raw().name())) CheckNodeName(child, childName);
      use(child);
    }
  }
  /// Reads a list, with all children read by the reader of the first one's place, or by that of a variant of
  /// it.
  template <class T, class F>
  void ReadList(TXmlNode list, QAnyStringView childName, F use, const QString& variant = {}) const {
    std::shared_ptr<IDomXmlNodeReader> reader;
    ForEach(list, childName, [&](TXmlNode child) {
      if (!reader) reader = GetReader(GetXmlPath(child) + (variant.isEmpty() ? "" : '\\' + variant));
      use(std::dynamic_pointer_cast<T>(reader->Read(child)));
    });
  }

  /// Reads a whole file. Its products do not depend on each other, and every start waits for them: two
  /// threads share the work.
  template <class T, class F>
  std::shared_ptr<T> ReadProducts(TXmlNode root, F read) const {
    using TProduct = std::invoke_result_t<F, const TProductNodeReader&, TXmlNode>;
    std::vector<std::shared_future<TProduct>> readings;
    ForEach(root.Child("products"), "product", [&](TXmlNode node) {
      readings.push_back(std::async(std::launch::deferred, read, std::cref(*this), node));
    });
    // Whoever first waits for a reading does it. The helper begins at the end, and they meet where both are
    // done.
    const auto helper = std::async([&readings] {
      for (auto reading = readings.rbegin(); reading != readings.rend(); ++reading) reading->wait();
    });
    auto products = std::make_shared<T>();
    for (const auto& reading : readings) products->Add(reading.get()->GetId(), reading.get());
    return products;
  }

 private:
  const TProductNodeReaderClass FClass;
  const IDomXmlNodeReaderFactory& FFactory;
};

// A catalogue of 10 MB as the program reads and writes it, against the bare XML library.
#include "Rounds.h"
#include "foundation/xml/DomXmlWrapper.h"

#include <string>

namespace {

const QByteArray& Catalogue() {
  static const QByteArray catalogue = [] {
    QByteArray xml = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\r\n<masterdata>\r\n  <products>\r\n";
    for (int product = 0; xml.size() < 10'000'000; ++product) {
      const QByteArray id = QByteArray::number(product);
      xml += "    <product id=\"P" + id + "\" name=\"Fotobuch Größe " + id + "\" type=\"photobook\">\r\n";
      for (int article = 0; article < 20; ++article)
        xml +=
            "      <article id=\"A" + id + "_" + QByteArray::number(article) +
            "\" width=\"2100\" height=\"2970\" dpi=\"300\">\r\n        <description>Für die schönsten "
            "Bilder</description>\r\n        <price value=\"1995\" type=\"base\" />\r\n      </article>\r\n";
      xml += "    </product>\r\n";
    }
    return xml + "  </products>\r\n</masterdata>\r\n";
  }();
  return catalogue;
}

struct TStringWriter : pugi::xml_writer {
  void write(const void* data, size_t size) override { Text.append(static_cast<const char*>(data), size); }
  std::string Text;
};

void LoadAndSaveBare(benchmark::State& state) {
  const QByteArray& xml = Catalogue();
  for (auto _ : state) {
    BeginAnew(state);
    pugi::xml_document document;
    document.load_buffer(xml.constData(), static_cast<size_t>(xml.size()));
    TStringWriter writer;
    document.save(writer, "  ");
    benchmark::DoNotOptimize(writer.Text.data());
  }
}

void LoadAndSave(benchmark::State& state) {
  const QByteArray& xml = Catalogue();
  for (auto _ : state) {
    BeginAnew(state);
    const QByteArray saved = TXmlDocument::FromBytes(xml)->ToBytes();
    benchmark::DoNotOptimize(saved.constData());
  }
}

constexpr int Calls = 100'000;

/// Of products from all over the catalogue, as the price rules ask for them.
QByteArrayList ProductIds(int count) {
  QByteArrayList ids;
  for (qint64 call = 0; call < Calls; ++call) ids += "P" + QByteArray::number(call * 7919 % count);
  return ids;
}

void FindBare(benchmark::State& state) {
  pugi::xml_document document;
  document.load_buffer(Catalogue().constData(), static_cast<size_t>(Catalogue().size()));
  const pugi::xml_node products = document.document_element().first_child();
  const QByteArrayList ids = ProductIds(static_cast<int>(std::distance(products.begin(), products.end())));
  for (auto _ : state)
    for (const QByteArray& id : ids)
      if (!products.find_child_by_attribute("product", "id", id.constData()))
        state.SkipWithError("not found");
}

void Find(benchmark::State& state) {
  const auto document = TXmlDocument::FromBytes(Catalogue());
  const TXmlNode products = document->Root().FirstChild();
  QStringList ids;
  for (const QByteArray& id : ProductIds(products.ChildCount())) ids += QString(id);
  const TDomXmlWrapper wrapper;
  for (auto _ : state)
    for (const QString& id : ids)
      if (!wrapper.NodeByAttributeValue(products, "product", "id", id)) state.SkipWithError("not found");
}

BENCHMARK(LoadAndSaveBare)->Unit(benchmark::kMillisecond);
BENCHMARK(LoadAndSave)->Unit(benchmark::kMillisecond);
BENCHMARK(FindBare)->Unit(benchmark::kMillisecond);
BENCHMARK(Find)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("XML: load and save 10 MB / pugixml", "LoadAndSave", "LoadAndSaveBare", 1.3),
      Ratio("XML: 100,000 look-ups / pugixml", "Find", "FindBare"),
  };
  return RunRounds(argc, argv, figures);
}

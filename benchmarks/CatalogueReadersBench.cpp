// Both catalogue files from the disk to typed objects, against the bare parse of the same files.
#include "Rounds.h"
#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "foundation/core/Context.h"
#include "platform/files/SafeFile.h"

#include <QTemporaryDir>

#include <future>

namespace {

constexpr int Articles = 60, PageCounts = 25;
const char* const Surfaces[] = {"MAT", "GLOSS"};

/// Calls `write` for each choice of pages and surface.
template <class F>
void ForEachChoice(F write) {
  for (int pages = 0; pages < PageCounts; ++pages)
    for (const char* surface : Surfaces) write(QByteArray::number(24 + 2 * pages), QByteArray(surface));
}

QByteArray ProductCode(int group) { return ProjectGroupToStr(static_cast<TProductGroup>(group)).toLatin1(); }

QByteArray Masterdata() {
  QByteArray xml = "<masterdata><products>\n";
  for (int group = 0; group <= prgMagicPoster; ++group) {
    const QByteArray code = ProductCode(group);
    xml += "<product id=\"" + code +
           "\" enabled=\"1\" group=\"G\" vat=\"standard\" module=\"BOOK\"><articles>\n";
    for (int article = 0; article < Articles; ++article) {
      xml += "<article id=\"" + code + QByteArray::number(100000 + article) +
             "\" action=\"EDITOR\"><sections>\n  <section type=\"PHOTOBOOKPAGE\" dpi=\"300\" width=\"2100\" "
             "height=\"2970\" "
             "quantity=\"24\" margin_type=\"CUT\"/></sections>\n  <additives><additive id=\"PAGES\" "
             "type=\"VALUE\" "
             "default=\"24\" min=\"24\" max=\"72\">\n";
      for (int pages = 0; pages < PageCounts; ++pages)
        xml +=
            "    <item id=\"" + QByteArray::number(24 + 2 * pages) + "\" maxfontsize=\"50\" spine=\"60\"/>\n";
      xml += "  </additive><additive id=\"SURFACE\" type=\"OPTION\" default=\"MAT\" de=\"Papier\">\n";
      for (const char* surface : Surfaces)
        xml += QByteArray("    <item id=\"") + surface + "\" image=\"x.png\" de=\"matt\"/>\n";
      xml += "  </additive></additives>\n  <mappings>\n";
      ForEachChoice([&](const QByteArray& pages, const QByteArray& surface) {
        xml += "    <mapping foreign=\"" + pages + surface + "\" pages=\"" + pages + "\" surface=\"" +
               surface + "\"/>\n";
      });
      xml += "  </mappings></article>\n";
    }
    xml += "</articles></product>\n";
  }
  return xml + "</products></masterdata>\n";
}

QByteArray Specifications() {
  QByteArray xml = "<specifications><products>\n";
  for (int group = 0; group <= prgMagicPoster; ++group) {
    const QByteArray code = ProductCode(group);
    xml +=
        "<product id=\"" + code +
        "\" de=\"Produkt\">\n  <delivery shipper=\"DHL\" de=\"Versand\"><prices><price currency=\"EUR\" "
        "value=\"499\"/></prices></delivery>\n  <handling de=\"Bearbeitung\"><prices><price currency=\"EUR\" "
        "value=\"0\"/></prices></handling>\n  <articles>\n";
    for (int article = 0; article < Articles; ++article) {
      xml += "<article id=\"" + code + QByteArray::number(100000 + article) +
             "\" de=\"A4 hoch\"><prices currency=\"EUR\"><price type=\"BASE\" value=\"2995\" vat=\"700\">\n  "
             "<items "
             "id=\"ADDITIVES\" type=\"VALUE\">\n";
      ForEachChoice([&](const QByteArray& pages, const QByteArray& surface) {
        xml += "    <item pages=\"" + pages + "\" surface=\"" + surface + "\" value=\"2995\"/>\n";
      });
      xml += "  </items></price></prices></article>\n";
    }
    xml += "  </articles></product>\n";
  }
  return xml + "</products></specifications>\n";
}

struct TFiles {
  TFiles() {
    WriteFileSafely(Masterdata, ::Masterdata());
    WriteFileSafely(Specifications, ::Specifications());
  }
  QTemporaryDir Folder;
  const QString Masterdata = Folder.filePath("Masterdata.xml"),
                Specifications = Folder.filePath("Specifications.xml");
};

const TFiles& Files() {
  static const TFiles files;
  return files;
}

void ParseBare(benchmark::State& state) {
  for (auto _ : state) {
    BeginAnew(state);
    for (const QString& file : {Files().Masterdata, Files().Specifications}) {
      pugi::xml_document document;
      if (!document.load_file(file.toUtf8().constData())) state.SkipWithError("not read");
    }
  }
}

/// Side by side, as the start of the program reads them.
void ReadTyped(benchmark::State& state) {
  TContext<IProductsReaderRegistry>::SetInstance(std::make_shared<TBaseProductReaderFactory>("de", "EUR"));
  TProductConfiguration().Init();
  const TProductReaderFactory factory("de", "EUR");
  for (auto _ : state) {
    BeginAnew(state);
    auto reading =
        std::async([&] { return factory.CreateSpecificationReader(Files().Specifications)->Read(); });
    auto masterdata = factory.CreateMasterdataReader(Files().Masterdata)->Read();
    auto specifications = reading.get();
    state.PauseTiming();  // the program keeps them until it ends
    masterdata.reset();
    specifications.reset();
    state.ResumeTiming();
  }
}

BENCHMARK(ParseBare)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadTyped)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("Catalogue: typed / bare parse", "ReadTyped", "ParseBare", 3),
  };
  return RunRounds(argc, argv, figures);
}

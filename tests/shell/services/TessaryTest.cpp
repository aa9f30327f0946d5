#include "shell/services/Tessary.h"
#include "shell/state/NullUiServices.h"
#include "support/ProgramFolderFixture.h"
#include "support/ProgramParts.h"

#include <QProcess>

namespace {
struct TMessages : TNullUiServices {
  void ShowInfoMessage(const QString& message) override { Shown << message; }
  QStringList Shown;
};

class Tessary : public TProgramFolderFixture {
 protected:
  Tessary() { MainApp.SetUIServices(Messages); }

  /// Compiles it, for only a real library shows that it is called rightly.
  static void MakeLibrary(const QByteArray& source) {
    const QString folder = ResourcesFolder() + "DLL/";
    WriteResource("DLL/Tessary.cpp", source);
    ASSERT_EQ(
        QProcess::execute("c++", {"-shared", "-fPIC", "-o", folder + "Tessary.so", folder + "Tessary.cpp"}),
        0);
  }

  TProgramParts Parts;
  const std::shared_ptr<TMessages> Messages = std::make_shared<TMessages>();
};
}  // namespace

TEST_F(Tessary, TellsOnceThatItIsNotThere) {
  QDir(ResourcesFolder()).mkdir("DLL");
  for (const bool lacksTheCall : {false, true}) {
    if (lacksTheCall) MakeLibrary("int other;");
    Messages->Shown.clear();
    TTessary library;
    EXPECT_FALSE(library.GetRunTessary());
    EXPECT_FALSE(library.GetRunTessary());
    EXPECT_EQ(Messages->Shown, QStringList("Mehr herunterladen ist nicht verfügbar"));
  }
}

TEST_F(Tessary, TakesTextsAndGivesOne) {
  QDir(ResourcesFolder()).mkdir("DLL");
  MakeLibrary(
      "using T = const char16_t*;\n"
      "extern \"C\" T RunTessary(unsigned long parent, T, T second, T, T, T, T, T, T, T, T, T, T, T last) {\n"
      "  return parent == 7 ? last : second;\n}\n");
  TTessary library;
  auto* run = library.GetRunTessary();
  ASSERT_TRUE(run);
  const auto call = [&](WId parent) {
    return QString::fromUtf16(
        run(parent, u"1", u"zwei", u"3", u"4", u"5", u"6", u"7", u"8", u"9", u"10", u"11", u"12", u"Straße"));
  };
  EXPECT_EQ(call(7), "Straße");
  EXPECT_EQ(call(1), "zwei");
  EXPECT_EQ(Messages->Shown, QStringList());
}

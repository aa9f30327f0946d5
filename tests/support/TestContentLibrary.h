#pragma once

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "shell/services/Tessary.h"

#include <gtest/gtest.h>

#include <QProcess>

/// A real content library in the program folder, which notes its 13 texts and answers what the test says.
/// For tests of rooms that stand on shell/services.
class TTestContentLibrary {
 public:
  TTestContentLibrary() {
    CreateFolder(FFolder);
    WriteFileSafely(FFolder + "Tessary.cpp", "#define FOLDER \"" + FFolder.toUtf8() + "\"\n" + R"(
      #include <stdio.h>
      using T = const char16_t*;
      extern "C" T RunTessary(unsigned long, T a, T b, T c, T d, T e, T f, T g, T h, T i, T j, T k, T l, T m) {
        FILE* file = fopen(FOLDER "asked", "wb");
        for (const T texts[] = {a, b, c, d, e, f, g, h, i, j, k, l, m}; T text : texts) {
          while (*text) fwrite(text++, 2, 1, file);
          fwrite(u"|", 2, 1, file);
        }
        fclose(file);
        static char16_t answer[200];
        file = fopen(FOLDER "answer", "rb");
        answer[fread(answer, 2, 199, file)] = 0;
        fclose(file);
        return answer;
      })");
    EXPECT_EQ(QProcess::execute("c++", {"-std=c++20", "-shared", "-fPIC", "-o", FFolder + "Tessary.so",
                                        FFolder + "Tessary.cpp"}),
              0);
    Answer({});
    ForgetLibrary();
  }
  ~TTestContentLibrary() { ForgetLibrary(); }

  /// The program looks for its library only once; so it does again.
  static void ForgetLibrary() {
    TTessary* library = &Tessary();
    std::destroy_at(library);
    std::construct_at(library);
  }

  void Answer(const QString& text) const {
    WriteFileSafely(FFolder + "answer",
                    QByteArray(reinterpret_cast<const char*>(text.utf16()), text.size() * 2));
  }
  /// The texts of the last call.
  QStringList Asked() const {
    const QByteArray bytes = ReadFile(FFolder + "asked");
    return QString::fromUtf16(reinterpret_cast<const char16_t*>(bytes.constData()), bytes.size() / 2 - 1)
        .split('|');
  }

 private:
  const QString FFolder = ResourcesFolder() + "DLL/";
};

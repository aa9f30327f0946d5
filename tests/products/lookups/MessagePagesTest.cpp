/*
 * Checks the lookups that lead a user to a page: messages that can be switched off, product hints
 * and the promotion address. A recording window stands in for the real one, so the tests see which
 * pages were shown and can answer as a user who ticks the box.
 */
#include "CatalogueFixture.h"
#include "foundation/config/CryptingTools.h"
#include "products/lookups/MessagePages.h"

#include <QDir>

using namespace PortalTools;

namespace {

// Records each page shown, together with whether it could be disabled, and answers with IsTicked.
struct TMessageWindows : IMessageWindows {
  bool ShowHtmlFile(const QString& file, bool canDisable) override {
    Shown += FileNameOf(file) + (canDisable ? " can be disabled" : "");
    return IsTicked;
  }
  bool ShowInformation(const QString&, bool) override { return false; }

  QStringList Shown;
  bool IsTicked = false;
};

class MessagePages : public CatalogueFixture {
 protected:
  // Registered for each test and removed afterwards, because the context is global.
  MessagePages() { TContext<IMessageWindows>::SetInstance(Windows); }
  ~MessagePages() override { TContext<IMessageWindows>::SetInstance(nullptr); }

  static void WritePage(const QString& folder, const QString& name) {
    QDir(ResourcesFolder()).mkpath(folder);
    WriteResource(folder + '/' + name, "<p>Hinweis</p>");
  }

  const std::shared_ptr<TMessageWindows> Windows = std::make_shared<TMessageWindows>();
};

}  // namespace

TEST_F(MessagePages, AreShownUntilTheUserHasSeenEnough) {
  WritePage("Html/SPINE", "Spine.de");
  const QByteArray messages =
      R"(<messages><message id="spine" enabled="1"/><message id="off" enabled="0"/></messages>)";
  WriteResource("Messages.xml", messages);
  GetViewerHtmlMessage("spine", "de", false);
  // The box was not ticked, so the list must stay unchanged to the byte.
  EXPECT_EQ(ReadResource("Messages.xml"), messages);
  Windows->IsTicked = true;
  GetViewerHtmlMessage("spine", "de", true);
  // The call before was ticked and set the message to disabled, so this one shows nothing and two
  // entries remain.
  GetViewerHtmlMessage("spine", "de", true);
  EXPECT_EQ(Windows->Shown, QStringList({"Spine.de", "Spine.de can be disabled"}));
  EXPECT_TRUE(ReadResource("Messages.xml").contains(R"(id="spine" enabled="0")"));
}

TEST_F(MessagePages, AreNotShownWithoutAPageOrAList) {
  // At first the list itself is missing, which is logged. Later the list exists but the page does
  // not, and that passes without showing anything. A broken list throws.
  GetViewerHtmlMessage("spine", "de", true);
  EXPECT_EQ(Log.Count("PortalTools.GetViewerHtmlMessage: Messages.xml is missing"), 1);
  WriteResource("Messages.xml", R"(<messages><message id="spine" enabled="1"/></messages>)");
  GetViewerHtmlMessage("spine", "de", true);
  GetViewerHtmlMessage("unknown", "de", true);
  EXPECT_TRUE(Windows->Shown.isEmpty());
  WriteResource("Messages.xml", "<messages");
  EXPECT_THROW(GetViewerHtmlMessage("spine", "de", true), EXmlLoadError);
}

TEST_F(MessagePages, ExplainProductsFromInsideTheResourcesOnly) {
  SetMasterdata(
      R"(<product id="ALB"><hints><hint id="FORMAT" file="Html\Format"/><hint id="OUT" file="..\Out"/>
                   <hint id="GONE" file="Html\Gone"/></hints></product>)");
  WritePage("Html", "FORMAT.de");
  // This page exists outside the resources, so the empty answer for OUT is due to its place and
  // not to a missing file.
  WritePage("..", "Out.de");
  // The hint says Format and the file is called FORMAT.de: the answer has the spelling on disk and
  // the language as its extension.
  EXPECT_EQ(GetProductHint("ALB", "format"), ResourcesFolder() + "Html/FORMAT.de");
  EXPECT_EQ(GetProductHint("ALB", "GONE") + GetProductHint("ALB", "OUT") + GetProductHint("CAL", "FORMAT"),
            "");
}

TEST_F(MessagePages, TellThePromotion) {
  EXPECT_THROW(GetPromotion(), EFileNotExists);
  WriteResource("Connections.xml", "<connections><promotions/></connections>");
  EXPECT_EQ(GetPromotion(), "");
  // The list holds the address encrypted, so the test encrypts it with the same tools instead of
  // fixing a value.
  const QString address = TCryptingTools().GetEncrypt("https://aktion.velmora.invalid");
  WriteResource("Connections.xml", "<connections><promotions><promotion url=\"" + address.toUtf8() +
                                       "\"/><promotion url=\"00\"/></promotions></connections>");
  // The first promotion is used, and the second entry must not affect it.
  EXPECT_EQ(GetPromotion(), "https://aktion.velmora.invalid");
}

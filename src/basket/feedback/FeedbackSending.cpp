/*
 * Turns the stored feedback into one archive and posts it. WriteArchive adds customer and system
 * data to a copy of the documents and zips that with the pictures; Upload then sends the finished
 * file to one address after the other, as listed in "Connections.xml". Both report their progress
 * as a share, and for Upload it starts again with each address. An address without connection is
 * noted and passed over, while other errors leave as exceptions.
 */
#include "basket/feedback/FeedbackSending.h"

#include "basket/feedback/FeedbackFiles.h"
#include "basket/model/Customer.h"
#include "foundation/config/CryptingTools.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "foundation/net/ProxyTools.h"
#include "foundation/tools/IOsTools.h"
#include "platform/archive/ZipWriter.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/net/Address.h"
#include "platform/net/Http.h"

#include <QDir>
#include <QFile>
#include <QScopeGuard>

namespace {

void AppendValues(TXmlNode parent, std::initializer_list<std::pair<const char*, QString>> values) {
  for (const auto& [name, value] : values) parent.Append(name).SetText(value);
}

// Name and address come from the billing address, the e-mail from the customer itself. "country"
// carries the country's ID.
void DescribeCustomer(TXmlNode node, const TCustomer& customer) {
  const TAddress& address = customer.GetBillingAddress();
  node.SetAttribute("totalsales", "REQUEST");
  node.SetAttribute("numberoforders", "REQUEST");
  AppendValues(node, {{"firstname", address.GetFirstname()},
                      {"lastname", address.GetLastname()},
                      {"street", address.GetStreet()},
                      {"streetnumber", address.GetStreetnumber()},
                      {"zip", address.GetZip()},
                      {"city", address.GetCity()},
                      {"country", address.GetCountryID()},
                      {"email", customer.GetEmail()},
                      {"title", address.GetTitle()},
                      {"company", address.GetCompany()}});
}

/// One text for all cards, of what the system tells of each in a line "NAME=value"; empty when it tells
/// nothing.
QString GraphicsCardValues(const QByteArray& name) {
  const QDir cards("/sys/class/drm");
  QStringList values;
  // The pattern takes exactly one character after "card": "card0" fits, a connector such as
  // "card0-HDMI-A-1" does not, so a card is not counted again for its outputs.
  for (const QString& card : cards.entryList({"card?"}, QDir::Dirs)) {
    QFile facts(cards.filePath(card + "/device/uevent"));
    // A card that has no such file, or does not let it be read, is left out; the others still
    // count.
    if (!facts.open(QIODevice::ReadOnly)) continue;
    // The "=" belongs to the test, so a longer key with the same beginning does not match. For
    // "DRIVER" and the line "DRIVER=i915" the value starts at 6 + 1 = 7, which gives "i915".
    for (const QByteArray& line : facts.readAll().split('\n'))
      if (line.startsWith(name + '=')) values << QString::fromUtf8(line.mid(name.size() + 1)).trimmed();
  }
  return values.join(", ");
}

void DescribeSystem(TXmlNode node, const TSettings& settings) {
  const auto system = TContext<IOsTools>::GetInstance();
  AppendValues(node, {{"path", ProgramFolder()},
                      {"version", settings.GetRelease()},
                      {"os", system->GetWinVersion()},
                      {"servicepack", system->GetWinServicepack()},
                      {"totalmemory", QString::number(system->GetTotalMemoryMB())},
                      {"freememory", QString::number(system->GetAvaliableMemoryMB())},
                      {"userprivileg", system->IsAdmin()}});
  TXmlNode card = node.Append("graphiccard");
  // Two cards give one text each time, for example "i915, nouveau" as the driver.
  card.SetAttribute("description", GraphicsCardValues("PCI_ID"));
  card.SetAttribute("driver", GraphicsCardValues("DRIVER"));
}

QStringList UploadAddresses() {
  const QString file = ResourcesFolder() + "Connections.xml";
  const auto connections = TXmlDocument::FromFile(file);
  QStringList addresses;
  for (const TXmlNode upload : connections->Root().Child("uploads"))
    if (upload.HasName("upload")) addresses << TCryptingTools().GetDecrypt(upload.AttributeOr("url"));
  // Entries without a usable address go before the test for emptiness, so a list made up of
  // nothing else raises as well.
  addresses.removeAll(QString());
  if (addresses.isEmpty()) Raise(EInvalidConfiguration("No upload address", TSource(file)));
  return addresses;
}

}  // namespace

QString FeedbackSending::WriteArchive(const TFeedbackFiles& files, const TCustomer& customer,
                                      const TSettings& settings, const TProgress& progress) {
  // The nodes below are appended to this copy; the files themselves are const here and stay as
  // they are.
  const auto document = files.CopyForSending();
  DescribeCustomer(document->Root().Append("customer"), customer);
  DescribeSystem(document->Root().Append("system"), settings);

  // The time stamp names both the XML file and the archive, so the two belong together visibly and
  // archives of different moments do not collide.
  const QString folder = ProgramFolder() + "Temp/",
                name = folder + FormatDateTime("yyyymmddhhnnsszzz", Now());
  CreateFolder(folder);
  // Each entry pairs the path on the disk with the name inside the archive, so the time stamp does
  // not show there.
  std::vector<TZipInput> content = {{name + ".xml", "Feedback.xml"}};
  // Set up before the file is written, so the XML also goes when saving or zipping raises. The
  // archive stays, as Upload needs it.
  const auto removed = qScopeGuard([&name] { RemoveFile(name + ".xml"); });
  document->SaveToFile(content.front().File);
  // Goes through Screenshots(), which skips entries whose file is gone; such an entry would
  // otherwise give the archive a path to nothing.
  for (const TXmlNode screenshot : files.Screenshots())
    content.push_back({TFeedbackFiles::FileOf(screenshot), screenshot.AttributeOr("file")});
  TZipWriter(name + ".fbk", TZipMode::Create).Add(content, TZipLevel::Normal, [&progress](double percent) {
    // The writer counts to 100, TProgress to 1: 50 becomes 0.5.
    progress(percent / 100);
    return true;
  });
  return name + ".fbk";
}

bool FeedbackSending::Upload(const QString& archive, const TSettings& settings, const TProgress& progress,
                             const std::function<void()>& notReached) {
  // One request serves for all addresses; the loop changes nothing in it but the address.
  THttpRequest request;
  request.Method = THttpMethod::Post;
  request.Parts = {{"fbfile", archive, "application/octet-stream", {}}};
  request.Proxy = CurrentProxy(settings.GetProxySettings());
  request.OnProgress = [&progress](const TNetProgress& bytes) {
    // A total of 0 means that the size is not known yet, and the test avoids dividing by it. With
    // 256 of 1024 bytes sent the share is 0.25.
    progress(bytes.SendTotal > 0 ? double(bytes.Sent) / double(bytes.SendTotal) : 0);
    return true;
  };
  bool hasReachedAll = true;
  for (const QString& address : UploadAddresses()) {
    request.Address =
        address + "/Scripts/FeedBackReceive.php?kdnr=" + EncodeForAddress(settings.GetPortalId());
    try {
      FetchHttp(request);
      // Fills the bar even if the last report stayed below the total.
      progress(1);
    } catch (const ENetError& error) {
      // A missing connection concerns this address alone, so the loop goes on to the next. Any
      // other failure ends it, and the remaining addresses are not tried.
      if (error.Failure() != TNetFailure::NoConnection) throw;
      LogExceptAction("FeedbackSending", "Upload", error, eaRemoved);
      // Stays false to the end, even if later addresses take the archive.
      hasReachedAll = false;
      notReached();
    }
  }
  return hasReachedAll;
}

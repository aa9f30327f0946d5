#include "foundation/config/SettingsReaders.h"

#include "foundation/config/CryptingTools.h"
#include "foundation/config/OwnProjectsFolder.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <QCoreApplication>

namespace {

/// The element of that name, which has to be there.
TXmlNode Required(TXmlNode root, const QString& name) {
  const TXmlNode node = root.Child(name);
  TDomXmlValidator().CheckNodeAssigned(node, QualifiedName<TGlobalSettingsReader>("Load"), name);
  return node;
}

void CheckRoot(TXmlNode root) {
  const TDomXmlValidator validator;
  const QString method = QualifiedName<TGlobalSettingsReader>("Load");
  validator.CheckNodeAssigned(root, method, "settings");
  validator.CheckNodeName(root, "settings", method);
}

/// What `load` gives; a failure of any kind leaves as an EReadException that names the file.
template <class T>
T LoadSettings(const TLoggedObject& reader, const QString& filename, const std::function<T()>& load) {
  try {
    return load();
  } catch (const EReadException& error) {
    LogExceptAction(reader.ClassName(), "Load", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction(reader.ClassName(), "Load", error, eaWrapped);
    Raise(EReadException(Format("Error \"%s\" while loading file", {ExceptionMessage(error)}),
                         TSource(filename)),
          TRaisedIn(QualifiedName("Load", &reader)));
  }
}

}  // namespace

std::unique_ptr<TSettings> TGlobalSettingsReader::Load(TXmlNode root) {
  return LoadSettings<std::unique_ptr<TSettings>>(*this, FFilename, [&] {
    const TDomXmlWrapper wrapper;
    auto settings = std::make_unique<TSettings>();
    settings->SetLanguageId(FLanguageId);
    CheckRoot(root);

    const TXmlNode urls = Required(root, "urls");
    settings->SetWebUrl(wrapper.ReadAttributeString(urls, "weburl"));
    settings->SetDbUrl(wrapper.ReadAttributeString(urls, "dburl"));
    settings->SetResourcesUrl(wrapper.ReadAttributeString(urls, "resourcesurl"));
    ReadPortal(root, *settings);
    ReadBonusSystem(Required(root, "bonussystem"), *settings);
    ReadCustomer(root, *settings);
    const TXmlNode calendar = Required(root, "calendardefaults");
    settings->SetCalendarCountryCode(wrapper.ReadAttributeString(calendar, "countrycode"));
    settings->SetCalendarRegionCode(wrapper.ReadAttributeString(calendar, "regioncode"));
    settings->SetImageProgram(root.Child("imageprogram").AttributeOr("path"));

    settings->SetPrgDirectory(ProgramFolder());
    settings->SetPrgFileName(FileNameOf(QCoreApplication::applicationFilePath()));
    return settings;
  });
}

void TGlobalSettingsReader::ReadPortal(TXmlNode root, TSettings& settings) const {
  const TDomXmlWrapper wrapper;
  const TXmlNode portal = Required(root, "portal");
  settings.SetPortalId(wrapper.ReadAttributeString(portal, "id"));
  settings.SetRelease(wrapper.ReadAttributeString(portal, "release"));
  settings.SetReleaseDate(wrapper.ReadAttributeString(portal, "releasedate"));
  settings.SetCompany(wrapper.ReadAttributeString(portal, "company"));
  settings.SetTitle(wrapper.ReadAttributeString(portal, "title"));
  settings.SetDecimalSeparator(wrapper.ReadAttributeString(portal, "decimalseparator").front());
  const TXmlNode vat = Required(root, "vat");
  settings.SetVatStandard(wrapper.ReadAttributeInteger(vat, "standard"));
  settings.SetVatReduced(wrapper.ReadAttributeInteger(vat, "reduced"));
  const TXmlNode currency = Required(root, "currency");
  settings.SetCurrencyId(wrapper.ReadAttributeString(currency, "id"));
  settings.SetCurrencySymbol(wrapper.ReadAttributeString(currency, "symbol"));
}

void TGlobalSettingsReader::ReadBonusSystem(TXmlNode node, TSettings& settings) const {
  settings.SetBonusPartnerId(node.AttributeOr("partnerid"));
  settings.SetBonusCardId(node.AttributeOr("cardid"));
  settings.SetBonusDescription(node.AttributeOr(FLanguageId));
  if (settings.GetBonusPartnerId().isEmpty() != settings.GetBonusDescription().isEmpty())
    Raise(EReadException(
        Format("PartnerId and description must be filled or none of these attributes for node %s",
               {"bonussystem"}),
        TSource(FFilename)));
}

void TGlobalSettingsReader::ReadCustomer(TXmlNode root, TSettings& settings) const {
  const TDomXmlWrapper wrapper;
  const TXmlNode customer = Required(root, "customer");
  settings.SetShowCustomerAreaCodeField(wrapper.ReadAttributeBool(customer, "showareacodefield", false));
  settings.SetPhoneSeparator(wrapper.ReadAttributeString(customer, "phoneseparator").front());
  settings.SetGeoblocking(wrapper.ReadAttributeBool(customer, "geoblocking", false));
  settings.SetAllowHiddenPickpointSearch(
      wrapper.ReadAttributeBool(Required(root, "pickpoints"), "allowhiddenpickpointsearch"));
}

std::unique_ptr<TUserSettings> TUserSettingsReader::Load(TXmlNode root) {
  return LoadSettings<std::unique_ptr<TUserSettings>>(*this, FFilename, [&] {
    const TDomXmlWrapper wrapper;
    auto settings = std::make_unique<TUserSettings>();
    CheckRoot(root);
    if (!root.Child("proxy")) GetLogger()->Warn(QualifiedName("Load", this), "Node proxy is not assigned");
    ReadProxy(Required(root, "proxy"), settings->GetProxySettings());

    const TXmlNode path = Required(root, "path");
    const QString projects = wrapper.ReadAttributeString(path, "projects", "");
    // Earlier versions stored the program's own folder with its path, which counts as none.
    if (projects == "Projects")
      settings->SetProjectsPath(OwnProjectsFolder());
    else if (!projects.isEmpty() && !IsOwnProjectsFolder(projects))
      settings->SetProjectsPath(WithTrailingSlash(projects));
    settings->SetAwayProjectsPath(wrapper.ReadAttributeString(path, "awayprojects", ""));
    settings->SetLanguageId(wrapper.ReadAttributeString(Required(root, "language"), "id", "DE").toLower());
    const TXmlNode pool = Required(root, "pool");
    settings->SetPool({wrapper.ReadAttributeBool(pool, "imageautorotate", true),
                       wrapper.ReadAttributeString(pool, "path", ""),
                       StrToPoolImageSource(wrapper.ReadAttributeString(pool, "source", ""))});
    return settings;
  });
}

void TUserSettingsReader::ReadProxy(TXmlNode node, TProxySettings& proxy) const {
  const TDomXmlWrapper wrapper;
  const int mode = wrapper.ReadAttributeInteger(node, "use", pmNone);
  if (mode >= pmNone && mode <= pmManual)
    proxy.SetMode(static_cast<TProxyMode>(mode));
  else
    GetLogger()->Warn(QualifiedName("ReadProxy", this),
                      Format("Wrong proxy-mode \"%d\" in node %s", {qint64{mode}, "proxy"}));
  proxy.SetServer(wrapper.ReadAttributeString(node, "server", ""));
  proxy.SetPort(wrapper.ReadAttributeInteger(node, "port", 0));
  proxy.SetUser(wrapper.ReadAttributeString(node, "user", ""));
  proxy.SetPassword(TCryptingTools().GetDecrypt(wrapper.ReadAttributeString(node, "password", "")));
}

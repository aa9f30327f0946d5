#include "foundation/config/SettingsWriter.h"

#include "foundation/config/CryptingTools.h"
#include "foundation/config/OwnProjectsFolder.h"
#include "platform/files/SafeFile.h"

#include <QFileDevice>

void TUserSettingsWriter::Save(const QString& filename, const std::shared_ptr<TXmlDocument>& document,
                               TSettings& settings) {
  const TDomXmlWrapper wrapper;
  const TXmlNode root = document->SetRoot("settings");

  const TProxyInfoRec proxy = settings.GetProxySettings().GetManualProxy();
  const TXmlNode proxyNode = wrapper.NodeFindOrCreate(root, "proxy");
  wrapper.WriteAttributeInteger(proxyNode, "use", settings.GetProxySettings().GetMode());
  wrapper.WriteAttributeString(proxyNode, "server", proxy.Server);
  wrapper.WriteAttributeInteger(proxyNode, "port", proxy.Port);
  wrapper.WriteAttributeString(proxyNode, "user", proxy.User);
  wrapper.WriteAttributeString(proxyNode, "password", TCryptingTools().GetEncrypt(proxy.Password));

  const TXmlNode pool = wrapper.NodeFindOrCreate(root, "pool");
  wrapper.WriteAttributeBool(pool, "imageautorotate", settings.GetPoolImageAutoRotate());
  wrapper.WriteAttributeString(pool, "path", settings.GetPoolPath());
  wrapper.WriteAttributeString(pool, "source", PoolImageSourceToStr(settings.GetPoolImageSource()));
  const TXmlNode path = wrapper.NodeFindOrCreate(root, "path");
  const QString projects = settings.GetProjectsPath();
  wrapper.WriteAttributeString(path, "projects", IsOwnProjectsFolder(projects) ? "Projects" : projects);
  if (const QString away = settings.GetAwayProjectsPath(); !away.isEmpty())
    wrapper.WriteAttributeString(path, "awayprojects", away);
  wrapper.WriteAttributeString(wrapper.NodeFindOrCreate(root, "language"), "id", settings.GetLanguageId());

  const QByteArray content = document->ToBytes();
  WriteFileSafely(filename, [&](QIODevice& device) {
    static_cast<QFileDevice&>(device).setPermissions(QFileDevice::ReadOwner | QFileDevice::WriteOwner);
    device.write(content);
  });
}

/*
 * Decides what a link may open, and opens it. OpenLink asks AllowedTarget, which passes web and
 * mail addresses through unchanged and sends all other links to FindDocument. A document that is
 * found must then also pass MayStartProgram. Along this path an empty string means that the link
 * is refused.
 */
#include "shell/dialogs/SafeOpen.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "platform/system/Programs.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QUrl>

namespace {
bool IsWebAddress(const QString& link) {
  const QString scheme = QUrl(link).scheme().toLower();
  return scheme == "http" || scheme == "https" || scheme == "mailto";
}

/// The document that the link names, with links of the file system followed; "" when it lies elsewhere.
QString FindDocument(const QString& link, const QString& pageFolder) {
  const QUrl address(link);
  QString path = address.isLocalFile() ? address.toLocalFile() : link;
  // The folder and the path are joined without a separator, so pageFolder has to end with a slash.
  if (!QDir::isAbsolutePath(path)) path = (pageFolder.isEmpty() ? ResourcesFolder() : pageFolder) + path;
  const QString file = QFileInfo(ResolvePath(path)).canonicalFilePath();
  // Canonical paths have ".." and symbolic links resolved, so the comparison sees where the file
  // really lies. The closing slash keeps out a sibling folder whose name merely begins like
  // "Resources".
  const QString resources = QFileInfo(ResolvePath(ResourcesFolder())).canonicalFilePath() + '/';
  return file.startsWith(resources) && FileExists(file) ? file : QString();
}
}  // namespace

bool MayStartProgram(const QString& file) {
  static const QStringList Extensions = {
      ".exe", ".com", ".bat", ".cmd", ".msi", ".scr", ".pif", ".lnk", ".vbs", ".js",      ".jar",     ".ps1",
      ".reg", ".hta", ".sh",  ".run", ".py",  ".pl",  ".rb",  ".deb", ".rpm", ".desktop", ".appimage"};
  if (Extensions.contains(ExtensionOf(file).toLower())) return true;
  QFile content(ResolvePath(file));
  if (!content.open(QIODevice::ReadOnly)) return false;
  const QByteArray start = content.read(4);
  // The literal is split because the E of "ELF" is a hex digit and would otherwise be read as part
  // of the escape \x7f.
  return start.startsWith(
             "\x7f"
             "ELF") ||
         start.startsWith("#!") || start.startsWith("MZ");
}

QString AllowedTarget(const QString& link, const QString& pageFolder) {
  if (IsWebAddress(link)) return link;
  const QString file = FindDocument(link, pageFolder);
  return file.isEmpty() || MayStartProgram(file) ? QString() : file;
}

bool OpenLink(const QString& link, const QString& pageFolder) {
  const QString target = AllowedTarget(link, pageFolder);
  // As with the ShellExecute function of Windows, only results above 32 mean success.
  if (!target.isEmpty() && OpenWithShell(target) > 32) return true;
  TDefaultLogger::GetInstance()->Warn("SafeOpen.OpenLink", "Did not open \"" + link + "\"");
  return false;
}

#include "platform/files/Paths.h"

#include <dirent.h>
#include <sys/stat.h>

#include <QFile>
#include <QFileInfo>

namespace {
QString& OtherProgramFolder() {
  static QString folder;
  return folder;
}

bool IsThere(const QString& path) {
  struct stat entry;
  return lstat(QFile::encodeName(path), &entry) == 0;
}

bool HasKind(const QString& path, mode_t kind) {
  struct stat entry;
  return !path.isEmpty() && stat(QFile::encodeName(ResolvePath(path)), &entry) == 0 &&
         (entry.st_mode & S_IFMT) == kind;
}

/// The name of the folder's entry that equals the wanted one but for its case, "" without one.
QString FindEntry(const QString& folder, const QString& wanted) {
  const std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(QFile::encodeName(folder)), closedir);
  if (!entries) return {};
  QString found;
  while (const dirent* entry = readdir(entries.get())) {
    const QString name = QFile::decodeName(entry->d_name);
    // Of several the same one every time, whatever order the disk has them in.
    if (name.compare(wanted, Qt::CaseInsensitive) == 0 && (found.isEmpty() || name < found)) found = name;
  }
  return found;
}

qsizetype LastSlash(const QString& path) { return std::max(path.lastIndexOf(u'/'), path.lastIndexOf(u'\\')); }
}  // namespace

QString ProgramFolder() {
  if (!OtherProgramFolder().isEmpty()) return OtherProgramFolder();
  static const QString folder = WithTrailingSlash(QFileInfo(QFile::symLinkTarget("/proc/self/exe")).path());
  return folder;
}

void SetProgramFolder(const QString& folder) {
  OtherProgramFolder() = folder.isEmpty() ? folder : WithTrailingSlash(folder);
}

QString ResourcesFolder() { return WithTrailingSlash(ResolvePath(ProgramFolder() + "Resources")); }

QString NativePath(const QString& path) {
  if (!path.contains(u'\\') && !path.contains(u"//")) return path;
  QString result;
  result.reserve(path.size());
  for (const QChar letter : path) {
    const QChar native = letter == u'\\' ? u'/' : letter;
    if (native != u'/' || !result.endsWith(u'/')) result += native;
  }
  return result;
}

QString ResolvePath(const QString& path) {
  const QString native = NativePath(path);
  if (native.isEmpty() || IsThere(native)) return native;
  // A name from this system may hold a backslash itself.
  if (native != path && path.contains(u'\\') && IsThere(path)) return path;
  if (native.endsWith(u'/'))
    return native.size() > 1 ? WithTrailingSlash(ResolvePath(native.chopped(1))) : native;
  const qsizetype slash = native.lastIndexOf(u'/');
  const QString folder = slash < 0 ? QString() : ResolvePath(native.left(slash + 1));
  const QString name = native.mid(slash + 1);
  const QString entry = FindEntry(folder.isEmpty() ? "." : folder, name);
  return folder + (entry.isEmpty() ? name : entry);
}

bool FileExists(const QString& path) { return HasKind(path, S_IFREG); }
bool FolderExists(const QString& path) { return HasKind(path, S_IFDIR); }

QString FileNameOf(const QString& path) { return path.mid(LastSlash(path) + 1); }
QString FolderOf(const QString& path) { return path.left(LastSlash(path) + 1); }

QString ExtensionOf(const QString& path) {
  const qsizetype dot = path.lastIndexOf(u'.');
  return dot > LastSlash(path) ? path.mid(dot) : QString();
}

QString ChangeExtension(const QString& path, const QString& extension) {
  return path.chopped(ExtensionOf(path).size()) + extension;
}

QString WithTrailingSlash(const QString& folder) {
  return folder.endsWith(u'/') || folder.endsWith(u'\\') ? folder : folder + u'/';
}

bool IsPlainName(const QString& name) {
  const auto isForbidden = [](QChar letter) { return letter == u'/' || letter == u'\\' || letter == u':'; };
  return !name.isEmpty() && name != "." && name != ".." &&
         std::none_of(name.cbegin(), name.cend(), isForbidden);
}

QString PathInside(const QString& folder, const QString& relative) {
  const QString native = NativePath(relative);
  const bool hasDrive = native.size() > 1 && native[1] == u':';
  const QStringList parts = native.split(u'/');
  if (native.isEmpty() || native.startsWith(u'/') || hasDrive || parts.contains("..")) return {};
  return WithTrailingSlash(folder) + native;
}

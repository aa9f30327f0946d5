/*
 * Lists, copies, moves and deletes files and folders. Listings come from ReadEntries, which also
 * tells whether anything was missed: copying a tree depends on that for its source, while lists
 * for showing do without it. A file's copy grows under an unfinished name and is renamed into
 * place at the end. Moves try a rename first and turn to copying, flushing and deleting only when
 * errno says EXDEV, so the helpers in between must keep errno intact.
 */
#include "platform/files/Folders.h"

#include "platform/files/Flush.h"
#include "platform/files/FolderPlaces.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/files/UnfinishedFiles.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QFile>
#include <QFileInfo>
#include <QHash>
#include <QSet>
#include <QTemporaryFile>

#include <cerrno>
#include <filesystem>

namespace {
namespace fs = std::filesystem;

// Sets the reason and gives the answer in one return, after whatever else might have changed
// errno.
bool Fail(int reason) {
  errno = reason;
  return false;
}

bool Report(const std::error_code& error) { return error ? Fail(error.value()) : true; }

fs::path ToPath(const QString& path) { return QFile::encodeName(path).toStdString(); }

/// As Windows orders them: by upper-case letters, so "_" comes behind "Z".
bool IsNameBefore(const TFolderEntry& left, const TFolderEntry& right) {
  const auto upper = [](QChar letter) {
    const char16_t code = letter.unicode();
    // ASCII needs no Unicode tables: "a" is 97, and 97 - 32 = 65 is "A".
    if (code >= 128) return letter.toUpper().unicode();
    return code >= u'a' && code <= u'z' ? static_cast<char16_t>(code - 32) : code;
  };
  const QStringView one(left.Name), other(right.Name);
  const auto isSame = [&upper](QChar a, QChar b) { return a == b || upper(a) == upper(b); };
  const auto [mine, its] = std::mismatch(one.begin(), one.end(), other.begin(), other.end(), isSame);
  // At the first real difference the upper-case codes decide: "a_" against "aZ" compares 95 with
  // 90, so "aZ" comes first.
  if (mine != one.end() && its != other.end()) return upper(*mine) < upper(*its);
  // Here one name begins the other, or they differ by case alone. The shorter goes first, and
  // equal lengths fall back on the exact text, so two different names never count as equal and the
  // order stays the same each time.
  return one.size() != other.size() ? one.size() < other.size() : one < other;
}

// The folder must end in a slash, as names are joined straight onto it. Links to folders are
// passed over, so a link to a parent cannot send this round in circles.
void AppendFilesDeep(const QString& folder, const QString& mask, QStringList& files) {
  const std::vector<TFolderEntry> entries = ListEntries(folder);
  for (const TFolderEntry& entry : entries)
    if (entry.IsFolder && !entry.IsLink) AppendFilesDeep(folder + entry.Name + u'/', mask, files);
  for (const TFolderEntry& entry : entries)
    if (entry.IsFile && MatchesMask(entry.Name, mask)) files += folder + entry.Name;
}

/// One mask against one name: "*" any run, "?" any letter, everything else (also "[") itself.
bool MatchesOne(QStringView name, QStringView mask) {
  // The last "*" is remembered with the place up to which it has swallowed the name. On a mismatch
  // it takes one letter more and the rest of the mask starts again. With "*.jpg" and "a.b.jpg" the
  // first dot fits, but "j" fails at "b"; the star then grows to "a.b" and ".jpg" fits.
  qsizetype at = 0, maskAt = 0, star = -1, starAt = 0;
  while (at < name.size()) {
    if (maskAt < mask.size() && mask[maskAt] == u'*') {
      star = maskAt++;
      starAt = at;
    } else if (maskAt < mask.size() &&
               (mask[maskAt] == u'?' || mask[maskAt].toCaseFolded() == name[at].toCaseFolded())) {
      ++maskAt;
      ++at;
    } else if (star >= 0) {
      maskAt = star + 1;
      at = ++starAt;
    } else {
      return false;
    }
  }
  while (maskAt < mask.size() && mask[maskAt] == u'*') ++maskAt;
  // Stars left over may stand for nothing, so "a*" fits "a"; with "a?" the "?" is left without a
  // letter and the answer is false.
  return maskAt == mask.size();
}

// Goes by the file itself and not by its name: two hard links, or a link and what it points to,
// are the same.
bool IsSameFile(const QString& left, const QString& right) {
  std::error_code ignored;  // what is not there is not the same
  return fs::equivalent(ToPath(left), ToPath(right), ignored);
}

// Looks at the name itself, so a link to nothing still counts as taken. IsFolder, in contrast,
// follows links.
bool IsTaken(const QString& path) {
  struct stat entry;
  return lstat(QFile::encodeName(path), &entry) == 0;
}

/// Of exactly this name.
bool IsFolder(const QString& path) {
  struct stat entry;
  return stat(QFile::encodeName(path), &entry) == 0 && S_ISDIR(entry.st_mode);
}

/// False when not everything in the folder could be seen: then it may not count as copied.
bool ReadEntries(const QString& folder, std::vector<TFolderEntry>& entries) {
  const std::unique_ptr<DIR, int (*)(DIR*)> open(opendir(QFile::encodeName(folder)), closedir);
  if (!open) return false;
  int failure = 0;
  // A null from readdir means the end or a failure, and only errno tells which; so it is cleared
  // before each call.
  for (errno = 0; const dirent* found = readdir(open.get()); errno = 0) {
    TFolderEntry entry;
    entry.Name = QFile::decodeName(found->d_name);
    if (entry.Name == "." || entry.Name == "..") continue;
    entry.IsFile = found->d_type == DT_REG;
    entry.IsFolder = found->d_type == DT_DIR;
    // Some volumes do not give the type along with the name, so it is looked up. A link is looked
    // at twice: as itself, and for what it points to.
    if (struct stat target; found->d_type == DT_LNK || found->d_type == DT_UNKNOWN) {
      entry.IsLink = fstatat(dirfd(open.get()), found->d_name, &target, AT_SYMLINK_NOFOLLOW) == 0 &&
                     S_ISLNK(target.st_mode);
      if (fstatat(dirfd(open.get()), found->d_name, &target, 0) != 0) {
        // A link to nothing is no failure; it stays in the list as neither file nor folder.
        // Anything else that cannot be looked up makes the answer false, though its entry is kept
        // for showing.
        if (!entry.IsLink) failure = errno;
        target.st_mode = 0;
      }
      entry.IsFile = S_ISREG(target.st_mode);
      entry.IsFolder = S_ISDIR(target.st_mode);
    }
    entries.push_back(std::move(entry));
  }
  if (errno != 0) failure = errno;
  std::sort(entries.begin(), entries.end(), IsNameBefore);
  return failure == 0 || Fail(failure);
}

/// Renames without ever replacing what is there, also where another program was quicker.
bool RenameToFree(const QString& source, const QString& target) {
  const QByteArray from = QFile::encodeName(source), to = QFile::encodeName(target);
  if (renameat2(AT_FDCWD, from, AT_FDCWD, to, RENAME_NOREPLACE) == 0) return true;
  // Every other reason goes back unchanged, since MoveFileTo and MoveFolder wait for EXDEV to
  // begin copying.
  if (errno != EINVAL) return false;
  // Some volumes (sticks, network drives) do not know that flag.
  return IsTaken(target) ? Fail(EEXIST) : rename(from, to) == 0;
}

bool RenameTo(const QString& source, const QString& target, bool replace) {
  return replace ? rename(QFile::encodeName(source), QFile::encodeName(target)) == 0
                 : RenameToFree(source, target);
}

bool CopyContent(int source, int target) {
  // One block of 1 MiB serves the whole file. Reading gives 0 at the end and -1 on failure, so the
  // last length decides the answer.
  std::vector<char> block(1 << 20);
  ssize_t length = 0;
  while ((length = read(source, block.data(), block.size())) > 0)
    if (!WriteAll(target, block.data(), length)) return false;
  return length == 0;
}

/// `flush` where the only other copy is about to go.
bool CopyRegularFile(const QString& source, const QString& target, bool replace, bool flush) {
  if (IsFolder(target)) return Fail(EISDIR);
  const bool isTaken = IsTaken(target);
  // A copy onto itself is refused even with leave to replace, also when the target is a link to
  // the source.
  if (isTaken && (!replace || IsSameFile(source, target))) return Fail(EEXIST);
  // Cleared so that a failure which sets no errno is reported as EIO and not as some older reason.
  errno = 0;
  QFile original(source);
  struct stat properties;
  if (!original.open(QIODevice::ReadOnly | QIODevice::Unbuffered) ||
      fstat(original.handle(), &properties) != 0)
    return Fail(errno ? errno : EIO);
  // Meant for the target's folder, because the rename at the end works only within one volume.
  // Until the automatic removal is switched off, each early return deletes the unfinished file.
  QTemporaryFile copy(UnfinishedFileIn(FolderOf(target)));
  if (!copy.open()) return Fail(errno ? errno : EIO);
  if (!CopyContent(original.handle(), copy.handle())) return Fail(errno);
  // Some volumes keep neither rights nor times, which is no reason to lose the copy. What comes from a
  // read-only disc should be no trouble later.
  const timespec times[] = {properties.st_atim, properties.st_mtim};
  KeepGroupOf(target, copy.handle());
  // A source with 0444 becomes 0644, and the mask drops the set-user and set-group bits.
  static_cast<void>(fchmod(copy.handle(), (properties.st_mode & 0777) | S_IWUSR));
  // Comes after the content, as each write would set the modification time anew.
  static_cast<void>(futimens(copy.handle(), times));
  // Replacing needs this even without a move: if the rename reached the disk before the content, a
  // power cut could cost the old file and the new one.
  if ((flush || isTaken) && fsync(copy.handle()) != 0) return Fail(errno);
  if (!RenameTo(copy.fileName(), target, replace)) return Fail(errno);
  copy.setAutoRemove(false);
  // The new name is content of the folder, so the folder must reach the disk, too, before the
  // original goes.
  return !flush || FlushToDisk(FolderOf(copy.fileName()));
}

/// What the target has under another spelling than the source, by the name in small letters. Of two names in
/// the source that differ by their case alone, neither may take the other's place.
QHash<QString, QString> OtherSpellings(const std::vector<TFolderEntry>& source, const QString& target) {
  // If the source has "Photo.jpg" and the target "photo.JPG", the result leads from "photo.jpg" to
  // "photo.JPG", and the copy goes to the existing name. Names that the source has in exactly the
  // same spelling are left out.
  QSet<QString> own;
  for (const TFolderEntry& entry : source) own.insert(entry.Name);
  QHash<QString, QString> others;
  for (const TFolderEntry& entry : ListEntries(target))
    if (!own.contains(entry.Name)) others.insert(entry.Name.toCaseFolded(), entry.Name);
  return others;
}

// Both folders must end in a slash. The first failure ends the work and leaves what was copied so
// far; clearing that away is up to the caller, as MoveFolder does.
bool CopyTree(const QString& source, const QString& target, TExisting existing, bool flush) {
  const bool replace = existing == TExisting::Replace;
  std::vector<TFolderEntry> entries;
  if (!ReadEntries(source, entries) || !CreateFolder(target)) return false;
  const QHash<QString, QString> spellings = OtherSpellings(entries, target);
  for (const TFolderEntry& entry : entries) {
    const QString from = source + entry.Name,
                  to = target + spellings.value(entry.Name.toCaseFolded(), entry.Name);
    // Folders are entered even under Keep, since files may be lacking further down.
    if (existing == TExisting::Keep && !entry.IsFolder && IsTaken(to)) continue;
    if (entry.IsLink) {
      std::error_code error;
      // copy_symlink fails on a taken name, so under Replace the old entry goes first. A folder,
      // or a link to one, is not removed, and the copying then fails.
      if (replace && !IsFolder(to)) fs::remove(ToPath(to), error);
      if (!error) fs::copy_symlink(ToPath(from), ToPath(to), error);
      if (error) return Report(error);
    } else if (entry.IsFolder) {
      if (!CopyTree(from + u'/', WithTrailingSlash(to), existing, flush)) return false;
    } else if (entry.IsFile && !CopyRegularFile(from, to, replace, flush)) {
      return false;
    }
  }
  return true;
}

/// Folders that came from a read-only disc hold on to their content.
void AllowChanges(const QString& folder) {
  static_cast<void>(chmod(QFile::encodeName(folder), S_IRWXU));  // who fails here fails at deleting again
  for (const TFolderEntry& entry : ListEntries(folder))
    if (entry.IsFolder && !entry.IsLink) AllowChanges(WithTrailingSlash(folder) + entry.Name);
}

// Stops at one letter, so the root "/" stays whole, while "/a//" becomes "/a".
QString WithoutTrailingSlash(QString folder) {
  while (folder.size() > 1 && folder.endsWith(u'/')) folder.chop(1);
  return folder;
}

/// Only the case of the name changes: then the target is the source, and keeps the spelling that was asked
/// for.
QString TargetOfMove(const QString& source, const QString& target) {
  const QString resolved = ResolvePath(target);
  if (resolved != source) return resolved;
  // When "/d/a.txt" is to become "/d/A.txt", both resolve to the first. The answer takes the
  // folder as found and the last name as it was asked for.
  const QString native = WithoutTrailingSlash(NativePath(target));
  return FolderOf(resolved) + FileNameOf(native);
}
}  // namespace

std::vector<TFolderEntry> ListEntries(const QString& folder) {
  std::vector<TFolderEntry> entries;
  if (!folder.isEmpty())
    ReadEntries(ResolvePath(folder), entries);  // a list for showing has what can be seen
  return entries;
}

QStringList ListFiles(const QString& folder, const QString& mask) {
  QStringList names;
  for (const TFolderEntry& entry : ListEntries(folder))
    if (entry.IsFile && MatchesMask(entry.Name, mask)) names += entry.Name;
  return names;
}

QStringList ListFolders(const QString& folder) {
  QStringList names;
  // Links to folders are listed here, though ListFilesDeep does not enter them.
  for (const TFolderEntry& entry : ListEntries(folder))
    if (entry.IsFolder) names += entry.Name;
  return names;
}

QStringList ListFilesDeep(const QString& folder, const QString& mask) {
  QStringList files;
  if (!folder.isEmpty()) AppendFilesDeep(WithTrailingSlash(ResolvePath(folder)), mask, files);
  return files;
}

bool MatchesMask(QStringView name, QStringView mask) {
  // One fitting mask is enough. "*.*" is answered apart, because MatchesOne would insist on the
  // dot and refuse "README".
  for (const QStringView one : mask.split(u';'))
    if (one == u"*.*" || MatchesOne(name, one.trimmed())) return true;
  return false;
}

bool CopyFileTo(const QString& source, const QString& target, bool replace) {
  if (source.isEmpty() || target.isEmpty()) return Fail(EINVAL);
  return CopyRegularFile(ResolvePath(source), ResolvePath(target), replace, false);
}

bool LinkFileTo(const QString& source, const QString& target) {
  const QString from = ResolvePath(source), to = ResolvePath(target);
  // A link is not made over a taken name. If that name is the same file already, nothing is left
  // to do; any other failure, be it a different file there or another volume, ends in a copy that
  // replaces the target.
  return link(QFile::encodeName(from), QFile::encodeName(to)) == 0 || IsSameFile(from, to) ||
         CopyFileTo(from, to);
}

bool MoveFileTo(const QString& source, const QString& target, bool replace) {
  const QString from = ResolvePath(source);
  if (!FileExists(from) || target.isEmpty()) return Fail(ENOENT);
  const QString to = TargetOfMove(from, target);
  if (IsFolder(to)) return Fail(EISDIR);
  if (RenameTo(from, to, replace)) return true;
  // Only another volume leads to a copy. It is flushed, file and folder, before the original is
  // deleted below.
  if (errno != EXDEV || !CopyRegularFile(from, to, replace, true)) return false;
  RemoveFile(from);  // on a read-only disc the original stays
  return true;
}

bool RemoveFile(const QString& file) {
  if (file.isEmpty()) return Fail(EINVAL);
  return unlink(QFile::encodeName(ResolvePath(file))) == 0 || errno == ENOENT;
}

bool CreateFolder(const QString& folder) {
  if (folder.isEmpty()) return Fail(EINVAL);
  std::error_code error;
  // Its own answer is false for a folder that was there already, so only the error counts.
  fs::create_directories(ToPath(WithoutTrailingSlash(ResolvePath(folder))), error);
  return Report(error);
}

void CreateFolderFor(const QString& file) {
  const QString folder = FolderOf(file);
  if (!CreateFolder(folder)) throw EFileError(folder, qt_error_string(errno), errno);
}

bool CopyFolder(const QString& source, const QString& target, TExisting existing) {
  if (!FolderExists(source) || target.isEmpty()) return Fail(ENOENT);
  const QString from = ResolvePath(source), to = ResolvePath(target);
  if (IsInsideFolder(to, from)) return Fail(EINVAL);  // it would never end
  return CopyTree(WithTrailingSlash(from), WithTrailingSlash(to), existing, false);
}

bool MoveFolder(const QString& source, const QString& target) {
  const QString from = WithoutTrailingSlash(ResolvePath(source));
  if (!FolderExists(source) || target.isEmpty()) return Fail(ENOENT);
  // TargetOfMove compares the names as text, so both must have lost their closing slash; otherwise
  // a change of case alone would not be noticed.
  const QString to = WithoutTrailingSlash(TargetOfMove(from, WithoutTrailingSlash(NativePath(target))));
  if (RenameToFree(from, to)) return true;
  if (errno != EXDEV) return false;
  // The failed rename does not tell whether the name is free. It must be, for after a failure
  // below everything under it is deleted as half a copy.
  if (IsTaken(to)) return Fail(EEXIST);
  if (!CopyTree(WithTrailingSlash(from), WithTrailingSlash(to), TExisting::Refuse, true)) {
    // Kept aside, because the deletion may change errno.
    const int reason = errno;
    RemoveFolder(to);  // half a copy would keep the next attempt from beginning
    return Fail(reason);
  }
  RemoveFolder(from);  // whatever cannot be deleted: the copy is whole, and the one to go on with
  return true;
}

bool RemoveFolder(const QString& folder) {
  const QString path = WithoutTrailingSlash(ResolvePath(folder));
  const QString name = FileNameOf(path);
  // A path without a last name, or one ending in "." or "..", is refused before anything is
  // deleted.
  if (name.isEmpty() || name == "." || name == "..") return Fail(EINVAL);
  if (!IsTaken(path)) return true;
  // A file of this name is refused and stays. A link to a folder passes, and remove_all then
  // deletes the link alone.
  if (!FolderExists(path)) return Fail(ENOTDIR);
  std::error_code error;
  fs::remove_all(ToPath(path), error);
  // One more attempt, with the rights widened. A link is left out, since chmod would reach through
  // it and change the folder behind.
  if (error == std::errc::permission_denied && !QFileInfo(path).isSymLink()) {
    AllowChanges(path);
    fs::remove_all(ToPath(path), error);
  }
  return Report(error);
}

bool RemoveChildFolder(const QString& parent, const QString& name) {
  if (parent.isEmpty() || !IsPlainName(name)) return Fail(EINVAL);
  return RemoveFolder(WithTrailingSlash(parent) + name);
}

TDateTime FileTime(const QString& file) {
  return FileExists(file) ? ToDateTime(QFileInfo(ResolvePath(file)).lastModified()) : 0;
}

TFileStamp FileStamp(const QString& file) {
  struct stat entry;
  const bool isFile =
      !file.isEmpty() && stat(QFile::encodeName(ResolvePath(file)), &entry) == 0 && S_ISREG(entry.st_mode);
  // Anything but a regular file, a folder included, gets the empty stamp. Its size of -1 goes on
  // to FileSize, and HasContent takes it for no content.
  if (!isFile) return {};
  // 3 seconds and 5 nanoseconds give 3000000005. The seconds are made 64 bits wide before they are
  // multiplied, so the product does not overflow a narrower type.
  return {entry.st_size, qint64{entry.st_mtim.tv_sec} * 1'000'000'000 + entry.st_mtim.tv_nsec};
}

qint64 FileSize(const QString& file) { return FileStamp(file).Size; }

bool HasContent(const QString& file) { return FileSize(file) > 0; }

qint64 FolderSize(const QString& folder) {
  qint64 size = 0;
  for (const QString& file : ListFilesDeep(folder)) {
    struct stat entry;
    // ListFilesDeep also names links to files; looking at the entry itself leaves them out, as
    // their content lies elsewhere. A file that has vanished meanwhile adds nothing.
    if (lstat(QFile::encodeName(file), &entry) == 0 && S_ISREG(entry.st_mode)) size += entry.st_size;
  }
  return size;
}

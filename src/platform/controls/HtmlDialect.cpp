/*
 * Turns old HTML into a laid out document in two passes. TRewriter first rewrites the text: font
 * tags become styled spans, crossed or unclosed formats are nested properly, and column tags
 * become marked numbers. After Qt has read the result, SetColumns replaces these marks in the
 * document with tabs and gives their paragraphs matching tab stops. The marks have to survive Qt's
 * reader, which is why they are characters and not tags.
 */
#include "platform/controls/HtmlDialect.h"

#include <QMap>
#include <QRegularExpression>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>

#include <algorithm>
#include <vector>

namespace {
/// `<IND x="20">` travels through Qt's reader as these two characters around the number.
constexpr QChar ColumnBegin(0xE000), ColumnEnd(0xE001);

struct TTag {
  QString Name;  ///< in lower case
  QMap<QString, QString> Attributes;
  bool IsClosing = false;
  qsizetype End = 0;  ///< behind the ">"
};

bool IsNameCharacter(QChar c) { return c.isLetterOrNumber() || c == '-' || c == '_' || c == ':'; }

/// The tag that begins at the "<"; its name is empty where the "<" is only a character.
TTag ReadTag(const QString& text, qsizetype at) {
  TTag tag;
  const auto size = text.size();
  const auto skip_blanks = [&] {
    while (at < size && text[at].isSpace()) ++at;
  };
  const auto name = [&] {
    const auto begin = at;
    while (at < size && IsNameCharacter(text[at])) ++at;
    return text.mid(begin, at - begin).toLower();
  };
  ++at;
  tag.IsClosing = at < size && text[at] == '/';
  if (tag.IsClosing) ++at;
  tag.Name = name();
  while (at < size && text[at] != '>') {
    skip_blanks();
    const QString key = name();
    // Whatever cannot begin a name, such as the slash in <br/>, is skipped one character at a
    // time, so the loop moves on.
    if (key.isEmpty()) {
      if (at < size && text[at] != '>') ++at;
      continue;
    }
    skip_blanks();
    QString value;
    if (at < size && text[at] == '=') {
      ++at;
      skip_blanks();
      const QChar quote = at < size ? text[at] : QChar();
      const bool quoted = quote == '"' || quote == '\'';
      if (quoted) ++at;
      // A quoted value runs to the same quote and may hold blanks and ">"; a bare one ends at
      // either. If the closing quote is missing, the value takes the rest of the text.
      const auto begin = at;
      while (at < size && (quoted ? text[at] != quote : !text[at].isSpace() && text[at] != '>')) ++at;
      value = text.mid(begin, at - begin);
      if (quoted) ++at;
    }
    tag.Attributes.insert(key, value);
  }
  // Without a ">" the position is at or behind the end of the text, and End must not exceed its
  // size.
  tag.End = std::min(size, at + 1);
  return tag;
}

// A sign counts from step 3, whatever the font around it: "+1" gives step 4, which is 14 points,
// and "-1" gives step 2, which is 10. "12" is above 7 and stays 12 points, while "+6" makes 9 and
// is held at step 7. A text that is no number counts as 0 and gets the smallest step.
double PointSize(const QString& size) {
  static const double Steps[] = {8, 10, 12, 14, 18, 24, 36};
  const bool relative = size.startsWith('+') || size.startsWith('-');
  const int number = size.toInt() + (relative ? 3 : 0);
  return number > 7 && !relative ? number : Steps[std::clamp(number, 1, 7) - 1];
}

QString FontStyle(const QMap<QString, QString>& font) {
  QString style;
  if (const QString face = font.value("face"); !face.isEmpty()) style += "font-family:'" + face + "';";
  if (const QString size = font.value("size"); !size.isEmpty())
    style += "font-size:" + QString::number(PointSize(size)) + "pt;";
  if (const QString color = font.value("color"); !color.isEmpty()) {
    // Old pages leave out the "#" before the six digits.
    static const QRegularExpression digits("^[0-9A-Fa-f]{6}$");
    style += (digits.match(color).hasMatch() ? "color:#" : "color:") + color + ";";
  }
  // The result goes into a style attribute in double quotes, which a quote in a font name would
  // otherwise end.
  return style.toHtmlEscaped();
}

/// Formats whose order of closing Qt's reader takes seriously: <b><i></b></i>.
bool IsFormat(const QString& name) {
  static const QStringList Formats = {"font", "span", "b",     "strong", "i",  "em",  "u",
                                      "s",    "a",    "small", "big",    "tt", "sub", "sup"};
  return Formats.contains(name);
}

/// Rewrites the dialect as HTML that Qt reads as it was meant.
class TRewriter {
 public:
  explicit TRewriter(const QString& html) : FHtml(html) {}

  QString Run() {
    for (qsizetype at = 0; at < FHtml.size();) {
      const auto next = FHtml.indexOf('<', at);
      FOut += QStringView(FHtml).mid(at, next < 0 ? -1 : next - at);
      if (next < 0) break;
      at = Tag(next);
    }
    while (!FOpen.empty()) CloseLast();
    return FOut;
  }

 private:
  struct TOpen {
    QString Name, Begin;
  };

  // Handles what begins at the "<" and returns where the text goes on. Comments and declarations
  // are dropped, and one without an end takes the rest of the text with it. A "<" without a name,
  // as in "a < b", is written as a character.
  qsizetype Tag(qsizetype at) {
    if (QStringView(FHtml).mid(at).startsWith(u"<!")) {
      const bool comment = QStringView(FHtml).mid(at).startsWith(u"<!--");
      const auto end = FHtml.indexOf(comment ? "-->" : ">", at);
      return end < 0 ? FHtml.size() : end + (comment ? 3 : 1);
    }
    const TTag tag = ReadTag(FHtml, at);
    if (tag.Name.isEmpty()) {
      FOut += "&lt;";
      return at + 1;
    }
    const QString source = FHtml.mid(at, tag.End - at);
    if (tag.Name == "ind")
      FOut += ColumnBegin + QString::number(tag.Attributes.value("x").toInt()) + ColumnEnd;
    else if (!IsFormat(tag.Name))
      FOut += source;
    else if (tag.IsClosing)
      Close(tag.Name);
    else
      Open(tag.Name, tag.Name == "font" ? "<span style=\"" + FontStyle(tag.Attributes) + "\">" : source);
    return tag.End;
  }

  void Open(const QString& name, const QString& begin) {
    FOpen.push_back({name, begin});
    FOut += begin;
  }

  void CloseLast() {
    const QString& name = FOpen.back().Name;
    // An opened font was written as a span, so it has to be closed as one.
    FOut += "</" + (name == "font" ? QString("span") : name) + ">";
    FOpen.pop_back();
  }

  /// What was opened since goes on behind the closed format; without a match nothing was meant.
  void Close(const QString& name) {
    const auto match =
        std::find_if(FOpen.rbegin(), FOpen.rend(), [&](const TOpen& open) { return open.Name == name; });
    if (match == FOpen.rend()) return;
    // For <b><i>x</b>y</i> the match lies one below the top, so keep is 1: i and b are closed,
    // then i is opened again, which gives <b><i>x</i></b><i>y</i>. The formats to reopen are
    // copied first because CloseLast takes them off the stack.
    const auto keep = static_cast<size_t>(match - FOpen.rbegin());
    std::vector<TOpen> reopened(FOpen.end() - static_cast<std::ptrdiff_t>(keep), FOpen.end());
    for (size_t i = 0; i <= keep; ++i) CloseLast();
    for (const auto& open : reopened) Open(open.Name, open.Begin);
  }

  const QString& FHtml;
  QString FOut;
  std::vector<TOpen> FOpen;
};

/// A line with columns becomes a paragraph of its own, for tab stops belong to paragraphs.
void SetColumns(QTextDocument& document) {
  for (auto block = document.begin(); block.isValid(); block = block.next()) {
    if (!block.text().contains(ColumnBegin)) continue;
    // Splits off the first line alone. The cursor then stands at the start of the new block, so
    // one position back lies in the first line, which is handled now; the rest gets its turn as
    // the next block.
    if (const auto line_break = block.text().indexOf(QChar::LineSeparator); line_break >= 0) {
      QTextCursor cursor(&document);
      cursor.setPosition(block.position() + static_cast<int>(line_break));
      cursor.deleteChar();
      cursor.insertBlock();
      block = document.findBlock(cursor.position() - 1);
    }
    QList<QTextOption::Tab> stops;
    // A mark at 20 between A and B leaves A, a tab and B, with a stop at 20. Each replacement
    // shortens the text, so it is read and searched anew, and the stops end up in the order of
    // their tabs.
    for (auto begin = block.text().indexOf(ColumnBegin); begin >= 0;
         begin = block.text().indexOf(ColumnBegin)) {
      // Relies on TRewriter writing both marks as a pair.
      const auto end = block.text().indexOf(ColumnEnd, begin);
      stops.append({block.text().mid(begin + 1, end - begin - 1).toDouble(), QTextOption::LeftTab});
      QTextCursor cursor(&document);
      cursor.setPosition(block.position() + static_cast<int>(begin));
      cursor.setPosition(block.position() + static_cast<int>(end) + 1, QTextCursor::KeepAnchor);
      const auto format = cursor.charFormat();
      cursor.insertText(QString('\t'), format);
    }
    QTextBlockFormat format = block.blockFormat();
    format.setTabPositions(stops);
    QTextCursor(block).setBlockFormat(format);
  }
}
}  // namespace

void SetOldHtml(QTextDocument& document, const QString& html) {
  document.setHtml(TRewriter(html).Run());
  if (!html.contains("<ind", Qt::CaseInsensitive)) return;
  // Where a text has passed its column already, only a small gap follows.
  QTextOption option = document.defaultTextOption();
  option.setTabStopDistance(8);
  document.setDefaultTextOption(option);
  SetColumns(document);
}

/*
 * Checks how XML is read from bytes in several encodings, searched and changed through nodes, and
 * written back as UTF-8. Reading is lenient about what old files contain, such as names that begin
 * with a digit or forbidden characters, but broken structure throws EXmlSyntaxError and leaves the
 * loaded document as it was. Nodes are light handles into a document: a search that finds nothing
 * gives an empty node, which can still be read and written without effect. Many tests go round
 * through bytes and compare the result with what went in.
 */
#include "platform/files/SafeFile.h"
#include "platform/xml/Xml.h"

#include <QTemporaryDir>

namespace {

// Reads and saves in one go, then cuts off the declaration up to and including its "?>". This
// relies on ToBytes writing one: without it, indexOf would give -1 and the first character of the
// content would be lost.
QByteArray Rewritten(const QByteArray& bytes) {
  const QByteArray saved = TXmlDocument::FromBytes(bytes)->ToBytes(TXmlLayout::Compact);
  return saved.mid(saved.indexOf("?>") + 2);
}

}  // namespace

TEST(Xml, KeepsWhatOldFilesHold) {
  // Some rows need a second look. In x='&#&#1;2;' dropping the forbidden &#1; joins the rest to
  // &#2;, so the ampersand is escaped to keep that from becoming a reference. A line end in an
  // attribute becomes one blank, while &#13;&#10; stays as written. The UTF-16 row gives its
  // length, 10, because its text contains zero bytes.
  const struct {
    const char* Name;
    QByteArray Read;
    QByteArray Written;
  } cases[] = {
      {"attribute order", "<a z='1' b='2' m='3'/>", R"(<a z="1" b="2" m="3"/>)"},
      {"line ends and blanks in texts", "<a><b>x\r\ny\rz\n</b><c> \r\n </c></a>",
       "<a><b>x\r\ny\rz\n</b><c> \r\n </c></a>"},
      {"blanks between elements go", "<a>\r\n  <b/>\r\n</a>\r\n", "<a><b/></a>"},
      {"comments go", "<!-- x --><a><!-- <0> --><b/></a><!-- y -->", "<a><b/></a>"},
      {"names that begin with a digit", "<a><0 x='<1'><12>t</12></0><b>&lt;3</b><![CDATA[<4>]]></a>",
       R"(<a><0 x="&lt;1"><12>t</12></0><b>&lt;3</b><![CDATA[<4>]]></a>)"},
      {"line ends in attributes", "<a x='1\r\n2\t3&#13;&#10;4'/>", R"(<a x="1 2 3&#13;&#10;4"/>)"},
      {"forbidden characters go", "<a x='1&#1;2'>\x01v&#x1f;w\x0b&#65;&#xFFFF;</a>", R"(<a x="12">vwA</a>)"},
      {"what is left makes no new reference", "<a x='&#&#1;2;'>&#\x01 3;&#\x01\x34;</a>",
       R"(<a x="&amp;#2;">&amp;# 3;</a>)"},
      {"Windows-1252 without a declaration", "<a x='\xFC'>\xDF\x80</a>", "<a x=\"ü\">ß€</a>"},
      {"one stray byte among UTF-8", "<a x='üö'>\xFC</a>", "<a x=\"üö\">ü</a>"},
      {"declared Windows-1252", "<?xml version='1.0' encoding='Windows-1252'?><a>\xC3\xA4</a>", "<a>Ã¤</a>"},
      {"declared Latin 1", "<?xml version=\"1.0\" encoding=\"ISO-8859-1\"?><a>\x84\xE4\x93</a>",
       "<a>„ä“</a>"},
      {"declared Windows-1250", "<?xml version=\"1.0\" encoding=\"windows-1250\"?><a>\xB9</a>", "<a>ą</a>"},
      {"UTF-16 named in a file of bytes", "<?xml version=\"1.0\" encoding=\"UTF-16\"?><a>ä</a>", "<a>ä</a>"},
      {"byte-order mark", "\xEF\xBB\xBF<?xml version=\"1.0\"?><a>ä</a>", "<a>ä</a>"},
      {"UTF-16", QByteArray("\xFF\xFE<\0a\0/\0>\0", 10), "<a/>"},
      {"document types are passed over", "<!DOCTYPE a [<!ENTITY e SYSTEM 'file:///etc/passwd'>]><a>&e;</a>",
       "<a>&amp;e;</a>"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    const QByteArray written = Rewritten(each.Read);
    EXPECT_EQ(written, each.Written);
    // The written form must be stable: reading and saving it again changes nothing, so repeated
    // saving cannot make a file drift.
    EXPECT_EQ(Rewritten(written), written);
  }
}

TEST(Xml, RefusesDamagedContentAndKeepsTheOldOne) {
  // One document serves for all the damaged inputs, so the check of its root shows that a failed
  // Load replaces nothing.
  const auto document = TXmlDocument::FromBytes("<old/>");
  for (const char* damaged :
       {"", "  ", "text", "<a>", "<a></b>", "<a/><b/>", "<a/>ttings>", "x<a/>", "<a x=1/>", "<a", "<?xml"}) {
    SCOPED_TRACE(damaged);
    EXPECT_THROW(document->Load(damaged), EXmlSyntaxError);
    EXPECT_TRUE(document->Root().HasName("old"));
  }
  try {
    document->Load("<a>\n<b>\n</a>");
    FAIL();
  } catch (const EXmlSyntaxError& error) {
    EXPECT_NE(QString(error.what()).indexOf("line 3"), -1) << error.what();
  }
}

/// A file is parsed where it was read to, and the parser moves texts while it does so.
TEST(Xml, NamesTheLineOfADamagedFile) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("Damaged.xml");
  const QByteArray damaged = "<a>\n<b x='1\n\n2&amp;'>&lt;&lt;\n\n</b>\n<c>\n</a>";
  WriteFileSafely(file, damaged);
  // Gives the message of the syntax error, or "none" if nothing was thrown, which then fails the
  // search for the line. Both ways of reading must give the same message.
  const auto complaint = [](const auto& read) -> std::string {
    try {
      read();
      return "none";
    } catch (const EXmlSyntaxError& error) {
      return error.what();
    }
  };
  const std::string ofFile = complaint([&] { TXmlDocument::FromFile(file); });
  EXPECT_NE(ofFile.find("line 8"), std::string::npos) << ofFile;
  EXPECT_EQ(ofFile, complaint([&] { TXmlDocument::FromBytes(damaged); }));
}

TEST(Xml, FindsNamesOfAnyLength) {
  // The lengths lie close on both sides of 32, plus one very short and one long. The umlauts take
  // two bytes each in UTF-8, so their byte length is twice the number given here.
  for (const int length : {1, 30, 31, 32, 33, 100}) {
    const QString name(length, 'n'), umlauts(length, u'ü');
    const auto document = TXmlDocument::Create("r");
    // The longer name is appended first, so a search that compared just the beginning would stop
    // at the wrong element.
    for (const QString& each : {name + 'n', name, umlauts})
      document->Root().Append(each).SetAttribute(each, each);
    EXPECT_EQ(document->Root().Child(name).AttributeOr(name), name) << length;
    EXPECT_TRUE(document->Root().Find(umlauts).AttributeIs(umlauts, umlauts)) << length;
    EXPECT_FALSE(document->Root().Child(name).HasAttribute(name + 'n')) << length;
  }
}

TEST(Xml, FindsElementsInBothManners) {
  const auto document =
      TXmlDocument::FromBytes("<r><Item n='1'/>text<item n='2'><Deep/></item><ITEM n='3'/></r>");
  const TXmlNode root = document->Root();
  // Child compares names exactly and so passes over Item, while Find ignores case and takes the
  // first match in document order. Neither accepts the beginning or an extension of a name.
  EXPECT_EQ(root.Child("item").AttributeOr("n"), "2");
  EXPECT_EQ(root.Child(QString("ITEM")).AttributeOr("n"), "3");
  EXPECT_EQ(root.Find("iTEM").AttributeOr("n"), "1");
  EXPECT_FALSE(root.Find("ite"));
  EXPECT_FALSE(root.Find("items"));
  // FindDeep also ignores case and looks below the children; the element without descendants gives
  // an empty node.
  EXPECT_EQ(root.FindDeep("deep").Parent(), root.Child("item"));
  EXPECT_FALSE(root.Child("Item").FindDeep("deep"));
  // The text between the elements is not counted, so the indexes run from 0 to 2, and those
  // outside give an empty node.
  EXPECT_EQ(root.ChildCount(), 3);
  EXPECT_EQ(root.ChildAt(2).AttributeOr("n"), "3");
  EXPECT_FALSE(root.ChildAt(3));
  EXPECT_FALSE(root.ChildAt(-1));
  EXPECT_FALSE(root.Parent());
}

TEST(Xml, TellsMissingFromEmpty) {
  const auto document = TXmlDocument::FromBytes("<r empty='' N='x'/>");
  TXmlNode root = document->Root();
  // An attribute that is there but empty gives an empty string, a missing one gives nothing.
  // Attribute names are matched by case, so N is not found as n.
  EXPECT_EQ(root.Attribute("empty"), QString(""));
  EXPECT_EQ(root.Attribute("n"), std::nullopt);
  EXPECT_TRUE(root.AttributeIs("N", "x"));
  EXPECT_FALSE(root.AttributeIs("missing", ""));
  TXmlNode none = root.Child("none");
  none.SetAttribute("a", "b");
  none.SetText("x");
  EXPECT_FALSE(none.Append("c"));
  // The empty node has kept nothing of what was set above: its text is empty and the attribute
  // falls back to "?".
  EXPECT_EQ(none.Text() + none.AttributeOr("a", "?"), "?");
}

TEST(Xml, WhatIsWrittenCanBeReadAgain) {
  const auto document = TXmlDocument::Create("r");
  TXmlNode root = document->Root();
  const QString text =
      QString("a\x01\r\n\t<&>\"' ]]> ") + QChar(0xFFFF) + "ü€" + QString::fromUcs4(U"\U0001F600");
  root.SetAttribute("x", text);
  TXmlNode zero = root.Append("0");
  zero.Append("child");
  zero.SetText("old");
  // The second call replaces "old" rather than adding to it, and the child element stays, as its
  // count shows below. The indented layout must not add blanks to this mix of text and element.
  zero.SetText(text);
  for (const TXmlLayout layout : {TXmlLayout::Indented, TXmlLayout::Compact}) {
    const auto again = TXmlDocument::FromBytes(document->ToBytes(layout));
    QString expected = text;
    expected.remove(QChar(1)).remove(QChar(0xFFFF));
    EXPECT_EQ(again->Root().AttributeOr("x"), expected);
    EXPECT_EQ(again->Root().Child("0").Text(), expected);
    EXPECT_EQ(again->Root().Child("0").ChildCount(), 1);
  }
  for (const char* name : {"", "a b", "a>", "-a"}) EXPECT_THROW(root.Append(name), EXmlSyntaxError) << name;
  // A digit may begin the name of an element, as above, but not that of an attribute.
  EXPECT_THROW(root.SetAttribute("0", "x"), EXmlSyntaxError);
}

TEST(Xml, CopiesBetweenDocuments) {
  const auto target = TXmlDocument::Create("r");
  {
    const auto source = TXmlDocument::FromBytes("<s><a x='1'><b>t</b></a></s>");
    // The source is destroyed at the end of this block, so the copy must belong wholly to the
    // target.
    target->Root().AppendCopy(source->Root().Child("a"));
  }
  EXPECT_EQ(target->Root().Child("a").Child("b").Text(), "t");
  // Removes the content but keeps the attributes. The expected bytes also show that ToBytes
  // indents when no layout is given.
  target->Root().Child("a").Clear();
  EXPECT_EQ(target->ToBytes(), "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<r>\n  <a x=\"1\" />\n</r>\n");
}

TEST(Xml, TakesEndlessNestingForDamage) {
  const auto nested = [](int levels) {
    return QByteArray("<a>").repeated(levels) + QByteArray("</a>").repeated(levels);
  };
  // Depth counts, not the number of elements: three branches of 200 levels make 600 elements but
  // never go deeper than 201 with the root. The 10,000 levels below end in an ordinary exception.
  EXPECT_NO_THROW(TXmlDocument::FromBytes("<root>" + nested(200).repeated(3) + "</root>"));
  EXPECT_THROW(TXmlDocument::FromBytes("<root><b/>" + nested(10'000) + "</root>"), EXmlSyntaxError);
}

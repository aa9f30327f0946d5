#include "foundation/core/Exceptions.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "foundation/xml/XmlTools.h"
#include "support/RecordingLogger.h"

namespace {

const TDomXmlWrapper Wrapper;

/// What a strict read gives: its value as a text, or the class and message of its exception.
template <class F>
QString Outcome(F read) {
  try {
    const auto value = read();
    if constexpr (std::is_same_v<decltype(value), const QString>)
      return value;
    else
      return QString::number(value);
  } catch (const EBaseException& error) {
    return error.ClassName() + ": " + error.Message();
  }
}

std::shared_ptr<TXmlDocument> Document(const QByteArray& xml) { return TXmlDocument::FromBytes(xml); }

}  // namespace

TEST(DomXmlWrapper, ReadsAttributesStrictlyAndWithDefault) {
  const QString missing = "EXmlAttributeNotFound: Attribute does not exists";
  const QString empty = "EXmlAttributeIsEmpty: Attribute is empty";
  const QString noBoolean = "EXmlAttributeConvertError: Attribute is not valid boolean value";
  const auto noInteger = [](const QString& value) {
    return "EXmlAttributeConvertError: Attribute-value \"" + value + "\" is not valid integer value";
  };
  const struct {
    const char* Attribute;
    QString String, Integer, Boolean;
    QString DefaultString;
    int DefaultInteger;
    bool DefaultBoolean;  // the default is false
  } cases[] = {
      {"", missing, missing, missing, "?", 7, false},
      {"a=''", empty, noInteger(""), empty, "?", 7, false},
      {"a='12'", "12", "12", "1", "12", 12, true},
      {"a='-1'", "-1", "-1", "1", "-1", -1, true},
      {"a='0'", "0", "0", "0", "0", 0, false},
      {"a='12x'", "12x", noInteger("12x"), noBoolean, "12x", 7, false},
      {"a='TRUE'", "TRUE", noInteger("TRUE"), "1", "TRUE", 7, true},
      {"a='yes'", "yes", noInteger("yes"), noBoolean, "yes", 7, false},
      {"a='3000000000'", "3000000000", noInteger("3000000000"), "1", "3000000000", 7, true},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Attribute);
    const auto document = Document(QByteArray("<n ") + each.Attribute + "/>");
    const TXmlNode node = document->Root();
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadAttributeString(node, "a"); }), each.String);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadAttributeInteger(node, "a"); }), each.Integer);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadAttributeBool(node, "a"); }), each.Boolean);
    EXPECT_EQ(Wrapper.ReadAttributeString(node, "a", "?"), each.DefaultString);
    EXPECT_EQ(Wrapper.ReadAttributeInteger(node, "a", 7), each.DefaultInteger);
    EXPECT_EQ(Wrapper.ReadAttributeBool(node, "a", false), each.DefaultBoolean);
  }
  EXPECT_EQ(Wrapper.ReadAttributeInt64(Document("<n a='3000000000'/>")->Root(), "a"), 3'000'000'000);
  EXPECT_EQ(Outcome([] { return Wrapper.ReadAttributeString({}, "a"); }),
            "EXmlNodeNotAssigned: Node is not assigned");
}

TEST(DomXmlWrapper, NamesTheOperationThatFailed) {
  try {
    Wrapper.ReadAttributeInteger(Document("<n/>")->Root(), "a");
    FAIL();
  } catch (const EXmlAttributeNotFound& error) {
    EXPECT_EQ(error.RaisedIn(), "TDomXmlWrapper.ReadAttributeInteger");
    EXPECT_EQ(error.NodeName() + '/' + error.AttrName(), "n/a");
  }
}

TEST(DomXmlWrapper, ReadsTextsOfElementsAndChildren) {
  const auto document = Document("<n><a>5</a><b/><c>x</c><d><e/></d><f>True</f></n>");
  const TXmlNode node = document->Root();
  const QString empty = "EXmlNodeIsEmpty: Node is empty";
  const QString noInteger = "EXmlNodeValueConvertError: Value is not valid integer";
  const QString noBoolean = "EXmlNodeValueConvertError: Value is not valid boolean";
  const QString missing = "EXmlNodeNotAssigned: Node is not assigned";
  const QString mixed = "EXmlNodeException: Element does not contain a single text node";
  const struct {
    const char* Child;
    QString String, Integer, Boolean;
    QString DefaultString;
    int DefaultInteger;
    bool DefaultBoolean;
  } cases[] = {
      {"a", "5", "5", "1", "5", 5, true},
      {"b", empty, noInteger, empty, "?", 7, false},
      {"c", "x", noInteger, noBoolean, "x", 7, false},
      {"d", mixed, mixed, mixed, "?", 7, false},
      {"f", "True", noInteger, "1", "True", 7, true},
      {"A", missing, missing, missing, "?", 7, false},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Child);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadChildString(node, each.Child); }), each.String);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadChildInteger(node, each.Child); }), each.Integer);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadChildBool(node, each.Child); }), each.Boolean);
    const TXmlNode child = node.Child(each.Child);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadString(child); }), each.String);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadInteger(child); }), each.Integer);
    EXPECT_EQ(Outcome([&] { return Wrapper.ReadBool(child); }), each.Boolean);
    EXPECT_EQ(Wrapper.ReadChildString(node, each.Child, "?"), each.DefaultString);
    EXPECT_EQ(Wrapper.ReadChildInteger(node, each.Child, 7), each.DefaultInteger);
    EXPECT_EQ(Wrapper.ReadChildBool(node, each.Child, false), each.DefaultBoolean);
  }
}

TEST(DomXmlWrapper, WritesValues) {
  const auto document = TXmlDocument::Create("n");
  const TXmlNode node = document->Root();
  Wrapper.WriteAttributeString(node, "s", "x");
  Wrapper.WriteAttributeInteger(node, "i", -5);
  Wrapper.WriteAttributeBool(node, "b", true);
  Wrapper.WriteAttributeString(node, "s", "y");
  Wrapper.WriteChildInteger(node, "count", 5);
  Wrapper.WriteChildInteger(node, "count", 6);
  Wrapper.WriteChildBool(node, "done", false);
  Wrapper.WriteString(Wrapper.NodeFindOrCreate(node, "text"), "t");
  EXPECT_EQ(Wrapper.NodeFindOrCreate(node, "text").Text(), "t");
  EXPECT_EQ(document->ToBytes(TXmlLayout::Compact).mid(38),
            R"(<n s="y" i="-5" b="true"><count>6</count><done>false</done><text>t</text></n>)");
  EXPECT_THROW(Wrapper.WriteAttributeString({}, "a", "x"), EXmlNodeNotAssigned);
  EXPECT_THROW(Wrapper.WriteAttributeString(node, "", "x"), EXmlAttributeException);
  EXPECT_THROW(Wrapper.WriteChildString({}, "a", "x"), EXmlNodeNotAssigned);
}

TEST(DomXmlWrapper, FindsNodesByAttributes) {
  const auto document = Document(
      "<n><x id='1'/><item k='1'/><ITEM id='ABC' n='1' size='20X30'/><item id='abc' n='2' "
      "Size='20x30'/><item id=''/></n>");
  const TXmlNode node = document->Root();
  EXPECT_EQ(Wrapper.NodeByAttributeValue(node, "item", "id", "abc").AttributeOr("n"), "1");
  EXPECT_THROW(Wrapper.NodeByAttributeValue(node, "item", "id", "none"), EXmlAttributeIsEmpty);
  EXPECT_FALSE(Wrapper.NodeByAttributeValue(node, "x", "ID", "1"));
  EXPECT_EQ(NodeByAttributesValues(node, "item", "ID; size", "ABC;20X30;").AttributeOr("n"), "2");
  EXPECT_FALSE(NodeByAttributesValues(node, "item", "id;size", "abc"));
  EXPECT_FALSE(NodeByAttributesValues(node, "item", "", ""));
}

TEST(DomXmlWrapper, MakesPairsOfAttributes) {
  const auto document =
      Document("<n><a article='A1' size='20x30' value='5'/><b value='5'/><c k='1' value='x' de='6'/></n>");
  const TXmlNode node = document->Root();
  QString key, text;
  int value = 0;
  Wrapper.KeyAndValueFromAttributes(node.Child("a"), key, value);
  EXPECT_EQ(key, "A1;20x30");
  EXPECT_EQ(value, 5);
  Wrapper.KeyAndValueFromAttributes(node.Child("c"), key, text, "de");
  EXPECT_EQ(key + '=' + text, "1;x=6");
  EXPECT_THROW(Wrapper.KeyAndValueFromAttributes(node.Child("c"), key, value), EXmlAttributeConvertError);
  EXPECT_THROW(Wrapper.KeyAndValueFromAttributes(node.Child("a"), key, text, "de"), EXmlAttributeNotFound);
  try {
    Wrapper.KeyAndValueFromAttributes(node.Child("b"), key, value);
    FAIL();
  } catch (const EXmlAttributeNotFound& error) {
    EXPECT_EQ(error.AttrName(), "no key attributes");
  }
}

TEST(DomXmlWrapper, ReadsAndWritesDates) {
  const auto document = TXmlDocument::Create("n");
  TXmlNode node = document->Root();
  const TDateTime day = *TextToDateTime(u"05.03.2024");
  const TDateTime moment = *TextToDateTime(u"05.03.2024 14:07:09") + 0.045 / 86400;
  Wrapper.WriteAttributeDateTimeW3C(node, "day", day);
  Wrapper.WriteAttributeDateTimeW3C(node, "moment", moment);
  Wrapper.WriteAttributeDateTime(node, "local", moment);
  EXPECT_EQ(node.AttributeOr("day"), "2024-03-05");
  EXPECT_EQ(node.AttributeOr("moment"), "2024-03-05T14:07:09.045Z");
  EXPECT_EQ(node.AttributeOr("local"), "05.03.2024 14:07:09");
  EXPECT_NEAR(Wrapper.ReadAttributeDateTimeW3C(node, "moment"), moment, 1e-9);

  const struct {
    const char* Text;
    const char* Read;
  } cases[] = {{"2024-03-05T14:07", "05.03.2024 00:00:00"},
               {"2024-03-05T14:07:09+02:00", "05.03.2024 14:07:09"},
               {"2024-03-05T14:07:xx.5Z", "05.03.2024 14:07:00"},
               {"2024-13-05", ""},
               {"2024-03-05T25:07:00", ""},
               {"", ""}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Text);
    node.SetAttribute("a", each.Text);
    const TDateTime read = Wrapper.ReadAttributeDateTimeW3C(node, "a", 0);
    EXPECT_EQ(read == 0 ? "" : FormatDateTime("dd.mm.yyyy hh:nn:ss", read), each.Read);
    if (read == 0) {
      EXPECT_THROW(Wrapper.ReadAttributeDateTimeW3C(node, "a"), EXmlAttributeConvertError);
    }
  }
  EXPECT_THROW(Wrapper.ReadAttributeDateTime(node, "day"), EXmlAttributeConvertError);
  const TRecordingLog log;
  EXPECT_EQ(Wrapper.ReadAttributeDateTime(node, "day", 3), 3);
  EXPECT_EQ(log.Count("INFO TDomXmlWrapper.ReadAttributeDateTime: Attribute \"day\""), 1);
}

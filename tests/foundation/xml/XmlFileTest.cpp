#include "foundation/core/Exceptions.h"
#include "foundation/xml/BaseNodeReader.h"
#include "foundation/xml/DomXmlBroker.h"
#include "foundation/xml/DomXmlValidator.h"
#include "foundation/xml/XmlTools.h"
#include "platform/files/SafeFile.h"

namespace {

class TNote : public TEntity {
  LOGGED_CLASS(TNote)

 public:
  void Assign(const TEntity& source) override { Text = dynamic_cast<const TNote&>(source).Text; }
  QString Text;
};

class TNoteReader : public TDomXmlReader<std::unique_ptr<TNote>> {
  LOGGED_CLASS(TNoteReader)

 public:
  using TDomXmlReader::TDomXmlReader;

 protected:
  std::unique_ptr<TNote> Load(TXmlNode root) override {
    CreateValidator()->CheckNodeName(root, "note", "TNoteReader.Load");
    auto note = std::make_unique<TNote>();
    note->Text = CreateWrapper()->ReadAttributeString(root, "text");
    if (note->Text == "unnamed") Raise(EReadException("bad", TSource("")));
    note->Change();
    return note;
  }
};

class TNoteWriter : public TDomXmlWriter<TNote> {
  LOGGED_CLASS(TNoteWriter)

 public:
  using TDomXmlWriter::TDomXmlWriter;

 protected:
  void Save(const QString& filename, const std::shared_ptr<TXmlDocument>& document, TNote& note) override {
    document->SetRoot("note").SetAttribute("text", note.Text);
    CreateWrapper()->SaveToFile(document, filename);
  }
  void Remove(const QString& filename, const std::shared_ptr<TXmlDocument>& document, TNote&) override {
    document->SetRoot("note");
    CreateWrapper()->SaveToFile(document, filename);
  }
};

class TNoteBroker : public TVaryingXmlFileBroker<TNote> {
  LOGGED_CLASS(TNoteBroker)

 public:
  QString LastId;

 protected:
  std::shared_ptr<IReader<std::unique_ptr<TNote>>> CreateReader(const QString& filename,
                                                                const QString& id) override {
    LastId = id;
    return std::make_shared<TNoteReader>(filename);
  }
  std::shared_ptr<IWriter<TNote>> CreateWriter(const QString& filename, const QString&) override {
    return std::make_shared<TNoteWriter>(filename);
  }
};

}  // namespace

TEST(XmlFile, ABrokerBringsAnEntityBackUnchanged) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("Ferien 2024.prj");
  TNoteBroker broker;
  TNote note;
  note.Text = "Grüße";
  note.Change();
  broker.SaveObject(note, file);
  EXPECT_FALSE(note.GetChanged());

  const auto again = broker.GetObject(TEntityClass::Of<TNote>(), file);
  EXPECT_EQ(dynamic_cast<TNote&>(*again).Text, "Grüße");
  EXPECT_FALSE(again->GetChanged());
  EXPECT_EQ(broker.LastId, "Ferien 2024");

  broker.DeleteObject(note, file);
  EXPECT_THROW(broker.GetObject(TEntityClass::Of<TNote>(), file), EXmlAttributeNotFound);

  note.Change();
  EXPECT_THROW(broker.SaveObject(note, folder.filePath("missing/x.prj")), EWriteException);
  EXPECT_TRUE(note.GetChanged());
}

TEST(XmlFile, ReportsDamageWithTheFilesName) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("Note.xml");
  EXPECT_THROW(TNoteReader(file).Read(), EFileNotExists);
  const struct {
    const char* Content;
    QString Message, Source;
  } cases[] = {
      {"<note", "Error \"Error parsing start element tag (line 1)\" parsing XML in File Note.xml", file},
      {"<Note/>", "Element with Name \"note\" expected but \"Note\" found", "note"},
      {"<note text='unnamed'/>", "bad", file},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Content);
    WriteFileSafely(file, QByteArray(each.Content));
    try {
      TNoteReader(file).Read();
      FAIL();
    } catch (const EReadException& error) {
      EXPECT_EQ(error.Message(), each.Message);
      EXPECT_EQ(error.Source(), each.Source);
    }
  }
}

TEST(XmlFile, NodeReadersNameTheElement) {
  class TReader : public TBaseNodeReader {
    LOGGED_CLASS(TReader)

   public:
    void Read(TXmlNode node) {
      try {
        TDomXmlWrapper().ReadAttributeString(node, "id");
      } catch (const std::exception& error) {
        HandleException(error, node, "Read");
      }
    }
  } reader;
  const auto document = TXmlDocument::FromBytes("<settings><urls><url/></urls></settings>");
  const TXmlNode url = document->Root().FindDeep("url");
  EXPECT_EQ(reader.GetXmlPath(url), R"(settings\urls\url)");
  EXPECT_EQ(reader.GetXmlPath(document->Root()), "settings");
  try {
    reader.Read(url);
    FAIL();
  } catch (const EReadException& error) {
    EXPECT_EQ(error.Message(), "Error \"Attribute does not exists\" while reading Node \"url\"");
    EXPECT_EQ(error.Source(), "url");
    EXPECT_EQ(error.RaisedIn(), "TReader.Read");
    EXPECT_TRUE(error.InnerException());
  }
}

TEST(XmlFile, ChecksStructureAndForm) {
  const TDomXmlValidator validator;
  const auto document = TXmlDocument::FromBytes("<a><b/></a>");
  EXPECT_NO_THROW(validator.CheckChildNodesExists(document->Root(), "b", "T.M"));
  EXPECT_THROW(validator.CheckChildNodesExists(document->Root(), "B", "T.M"), EReadException);
  EXPECT_THROW(validator.CheckNodeAssigned({}, "T.M"), EReadException);
  EXPECT_TRUE(ValidXmlFile(*document));
  EXPECT_FALSE(ValidXmlFile(*TXmlDocument::FromBytes("<a><0/></a>")));
  EXPECT_FALSE(ValidXmlFile(*TXmlDocument::Create()));
}

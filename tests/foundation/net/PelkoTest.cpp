/*
 * Checks how usage events are queued, put into JSON and sent, and how the client id is kept in a
 * file. AddEvent only queues an event; ProcessAllEvents, called directly or by TPelkoThread, sends
 * what has gathered. A local server records the requests, so the tests can count calls and compare
 * bodies. The last tests cover the event data and TApplicationDataReader.
 */
#include "foundation/net/ApplicationDataReader.h"
#include "foundation/net/PelkoThread.h"
#include "platform/files/SafeFile.h"
#include "support/HttpServer.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QJsonArray>
#include <QJsonDocument>
#include <QTemporaryDir>

namespace {
const TPelkoBaseParams Sender = {"id", "5.1", "", "Debian 12", "de", "SHOP", "20240301"};

class Pelko : public testing::Test {
 protected:
  Pelko() { Server.Serve("/event", {200, "{}"}); }
  // Insert leaves existing keys alone, so an entry passed by the test wins over the defaults added
  // here.
  std::shared_ptr<TPelkoManager> Manager(std::map<QString, QString> items = {{"enabled", "1"}}) {
    items.insert({{"url", Server.Address()}, {"username", "anna"}, {"password", "secret"}});
    return std::make_shared<TPelkoManager>(Sender, std::make_shared<TApiConfig>(items), Proxy);
  }

  THttpServer Server;
  TProxySettings Proxy;
};

TEST_F(Pelko, SendsAllEventsOfOnePassInOneCall) {
  const auto manager = Manager();
  auto data = std::make_shared<TPelkoData>(QStringList{"article"}, QStringList{"ALB000001"});
  data->AddElement("pages", 24);
  data->AddElement("price", 1.5);
  data->AddElement("new", true);
  manager->AddEvent(pecPurchase, "basket.add", data);
  manager->ProcessAllEvents();
  // The queue is empty by now, so this pass must not make a call.
  manager->ProcessAllEvents();
  manager->AddEvent(pecEvent, "a", nullptr);
  // Empty data is treated like none at all: the event is sent without a data field.
  manager->AddEvent(pecPageView, "b", std::make_shared<TPelkoData>());
  manager->ProcessAllEvents();

  const std::vector<TServedCall> calls = Server.Calls();
  ASSERT_EQ(calls.size(), 2u);
  EXPECT_EQ(calls[0].Headers["content-type"], "application/json");
  EXPECT_TRUE(calls[0].Headers["authorization"].startsWith("Basic "));
  // A single event is sent as a plain object, several as an array. The data keys come out in
  // alphabetical order, not in the order they were added, and the timestamp is in milliseconds but
  // ends in 000, as it holds whole seconds only.
  const QRegularExpression single(
      R"(^\{"clientId":"id","clientVersion":"5.1","device":"","deviceType":"desktop","os":"Debian 12",)"
      R"("osLanguage":"de","platform":"offline","portalId":"SHOP","sessionId":"20240301","eventCategory":"purchase",)"
      R"("eventId":"basket.add","timestamp":\d+000,"data":\{"article":"ALB000001","new":true,"pages":24,)"
      R"("price":1.5\}\}$)");
  EXPECT_TRUE(single.match(calls[0].Body).hasMatch()) << calls[0].Body.toStdString();
  const QJsonArray several = QJsonDocument::fromJson(calls[1].Body).array();
  ASSERT_EQ(several.size(), 2);
  EXPECT_EQ(several[0]["eventId"], "a");
  EXPECT_EQ(several[1]["eventCategory"], "pageView");
  EXPECT_FALSE(several[1].toObject().contains("data"));
}

TEST_F(Pelko, StampsEventsWithLocalTimeAsIfItWereUtc) {
  const TPelkoQueueEvent event{"x", pecEvent, ToDateTime(QDateTime({2024, 7, 1}, {12, 30, 15, 999})),
                               nullptr};
  const QByteArray text = TPelkoRequestBuilder(Sender).GetEventRequest(event);
  // The clock time is kept and its zone ignored: 12:30:15.999 local time is stamped as 12:30:15
  // UTC. On a computer two hours ahead of UTC the stamp is thus two hours later than the real
  // moment.
  const qint64 expected = QDateTime({2024, 7, 1}, {12, 30, 15}, Qt::UTC).toMSecsSinceEpoch();
  EXPECT_TRUE(text.contains("\"timestamp\":" + QByteArray::number(expected))) << text.toStdString();
}

TEST_F(Pelko, DropsWhatCannotBeSentAndNeverTroublesTheCaller) {
  const TRecordingLog log;
  const auto manager = Manager();
  // The server breaks the connection, so the call fails. ProcessAllEvents logs the error instead
  // of throwing it, and the event is gone.
  Server.Serve("/event", {200, "", {}, TServerFault::HangUp});
  manager->AddEvent(pecEvent, "lost", nullptr);
  manager->ProcessAllEvents();
  EXPECT_EQ(log.Count("handled and removed"), 1);
  Server.Serve("/event", {200, ""});
  Server.ForgetCalls();
  manager->AddEvent(pecEvent, "next", nullptr);
  manager->ProcessAllEvents();
  ASSERT_EQ(Server.Calls().size(), 1u);
  // An opening brace means a single event. Had the lost one been kept, both would have come as an
  // array.
  EXPECT_TRUE(Server.Calls()[0].Body.startsWith("{"));
}

TEST_F(Pelko, StaysSilentUnlessItIsEnabled) {
  // Manager fills in address and login each time, so only the enabled entry can be what keeps it
  // silent. Other tests show that 1 and true switch it on.
  for (const auto& items : {std::map<QString, QString>{}, {{"enabled", "no"}}, {{"enabled", "0"}}}) {
    const auto manager = Manager(items);
    manager->AddEvent(pecEvent, "x", nullptr);
    manager->ProcessAllEvents();
  }
  TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "x");
  TDefaultPelkoManager::GetInstance()->ProcessAllEvents();
  EXPECT_TRUE(Server.Calls().empty());
}

TEST_F(Pelko, LogsItsCallsInDebugMode) {
  const TRecordingLog log;
  const auto manager = Manager({{"enabled", "true"}, {"mode", "debug"}});
  manager->AddEvent(pecEvent, "x", nullptr);
  manager->ProcessAllEvents();
  // Debug mode both marks the address and logs the answer.
  EXPECT_EQ(Server.Calls().at(0).Target, "/event?debug=true");
  EXPECT_EQ(log.Count("Response of call to pelko: Statuscode: 200 | ErrorMessage: \"\" | Content: \"{}\""),
            1);
}

TEST_F(Pelko, ThreadSendsAtOnceAndEndsWhileTheServiceIsSilent) {
  const auto manager = Manager();
  manager->AddEvent(pecEvent, "session.start", nullptr);
  const auto thread = std::make_shared<TPelkoThread>(manager);
  thread->Start();
  // Waits up to 6000 * 10 ms, one minute, for the thread's calls. The assertion leaves only this
  // lambda when it fails, and the test goes on.
  const auto waitForCalls = [&](size_t count) {
    for (int tries = 0; tries < 6000 && Server.Calls().size() < count; ++tries) QThread::msleep(10);
    ASSERT_EQ(Server.Calls().size(), count);
  };
  waitForCalls(1);
  // The next request gets no answer, so the thread is stuck in it when told to end. Terminate has
  // to break off that wait for the thread to finish within 4 seconds.
  Server.Serve("/event", {200, "", {}, TServerFault::Silent});
  manager->AddEvent(pecEvent, "next", nullptr);
  waitForCalls(2);
  QElapsedTimer timer;
  timer.start();
  thread->Terminate();
  thread->WaitFor();
  EXPECT_LT(timer.elapsed(), 4000);
}

// A key can be set only once, even with a value of another type, and lists of keys and values must
// be equally long.
TEST(PelkoData, RefusesDoubleKeysAndUnevenLists) {
  TPelkoData data(std::map<QString, QString>{{"a", "1"}});
  EXPECT_THROW(data.AddElement("a", 2), EKeyDuplicatedException);
  EXPECT_THROW(data.GetElements("b"), EKeyNotFoundException);
  EXPECT_THROW(TPelkoData({"a", "b"}, {"1"}), EInvalidParamException);
}

TEST(ApplicationDataReader, KeepsMendsOrMakesTheClientId) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("guid.txt");
  // A valid id has 03 as its third and fourth characters and a 4 at the start of its third group.
  // An unmarked one is mended: abcdef12-1234-1234 becomes AB03EF12-1234-4234. One that is too
  // short or has a character that isn't hexadecimal is replaced. File is what the file must hold
  // afterwards, or null if that is the id itself. The missing case comes last because it leaves
  // GUID.TXT behind, which the loop does not remove.
  const struct {
    const char* Name;
    const char* Stored;
    const char* Expected;  ///< nothing where a new id must be made
    const char* File;
  } cases[] = {
      {"marked", "AB03EF12-1234-4234-9234-123456789ABC", "AB03EF12-1234-4234-9234-123456789ABC", nullptr},
      {"marked, lower case, more text", "ab03ef12-1234-4234-9234-123456789abc\r\n",
       "AB03EF12-1234-4234-9234-123456789ABC", "ab03ef12-1234-4234-9234-123456789abc\r\n"},
      {"unmarked", "abcdef12-1234-1234-9234-123456789abc", "AB03EF12-1234-4234-9234-123456789ABC", nullptr},
      {"short", "AB03EF12-1234-4234-9234-123456789AB", nullptr, nullptr},
      {"wrong character", "AB03EF12-1234-4234-9234-123456789ABX", nullptr, nullptr},
      {"missing", nullptr, nullptr, nullptr},
  };
  for (const auto& [name, stored, expected, content] : cases) {
    SCOPED_TRACE(name);
    if (stored)
      WriteFileSafely(file, stored);
    else
      QFile::remove(file);
    // A reader remembers its id, so each case needs a new one.
    TApplicationDataReader reader;
    // The stored file is guid.txt, so it must be found without regard to case and mended under its
    // own name. GUID.TXT is created only if there is none.
    const QString id = reader.GetClientId(folder.filePath("GUID.TXT"));
    if (expected)
      EXPECT_EQ(id, expected);
    else
      EXPECT_TRUE(QRegularExpression("^..03....-....-4...-....-............$").match(id).hasMatch())
          << id.toStdString();
    EXPECT_EQ(ReadFile(stored ? file : folder.filePath("GUID.TXT")),
              content ? QByteArray(content) : id.toLatin1());
    // The id is already known, so another file name no longer matters.
    EXPECT_EQ(reader.GetClientId("other.txt"), id);
  }
}

TEST(ApplicationDataReader, GivesAnIdOfZerosWhereNoFileCanBeWritten) {
  const TRecordingLog log;
  TApplicationDataReader reader;
  // /dev/null is not a folder, so no file can be created below it. The fallback id still carries
  // the 03 and the 4 of a valid one.
  EXPECT_EQ(reader.GetClientId("/dev/null/guid.txt"), "00030000-0000-4000-0000-000000000000");
  EXPECT_EQ(log.Count("default GUID will be returned"), 1);
  EXPECT_EQ(reader.GetSessionId().size(), 17);
  EXPECT_EQ(reader.GetSessionId(), reader.GetSessionId());
}
}  // namespace

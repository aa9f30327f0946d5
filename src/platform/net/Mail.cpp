#include "platform/net/Mail.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/net/CurlCall.h"
#include "platform/net/CurlMemory.h"

#include <QDateTime>
#include <QRegularExpression>

#include <algorithm>

namespace {
constexpr int SecurePort = 465;

/// Mail headers are ASCII; other texts travel as encoded words of limited length.
QString HeaderText(const QString& text) {
  const QString line = text.simplified();
  if (std::all_of(line.begin(), line.end(), [](QChar character) { return character.unicode() < 128; }))
    return line;
  QStringList words;
  QString piece;
  for (const char32_t character : line.toUcs4()) {
    if (piece.toUtf8().size() > 40) words += std::exchange(piece, "");
    piece += QString::fromUcs4(&character, 1);
  }
  words += piece;
  for (QString& word : words) word = "=?UTF-8?B?" + QString::fromLatin1(word.toUtf8().toBase64()) + "?=";
  return words.join(" ");
}

TCurlForm MailContent(CURL* handle, const TMail& mail) {
  TCurlForm form(curl_mime_init(handle));
  curl_mimepart* text = curl_mime_addpart(form.get());
  const QString lines = QString(mail.Text).replace(QRegularExpression("\r\n|\n\r|\r|\n"), "\r\n");
  curl_mime_data(text, lines.toUtf8().constData(), CURL_ZERO_TERMINATED);
  curl_mime_type(text, "text/plain; charset=utf-8");
  curl_mime_encoder(text, "base64");
  for (const QString& file : mail.Files) {
    curl_mimepart* part = curl_mime_addpart(form.get());
    if (curl_mime_filedata(part, ResolvePath(file).toUtf8().constData()) != CURLE_OK)
      throw EFileError(file, "The file cannot be attached", errno);
    curl_mime_filename(part, HeaderText(FileNameOf(file)).toUtf8().constData());
    curl_mime_type(part, "application/octet-stream");
    curl_mime_encoder(part, "base64");
  }
  return form;
}
}  // namespace

void SendMail(const TMailHost& host, const TMail& mail, const TNetTimes& times,
              const TNetProgressHandler& onProgress) {
  TCurlCall call;
  call.Set(CURLOPT_PROTOCOLS_STR, "smtp,smtps");
  call.Set(CURLOPT_URL,
           QString("%1://%2:%3").arg(host.Port == SecurePort ? "smtps" : "smtp", host.Server).arg(host.Port));
  call.Set(CURLOPT_USE_SSL, long{CURLUSESSL_ALL});
  call.Set(CURLOPT_PROXY, "");
  if (!host.User.isEmpty()) {
    call.Set(CURLOPT_USERNAME, host.User);
    call.Set(CURLOPT_PASSWORD, host.Password);
  }
  TCurlList recipients, headers;
  for (const QString& recipient : mail.Recipients) recipients.Add("<" + recipient.simplified() + ">");
  headers.Add("Date: " + QDateTime::currentDateTime().toString(Qt::RFC2822Date));
  headers.Add("From: <" + mail.Sender.simplified() + ">");
  headers.Add("To: " + mail.Recipients.join(", ").simplified());
  headers.Add("Subject: " + HeaderText(mail.Subject));
  const TCurlForm content = MailContent(call.Handle(), mail);
  call.Set(CURLOPT_MAIL_FROM, "<" + mail.Sender.simplified() + ">");
  call.Set(CURLOPT_MAIL_RCPT, recipients.First());
  call.Set(CURLOPT_HTTPHEADER, headers.First());
  call.Set(CURLOPT_MIMEPOST, content.get());
  call.Run(times, onProgress);
}

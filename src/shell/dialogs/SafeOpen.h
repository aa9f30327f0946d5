#pragma once

#include <QString>

/// Links in texts and pages may only lead to web pages, to a mail, or to documents of the portal below
/// "Resources". A relative link counts from the folder of its page.

/// What may be opened for the link: an address or a full path; "" when it is refused.
QString AllowedTarget(const QString& link, const QString& pageFolder = {});

/// Opens it with the desktop's program; false, and logged, when it was refused or nothing could open it.
bool OpenLink(const QString& link, const QString& pageFolder = {});

/// Whether opening the file could start a program, by its name or its content.
bool MayStartProgram(const QString& file);

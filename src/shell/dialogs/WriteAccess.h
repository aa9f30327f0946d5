#pragma once

class QString;

/// Whether the program may write into a folder that the customer has chosen. If it may not, he is told so.
bool CheckWriteAccess(const QString& folder);

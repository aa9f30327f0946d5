#pragma once

#include <QString>

/// Opens the page of the shop's help on a topic, such as "CRE001", in the user's browser. Nothing happens for
/// a shop without help.
void GetHelpTopic(const QString& topic);

#include "editors/creative/context/DropSources.h"

#include "platform/thumbnails/ThumbnailList.h"

#include <QCoreApplication>
#include <QMimeData>

namespace {

// No file addresses: a file manager would copy the project's working copies, and the window import them.
constexpr char ListDragType[] = "application/x-velmora-editor-list";

QByteArray DragKeyOf(const TThumbnailList& list) {
  return QByteArray::number(QCoreApplication::applicationPid()) + ':' +
         QByteArray::number(reinterpret_cast<quintptr>(&list));
}

}  // namespace

void TDropSources::Add(TThumbnailList& list, THandler handler) {
  FSources.emplace_back(DragKeyOf(list), std::move(handler));
  list.SetDragSource([this, &list](const TThumbnailList::TItems& items) {
    return items.empty() ? nullptr : MimeDataOf(list).release();
  });
}

TDropSources::THandler TDropSources::HandlerOf(const QMimeData& data) const {
  if (!data.hasFormat(ListDragType)) return {};
  for (const auto& [key, handler] : FSources)
    if (key == data.data(ListDragType)) return handler;
  return {};
}

std::unique_ptr<QMimeData> TDropSources::MimeDataOf(const TThumbnailList& list) const {
  auto data = std::make_unique<QMimeData>();
  data->setData(ListDragType, DragKeyOf(list));
  return data;
}

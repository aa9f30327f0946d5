#pragma once

#include <QPaintEngine>
#include <QPrintEngine>
#include <QPrinter>
#include <QStringList>

#include <memory>

/// Prints nothing, and notes the texts of each page in the order in which they were drawn.
class TRecordingPrinter : public QPrinter {
 public:
  explicit TRecordingPrinter(std::shared_ptr<QList<QStringList>> pages)
      : QPrinter(QPrinter::HighResolution), FPages(std::move(pages)), FPaper(*FPages), FPen(*FPages) {
    setEngines(&FPaper, &FPen);
    setPageSize(QPageSize(QPageSize::A4));
  }

 private:
  struct TPaper : QPrintEngine {
    explicit TPaper(QList<QStringList>& pages) : Pages(pages) {}
    void setProperty(PrintEnginePropertyKey key, const QVariant& value) override {
      Real.setProperty(key, value);
    }
    QVariant property(PrintEnginePropertyKey key) const override { return Real.property(key); }
    bool newPage() override {
      Pages.append(QStringList());
      return true;
    }
    bool abort() override { return true; }
    int metric(QPaintDevice::PaintDeviceMetric metric) const override { return Real.metric(metric); }
    QPrinter::PrinterState printerState() const override { return QPrinter::Active; }
    QPrinter Model{QPrinter::HighResolution};  ///< has a sheet's measures
    QPrintEngine& Real = *Model.printEngine();
    QList<QStringList>& Pages;
  };
  struct TPen : QPaintEngine {
    explicit TPen(QList<QStringList>& pages) : QPaintEngine(AllFeatures), Pages(pages) {}
    bool begin(QPaintDevice*) override {
      Pages = {QStringList()};
      return true;
    }
    bool end() override { return true; }
    void updateState(const QPaintEngineState&) override {}
    void drawPixmap(const QRectF&, const QPixmap&, const QRectF&) override {}
    void drawPath(const QPainterPath&) override {}
    void drawPolygon(const QPointF*, int, PolygonDrawMode) override {}
    void drawTextItem(const QPointF&, const QTextItem& item) override { Pages.last().append(item.text()); }
    Type type() const override { return User; }
    QList<QStringList>& Pages;
  };
  const std::shared_ptr<QList<QStringList>> FPages;
  TPaper FPaper;
  TPen FPen;
};

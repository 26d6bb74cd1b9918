#pragma once

#include "platform/toolkit/BaseDialog.h"

class QTextEdit;
class QTextTable;

struct CapturePrintStruct {
    QString CameraName;
    QString CaptureTime;
    QString FilePath;
};

// Snapshots as they will be printed. The operator may add a description to each, and can change nothing else.
class CMutiPrintDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CMutiPrintDialog(QWidget* parent);

    void SetPrintInfo(const QVector<CapturePrintStruct>& captures) { m_vecPrintInfo = captures; }
    void BuildDocument();

private:
    QString GetHeader() const;
    void WriteCapture(QTextTable& table, int firstRow, const CapturePrintStruct& capture);
    void OnCursorPositionChanged();
    void OnPreview();

    QTextEdit* m_pTextEdit;
    QVector<CapturePrintStruct> m_vecPrintInfo;
};

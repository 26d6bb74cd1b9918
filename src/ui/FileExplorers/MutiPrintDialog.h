#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/PrintManager.h"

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
    CMutiPrintDialog(const SentrelGUIToolkit::CPrintManager::MayWriteFile& mayWriteFile, QWidget* parent);

    void SetPrintInfo(const QVector<CapturePrintStruct>& captures) { m_printInfo = captures; }
    void BuildDocument();

private:
    QString GetHeader() const;
    void WriteCapture(QTextTable& table, int firstRow, const CapturePrintStruct& capture);
    void OnCursorPositionChanged();

    QTextEdit* m_page;
    QVector<CapturePrintStruct> m_printInfo;
};

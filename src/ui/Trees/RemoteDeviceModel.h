#pragma once

#include "ui/Trees/DeviceCombinationModels.h"

// The servers that keep logs of their own, under one header row for each kind that the client supports.
class CRemoteDeviceModel : public SentrelGUIToolkit::CCombinationModel {
    Q_OBJECT

public:
    static constexpr int HeaderMark = 100; // what a header row holds under the role HeaderRow

    explicit CRemoteDeviceModel(QObject* parent = nullptr);
};

// A header row; the derived class adds the servers beneath it.
class CServerRowSet : public CBaseDeviceCombinationModel {
    Q_OBJECT

protected:
    CServerRowSet(const QString& header, QObject* parent);
};

class CEncodeServerModel : public CServerRowSet {
    Q_OBJECT

public:
    explicit CEncodeServerModel(QObject* parent);
};

class CDecodeServerModel : public CServerRowSet {
    Q_OBJECT

public:
    explicit CDecodeServerModel(QObject* parent);
};

class CCascadeServerModel : public CServerRowSet {
    Q_OBJECT

public:
    explicit CCascadeServerModel(QObject* parent);
};

class CStorageServerModel : public CServerRowSet {
    Q_OBJECT

public:
    explicit CStorageServerModel(QObject* parent);
};

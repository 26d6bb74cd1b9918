#pragma once

namespace Rivet::Error {

struct ErrorCode {
    int Module = 0; // sentrel::ErrorModule
    int Code = 0;

    bool operator==(const ErrorCode&) const = default;
};

// The calling thread's last error. A success leaves it alone: read it only after a failure, before the next call.
void SetLastError(ErrorCode error);
ErrorCode GetLastError();

} // namespace Rivet::Error

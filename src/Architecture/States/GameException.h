#pragma once

#include <exception>
#include <string>

namespace nightlatch {

/// A failure with a code that the player can report: the loading screen shows it. Making one logs and publishes it,
/// whether it is thrown or not. 999 is any other failure of a service at its start.
class GameException : public std::exception
{
public:
    explicit GameException(int code, std::string message = "");

    int ErrorCode;
    std::string ErrorMsg;

    const char* what() const noexcept override { return text.c_str(); }

private:
    std::string text;
};

/// Call it inside `catch (...)`: makes a GameException 999 of the exception being handled, unless it is one.
void ReportFailure();

} // namespace nightlatch

/*
 * Looks a host name up with the blocking resolver on a thread of its own, so that the asking loop
 * keeps running. `LookUpName` waits on a timer that is set to the end of time; `LookUp` stores its
 * result in the shared `Question` and has the loop cancel that timer to wake the asker. Either
 * side may finish first, and the last holder frees the `Question`.
 */
#include "engine/device/NameLookup.h"

#include <memory>
#include <mutex>
#include <thread>

#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/this_coro.hpp>
#include <boost/asio/use_awaitable.hpp>

namespace Engine {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

/// A question that is shared by its asker and the thread that looks the name up.
struct Question {
    std::mutex Mutex;
    asio::steady_timer* Waiting = nullptr; ///< The timer is null once nobody waits, when perhaps its loop is gone.
    tcp::resolver::results_type Places;
    error_code Error;
};

/// Takes the question back, however the waiting ends.
class Asking final {
public:
    Asking(Question& question, asio::steady_timer& timer)
        : _question(question)
    {
        question.Waiting = &timer;
    }
    Asking(const Asking&) = delete;
    Asking& operator=(const Asking&) = delete;
    ~Asking()
    {
        // With the lock, `LookUp` either finds null and drops its result, or has posted before the
        // timer is destroyed.
        const std::lock_guard lock(_question.Mutex);
        _question.Waiting = nullptr;
    }

private:
    Question& _question;
};

void LookUp(const std::shared_ptr<Question>& question, const std::string& host, uint16_t port)
{
    asio::io_context own;
    error_code error;
    const auto places = tcp::resolver(own).resolve(host, std::to_string(port), error);

    const std::lock_guard lock(question->Mutex);
    if (!question->Waiting)
        return;
    question->Places = places;
    question->Error = error;
    // The cancel is posted because the timer belongs to the asker's loop. The asker may be gone by
    // the time it runs, hence the second check.
    asio::post(question->Waiting->get_executor(), [question] {
        if (question->Waiting)
            question->Waiting->cancel();
    });
}

} // namespace

asio::awaitable<tcp::resolver::results_type> LookUpName(std::string host, uint16_t port)
{
    const auto question = std::make_shared<Question>();
    asio::steady_timer answered(co_await asio::this_coro::executor, asio::steady_timer::time_point::max());
    // Declared after the timer, this is destroyed before it, so no pointer to a dead timer stays
    // behind.
    const Asking asking(*question, answered);
    std::thread([question, host = std::move(host), port] { LookUp(question, host, port); }).detach();

    error_code cancelled;
    co_await answered.async_wait(asio::redirect_error(asio::use_awaitable, cancelled));
    if (question->Error)
        throw boost::system::system_error(question->Error, "resolve");
    co_return question->Places;
}

} // namespace Engine

#pragma once
#include <atomic>
#include <memory>
#include <vector>

#include "core_runtime/results/ErrorInfo.h"
#include "core_runtime/results/Preconditions.h"
#include "engine/base/event.h"

namespace Vantor::Core::Util {

// The outcome of an operation that may fail: Result<> says whether, Result<TError> also why, and Result<TValue, TError>
// has a value on success. Copies share their state. Records with more to tell derive from it.
template <class... Types> class Result;

template <> class Result<> {
public:
    // Raised for each failure by its constructor: the fields of a derived record aren't set yet.
    inline static engine::SharedEvent<const Result&> AnyError;

    // For finding failures that nobody looks at: while tracking is on, results are kept until they are drained, and
    // each failure still unchecked then raises UncheckedError.
    inline static std::atomic<bool> TrackAllResults = false;
    inline static engine::SharedEvent<const Result&> UncheckedError;
    static std::vector<Result> DrainTrackedResults();

    Result() : Result(std::make_shared<State>()) {}
    explicit Result(std::shared_ptr<Util::ErrorInfo<>> error);

    static Result Success() { return {}; }
    static Result Error(std::shared_ptr<Util::ErrorInfo<>> error) { return Result(std::move(error)); }
    template <class TError>
        requires(!std::convertible_to<TError, std::shared_ptr<Util::ErrorInfo<>>>)
    static Result Error(TError error, std::optional<std::string> message = {},
                        std::shared_ptr<Util::ErrorInfo<>> innerError = {}, std::exception_ptr exception = {}) {
        using Stored = std::conditional_t<std::convertible_to<TError, std::string>, std::string, TError>;
        return Result(std::make_shared<Util::ErrorInfo<Stored>>(std::move(error), std::move(message),
                                                                std::move(innerError), std::move(exception)));
    }

    // Reading the outcome or the error marks the result as checked.
    bool IsSuccessful() const { return PreventUncheckedError(), PeekSuccessful(); }
    std::shared_ptr<Util::ErrorInfo<>> ErrorInfo() const { return PreventUncheckedError(), _state->error; }
    template <class TError> TError ErrorValue() const {    // the default on success, or when it is of another type
        if (!ErrorHandling::Preconditions::False(PeekSuccessful())) return TError();
        const TError* error = ErrorInfo()->template ErrorAs<TError>();
        return error ? *error : TError();
    }

    bool PeekSuccessful() const { return !_state->error; }
    bool IsErrorChecked() const { return _state->checked; }
    void PreventUncheckedError() const { _state->checked = true; }
    void DiscardErrors() const { PreventUncheckedError(); }
    const Result& ResetErrorCheck() const { return _state->checked = false, *this; }
    std::string ToString() const;

    friend bool operator==(const Result& a, const Result& b) { return a._state == b._state; }

protected:
    struct State {
        std::shared_ptr<Util::ErrorInfo<>> error;    // none on success
        std::atomic<bool> checked = false;
    };
    explicit Result(std::shared_ptr<State> state) : _state(std::move(state)) {
        if (TrackAllResults) [[unlikely]]
            Track();
    }
    const State& GetState() const { return *_state; }

private:
    void Track() const;

    std::shared_ptr<State> _state;
};

template <class TError> class Result<TError> : public Result<> {
public:
    using Info = Util::ErrorInfo<TError>;

    Result() = default;
    explicit Result(std::shared_ptr<Info> error)
        : Result<>(error ? std::move(error) : std::make_shared<Info>(TError())) {}

    static Result Success() { return {}; }
    static Result Error(std::shared_ptr<Info> error) { return Result(std::move(error)); }
    static Result Error(TError error, std::optional<std::string> message = {},
                        std::shared_ptr<Util::ErrorInfo<>> innerError = {}, std::exception_ptr exception = {}) {
        return Result(
            std::make_shared<Info>(std::move(error), std::move(message), std::move(innerError), std::move(exception)));
    }

    std::shared_ptr<Info> ErrorInfo() const { return std::static_pointer_cast<Info>(Result<>::ErrorInfo()); }
    TError ErrorValue() const { return Result<>::ErrorValue<TError>(); }
    const Result& ResetErrorCheck() const { return Result<>::ResetErrorCheck(), *this; }

protected:
    explicit Result(std::shared_ptr<Result<>::State> state) : Result<>(std::move(state)) {}
};

template <class TValue, class TError> class Result<TValue, TError> : public Result<TError> {
public:
    using Info = Util::ErrorInfo<TError>;

    explicit Result(TValue value) : Result<TError>(std::make_shared<Held>(std::move(value))) {}
    explicit Result(std::shared_ptr<Info> error) : Result<TError>(std::move(error)) {}

    static Result Success(TValue value) { return Result(std::move(value)); }
    static Result Error(std::shared_ptr<Info> error) { return Result(std::move(error)); }
    static Result Error(TError error, std::optional<std::string> message = {},
                        std::shared_ptr<Util::ErrorInfo<>> innerError = {}, std::exception_ptr exception = {}) {
        return Result(
            std::make_shared<Info>(std::move(error), std::move(message), std::move(innerError), std::move(exception)));
    }

    const TValue& SuccessValue() const {    // the default on failure
        if (ErrorHandling::Preconditions::True(this->PeekSuccessful()))
            return static_cast<const Held&>(this->GetState()).value;
        static const TValue none{};
        return none;
    }
    TValue GetValueOrDefaultOnError() const { return this->IsSuccessful() ? SuccessValue() : TValue(); }
    const Result& ResetErrorCheck() const { return Result<>::ResetErrorCheck(), *this; }
    std::string ToString() const {
        return this->PeekSuccessful() ? "Success: " + TextOf(SuccessValue()) : Result<>::ToString();
    }

private:
    struct Held : Result<>::State {
        explicit Held(TValue value) : value(std::move(value)) {}
        const TValue value;
    };
};

}    // namespace Vantor::Core::Util

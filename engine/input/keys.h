#pragma once

#include "engine/core/enums.h"

namespace engine {

/// A place on the keyboard, named after what stands on it on an American one. The numbers are those of the USB standard,
/// which the window hands out too.
enum class Key : std::uint8_t {
    None = 0,
    A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9, Alpha0,
    Return, Escape, Backspace, Tab, Space, Minus, Equals, LeftBracket, RightBracket, Backslash,
    Semicolon = 51, Quote, BackQuote, Comma, Period, Slash, CapsLock,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Print, ScrollLock, Pause,
    Insert, Home, PageUp, Delete, End, PageDown, RightArrow, LeftArrow, DownArrow, UpArrow,
    NumLock, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,
    Menu = 101,
    LeftControl = 224, LeftShift, LeftAlt, LeftCommand, RightControl, RightShift, RightAlt, RightCommand,

    // Signs that share a key with another one; some keyboards give them one of their own.
    DoubleQuote = 240, Plus, Pipe, Tilde,
};
template <>
inline constexpr int highestMember<Key> = 255;

enum class MouseButton : std::uint8_t { Left, Right, Middle };

} // namespace engine

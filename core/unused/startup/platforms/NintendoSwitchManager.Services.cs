/*
 * Gives the other part of NintendoSwitchManager the types and signatures it compiles against. The
 * service methods throw NotImplementedException, while the notification event accepts handlers and
 * discards them. HandleNotificationMessageReceived takes the focus state and the two mode fields
 * from here, and the exit interval is entered and left through the Notification class.
 */
using System;

namespace QuenbyCore.Platforms.NintendoSwitch;

/// <summary>Declares the console's services that the game uses. The methods aren't implemented in this build.</summary>
public sealed partial class NintendoSwitchManager
{
    public readonly record struct Uid(ulong Value);

    public readonly record struct UserHandle(ulong Value);

    public readonly struct Result
    {
        public bool IsSuccess() => throw new NotImplementedException();
    }

    public static class Account
    {
        public static void Initialize() => throw new NotImplementedException();
        public static Result OpenPreselectedUser(out UserHandle handle) => throw new NotImplementedException();
        public static Result GetUserId(out Uid userId, UserHandle handle) => throw new NotImplementedException();
    }

    public static class Notification
    {
        /// <summary>Never raised in this build.</summary>
        public static event Action<Message> notificationMessageReceived
        {
            // Both accessors are empty, so a handler isn't kept and the publisher holds no
            // reference to it.
            add { }
            remove { }
        }

        public enum Message
        {
            FocusStateChanged = 0,
            Resume = 1,
            OperationModeChanged = 2,
            PerformanceModeChanged = 3,
            ExitRequest = 4,
        }

        public enum FocusHandlingMode
        {
            SuspendAndNotify = 0,
        }

        /// <summary>
        /// Has no named members, so a value can be passed on to subscribers but not compared by
        /// name.
        /// </summary>
        public enum FocusState;

        public static void SetFocusHandlingMode(FocusHandlingMode mode) => throw new NotImplementedException();
        public static FocusState GetCurrentFocusState() => throw new NotImplementedException();
        public static void EnterExitRequestHandlingSection() => throw new NotImplementedException();
        public static void LeaveExitRequestHandlingSection() => throw new NotImplementedException();
    }

    public static class Operation
    {
        /// <summary>
        /// Starts as Handheld, the zero value, until something assigns it. Subscribers of
        /// OperationModeChanged receive whatever it holds when the message is handled.
        /// </summary>
        public static OperationMode mode;

        public enum OperationMode
        {
            Handheld = 0,
            Console = 1,
        }
    }

    public static class Performance
    {
        public static PerformanceMode mode;

        public enum PerformanceMode;
    }
}

/*
 * Translates console notifications into static events and decides when the game leaves its
 * exit-request handling section. HandleNotificationMessageReceived dispatches each message; an
 * exit request goes to NotifyExitRequest, which hands the subscribers a callback, and Exit follows
 * when a response leaves no handler waiting. The state declared here is static, and the CleanStart
 * callback resets it. wrapGameStateInExitRequestInterval decides which of Exit and
 * SetExitNotificationIntervalActive may change the section, while the other does nothing.
 */
using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;
using QuenbyCore.Utility;

namespace QuenbyCore.Platforms.NintendoSwitch;

/// <summary>
/// Forwards the console's messages, and delays an exit request until all handlers have finished. This build lacks the console's services.
/// </summary>
[DefaultNiceness(10)]
public sealed partial class NintendoSwitchManager : IAssetInitializer
{
    /// <summary>
    /// Holds the handlers that answered Wait and haven't yet answered Finished. Because it is a
    /// set, a handler that answers Wait twice is released by a single Finished.
    /// </summary>
    private static readonly HashSet<object> exitHandlers = [];
    private static readonly SafeAction<ExitHandlerCallback> exitRequestReceived = new();
    private static readonly SafeAction<Notification.FocusState> focusStateChanged = new();
    private static readonly SafeAction onResume = new();
    private static readonly SafeAction<Operation.OperationMode> operationModeChanged = new();
    private static readonly SafeAction<Performance.PerformanceMode> performanceModeChanged = new();

    static NintendoSwitchManager() => CleanStart.Register(static () =>
    {
        exitHandlers.Clear();
        exitRequestReceived.Clear();
        focusStateChanged.Clear();
        onResume.Clear();
        operationModeChanged.Clear();
        performanceModeChanged.Clear();
        // Must match the property's initializer, so that a reset leaves the same mode as a first
        // start.
        wrapGameStateInExitRequestInterval = true;
        UserId = null;
        MountName = null;
    });

    /// <summary>Called by each handler of an exit request: first to delay the exit, and again when the handler has finished.</summary>
    public delegate void ExitHandlerCallback(object handler, ExitHandlerResponse response);

    public enum ExitHandlerResponse
    {
        Wait = 0,
        Finished = 1,
    }

    public static event Action<ExitHandlerCallback> ExitRequestReceived
    {
        add => exitRequestReceived.Subscribe(value);
        remove => exitRequestReceived.Unsubscribe(value);
    }

    public static event Action<Notification.FocusState> FocusStateChanged
    {
        add => focusStateChanged.Subscribe(value);
        remove => focusStateChanged.Unsubscribe(value);
    }

    public static event Action OnResume
    {
        add => onResume.Subscribe(value);
        remove => onResume.Unsubscribe(value);
    }

    public static event Action<Operation.OperationMode> OperationModeChanged
    {
        add => operationModeChanged.Subscribe(value);
        remove => operationModeChanged.Unsubscribe(value);
    }

    public static event Action<Performance.PerformanceMode> PerformanceModeChanged
    {
        add => performanceModeChanged.Subscribe(value);
        remove => performanceModeChanged.Unsubscribe(value);
    }

    /// <summary>Whether the exit is delayed as long as the game runs, instead of only during each write.</summary>
    public static bool wrapGameStateInExitRequestInterval { get; set; } = true;

    public static Uid? UserId { get; private set; }
    public static string? MountName { get; set; }

    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Ignore));

    /// <summary>
    /// With MountName "save" and path "a.sav" the result is "save:/a.sav"; a null MountName gives
    /// ":/a.sav".
    /// </summary>
    public static string GetMountedPath(string path) => $"{MountName}:/{path}";
    /// <summary>
    /// Reports each file as missing, so the save-data and storage classes return null instead of
    /// opening a read stream.
    /// </summary>
    public static bool FileExists(string unmountedFileName) => false;
    public static string GetLanguage() => "";

    public static void SetBoostMode(bool active)
    {
    }

    public static void SetResolution(Operation.OperationMode mode)
    {
    }

    public static void NotifyExitRequest()
    {
        // Without subscribers no response could arrive to trigger the exit, so it happens at once.
        if (exitRequestReceived.Count == 0) Exit();
        else exitRequestReceived.Invoke(HandleExitHandlerCallback);
    }

    /// <summary>
    /// If A and B both answer Wait, the count is 2. Finished from A leaves 1 and the exit still
    /// waits; Finished from B leaves 0 and calls Exit. Finished from a handler that never waited
    /// also calls Exit if no other handler is waiting.
    /// </summary>
    public static void HandleExitHandlerCallback(object handler, ExitHandlerResponse response)
    {
        if (response == ExitHandlerResponse.Wait) exitHandlers.Add(handler);
        else exitHandlers.Remove(handler);
        if (exitHandlers.Count == 0) Exit();
    }

    public static void Exit()
    {
        // Acts only when one section spans the whole game. In the other mode the section is left
        // through SetExitNotificationIntervalActive, which NintendoSwitchFileStream calls when it
        // writes.
        if (wrapGameStateInExitRequestInterval) SetExitNotificationIntervalActiveInternal(false);
    }

    public static void SetExitNotificationIntervalActive(bool active)
    {
        // Ignored when one section spans the whole game, since the end of a single write would
        // otherwise leave it too early.
        if (!wrapGameStateInExitRequestInterval) SetExitNotificationIntervalActiveInternal(active);
    }

    public static void HandleNotificationMessageReceived(Notification.Message message)
    {
        // A message carries no data, so the focus state is queried and the modes are read from
        // their fields. Without a default case, unknown values are dropped.
        switch (message)
        {
            case Notification.Message.FocusStateChanged: focusStateChanged.Invoke(Notification.GetCurrentFocusState()); break;
            case Notification.Message.Resume: onResume.Invoke(); break;
            case Notification.Message.OperationModeChanged: operationModeChanged.Invoke(Operation.mode); break;
            case Notification.Message.PerformanceModeChanged: performanceModeChanged.Invoke(Performance.mode); break;
            case Notification.Message.ExitRequest: NotifyExitRequest(); break;
        }
    }

    private static void SetExitNotificationIntervalActiveInternal(bool active)
    {
        Action change = active ? Notification.EnterExitRequestHandlingSection : Notification.LeaveExitRequestHandlingSection;
        // The change runs on the main thread. Any other thread hands it over and blocks until it
        // has run, so the main thread must not be waiting for that thread at the same time, or
        // both would stall.
        if (ThreadManager.IsMainThread) change();
        else SemaphoreAsyncResult.RunMainThread(change).WaitOne();
    }
}

using System;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// Opens the launcher when the game requests it, and returns to the game in any case, even after an error or if the content isn't ready
/// within seven seconds. The launcher view must be on the same object or one of its children.
/// </summary>
public sealed class LauncherController : Component, IDisposable
{
    public const float TIME_OUT = 7f;

    private static LauncherController? latest;

    private float? _timeOutWait;
    private bool _isDisposing;
    private bool _isExiting;

    static LauncherController() => CleanStart.Register(static () => latest = null);

    public LauncherModel? Model { get; private set; }
    public LauncherView? View { get; private set; }
    public LauncherController Controller => this;

    /// <summary>The connection to the game; null until a game with an enabled launcher is found.</summary>
    public ILauncherBridge? Bridge { get; private set; }

    /// <summary>Closes the screen and returns to the game, once.</summary>
    public async Task Exit()
    {
        if (_isExiting) return;
        _isExiting = true;
        if (Bridge is null) Object.Destroy();
        try
        {
            if (View is not null) await View.SetActive(false);
            Bridge?.ReturnToGame();
        }
        catch (Exception error)
        {
            Utils.Log($"{error}");
            Bridge?.ReturnToGame();
        }

        Dispose();
    }

    public void Dispose()
    {
        if (_isDisposing) return;
        _isDisposing = true;
        View?.Dispose();
        Model?.Dispose();
    }

    /// <summary>Resets static state before the child objects subscribe to static events.</summary>
    protected override void OnCreated()
    {
        ForgetLast();
        latest = this;
    }

    protected override void OnStart()
    {
        View = GetInChildren<LauncherView>();
        Initialize().Forget();
    }

    protected override void OnFrame()
    {
        if (_isDisposing || _timeOutWait is null || Time.SinceStart <= _timeOutWait) return;
        Utils.Log("TIMEOUT REACHED... Aborting Quenby Launcher");
        Dispose();
        Exit().Forget();
    }

    protected override void OnDestroyed()
    {
        Dispose();
        // Static fields would otherwise keep the whole launcher screen in memory while the game runs.
        if (ReferenceEquals(latest, this)) ForgetLast();
    }

    private static void ForgetLast()
    {
        latest = null;
        Navigation.Reset();
        IconUtility.Reset();
        WebHelper.Reset();
    }

    private async Task Initialize()
    {
        try
        {
            Model = new LauncherModel(this, Object);
            if (await Model.GetBridge() is not { IsLauncherEnabled: true } bridge || _isDisposing) return;
            OnBridgeFound(bridge);
            View?.Initialize(this, Model).Forget();
        }
        catch (Exception error)
        {
            Utils.Log($"{error}");
        }
    }

    private void OnBridgeFound(ILauncherBridge bridge)
    {
        Bridge = bridge;
        bridge.ActivateNews += () => Activate().Forget();
        bridge.Navigate += Navigate;
    }

    private async Task Activate()
    {
        if (_isDisposing)
        {
            // The launcher has been closed already.
            Bridge!.ReturnToGame();
            return;
        }

        // Measured in real time, so that long frames and pauses count in full.
        _timeOutWait = Time.SinceStart + TIME_OUT;
        try
        {
            await View!.SetActive(true);
        }
        catch (Exception error)
        {
            // Download errors have already been logged.
            if (error is not OperationCanceledException && !_isDisposing) Utils.Log($"{error}");
            Exit().Forget();
        }

        _timeOutWait = null;
    }

    private void Navigate(InputNavigation inputNavigation) => View?.Navigate(inputNavigation);
}

using System;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// Owns the launcher's life: it waits for the game's word, opens the screen, and hands the game back whatever happens. Opening may take
/// seven seconds. The launcher's layout places it, with the view on the same object or below.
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

    /// <summary>Missing until the game has an enabled launcher.</summary>
    public ILauncherBridge? Bridge { get; private set; }

    /// <summary>Closes the screen and hands the game back, once.</summary>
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

    /// <summary>Comes before the entries below it are created: they listen to what is shared by the whole program.</summary>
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
        // What is shared would hold the whole screen in memory for as long as the game runs.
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
            // It has had its turn, and the game must not wait for it.
            Bridge!.ReturnToGame();
            return;
        }

        // By the clock on the wall: long frames count in full, and so does a game that stands still.
        _timeOutWait = Time.SinceStart + TIME_OUT;
        try
        {
            await View!.SetActive(true);
        }
        catch (Exception error)
        {
            // What cannot be had has been logged; after a time-out the game has long gone on.
            if (error is not OperationCanceledException && !_isDisposing) Utils.Log($"{error}");
            Exit().Forget();
        }

        _timeOutWait = null;
    }

    private void Navigate(InputNavigation inputNavigation) => View?.Navigate(inputNavigation);
}

using Engine;
using QuenbyCore.Async;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Goes back to what was saved last, behind a covered screen.</summary>
public sealed class QuickLoadPingable : PingableStateBehaviour
{
    public ScreenFader.Settings fadeSettings = new();

    private AsyncResult<bool>? loadResult;
    private bool isFading;

    public override bool CanBeInvoked => true;

    public void QuickLoad()
    {
        if (isFading || loadResult is not null) return;
        isFading = true;
        // The load switches the menu off, and with it this component's own frames.
        QuenbyCore.Utility.Updater.UpdateEvent += WaitForLoad;
        ScreenCover.Close(fadeSettings, () => loadResult = SaveManager.Instance.LoadAsync());
    }

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType == PingParameterType.None) base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => QuickLoad();

    public override void GetState(IWriter writer)
    {
    }

    public override void SetState(IReader reader)
    {
    }

    private void WaitForLoad()
    {
        if (loadResult?.IsCompleted != true) return;
        loadResult = null;
        isFading = false;
        QuenbyCore.Utility.Updater.UpdateEvent -= WaitForLoad;
        ScreenFadeManager.ScreenFader?.FadeIn(fadeSettings);
    }
}

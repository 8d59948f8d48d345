/// <summary>Returns to the last snapshot while the screen is covered.</summary>
public sealed class QuickLoadPingable : StatelessPingable
{
    public ScreenFader.Settings fadeSettings = new();

    public override bool CanBeInvoked => true;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public void QuickLoad() => SceneManager.SetBack(Way.LoadCheckpoint, fade: fadeSettings);

    public override void AppearPinged(QuenbyCore.Identifiable.ErrorLessStateBehaviour? sender, PingParameter parameter) => QuickLoad();
}

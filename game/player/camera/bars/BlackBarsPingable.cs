using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Shows and hides the black bars of a cutscene when pinged.</summary>
public sealed class BlackBarsPingable : PingableStateBehaviour
{
    public Interpolation interpolationIn;
    public float durationIn = 0.2f;
    public Interpolation interpolationOut;
    public float durationOut = 1f;

    /// <summary>Fraction of the screen's height that both bars cover together.</summary>
    public float cover = 0.15f;

    private float targetT;
    private float t;

    public Interpolation Interpolation => targetT != 0f ? interpolationIn : interpolationOut;
    public float Duration => targetT != 0f ? durationIn : durationOut;
    public float Speed => 1f / Duration;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) SetActive(parameter.boolParameter);
        else SetCover(1f);
    }

    public void SetActive(bool active) => targetT = active ? 1f : 0f;

    /// <summary>Shows or hides the bars immediately, without easing.</summary>
    public void SetCover(float t)
    {
        targetT = this.t = t;
        Show();
    }

    protected override void OnFrame()
    {
        if (t == targetT) return;
        t = MathUtility.MoveTowards(t, targetT, Speed * Time.Delta);
        Show();
    }

    public override void GetState(IWriter writer)
    {
        var isAtEnd = t is 0f or 1f;
        byte pack = 0;
        pack = BooleanPacker.Set(pack, 0, targetT != 0f);
        pack = BooleanPacker.Set(pack, 1, isAtEnd);
        writer.Write(BooleanPacker.Set(pack, 2, t != 0f));
        if (!isAtEnd) writer.Write(t);
    }

    public override void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        targetT = BooleanPacker.Get(pack, 0) ? 1f : 0f;
        t = !BooleanPacker.Get(pack, 1) ? reader.ReadSingle() : BooleanPacker.Get(pack, 2) ? 1f : 0f;
    }

    private void Show() => IngameUIManager.BlackBars?.SetCover(Interpolate.Get(t, Interpolation) * cover, targetT);
}

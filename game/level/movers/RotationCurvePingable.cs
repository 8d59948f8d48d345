using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Rotates an object by a fixed angle along a curve for each "Play" ping.</summary>
public sealed class RotationCurvePingable : PingableStateBehaviour
{
    private const int AtEndBit = 0;
    private const int BeyondStartBit = 1;
    private const int TurningBit = 2;

    public Axis rotationAxis;

    /// <summary>Angle of one rotation in degrees. The rotation takes <see cref="rotationTime"/> seconds.</summary>
    public float rotationDegrees = 90f;
    public float rotationTime = 2f;

    public ExtendedCurve rotationCurve = new();
    public Transform? target;
    public bool useLocalRotation;

    private Quaternion createdRotation = Quaternion.Identity;

    /// <summary>The initial rotation, or that at the last ping without a parameter.</summary>
    private Quaternion startRotation = Quaternion.Identity;

    private float t;
    private float targetT;

    /// <summary>Sum of all completed rotations in degrees.</summary>
    private float rotationOffset;

    public float Speed => 1f / rotationTime;
    public bool IsRotating => t != targetT;

    protected override void OnCreated()
    {
        base.OnCreated();
        TakeStartRotation();
        createdRotation = startRotation;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.PlayControls;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.None) TakeStartRotation();
        else if (parameter.playControlsParameter == PlayControls.Play) Play();
        else if (parameter.playControlsParameter == PlayControls.Stop) Stop();
        else targetT = t;
    }

    protected override void OnFrame()
    {
        if (!IsRotating || Time.Delta <= 0f) return;
        t = MathUtility.MoveTowards(t, targetT, Speed, Time.Delta);
        Apply();
    }

    private void Play()
    {
        if (IsRotating) return;
        targetT = 1f;
        if (t != 1f) return;
        rotationOffset += Turned();
        t = 0f;
    }

    // The object keeps its current rotation, and the next rotation starts there.
    private void Stop()
    {
        rotationOffset += Turned();
        t = targetT = 0f;
    }

    private float Turned() => rotationCurve.Get(0f, rotationDegrees, t);

    private void TakeStartRotation()
    {
        if (target.Exists()) startRotation = useLocalRotation ? target.LocalRotation : target.Rotation;
    }

    private void Apply()
    {
        if (!target.Exists()) return;
        var turned = Quaternion.AngleAxis(MathUtility.ModAngle(rotationOffset + Turned()), rotationAxis.ToVector()) * startRotation;
        if (useLocalRotation) target.LocalRotation = turned;
        else target.Rotation = turned;
    }

    public override void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        t = !BooleanPacker.Get(pack, AtEndBit) ? reader.ReadSingle() : BooleanPacker.Get(pack, BeyondStartBit) ? 1f : 0f;
        targetT = BooleanPacker.Get(pack, TurningBit) ? 1f : t;
        rotationOffset = reader.ReadSingle();
        // The start rotation isn't saved, so the original one is restored. Otherwise, loading a save during play could give a different
        // result than loading it after a restart of the game.
        startRotation = createdRotation;
        if (useLocalRotation || !target.HasSavedRotation()) Apply();
    }

    public override void GetState(IWriter writer)
    {
        var isAtEnd = t is 0f or 1f;
        var pack = BooleanPacker.Set(0, AtEndBit, isAtEnd);
        pack = BooleanPacker.Set(pack, BeyondStartBit, t != 0f);
        pack = BooleanPacker.Set(pack, TurningBit, IsRotating);
        writer.Write(pack);
        if (!isAtEnd) writer.Write(t);
        writer.Write(rotationOffset);
    }
}

using Engine;
using QuenbyCore.Identifiable;

/// <summary>Shakes an object around the place where it rests, once or over and over.</summary>
public sealed class ObjectShakePingable : StatelessPingable
{
    public ControlledTransform target = null!;
    public bool shakeX = true;
    public bool shakeY;
    public bool shakeZ = true;

    /// <summary>How the strength grows and sinks during a shake.</summary>
    public ExtendedCurve interpolation = new();

    /// <summary>The farthest that it goes, in metres.</summary>
    public float power = 1f;

    [Serialized] private bool loop;

    private float elapsed;
    private float duration;
    private Vector3 offset;
    private Vector3 orgPos;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    public bool Active => elapsed < duration;

    /// <summary>Whether it begins again at the end; one that rests begins at once.</summary>
    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (!Active) SetDuration(duration);
        }
    }

    /// <summary>Begins a shake of so many seconds, also in the middle of another one; 0 ends it.</summary>
    public void SetDuration(float seconds)
    {
        // Where it rests is known while it shakes: read anew from a place beside, it would wander off.
        if (Active || offset != Vector3.Zero) Displace(Vector3.Zero);
        else orgPos = target.LocalPosition;
        elapsed = float.Epsilon;
        duration = seconds + float.Epsilon;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Float or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Float) SetDuration(parameter.floatParameter);
        else if (parameter.parameterType == PingParameterType.Bool) Loop = parameter.boolParameter;
        else LogWrongTypeError(parameter);
    }

    protected override void OnStart()
    {
        base.OnStart();
        SaveManager.OnMemoryWrite += HoldStill;
        SaveManager.OnPreLoad += End;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SaveManager.OnMemoryWrite -= HoldStill;
        SaveManager.OnPreLoad -= End;
    }

    protected override void OnReset()
    {
        if (!target.Exists()) target = Get<ControlledTransform>()!;
    }

    protected override void OnFrame()
    {
        if (!Active || !target.Exists()) return;
        elapsed += Time.Delta;
        if (Active)
        {
            var strength = interpolation.Get(elapsed / duration) * power;
            Displace(new Vector3(Stray(shakeX, strength), Stray(shakeY, strength), Stray(shakeZ, strength)));
            return;
        }

        Displace(Vector3.Zero);
        if (loop) elapsed = float.Epsilon;
    }

    /// <summary>A save knows it where it rests.</summary>
    private void HoldStill(WriteState state)
    {
        if (state == WriteState.IsWriting && offset != Vector3.Zero && target.Exists()) target.WarpPositionLocal(orgPos);
    }

    /// <summary>From now on it rests where the save puts it, or where it was if no save speaks of it.</summary>
    private void End()
    {
        if (offset != Vector3.Zero && target.Exists()) Displace(Vector3.Zero);
        (elapsed, offset) = (duration, Vector3.Zero);
    }

    private void Displace(Vector3 by)
    {
        offset = by;
        target.LocalPosition = orgPos + by;
    }

    private static float Stray(bool isShaken, float strength) => isShaken ? SharedRandom.Range(-strength, strength) : 0f;
}

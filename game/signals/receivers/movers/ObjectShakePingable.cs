using Engine;
using QuenbyCore.Identifiable;

/// <summary>Shakes an object around its resting position, once or repeatedly.</summary>
public sealed class ObjectShakePingable : StatelessPingable
{
    public ControlledTransform target = null!;
    public bool shakeX = true;
    public bool shakeY;
    public bool shakeZ = true;

    /// <summary>The strength of the shake over its duration.</summary>
    public ExtendedCurve interpolation = new();

    /// <summary>Maximum distance from the resting position, in metres.</summary>
    public float power = 1f;

    [Serialized] private bool loop;

    private float elapsed;
    private float duration;
    private Vector3 offset;
    private Vector3 orgPos;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    public bool Active => elapsed < duration;

    /// <summary>Whether the shake is repeated. Setting this starts a shake if none is running.</summary>
    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (!Active) SetDuration(duration);
        }
    }

    /// <summary>Starts a shake with the given duration in seconds, even during another shake. 0 ends the current shake.</summary>
    public void SetDuration(float seconds)
    {
        // During a shake, the resting position is already known. If it were read again from the displaced object, the object would
        // gradually move away.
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

    /// <summary>Moves the object to its resting position before the game is saved.</summary>
    private void HoldStill(WriteState state)
    {
        if (state == WriteState.IsWriting && offset != Vector3.Zero && target.Exists()) target.WarpPositionLocal(orgPos);
    }

    /// <summary>
    /// Ends the shake before a save is loaded, and returns the object to its resting position. If the object itself is saved, loading then
    /// sets a new resting position.
    /// </summary>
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

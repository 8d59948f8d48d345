using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the level switch a particle system on and off, for example a fountain or smoke.</summary>
public sealed class ParticleSystemPingable : PingableStateBehaviour
{
    /// <summary>
    /// Whether the effect has all its particles at once when it is switched on, as if it had been playing for a long time. With
    /// <see cref="forceTurnOff"/>, all particles disappear at once when it is switched off.
    /// </summary>
    public bool forceTurnOn;
    public bool forceTurnOff;

    private ParticleSystem? particles;
    private bool isPlaying;

    public bool IsPlaying => isPlaying && particles is { IsDestroyed: false, IsPlaying: true };

    protected override void OnCreated()
    {
        base.OnCreated();
        particles = Get<ParticleSystem>();
        if (particles is null) this.Error("Missing particle system on {0}", Name);
        else isPlaying = particles.IsPlaying || particles.PlayOnCreation;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        SetParticleSystemActive(parameter.parameterType == PingParameterType.Bool
            ? parameter.boolParameter : !IsPlaying, forceTurnOn, forceTurnOff);

    public void SetParticleSystemActive(bool active, bool forceTurnOn, bool forceTurnOff)
    {
        if (!particles.Exists() || (!forceTurnOn && !forceTurnOff && IsPlaying == active)) return;
        if (active)
        {
            if (forceTurnOn) particles.PreWarm();
            particles.Play(withChildren: true);
        }
        else
        {
            particles.Stop(withChildren: true, forceTurnOff ? ParticleStop.StopAndClear : ParticleStop.StopEmitting);
        }

        isPlaying = active;
    }

    public override void SetState(IReader reader) => SetParticleSystemActive(reader.ReadBoolean(), forceTurnOn: true, forceTurnOff: true);
    public override void GetState(IWriter writer) => writer.Write(isPlaying);
}

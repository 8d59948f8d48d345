using Engine;
using QuenbyCore.Identifiable;

/// <summary>A place where the game saves: when the hero walks into it, or when the level says so.</summary>
public sealed class CheckPoint : StatelessPingable
{
    /// <summary>As far above the ground as the hero's own skin keeps him, where there is no hero to ask.</summary>
    private const float UsualSkin = 0.08f;

    public SpawnDestination spawnDestination;

    /// <summary>From here to where the hero stands after a load.</summary>
    public Vector3 checkpointOffset;

    /// <summary>Where the hero comes back.</summary>
    public enum SpawnDestination
    {
        CheckpointPosition = 0,
        PlayerPosition = 1,
    }

    public Vector3 SpawnPosition => Transform.Position + checkpointOffset + PlayerSkinOffset;
    public Vector3 PlayerSkinOffset => new(0f, PlayerManager.IsManagerLoaded ? PlayerManager.SkinWidth : UsualSkin, 0f);
    public Quaternion SpawnRotation => Transform.Rotation;

    /// <param name="force">Saves even if the last time was a moment ago.</param>
    public void Save(bool force)
    {
        if (spawnDestination == SpawnDestination.CheckpointPosition) SaveManager.Instance.Save(this, force);
        else SaveManager.Instance.Save(force);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) Save(parameter.boolParameter);
        else LogWrongTypeError(parameter);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (PlayerManager.IsPlayer(other)) Save(force: false);
    }
}

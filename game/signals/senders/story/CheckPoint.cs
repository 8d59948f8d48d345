using Engine;
using QuenbyCore.Identifiable;

/// <summary>A position at which the game is saved when the hero enters it or it is pinged.</summary>
public sealed class CheckPoint : StatelessPingable
{
    /// <summary>Default distance in metres between the hero and the ground, for the case that there is no hero.</summary>
    private const float UsualSkin = 0.08f;

    public SpawnDestination spawnDestination;

    /// <summary>Distance from the checkpoint to the hero's position after loading the save.</summary>
    public Vector3 checkpointOffset;

    /// <summary>The hero's position after loading the checkpoint's save.</summary>
    public enum SpawnDestination
    {
        CheckpointPosition = 0,
        PlayerPosition = 1,
    }

    public Vector3 SpawnPosition => Transform.Position + checkpointOffset + PlayerSkinOffset;
    public Vector3 PlayerSkinOffset => new(0f, PlayerManager.IsManagerLoaded ? PlayerManager.SkinWidth : UsualSkin, 0f);
    public Quaternion SpawnRotation => Transform.Rotation;

    /// <param name="force">Whether to save even if the last snapshot is only seconds old.</param>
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

using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Tests.Kit;

/// <summary>Creates the components of a test level with consecutive identifiers, and wires between them.</summary>
/// <param name="lastIdentifier">The last identifier that another builder has used in the same scene, or 0 if there is none.</param>
public sealed class Level(short lastIdentifier = 0)
{
    private short lastIdentifier = lastIdentifier;

    public T Place<T>(string? name = null, Vector3 position = default) where T : StateBehaviour
    {
        var placed = new SceneObject(name ?? typeof(T).Name) { Transform = { Position = position } }.Add<T>();
        placed.Identifier = ++lastIdentifier;
        return placed;
    }

    public T AddTo<T>(Component part) where T : StateBehaviour
    {
        var added = part.Object.Add<T>();
        added.Identifier = ++lastIdentifier;
        return added;
    }

    /// <summary>Creates the hero. The game only treats a scene with a hero as a level.</summary>
    public static Transform Hero(Vector3 position = default)
    {
        var hero = new SceneObject("Hero") { Tag = PlayerManager.PLAYER_TAG, Layer = GameLayers.Player };
        hero.Transform.Position = position;
        hero.Add<CharacterController>();
        return hero.Transform;
    }

    public static BehaviourTrigger Ping(PingableStateBehaviour target, float delay = 0f) =>
        Ping(new PingParameter { pingableTarget = target }, delay);

    public static BehaviourTrigger Ping(PingParameter parameter, float delay = 0f) =>
        new(BehaviourTargetType.Ping, delay, parameter, null, true);
}

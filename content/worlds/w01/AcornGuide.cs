using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// Makes the companion fly ahead of the hero to the acorn that lies in the room, and wait there until he takes it.
/// </summary>
public sealed class AcornGuide : Component
{
    /// <summary>Greatest distance in metres to the hero. Farther away, the companion would leave the picture.</summary>
    private const float Ahead = 7f;

    private WorldItem? acorn;

    protected override void OnStart() => acorn = SceneObject.FindFirst<WorldItem>();

    protected override void OnFrame()
    {
        if (acorn is not { CanBeUsed: true } || !PlayerManager.PlayerExists
            || CompanionManager.Navigation is not { renderer.Enabled: true } lamp) return;
        var way = acorn.Transform.Position - PlayerManager.Position;
        lamp.TrySetDestination(PlayerManager.Position + way.Normalized * MathF.Min(way.Length, Ahead));
    }
}

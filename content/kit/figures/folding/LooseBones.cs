using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Bones that no pose controls: they swing with the rest of the puppet. They are simulated when a clip is recorded, so they cost nothing
/// extra at run time.
/// </summary>
internal sealed class LooseBones(Puppet puppet, Streamer chain, params string[] names)
{
    private readonly int[] bones = Array.ConvertAll(names, name => puppet[name]);

    public void Begin(Vector3 figure) => chain.Begin(figure + puppet.Place(bones[0]), Held());

    /// <summary>Advances the simulation by the given number of seconds, with the figure at the given position in the world.</summary>
    public void Step(Vector3 figure, float seconds, float wind) => chain.Step(figure + puppet.Place(bones[0]), Held(), seconds, wind);

    /// <summary>Rotates the bones along the simulated chain.</summary>
    public void Show()
    {
        for (var i = 0; i < bones.Length; i++)
        {
            puppet.Turn(bones[i], Quaternion.Identity);
            var hanging = puppet.Rotation(bones[i]);
            puppet.Face(bones[i], Quaternion.FromTo(hanging * chain.Rest(i), chain.Way(i)) * hanging);
        }
    }

    private Quaternion Held()
    {
        puppet.Turn(bones[0], Quaternion.Identity);
        return puppet.Rotation(bones[0]);
    }
}

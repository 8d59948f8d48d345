using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Bones that nobody poses: they swing with the rest of the puppet. Worked out once for each clip, so that at run time they cost
/// as little as any other bone.</summary>
internal sealed class LooseBones(Puppet puppet, Streamer chain, params string[] names)
{
    private readonly int[] bones = Array.ConvertAll(names, name => puppet[name]);

    public void Begin(Vector3 figure) => chain.Begin(figure + puppet.Place(bones[0]), Held());

    /// <summary>Moves the chain on, while the figure stands at this place of the world.</summary>
    public void Step(Vector3 figure, float seconds, float wind) => chain.Step(figure + puppet.Place(bones[0]), Held(), seconds, wind);

    /// <summary>Turns the bones along the chain.</summary>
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

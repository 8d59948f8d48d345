/*
 * Converts a particle to and from a plain sequence of values, of which the mask selects the ones
 * present. The sequence contains neither the mask nor any markers, so Read must get the mask that
 * Write used and consume the values in the same order. ControlledParticleSystem calls both once
 * per particle, after it has handled the particle count. A new property needs a line at the same
 * position in both methods.
 */
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Identifiable;

public static class ParticlePropertiesExtensions
{
    /// <summary>
    /// True if at least one bit is shared. With a mask of 5 (StartSize3D and StartColor),
    /// StartColor gives 5 &amp; 4 = 4, so true, and RandomSeed gives 5 &amp; 2 = 0, so false. None
    /// is never contained.
    /// </summary>
    public static bool Contains(this ParticleProperty mask, ParticleProperty property) => (mask & property) != 0;

    /// <summary>
    /// An empty mask writes nothing, which is why ReadParticles doesn't ask the reader for more
    /// data in that case. A mask of 4098 writes the random seed and then the position.
    /// </summary>
    internal static void Write(this ParticleProperty mask, IWriter writer, in Particle particle)
    {
        if (mask.Contains(ParticleProperty.StartSize3D)) writer.Write(particle.StartSize3D);
        if (mask.Contains(ParticleProperty.RandomSeed)) writer.Write(particle.RandomSeed);
        if (mask.Contains(ParticleProperty.StartColor)) writer.Write(particle.StartColor);
        if (mask.Contains(ParticleProperty.AngularVelocity3D)) writer.Write(particle.AngularVelocity3D);
        if (mask.Contains(ParticleProperty.AngularVelocity)) writer.Write(particle.AngularVelocity);
        if (mask.Contains(ParticleProperty.Rotation3D)) writer.Write(particle.Rotation3D);
        if (mask.Contains(ParticleProperty.Rotation)) writer.Write(particle.Rotation);
        if (mask.Contains(ParticleProperty.AxisOfRotation)) writer.Write(particle.AxisOfRotation);
        if (mask.Contains(ParticleProperty.StartSize)) writer.Write(particle.StartSize);
        if (mask.Contains(ParticleProperty.StartLifetime)) writer.Write(particle.StartLifetime);
        if (mask.Contains(ParticleProperty.RemainingLifetime)) writer.Write(particle.RemainingLifetime);
        if (mask.Contains(ParticleProperty.Velocity)) writer.Write(particle.Velocity);
        if (mask.Contains(ParticleProperty.Position)) writer.Write(particle.Position);
    }

    /// <summary>Reads a saved particle. Properties that the mask doesn't contain stay 0.</summary>
    internal static Particle Read(this ParticleProperty mask, IReader reader)
    {
        Particle particle = default;
        // The values with three axes are applied last, because setting a value with a single axis replaces one of their components.
        Vector3 size = default, turn = default, rotation = default;
        // Read here to keep the order of the data, but held in a local until the single-axis
        // values have been set.
        if (mask.Contains(ParticleProperty.StartSize3D)) size = reader.ReadVector3();
        if (mask.Contains(ParticleProperty.RandomSeed)) particle.RandomSeed = reader.ReadUInt32();
        if (mask.Contains(ParticleProperty.StartColor)) particle.StartColor = reader.ReadColor32();
        if (mask.Contains(ParticleProperty.AngularVelocity3D)) turn = reader.ReadVector3();
        if (mask.Contains(ParticleProperty.AngularVelocity)) particle.AngularVelocity = reader.ReadSingle();
        if (mask.Contains(ParticleProperty.Rotation3D)) rotation = reader.ReadVector3();
        if (mask.Contains(ParticleProperty.Rotation)) particle.Rotation = reader.ReadSingle();
        if (mask.Contains(ParticleProperty.AxisOfRotation)) particle.AxisOfRotation = reader.ReadVector3();
        if (mask.Contains(ParticleProperty.StartSize)) particle.StartSize = reader.ReadSingle();
        if (mask.Contains(ParticleProperty.StartLifetime)) particle.StartLifetime = reader.ReadSingle();
        if (mask.Contains(ParticleProperty.RemainingLifetime)) particle.RemainingLifetime = reader.ReadSingle();
        if (mask.Contains(ParticleProperty.Velocity)) particle.Velocity = reader.ReadVector3();
        if (mask.Contains(ParticleProperty.Position)) particle.Position = reader.ReadVector3();
        // The mask is tested again because the local is still zero if the value wasn't saved. With
        // only StartSize in the mask, an unconditional assignment would overwrite the size just
        // read. If both are saved, the value with three axes wins.
        if (mask.Contains(ParticleProperty.StartSize3D)) particle.StartSize3D = size;
        if (mask.Contains(ParticleProperty.AngularVelocity3D)) particle.AngularVelocity3D = turn;
        if (mask.Contains(ParticleProperty.Rotation3D)) particle.Rotation3D = rotation;
        return particle;
    }
}

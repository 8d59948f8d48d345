/*
 * Measures saving and loading the state of many objects and particles, and storing a finished save
 * on disk. Run builds the things to be saved and describes, for each kind, how one element's bare
 * values are written and read. Compare then times the components' GetState and SetState beside
 * loops over these bare values, using streams in memory. Store handles the disk separately, beside
 * a plain file that is flushed.
 */
using System;
using System.IO;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Persistence;
using QuenbyCore.State;

namespace Vimbrel.Benchmarks;

/// <summary>Measures the frame in which a checkpoint is saved or loaded, compared with writing or reading only the values.</summary>
internal sealed class SavedLevelBenchmarks : IBenchmarks
{
    /// <summary>
    /// Number of crates, of particles and of elements in the baseline loops. They must agree, or
    /// the ratios would compare different amounts of data.
    /// </summary>
    private const int Count = 1000;

    public void Run(Report report)
    {
        using var host = new SteppedHost();
        GameLoop.Begin(host);
        var crates = new StateBehaviour[Count];
        for (var i = 0; i < Count; i++)
        {
            var crate = new SceneObject("Crate").Add<ControlledTransform>();
            // Moves and turns each crate, so that it has a position and a rotation to save.
            crate.WarpPosition(new Vector3(i, 1f, 0f));
            crate.WarpRotation(Quaternion.Euler(0f, 45f, 0f));
            crates[i] = crate;
        }

        Compare(
            report, "1000 moved objects", crates,
            static writer =>
            {
                writer.Write((byte)3);
                writer.Write(Vector3.One);
                writer.Write(Quaternion.Identity);
            },
            static reader => reader.ReadByte() + reader.ReadVector3().x + reader.ReadQuaternion().w);

        var fire = new SceneObject("Fire").Add<ControlledParticleSystem>();
        fire.particleSystem = fire.Object.Add<ParticleSystem>();
        // Set before the emission and far longer than the benchmark runs, so that no particle
        // expires and each call saves all of them.
        fire.particleSystem.StartLifetime = 1e6f;
        fire.particleSystem.Emit(Count);
        fire.stateMode = ControlledParticleSystemStateMode.StoreParticles;
        fire.storedParticleProperties = ParticleProperty.Position | ParticleProperty.Velocity | ParticleProperty.StartColor;
        // A single component holds all the particles here, while the baseline still writes one
        // element for each particle.
        Compare(
            report, "1000 particles", [fire],
            static writer =>
            {
                writer.Write(default(Color32));
                writer.Write(Vector3.One);
                writer.Write(Vector3.One);
            },
            static reader => reader.ReadColor32().r + reader.ReadVector3().x + reader.ReadVector3().y);

        Store(report);
    }

    /// <summary>Measures the frame in which a save is written to disk, compared with writing the same bytes to a file.</summary>
    private static void Store(Report report)
    {
        // The fixed seed gives the same bytes in each run, and random bytes can hardly be
        // compressed.
        var bytes = new byte[2_000_000];
        new Random(1).NextBytes(bytes);
        // The stream wraps the array instead of copying it, so a change to the array is also a
        // change to the game to be stored.
        var game = new MemoryStream(bytes, 0, bytes.Length, writable: true, publiclyVisible: true);
        var store = new PreferencesSaveData("Vimbrel", 1);
        var path = Path.Combine(Folders.PersistentData, "bare");
        report.Compare(
            "store a game of 2 MB",
            () =>
            {
                // Makes the content differ from that of the previous call.
                bytes[0]++;
                // Nothing waits for the operation here, so the time covers what the call does
                // before it returns.
                store.SaveOverwriteAsync(game);
            },
            () =>
            {
                using var file = new FileStream(path, FileMode.Create);
                file.Write(bytes);
                // Waits until the system has passed its buffers on to the disk; otherwise the
                // baseline would only measure a copy into memory.
                file.Flush(flushToDisk: true);
            },
            4.0, 6_000_000);
    }

    private static void Compare(Report report, string name, StateBehaviour[] things, Action<IWriter> write, Func<IReader, float> read)
    {
        // A capacity of 1,048,576 bytes leaves about 1,000 bytes for each of the 1000 elements, so
        // that growing the streams doesn't disturb the measurement.
        MemoryStream level = new(1 << 20), plain = new(1 << 20);
        MemoryStreamStateWriter levelWriter = new(level), plainWriter = new(plain);
        MemoryStreamStateReader levelReader = new(level), plainReader = new(plain);
        // Saving must come first, because it fills both streams with the data that the loading
        // below reads. No allocation is allowed in either comparison.
        report.Compare(
            $"save {name}",
            () =>
            {
                // Each call overwrites the data of the previous one. Without this the stream would
                // grow with every call.
                level.Position = 0;
                foreach (var thing in things) thing.GetState(levelWriter);
            },
            () =>
            {
                plain.Position = 0;
                for (var i = 0; i < Count; i++) write(plainWriter);
            },
            3.0);
        report.Compare(
            $"load {name}",
            () =>
            {
                level.Position = 0;
                foreach (var thing in things) thing.SetState(levelReader);
            },
            () =>
            {
                plain.Position = 0;
                for (var i = 0; i < Count; i++) read(plainReader);
            },
            3.0);
    }
}

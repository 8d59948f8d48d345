using System;
using System.Runtime.CompilerServices;
using QuenbyCore.Assets;

/// <summary>Reads the metadata of a scene: its identifier, entry point and world.</summary>
public static class SceneMappingExtensions
{
    public const string SCENE = "scene";
    public const string ENTRYPOINT = "entrypoint";
    public const string WORLD = "world";

    // Cached, because some callers read the metadata in every frame and it never changes.
    private static readonly ConditionalWeakTable<SceneMapping, Notes> Known = [];

    /// <summary>Returns the identifier of a scene, or 0 if the scene doesn't belong to the game.</summary>
    public static SceneIdentifier ToSceneIdentifier(this SceneMapping? mapping) => NotesOf(mapping).Scene;

    public static SceneEntryPoint ToEntrypoint(this SceneMapping? mapping) => NotesOf(mapping).EntryPoint;
    public static World ToWorld(this SceneMapping? mapping) => NotesOf(mapping).World;

    private static Notes NotesOf(SceneMapping? mapping) =>
        mapping is null ? Notes.None : Known.GetValue(mapping, static read => new Notes(read));

    private sealed class Notes
    {
        public static readonly Notes None = new();

        public Notes(SceneMapping mapping)
        {
            Scene = Read<SceneIdentifier>(mapping, SCENE);
            EntryPoint = Read<SceneEntryPoint>(mapping, ENTRYPOINT);
            World = Read<World>(mapping, WORLD);
        }

        private Notes()
        {
        }

        public SceneIdentifier Scene { get; }
        public SceneEntryPoint EntryPoint { get; }
        public World World { get; }

        private static T Read<T>(SceneMapping mapping, string key) where T : struct, Enum =>
            mapping.MetaData.TryGetValue(key, out string? name) && Enum.TryParse<T>(name, ignoreCase: true, out var value)
                ? value : default;
    }
}

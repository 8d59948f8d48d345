using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// A scene that is being loaded. Its file is read on a worker thread, its objects are created during the running game, and it opens as soon
/// as this is allowed.
/// </summary>
public sealed class SceneLoad
{
    /// <summary>
    /// The progress at which loading stops until the scene is allowed to open. Callers compare the progress with exactly this number.
    /// </summary>
    private const float Ready = 0.9f;

    private const float HasRead = 0.3f;

    /// <summary>Whether the scene is loaded within a single frame instead of in the background.</summary>
    private readonly bool isWaitedFor;

    private ISceneContent? content;
    private Task? reading;
    private IEnumerator<float>? making;
    private Scene? scene;

    internal SceneLoad(string name, SceneLoadMode mode, ISceneContent? content, bool isWaitedFor)
    {
        Name = name;
        Mode = mode;
        this.isWaitedFor = isWaitedFor;
        this.content = content;
        if (content is null) Fail($"The loaded bundles contain no scene \"{name}\".");
        else if (!isWaitedFor) reading = Task.Run(content.Read);
    }

    public string Name { get; }
    public SceneLoadMode Mode { get; }

    /// <summary>The progress from 0 to 1. Stays at exactly 0.9 until the scene is allowed to open.</summary>
    public float Progress { get; private set; }

    /// <summary>Whether the scene opens as soon as it is ready. Can be set at any time.</summary>
    public bool AllowActivation
    {
        get;
        set
        {
            field = value;
            // A loaded scene that waits for permission to open isn't registered for updates, so that the garbage collector can remove the
            // scene if the caller drops it. Now that it may open, it is registered again.
            if (value && Progress == Ready) Scenes.Resume(this);
        }
    } = true;

    /// <summary>Whether loading has ended: the scene is open, or loading has failed.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Whether the scene doesn't exist or couldn't be read. <see cref="IsDone"/> is then true as well.</summary>
    public bool Failed { get; private set; }

    /// <summary>
    /// Continues loading for at most the given time. Returns false if there is nothing more to do at the moment. Called near the start of
    /// each frame.
    /// </summary>
    internal bool Advance(TimeSpan share)
    {
        if (IsDone) return false;
        if (scene is null && !HasBeenRead()) return !IsDone;
        if (Progress < Ready && !HasBeenMade(share)) return !IsDone;
        if (!AllowActivation) return false;
        Scenes.Enter(scene!, Mode);
        scene = null;
        Progress = 1f;
        IsDone = true;
        return false;
    }

    private bool HasBeenRead()
    {
        try
        {
            if (reading is null) content!.Read();
            else if (!reading.IsCompleted) return false;
            else reading.GetAwaiter().GetResult();
        }
        catch (Exception error)
        {
            Fail($"The scene \"{Name}\" can't be read: {error}");
            return false;
        }

        reading = null;
        Progress = HasRead;
        scene = new Scene(Name);
        making = content!.Make().GetEnumerator();
        return true;
    }

    private bool HasBeenMade(TimeSpan share)
    {
        var start = Stopwatch.GetTimestamp();
        var hasMore = true;
        try
        {
            Scenes.Fill(scene!, () =>
            {
                while ((hasMore = making!.MoveNext()) && (isWaitedFor || Stopwatch.GetElapsedTime(start) < share))
                {
                }
            });
        }
        catch (Exception error)
        {
            Fail($"The objects of the scene \"{Name}\" can't be created: {error}");
            return false;
        }

        if (hasMore)
        {
            Progress = Math.Max(Progress, HasRead + (Ready - HasRead) * Math.Clamp(making!.Current, 0f, 0.99f));
            return false;
        }

        making = null;
        content = null;
        Progress = Ready;
        return true;
    }

    private void Fail(string reason)
    {
        EngineLog.Error(reason);
        (content, making, scene) = (null, null, null);
        Progress = 1f;
        Failed = IsDone = true;
    }
}

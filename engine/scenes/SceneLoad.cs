using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Threading.Tasks;

namespace Engine;

/// <summary>A scene on its way: read on a worker, built beside the running game, opened when that is allowed.</summary>
public sealed class SceneLoad
{
    /// <summary>The progress at which a load rests while it may not open its scene; callers compare with exactly this number.</summary>
    private const float Ready = 0.9f;

    private const float HasRead = 0.3f;

    /// <summary>Whether the frame stands still until the scene is open, instead of building it beside the game.</summary>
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
        if (content is null) Fail($"There is no scene called \"{name}\" in the open bundles.");
        else if (!isWaitedFor) reading = Task.Run(content.Read);
    }

    public string Name { get; }
    public SceneLoadMode Mode { get; }

    /// <summary>Rises to exactly 0.9 and rests there until the scene may open; 1 when the load is done.</summary>
    public float Progress { get; private set; }

    /// <summary>Whether the scene may open as soon as it is built; can be set at any time.</summary>
    public bool AllowActivation
    {
        get;
        set
        {
            field = value;
            // A load that is held back is known only to who holds it; a forgotten one goes with its objects.
            if (value && Progress == Ready) Scenes.Resume(this);
        }
    } = true;

    /// <summary>True once the scene is open and its objects are created, or when the load has failed.</summary>
    public bool IsDone { get; private set; }

    /// <summary>True when there is no such scene or it could not be read; the load is done then, too.</summary>
    public bool Failed { get; private set; }

    /// <summary>Phase 2: goes on for at most so long; false once there is nothing more to do for now.</summary>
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
            Fail($"The scene \"{Name}\" could not be read: {error}");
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
            Fail($"The scene \"{Name}\" could not be built: {error}");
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

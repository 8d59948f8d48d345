using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>A pipe from which water gushes at intervals and washes the hero away.</summary>
public sealed class Gusher : Component
{
    public ControlledParticleSystem water = null!;
    public QuenbyCore.Identifiable.ControlledAudioSource rush = null!;

    /// <summary>The area in which the water pushes the hero.</summary>
    public ControlledCollider current = null!;

    [InvokableMethod(nameof(Open))]
    public void Open()
    {
        water.Play();
        rush.Play();
        current.ColliderState = ColliderState.EnabledTrigger;
    }

    [InvokableMethod(nameof(Shut))]
    public void Shut()
    {
        water.Stop();
        rush.Stop();
        current.ColliderState = ColliderState.Disabled;
    }

    /// <summary>Adds a pipe that gushes and pauses in turn. Saves include the current position in this cycle.</summary>
    /// <param name="mouth">The pipe's mouth, at ground level. The water flows towards the camera.</param>
    /// <param name="size">Width, height and length of the water jet in metres.</param>
    /// <param name="seconds">Duration of each gush, and of the pause after it, in seconds.</param>
    public static void Place(Scenery town, string name, Vector3 mouth, Vector3 size, double seconds)
    {
        const float speed = 5f;
        var thing = new SceneObject(name)
        {
            Layer = GameLayers.PlayerCollidable,
            Transform =
            {
                Position = mouth + new Vector3(0f, size.y * 0.5f - 0.2f, size.z * -0.5f), Rotation = Quaternion.Euler(0f, 180f, 0f),
            },
        };
        var box = thing.Add<BoxCollider>();
        box.Size = size;
        box.IsTrigger = true;
        box.Enabled = false;
        var field = thing.Add<PushField>();
        field.trigger = box;
        field.power = 2f;
        field.powerMultiplier = speed / size.z;
        field.gravityMode = PushZone.GravityMode.Push;

        var pipe = thing.Add<Gusher>();
        pipe.current = thing.Add<ControlledCollider>();
        pipe.current.collider = box;
        pipe.water = thing.Below($"{name}: water", new Vector3(0f, -0.1f, size.z * -0.5f)).Add<ControlledParticleSystem>();
        pipe.water.particleSystem = Water(town.Palette, pipe.water.Object, size);
        var source = thing.Below($"{name}: rush").Add<AudioSource>();
        source.Clip = Sounds.Of("WaterRise")[0];
        source.Group = Mixing.Machines;
        source.Loop = true;
        Voicing.Place(source);
        pipe.rush = source.Object.Add<QuenbyCore.Identifiable.ControlledAudioSource>();
        pipe.rush.audioSource = source;

        var track = new InvokeMethodTrack { Name = name };
        track.clips.Add(new InvokeMethodClip { start = 0.0, duration = seconds, TargetMethod = { invokable = nameof(Open) } });
        track.clips.Add(new InvokeMethodClip { start = seconds, duration = seconds, TargetMethod = { invokable = nameof(Shut) } });
        var director = thing.Add<Director>();
        director.Asset = new Timeline { Name = name, tracks = { track } };
        (director.WrapMode, director.PlaysOnFirstActivation) = (DirectorWrap.Loop, true);
        director.SetBinding(track, pipe);
        thing.Add<ControlledTimelineDirector>().director = director;
    }

    private static ParticleSystem Water(Palette palette, SceneObject at, Vector3 size)
    {
        const float speed = 7f;
        var water = at.Add<ParticleSystem>();
        water.Shape = ParticleShape.Box(new Vector3(size.x * 0.55f, size.y * 0.3f, 0.1f));
        water.StartSpeed = speed;
        water.StartLifetime = size.z / speed;
        water.EmissionRate = 120f;
        water.MaxParticles = 120;
        water.PlayOnCreation = false;
        (water.StartSize, water.StartRotation) = (new ParticleNumber(0.3f, 0.62f), new ParticleNumber(0f, 360f));
        water.StartColor = new ParticleColor(Color.Lerp(palette.Water, palette.Foam, 0.6f), Color.White);
        water.SizeOverLifetime = new Curve(new CurveKey(0f, 0.5f), new CurveKey(0.7f, 1f), new CurveKey(1f, 0f));
        water.Renderer.SharedMaterial = CutPaper.Material("Gush", static (x, y) => 0.8f - MathF.Sqrt(x * x * 1.8f + y * y));
        return water;
    }
}

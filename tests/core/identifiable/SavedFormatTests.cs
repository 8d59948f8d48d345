/*
 * Loads hand-written bytes into one component after another and requires that saving the component
 * again gives the same bytes. Each row of Forms pairs a name with a deferred action, which the
 * theory runs once a SteppedGame exists. The action has Make build a scene with the component,
 * then gives Check that component, a writer for the expected bytes and a predicate on the loaded
 * values. The order, width and value of each write are therefore the format itself, and a row must
 * change together with the component's own reading and writing.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Rendering;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

// These aliases are needed because the game has types with the same names.
using ControlledAudioSource = QuenbyCore.Identifiable.ControlledAudioSource;
using ControlledMeshRenderer = QuenbyCore.Identifiable.ControlledMeshRenderer;

/// <summary>Checks the exact bytes that each component saves. A change of these formats requires a conversion of existing saves.</summary>
public sealed class SavedFormatTests
{
    /// <summary>
    /// The numbers are literals instead of results of a hash function, so a change in how a name
    /// becomes a number fails these tests as well.
    /// </summary>
    private const int Idle = 2081823275;
    private const int Attack = 1080829965;
    private const int ColorProperty = 766479217;
    private const int GlowProperty = 207062356;

    public static TheoryData<string, Action> Forms => new()
    {
        {
            "transform", () => Check(
                Make<ControlledTransform>(static crate => crate.rigidbody = crate.Object.Add<RigidBody>()),
                static w =>
                {
                    w.Write((byte)0b1111);
                    w.Write(new Vector3(1f, 2f, 3f));
                    // With y = 1 and w = 0 this is a half turn about the y axis, so a forward
                    // vector of (0, 0, 1) becomes (0, 0, -1). That is why the check expects
                    // Forward.z to be -1.
                    w.Write(new Quaternion(0f, 1f, 0f, 0f));
                    w.Write(new Vector3(4f, 5f, 6f));
                    // The cast chooses the width: a bare 4 would select the int overload and write
                    // four bytes.
                    w.Write((byte)4);
                },
                static crate => (crate.LocalPosition.z, crate.Forward.z, crate.LocalScale.y, crate.Constraints) == (3f, -1f, 5f,
                    BodyConstraints.FreezePositionY))
        },
        {
            "animator", () => Check(
                Make<ControlledAnimator>(GiveStates),
                static w =>
                {
                    w.Write(1f);
                    w.Write(Idle);
                    w.Write(0.5f);
                    w.Write(true);
                    // This value and the next two come back in the check as the second, first and
                    // fourth arguments of the Crossfade.
                    w.Write(0.25f);
                    w.Write(Attack);
                    w.Write(0.75f);
                    // The last three values follow the parameters in the order in which GiveStates
                    // declares them: float Speed, integer Mood, trigger Strike.
                    w.Write(2.5f);
                    w.Write(3);
                    w.Write(true);
                },
                static fighter => fighter.IsCurrentState("Idle", 0)
                    && fighter.Crossfades[0] == new ControlledAnimator.Crossfade(Attack, 0.25f, 0, 0.75f))
        },
        {
            "audio source", () => Check(
                Make<ControlledAudioSource>(GiveClips),
                static w =>
                {
                    w.Write((byte)0b1001);
                    // Index into the clips from GiveClips, so 1 selects "Flute". A clip is saved
                    // by its place in the array, and reordering the array would change the meaning
                    // of a save.
                    w.Write((sbyte)1);
                    // Half of the clip's 48,000 samples, and so a position that exists in it.
                    w.Write(24_000);
                    w.Write(0.25f);
                },
                static band => (band.ClipName, band.TimeSamples, band.Volume) == ("Flute", 24_000, 0.25f))
        },
        {
            "director", () => Check(
                Make<ControlledTimelineDirector>(static play => (play.director = play.Object.Add<Director>()).Asset = new Timeline()),
                static w =>
                {
                    w.Write((byte)1);
                    // Without the f suffix this is a double and takes eight bytes, unlike the
                    // float times of the other components.
                    w.Write(3.25);
                    w.Write((byte)3);
                },
                static play => (play.WrapMode, play.Time, play.UpdateMethod) == (DirectorWrap.Loop, 3.25, DirectorClock.Manual))
        },
        {
            "projector", () => Check(
                Make<ControlledProjector>(static shadow =>
                    (shadow.projector = shadow.Object.Add<Projector>()).Material = new Material("Level/Paper")),
                static w =>
                {
                    w.Write((byte)0b11111111);
                    WriteMaterial(w, slot: 0);
                    // Writes 2, 3, 4, 5 and 6. As the values differ, the check notices if two of
                    // the five lens settings are exchanged.
                    for (var value = 2f; value < 7f; value++) w.Write(value);
                },
                static shadow => (shadow.AspectRatio, shadow.FarClipPlane, shadow.FieldOfView, shadow.NearClipPlane,
                    shadow.OrthographicSize) == (2f, 3f, 4f, 5f, 6f))
        },
        {
            "mesh renderer", () => Check(
                Make<ControlledMeshRenderer>(static lamp =>
                    (lamp.meshRenderer = lamp.Object.Add<MeshRenderer>()).SharedMaterials =
                        [new Material("Level/Paper"), new Material("Level/Paper")]),
                static w =>
                {
                    w.Write((byte)0b01);
                    // Only the second of the two materials is written, so the check has to look at
                    // index 1.
                    WriteMaterial(w, slot: 1);
                },
                static lamp => !lamp.Enabled && lamp.Materials![1].Color == new Color(1f, 0f, 0f)
                    && lamp.Materials[1].GetFloat(GlowProperty) == 0.5f)
        },
        {
            "particles", () => Check(
                Make<ControlledParticleSystem>(GiveParticles),
                static w =>
                {
                    w.Write((byte)0b110);
                    w.Write(0.5f);
                    w.Write((byte)1);
                    // Thirteen values for a single particle start here, as many as the bits set in
                    // storedParticleProperties by GiveParticles. Their order matters, because
                    // nothing between them tells which property comes next.
                    w.Write(new Vector3(1f, 2f, 3f));
                    w.Write(4u);
                    w.Write(new Color32(5, 6, 7, 8));
                    w.Write(new Vector3(9f, 10f, 11f));
                    w.Write(11f);
                    w.Write(new Vector3(12f, 13f, 14f));
                    w.Write(14f);
                    w.Write(new Vector3(15f, 16f, 17f));
                    w.Write(1f);
                    w.Write(18f);
                    w.Write(17.5f);
                    w.Write(new Vector3(20f, 21f, 22f));
                    w.Write(new Vector3(23f, 24f, 25f));
                },
                static fire =>
                {
                    // GetParticles fills an array supplied by the caller, and one element is
                    // enough for the single particle in the bytes.
                    var spark = new Particle[1];
                    fire.particleSystem!.GetParticles(spark);
                    return (spark[0].StartLifetime, spark[0].RemainingLifetime, spark[0].Velocity.x, spark[0].Position.x,
                        fire.PlayState) == (18f, 17.5f, 20f, 23f, PlayState.Paused);
                })
        },
        {
            "lift", () => Check(
                Make<MoveInterpolatable>(static lift => lift.controlledTransform = lift.Object.Add<ControlledTransform>()),
                static w =>
                {
                    w.Write((byte)0b10);
                    w.Write(0.5f);
                },
                static lift => lift.T == 0.5f)
        },
    };

    [Theory]
    [MemberData(nameof(Forms))]
    public void Saved_format_of_a_component_has_not_changed(string name, Action check)
    {
        // The game must exist before the action runs, because Make builds a scene in it.
        using var game = new SteppedGame();
        check();
        // Any log entry fails the row, even if the bytes agree. The name is passed as the message
        // to tell which component it was.
        Assert.True(game.Log.Count == 0, name);
    }

    /// <summary>
    /// Runs the round trip: form to bytes, bytes into the component, component to bytes again.
    /// </summary>
    private static void Check<T>(T part, Action<IWriter> form, Func<T, bool> isAsSaved) where T : IState
    {
        var saved = SavedState.Write(form);
        saved.LoadInto(part);
        // Comparing bytes alone isn't enough. A component that exchanged two fields of equal type
        // in both directions would still return the same bytes, and only this predicate would
        // notice.
        Assert.True(isAsSaved(part));
        var again = SavedState.Of(part);
        Assert.Equal(saved.Tell(), again.Tell());
        Assert.Equal(saved.Bytes, again.Bytes);
    }

    /// <summary>
    /// Writes one material's entry as the projector and the mesh renderer save it: the slot, then
    /// two properties, each as type, property number and value.
    /// </summary>
    private static void WriteMaterial(IWriter w, byte slot)
    {
        w.Write(slot);
        w.Write((byte)2);
        w.Write((byte)ShaderValueType.Color);
        w.Write(ColorProperty);
        // Four bytes instead of four floats. 255 loads as 1, which gives the Color(1, 0, 0) that
        // the mesh renderer's check expects.
        w.Write(new Color32(255, 0, 0, 255));
        w.Write((byte)ShaderValueType.Float);
        w.Write(GlowProperty);
        w.Write(0.5f);
        w.Write((byte)255);
    }

    /// <summary>
    /// Returns a component on a new object named after its type, with the references that the equip
    /// action has set.
    /// </summary>
    private static T Make<T>(Action<T> equip) where T : StateBehaviour
    {
        // Assigned inside the callback before equip receives it. The method relies on Scenes.Build
        // running the callback before it returns.
        T made = null!;
        Scenes.Build("Test", () => equip(made = new SceneObject(typeof(T).Name).Add<T>()));
        return made;
    }

    private static void GiveStates(ControlledAnimator fighter)
    {
        var controller = new AnimatorController("Fighter").Float("Speed").Integer("Mood").Trigger("Strike");
        var body = controller.Layer("Body");
        // The receiver is evaluated before the argument, so "Idle" is added to the layer before
        // "Attack".
        body.State("Idle").To(body.State("Attack")).When("Strike").Over(0.4f);
        fighter.animator = fighter.Object.Add<Animator>();
        fighter.animator.Controller = controller;
    }

    private static void GiveClips(ControlledAudioSource band)
    {
        band.audioSource = band.Object.Add<AudioSource>();
        band.clips = [new AudioClip("Drum", new float[48_000], 1, 48_000), new AudioClip("Flute", new float[48_000], 1, 48_000)];
    }

    private static void GiveParticles(ControlledParticleSystem fire)
    {
        fire.particleSystem = fire.Object.Add<ParticleSystem>();
        fire.particleSystem.MaxParticles = 254;
        fire.stateMode = ControlledParticleSystemStateMode.StoreParticles;
        // 8191 is 2^13 - 1 and sets the lowest thirteen bits. Clearing one would change which
        // values the particle form must contain.
        fire.storedParticleProperties = (ParticleProperty)8191;
    }
}

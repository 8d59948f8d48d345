using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Content.W00;

/// <summary>
/// The beginning of the play, when it is told to begin: the hero bows, the curtain opens, the name goes up, and the eye comes to him.
/// Without it the curtain is open.
/// </summary>
public sealed class Opening : StatelessPingable
{
    private const float NameHalfWidth = 6.4f;

    /// <summary>Seconds until the curtain opens.</summary>
    private const float Opens = 1.1f;

    /// <summary>When the eye is with the hero, when the curtain begins to close at the end, and for how long people clap then.</summary>
    private const float Arrives = 9.5f, ClosesAt = 4.3f, Applause = 8f;

    /// <summary>Seconds from its end until the curtain opens once more, and how long one then sees what stands behind it.</summary>
    public const float EncoreAt = Arrives + Applause + Opens, Encore = 17f;

    /// <summary>When the name comes down in the encore.</summary>
    private const float Signed = Opens + 10.5f;

    /// <summary>Half the height of the tallest picture: more would show where the curtain hangs.</summary>
    private const float Tallest = 10f;

    public Transform left = null!;
    public Transform right = null!;
    public Transform title = null!;

    /// <summary>The curtain's sound.</summary>
    public AudioSource rings = null!;

    /// <summary>The save that was loaded comes from its midst. One that says nothing of it may.</summary>
    private bool wasUnderWay = true;

    private bool isEnd;
    private Camera eye = null!;
    private CameraController follower = null!;
    private float seconds = float.PositiveInfinity;
    private float encore = float.PositiveInfinity;

    /// <summary>In these the graphics card gets to know the level: they may take long, and nobody should miss the beginning.</summary>
    private int firstFrames = 5;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Normal;

    private bool IsUnderWay => !float.IsPositiveInfinity(seconds);

    public override void SetState(IReader reader) => wasUnderWay = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(IsUnderWay);

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        isEnd = parameter.parameterType == PingParameterType.Bool && parameter.boolParameter;
        seconds = isEnd ? Arrives : 0f;
        follower.isActive = false;
        // Name and town have the stage for themselves.
        IngameUIManager.UIEnabled = false;
        PlayerManager.AddState(PlayerState.Waiting);
        PlayerManager.Parameters?.SetInt(PlayerAnimatorParameter.IdleState, 1);
        PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.IdleEnter);
        ShowStage();
        Look(isEnd ? 1f : 0f);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    protected override void OnStart()
    {
        base.OnStart();
        eye = Get<Camera>()!;
        follower = Get<CameraController>()!;
        SaveManager.OnPostLoad += Free;
        ShowStage();
    }

    // Whoever left in the middle of it finds the curtain open, and can go. Others may have him wait for something else.
    private void Free()
    {
        if (IsUnderWay) return;
        if (wasUnderWay) PlayerManager.RemoveState(PlayerState.Waiting);
        wasUnderWay = true;
        IngameUIManager.UIEnabled = true;
    }

    protected override void OnDestroyed() => IngameUIManager.UIEnabled = true;

    protected override void OnAfterFrame()
    {
        if (!IsUnderWay) return;
        if (isEnd)
        {
            GoBack();
        }
        else if (firstFrames > 0)
        {
            firstFrames--;
        }
        else
        {
            var wasClosed = seconds < Opens;
            seconds += Time.Delta;
            if (wasClosed && seconds >= Opens) rings.Play();
            encore += Time.Delta;
            // The eye stays where it is until all of it has been seen.
            if (encore < Opens + Encore) seconds = Math.Min(seconds, 5f);
        }

        ShowStage();
        var near = Ease(seconds, 5.6f, Arrives);
        Look(near);
        if (isEnd) return;
        // He may go as soon as the eye is on its way to him.
        if (near > 0.3f) PlayerManager.RemoveState(PlayerState.Waiting);
        if (near < 1f) return;
        follower.isActive = true;
        IngameUIManager.UIEnabled = true;
        seconds = float.PositiveInfinity;
    }

    private void GoBack()
    {
        var wasOpen = seconds > ClosesAt;
        seconds -= Time.Delta;
        if (wasOpen && seconds <= ClosesAt) rings.Play();
        // Below zero they clap.
        if (seconds > -Applause) return;
        isEnd = false;
        seconds = encore = 0f;
    }

    private void ShowStage()
    {
        var open = Ease(seconds, Opens, 4.3f);
        // The cloth bunches up, and leaves altogether when the eye comes closer.
        open += 0.2f * Ease(seconds, 5.6f, 8.5f);
        left.LocalScale = right.LocalScale = new Vector3(1f - 0.82f * open, 1f, 1f - 0.35f * open);
        // The name hangs large before the cloth, gives way to the town, and goes up at last. Narrow pictures have it smaller.
        var small = Ease(seconds, 1.3f, 4.2f);
        // It leaves with the applause, and comes back as the last word.
        var away = isEnd ? Ease(-seconds, Applause - 4f, Applause - 1.5f) : 1f - Ease(encore, Signed, Signed + 2f);
        title.LocalPosition = new Vector3(0f, 10.9f + 4.7f * small + 6f * Ease(seconds, 6.2f, 8.6f) + 12f * away, -5.3f);
        title.LocalScale = Vector3.One * Math.Min(1.45f - 0.45f * small, Tallest * eye.Aspect / NameHalfWidth);
    }

    /// <summary>Shows the whole stage at first and in the end what the level's camera will show.</summary>
    private void Look(float near)
    {
        // A picture that is narrow shows more above, until the name fits in.
        var whole = Math.Clamp(NameHalfWidth * 1.45f / eye.Aspect, 7.25f, Tallest);
        eye.OrthographicSize = whole + (follower.GetOrthographicSize() - whole) * near;
        // Its lower edge lies so far below the middle of the stage, near the footlights.
        var middle = new Vector3(0f, 0f, (whole - 4.2f) / MathF.Sin(Angles.ToRadians(Views.Pitch)));
        Transform.Position = Vector3.Lerp(Views.PlaceFor(middle), follower.GetTargetPosition() + follower.GetTargetOffset(), near);
    }

    private static float Ease(float at, float from, float to)
    {
        var t = Math.Clamp((at - from) / (to - from), 0f, 1f);
        return t * t * (3f - 2f * t);
    }
}

using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Content.W00;

/// <summary>
/// Plays the opening scene when pinged: the hero bows, the curtain opens, the game's name rises, and the camera moves to the hero. Without
/// a ping, the curtain is open.
/// </summary>
public sealed class Opening : StatelessPingable
{
    private const float NameHalfWidth = 6.4f;

    /// <summary>Seconds until the curtain opens.</summary>
    private const float Opens = 1.1f;

    /// <summary>
    /// Times in seconds: when the camera reaches the hero in the opening scene, and when the curtain closes in the final scene, which plays
    /// the opening scene backwards. The third value is the length of the applause.
    /// </summary>
    private const float Arrives = 9.5f, ClosesAt = 4.3f, Applause = 8f;

    /// <summary>
    /// Seconds from the start of the final scene until the curtain opens again for the encore, and the duration of the encore.
    /// </summary>
    public const float EncoreAt = Arrives + Applause + Opens, Encore = 17f;

    /// <summary>Seconds from the start of the encore, the scene after the applause, until the game's name appears again.</summary>
    private const float Signed = Opens + 10.5f;

    /// <summary>Maximum half height of the view. A larger view would show where the curtain is attached.</summary>
    private const float Tallest = 10f;

    public Transform left = null!;
    public Transform right = null!;
    public Transform title = null!;

    /// <summary>Plays the sound of the curtain.</summary>
    public AudioSource rings = null!;

    /// <summary>
    /// Whether the loaded save was made during the opening scene. True by default, because older saves without this value may have been
    /// made then, too.
    /// </summary>
    private bool wasUnderWay = true;

    private bool isEnd;
    private Camera eye = null!;
    private CameraController follower = null!;
    private float seconds = float.PositiveInfinity;
    private float encore = float.PositiveInfinity;

    /// <summary>
    /// Frames to wait before the scene starts. In these frames, the graphics card loads the level. This may take so long that the beginning
    /// of the scene would otherwise be skipped.
    /// </summary>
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
        SaveManager.OnPreLoad += Stop;
        SaveManager.OnPostLoad += Free;
        ShowStage();
    }

    // Ends the scene if the player returns to a checkpoint while it plays. Otherwise, the curtain would close in front of the hero.
    private void Stop()
    {
        if (!IsUnderWay) return;
        isEnd = false;
        seconds = encore = float.PositiveInfinity;
        ShowStage();
        Look(1f);
        follower.isActive = true;
    }

    // Lets the hero move and shows the HUD after a save has been loaded, because the opening scene isn't repeated. The state Waiting is
    // only removed if the save was made during the scene; otherwise, another component may have set it.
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
            // During the encore, the time of the opening scene is held at 5 seconds, just before the camera would start to move.
            if (encore < Opens + Encore) seconds = Math.Min(seconds, 5f);
        }

        ShowStage();
        var near = Ease(seconds, 5.6f, Arrives);
        Look(near);
        if (isEnd) return;
        // The hero can walk as soon as the camera is moving towards him.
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
        // In the final scene, the time runs backwards. The applause plays while the time is negative.
        if (seconds > -Applause) return;
        isEnd = false;
        seconds = encore = 0f;
    }

    private void ShowStage()
    {
        var open = Ease(seconds, Opens, 4.3f);
        // Opens the curtain further while the camera comes closer, so that the curtain leaves the view completely.
        open += 0.2f * Ease(seconds, 5.6f, 8.5f);
        left.LocalScale = right.LocalScale = new Vector3(1f - 0.82f * open, 1f, 1f - 0.35f * open);
        // The game's name is large in front of the closed curtain, becomes smaller when the town appears, and finally rises out of view. It
        // is smaller on narrow screens.
        var small = Ease(seconds, 1.3f, 4.2f);
        // The game's name disappears during the applause and appears again at the end of the encore.
        var away = isEnd ? Ease(-seconds, Applause - 4f, Applause - 1.5f) : 1f - Ease(encore, Signed, Signed + 2f);
        title.LocalPosition = new Vector3(0f, 10.9f + 4.7f * small + 6f * Ease(seconds, 6.2f, 8.6f) + 12f * away, -5.3f);
        title.LocalScale = Vector3.One * Math.Min(1.45f - 0.45f * small, Tallest * eye.Aspect / NameHalfWidth);
    }

    /// <summary>Moves the camera from the whole stage (0) to the normal view of the level (1).</summary>
    private void Look(float near)
    {
        // Narrow screens show a taller area, so that the game's name fits into the width.
        var whole = Math.Clamp(NameHalfWidth * 1.45f / eye.Aspect, 7.25f, Tallest);
        eye.OrthographicSize = whole + (follower.GetOrthographicSize() - whole) * near;
        // Chooses the centre of the view so that the lower edge of the view stays near the footlights.
        var middle = new Vector3(0f, 0f, (whole - 4.2f) / MathF.Sin(Angles.ToRadians(Views.Pitch)));
        Transform.Position = Vector3.Lerp(Views.PlaceFor(middle), follower.GetTargetPosition() + follower.GetTargetOffset(), near);
    }

    private static float Ease(float at, float from, float to)
    {
        var t = Math.Clamp((at - from) / (to - from), 0f, 1f);
        return t * t * (3f - 2f * t);
    }
}

/*
 * Shows a strip of light that follows the direction and length of the block's next slide. Each
 * frame, OnFrame moves t towards TargetT, turns or measures the strip, shows it and then picks the
 * next State. GridSliderShaderManager sets IsActive, which starts the fading in; losing it, or a
 * new slide direction, starts the fading out. During play, a new direction is applied once the
 * light is Deactivated, so the strip doesn't swing round while visible.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Projects a strip of light onto the floor while the hero is near. The strip shows in which direction and how far a block would slide.
/// </summary>
public sealed class GridSliderProjectorLight : ErrorLessStateBehaviour
{
    private const int FurthestCells = 40;
    /// <summary>
    /// Converts the measured reach into the strip's length: 6 m * 0.5 gives 3 cells.
    /// </summary>
    private const float CellsPerMetre = 0.5f;

    public GridSliderPingable gridSlider = null!;

    /// <summary>The parent of the light, which rotates to the direction of the slide.</summary>
    public Transform projectorOrigo = null!;
    public Projector projector = null!;

    /// <summary>
    /// Distance in metres from which on the light is invisible. Within <see cref="minimumPlayerRadius"/>, it has its full brightness.
    /// </summary>
    public float maximumPlayerRadius;
    public float minimumPlayerRadius;

    public float fadeInDuration;
    public ExtendedCurve fadeInInterpolation = new();
    public float fadeOutDuration;
    public ExtendedCurve fadeOutInterpolation = new();
    public float maximumOpacity = 1f;
    public string shaderFadePropertyName = "_Str";
    public string shaderDistancePropertyName = "_Length";

    private ShaderProperty fadeProperty;
    private ShaderProperty distanceProperty;
    private int currentSlideDistance;
    private Vector2 currentSlideDirection;
    private float t;

    /// <summary>
    /// GetState stores these numbers as a byte, so changing them changes the meaning of existing
    /// saves.
    /// </summary>
    public enum LightState
    {
        Deactivated = 0,
        FadingIn = 1,
        FadingOut = 2,
        Activated = 3,
    }

    public LightState State { get; set; }

    /// <summary>Whether this light is the one nearest to the hero.</summary>
    public bool IsActive { get; set; }

    public float FadeInSpeed => MathUtility.Inverse(fadeInDuration);
    public float FadeOutSpeed => MathUtility.Inverse(fadeOutDuration);
    /// <summary>
    /// Both curves are read at the same t, so the brightness jumps at a change of State wherever
    /// they differ.
    /// </summary>
    public ExtendedCurve Interpolation => IsOn ? fadeInInterpolation : fadeOutInterpolation;
    public float StateFactor => IsOn ? 1f : 0f;
    public bool IsSlideDirectionCorrect => (currentSlideDirection - gridSlider.StoredDirection).SqrLength < 1e-10f;

    /// <summary>
    /// With radii of 2 and 6, a hero 3 m away gives 1 - (3 - 2) / (6 - 2) = 0.75. Equal radii would
    /// divide by zero, so they give 1 at any distance.
    /// </summary>
    public float PlayerProximityFactor
    {
        get
        {
            if (maximumPlayerRadius == minimumPlayerRadius) return 1f;
            var distance = VectorUtility.DistanceXZ(PlayerManager.Position, Transform.Position);
            return 1f - MathUtility.Clamp01((distance - minimumPlayerRadius) / (maximumPlayerRadius - minimumPlayerRadius));
        }
    }

    public float TargetT => gridSlider.IsRunning || !IsOn ? 0f : maximumOpacity * PlayerProximityFactor;

    private bool IsOn => State is LightState.FadingIn or LightState.Activated;

    /// <summary>
    /// The property names are converted once here; changing the strings later has no effect.
    /// </summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        (fadeProperty, distanceProperty) = (shaderFadePropertyName, shaderDistancePropertyName);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Gives this light its own material, so that its opacity and length don't show on other
        // lights.
        projector.Material = projector.Material?.Copy();
        GridSliderShaderManager.Add(this);
        // Loading recalculates the slider's direction. Without turning at once, a light loaded as
        // Activated could find its direction outdated and fade out.
        SaveManager.OnPostLoad += TurnToSlide;
    }

    protected override void OnEdited()
    {
        if (maximumPlayerRadius < minimumPlayerRadius)
            (minimumPlayerRadius, maximumPlayerRadius) = (maximumPlayerRadius, minimumPlayerRadius);
    }

    protected override void OnFrame()
    {
        if (!gridSlider.Exists() || !projector.Exists()) return;
        Fade();
        if (State == LightState.Deactivated)
        {
            // This comes before NextState, so a light that has just gone out can turn and start
            // fading in within the same frame.
            if (!IsSlideDirectionCorrect) TurnToSlide();
        }
        else if (IsSlideDirectionCorrect && !gridSlider.IsRunning)
        {
            // Measure follows StoredDirection, so it has to wait until the strip points the same
            // way. It runs before Show, so the length is current when the light appears.
            Measure();
        }

        Show();
        State = NextState();
    }

    private void Fade()
    {
        var target = TargetT;
        // The light goes out immediately when the block starts to move, and stays off until the block rests.
        t = gridSlider.IsRunning ? 0f : MathUtility.MoveTowards(t, target, t < target ? FadeOutSpeed : FadeInSpeed, Time.Delta);
        // While the block moves, t and the target are both 0, so a light that is fading in settles
        // as Activated in the dark. Its t rises again once the block rests.
        if (t == target) State = Settled();
    }

    private LightState Settled() => State switch
    {
        LightState.FadingOut => LightState.Deactivated,
        LightState.FadingIn => LightState.Activated,
        _ => State,
    };

    private LightState NextState()
    {
        // Applies only to a light that is on. One that is already fading out goes completely dark
        // first, even if it becomes the nearest again.
        if (IsOn && (!IsActive || !IsSlideDirectionCorrect)) return LightState.FadingOut;
        if (State == LightState.Deactivated) return IsActive ? LightState.FadingIn : State;
        return TargetT == t ? Settled() : State;
    }

    private void TurnToSlide()
    {
        currentSlideDirection = gridSlider.StoredDirection;
        var ahead = new Vector3(currentSlideDirection.x, 0f, currentSlideDirection.y);
        // A zero direction has nothing to look along, so the previous rotation stays.
        if (ahead.SqrLength > 0f) projectorOrigo.Rotation = Quaternion.LookRotation(ahead);
    }

    private void Measure()
    {
        var way = gridSlider.StoredDirection;
        var isAlongX = MathF.Abs(way.x) >= MathF.Abs(way.y);
        int x = isAlongX ? GridMoverPingable.Sign(way.x) * FurthestCells : 0, y = isAlongX
            ? 0 : GridMoverPingable.Sign(way.y) * FurthestCells;
        // Tested as if the hero moved the block, because his own collider is ignored then and can't shorten the light.
        var distance = gridSlider.ReachTestObject(x, y, isPlayerMove: true, out var reach)
            ? FurthestCells : (int)MathF.Round(reach * CellsPerMetre);
        if (distance == currentSlideDistance) return;
        currentSlideDistance = distance;
        (projector.Orthographic, projector.OrthographicSize, projector.AspectRatio) = (true, 1f, distance);
        var place = projector.Transform.LocalPosition;
        // The length is also the offset along the local z axis, so the projector moves forward as
        // the strip grows.
        projector.Transform.LocalPosition = new Vector3(place.x, place.y, distance);
        projector.Material?.SetFloat(distanceProperty, distance);
    }

    private void Show()
    {
        var opacity = Interpolation.Get(t);
        projector.Enabled = opacity > 0f;
        if (opacity > 0f) projector.Material?.SetFloat(fadeProperty, opacity);
    }

    public override void SetState(IReader reader)
    {
        State = (LightState)reader.ReadByte();
        t = State switch
        {
            LightState.FadingIn or LightState.FadingOut => reader.ReadSingle(),
            LightState.Activated => 1f,
            LightState.Deactivated => 0f,
            _ => t,
        };
    }

    /// <summary>
    /// The value of t follows only during a fade, and SetState must read it under the same
    /// condition. Otherwise it is derived from State, and an Activated light starts at 1 and then
    /// moves to TargetT.
    /// </summary>
    public override void GetState(IWriter writer)
    {
        writer.WriteByte((int)State);
        if (State is LightState.FadingIn or LightState.FadingOut) writer.Write(t);
    }
}

using Engine;

/// <summary>Opens and closes the companion's mouth while it talks.</summary>
public sealed class CompanionTalk : TalkingAnimator
{
    private const string ANIMATOR_TALK_STRING = "Talking";
    private const int Mouth = 1;

    private static readonly int Talking = NameHash.Of(ANIMATOR_TALK_STRING);

    public TInterpolator interpolator = null!;
    public Animator animator = null!;
    public float talkPower;

    private const float weightFactor = 100f;
    private SkinnedRenderer? renderer;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (animator.GetBool(Talking) != isTalking) SetPlayState();
        if (!renderer.Exists()) renderer = GetInChildren<SkinnedRenderer>();
        renderer?.SetBlendShapeWeight(Mouth, interpolator.t * weightFactor * talkPower);
    }

    private void SetPlayState()
    {
        animator.SetBool(Talking, isTalking);
        interpolator.autoReverseOnForwardCompletion = interpolator.autoReverseOnBackwardsCompletion = isTalking;
        // The interpolator's current value is changed slightly, because the interpolator ignores a target that it has already reached.
        interpolator.SetT(interpolator.t * 0.98f + float.Epsilon);
        interpolator.SetTarget(isTalking ? 1f : 0f);
    }
}

using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>
/// Weighs the objects on two plates and shows each weight by the height of a ball. Sends a signal when both plates weigh seven.
/// </summary>
public sealed class Scales : PingableStateBehaviour
{
    public const int Wanted = 7;

    /// <summary>
    /// Maximum weight that the tube of a plate can show, and maximum weight of crates that the tube of the small scale can show.
    /// </summary>
    public const int Most = 14, MostCrates = 5;

    /// <summary>Angle of the beam per unit of weight difference, and its maximum angle, in degrees.</summary>
    public const float Lean = 2.4f, Furthest = 14f;

    private const int House = 5, Man = 3, Hero = 1;

    /// <summary>Speed of the balls in metres per second, and of the beam in degrees per second.</summary>
    private const float Rises = 2.5f, Leans = 20f;

    public Vector3 low;
    public Vector3 high;

    /// <summary>Distance between the plates along the x axis.</summary>
    public float apart;

    public Transform man = null!;
    public Transform house = null!;
    public Transform[] crates = [];
    public int[] weights = [];
    public MoveInterpolatable[] balls = [];

    /// <summary>The sound that plays when a weight changes.</summary>
    public ControlledAudioSource tips = null!;

    /// <summary>The beam of the balance, which leans to the heavier side.</summary>
    public AxisRotateInterpolatable beam = null!;

    /// <summary>
    /// White covers for the red lines, which are at the height that the balls reach at a weight of seven. The inner halves are shown while
    /// both plates carry the same weight, and the outer ones only if this weight is seven. So white lines mean that the gate opens.
    /// </summary>
    public Renderer whiteInnerHalves = null!;
    public Renderer whiteOuterHalves = null!;

    /// <summary>
    /// One corner of the small scale in the middle. This scale only weighs crates, and sends a signal when all crates are on it.
    /// </summary>
    public Vector3 smallLow;
    public Vector3 smallHigh;
    public MoveInterpolatable smallBall = null!;
    public BehaviourTriggerCollection allCrates = new("All crates");

    public BehaviourTriggerCollection balanced = new("Balanced");
    public BehaviourTriggerCollection unbalanced = new("Unbalanced");

    /// <summary>Sent when the first plate weighs seven and the second one six, so that only the hero's key is missing.</summary>
    public BehaviourTriggerCollection oneTooLight = new("One too light");

    /// <summary>
    /// Seconds after a save has been loaded in which weight changes are silent, because the objects still settle on the plates.
    /// </summary>
    private const float Settling = 0.5f;

    private readonly int[] shown = [-1, -1];
    private float settledAt;

    /// <summary>
    /// Whether the hero has left his key on the second plate of the scales. From then on, the key's weight always counts on this plate, and
    /// the hero's own weight never does.
    /// </summary>
    private bool keyStays;
    private bool isBalanced;
    private bool hadAllCrates;
    private bool isTooLight;

    public override IEnumerable<IActivationNode> Receivers =>
        [.. balanced.Receivers, .. unbalanced.Receivers, .. allCrates.Receivers, .. oneTooLight.Receivers];

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        settledAt = Time.Now + Settling;
    }

    protected override void OnFrame()
    {
        if (!PlayerManager.PlayerExists) return;
        for (var plate = 0; plate < 2; plate++)
        {
            var weight = Weigh(plate);
            if (weight != shown[plate] && Time.Now > settledAt) tips.Play();
            if (weight != shown[plate]) VariableManager.Set(plate == 0 ? Variable.W02_L05_ScaleA : Variable.W02_L05_ScaleB, (byte)weight);
            shown[plate] = weight;
            Rise(balls[plate], (float)weight / Most);
        }

        WeighCrates();
        var leans = Math.Clamp((shown[0] - shown[1]) * Lean / Furthest, -1f, 1f);
        if (beam.T != leans) beam.T = MathUtility.MoveTowards(beam.T, leans, Time.Delta * Leans / Furthest);

        whiteInnerHalves.Enabled = shown[0] == shown[1] && shown[0] > 0;

        var wasTooLight = isTooLight;
        isTooLight = shown[0] == Wanted && shown[1] == Wanted - Hero;
        if (isTooLight && !wasTooLight) oneTooLight.Invoke(this, true, 0f);

        var isNow = shown[0] == Wanted && shown[1] == Wanted;
        whiteOuterHalves.Enabled = isNow;
        if (isNow == isBalanced) return;
        isBalanced = isNow;
        (isNow ? balanced : unbalanced).Invoke(this, true, 0f);
    }

    private static void Rise(MoveInterpolatable ball, float share)
    {
        if (ball.T == share) return;
        var way = Vector3.Distance(ball.OriginPosition, ball.DestinationPosition);
        ball.T = MathUtility.MoveTowards(ball.T, share, Time.Delta * Rises / way);
    }

    private void WeighCrates()
    {
        int weight = 0, all = 0;
        for (var i = 0; i < crates.Length; i++)
        {
            all += weights[i];
            var at = crates[i].Position;
            if (at.x > smallLow.x && at.x < smallHigh.x && at.z > smallLow.z && at.z < smallHigh.z) weight += weights[i];
        }

        Rise(smallBall, (float)weight / MostCrates);
        if (weight < all || hadAllCrates) return;
        hadAllCrates = true;
        allCrates.Invoke(this, true, 0f);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => keyStays = true;

    public override void Propagate()
    {
        balanced.Propagate(this, isBalanced, 0f);
        unbalanced.Propagate(this, !isBalanced, 0f);
        allCrates.Propagate(this, hadAllCrates, 0f);
        oneTooLight.Propagate(this, isTooLight, 0f);
    }

    public override void SetState(IReader reader)
    {
        (keyStays, isBalanced, hadAllCrates) = reader.ReadFlags();
        settledAt = Time.Now + Settling;
    }

    public override void GetState(IWriter writer) => writer.WriteFlags(keyStays, isBalanced, hadAllCrates);

    private int Weigh(int plate)
    {
        var carries = VariableManager.Get(Variable.W02_TrainManIsCarryingHouse) != 0;
        var weight = IsOn(plate, man.Position) ? Man + (carries ? House : 0) : 0;
        if (!carries && IsOn(plate, house.Position)) weight += House;
        for (var i = 0; i < crates.Length; i++)
            if (IsOn(plate, crates[i].Position)) weight += weights[i];
        if (keyStays) return weight + (plate == 1 ? Hero : 0);
        return weight + (IsOn(plate, PlayerManager.Position) ? Hero : 0);
    }

    private bool IsOn(int plate, Vector3 place)
    {
        var x = place.x - plate * apart;
        return x > low.x && x < high.x && place.z > low.z && place.z < high.z;
    }
}

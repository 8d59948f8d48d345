using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Two plates that weigh whatever stands on them, and show it with a ball each. They tell when both show the same seven.</summary>
public sealed class Scales : PingableStateBehaviour
{
    public const int Wanted = 7;

    private const int House = 5, Man = 3, Hero = 1;


    public Vector3 low;
    public Vector3 high;

    /// <summary>From one plate to the other.</summary>
    public float apart;

    public Transform man = null!;
    public Transform house = null!;
    public Transform[] crates = [];
    public int[] weights = [];
    public Transform[] balls = [];

    /// <summary>How far a ball rises for each unit.</summary>
    public float rise;

    public BehaviourTriggerCollection balanced = new("Balanced");
    public BehaviourTriggerCollection unbalanced = new("Unbalanced");

    private readonly int[] shown = [-1, -1];
    private float[] foot = [];

    /// <summary>He has left the key behind, and it weighed as much as the rest of him.</summary>
    private bool keyStays;
    private bool isBalanced;

    public override IEnumerable<IActivationNode> Receivers => [.. balanced.Receivers, .. unbalanced.Receivers];

    protected override void OnStart()
    {
        base.OnStart();
        foot = Array.ConvertAll(balls, static ball => ball.Position.y);
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnFrame()
    {
        if (!PlayerManager.PlayerExists) return;
        for (var plate = 0; plate < 2; plate++)
        {
            var weight = Weigh(plate);
            if (weight != shown[plate]) VariableManager.Set(plate == 0 ? Variable.W02_L05_ScaleA : Variable.W02_L05_ScaleB, (byte)weight);
            shown[plate] = weight;
            var ball = balls[plate].Position;
            balls[plate].Position = ball with { y = MathUtility.MoveTowards(ball.y, foot[plate] + rise * weight, Time.Delta * 2.5f) };
        }

        var isNow = shown[0] == Wanted && shown[1] == Wanted;
        if (isNow == isBalanced) return;
        isBalanced = isNow;
        (isNow ? balanced : unbalanced).Invoke(this, true, 0f);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => keyStays = true;

    public override void Propagate()
    {
        balanced.Propagate(this, isBalanced, 0f);
        unbalanced.Propagate(this, !isBalanced, 0f);
    }

    public override void SetState(IReader reader) => (keyStays, isBalanced) = reader.ReadFlags();
    public override void GetState(IWriter writer) => writer.WriteFlags(keyStays, isBalanced);

    private int Weigh(int plate)
    {
        var carries = VariableManager.Get(Variable.W02_TrainManIsCarryingHouse) != 0;
        var weight = IsOn(plate, man.Position, 0f) ? Man + (carries ? House : 0) : 0;
        if (!carries && IsOn(plate, house.Position, 0f)) weight += House;
        for (var i = 0; i < crates.Length; i++)
            if (IsOn(plate, crates[i].Position, 0.5f)) weight += weights[i];
        if (keyStays) return weight + (plate == 1 ? Hero : 0);
        return weight + (IsOn(plate, PlayerManager.Position, 0f) ? Hero : 0);
    }

    private bool IsOn(int plate, Vector3 place, float margin)
    {
        var x = place.x - plate * apart;
        return x > low.x + margin && x < high.x - margin && place.z > low.z && place.z < high.z;
    }
}

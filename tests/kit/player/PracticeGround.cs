using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Content;

namespace Vimbrel.Tests.Kit;

/// <summary>A wide floor with the hero, who holds his sword, and dummies to attack.</summary>
public sealed class PracticeGround
{
    public PracticeGround(params ReadOnlySpan<Vector3> dummies) : this(Cast.Hero, dummies)
    {
    }

    public PracticeGround(Func<Figure> makeHero, params ReadOnlySpan<Vector3> dummies)
    {
        TimeManager.EnsureExistence();
        Eye = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        var stage = new Scenery(Palette.Meadow);
        stage.Floor("Floor", new Vector3(-20f, -1f, -20f), new Vector3(20f, 0f, 20f), stage.Palette.Ground);
        Hero = makeHero();
        foreach (var place in dummies) Dummies.Add(Dummy.Stand(place));
        stage.Finish();
        Numbering.Number();
    }

    public Camera Eye { get; }
    public Figure Hero { get; }
    public List<Dummy> Dummies { get; } = [];

    /// <summary>A target that records the time and damage of each hit.</summary>
    public sealed class Dummy : Component, IHarmable, ICombatant
    {
        public const float Radius = 0.35f;

        public List<(double At, int Amount)> Hits { get; } = [];
        public bool IsHarmable => true;
        public BitStringEnumMask StrikeEffects { get; } = new(typeof(StrikeEffect2));
        public Bounds Bounds => new(Transform.Position + Vector3.Up * 0.5f, Vector3.One * (2f * Radius));
        public CombatantType CombatantType => CombatantType.Spider;

        public static Dummy Stand(Vector3 place, bool fights = true)
        {
            var dummy = new SceneObject("Dummy") { Layer = GameLayers.Agent, Transform = { Position = place } }.Add<Dummy>();
            var body = dummy.Object.Add<CapsuleCollider>();
            (body.Center, body.Height, body.Radius) = (new Vector3(0f, 0.6f, 0f), 1.2f, Radius);
            dummy.StrikeEffects.SetBit((int)StrikeEffect2.HitIndicator, true);
            dummy.fights = fights;
            return dummy;
        }

        private bool fights;

        /// <summary>Adds the model of a motionless spider, for images.</summary>
        public void Show()
        {
            var spider = Foes.Spider();
            spider.Animator.Play(NameHash.Of("Locomotion"));
            spider.Animator.Speed = 0f;
            spider.Object.Transform.SetParent(Transform, keepWorldPlacement: false);
            spider.Object.Transform.LocalRotation = Quaternion.Euler(0f, 270f, 0f);
            StrikeEffects.SetBit((int)StrikeEffect2.HitSpark, true);
            StrikeEffects.SetBit((int)StrikeEffect2.ParticleDarkBlueSplinters, true);
        }

        public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
        {
            Hits.Add((Time.UnscaledNowPrecise, amount));
            return true;
        }

        protected internal override void OnStart()
        {
            HarmableManager.Add(this, [Get<Collider>()!]);
            if (fights) CombatManager.Instance!.AddCombatant(this);
        }
    }
}

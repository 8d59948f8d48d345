/*
 * Compares a frame with 200 orbs in flight to a frame in which 200 simple objects move. Orbs and
 * Plain each build a game, step it 6,000 frames and return the same Advance action, so that setup
 * stays out of that action and only the contents of the game differ.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

internal sealed class OrbBenchmarks : IBenchmarks
{
    private const int Count = 200;

    public void Run(Report report)
    {
        report.Figure("a frame with 200 flying orbs, of one with 200 objects that only move", BestTime.Ratio(Orbs, Plain), "×", 25);
        report.Bytes("a frame with 200 flying orbs", Orbs());
    }

    private static Action Orbs()
    {
        var game = new SteppedGame();
        var spill = game.Build(Spill);
        game.StepFrames(3);
        // The ping carries Count as its integer, the same number of objects that Plain creates.
        spill.Ping(null, new PingParameter { parameterType = PingParameterType.Int, intParameter = Count }, 0f, 0);
        game.StepFrames(6000);
        return Advance;
    }

    private static OrbSpawnPingable Spill()
    {
        Level.Hero(new Vector3(0f, 0f, -30f)).Object.Add<PlayerHealth>().XPNeededAtLevel = [1000];
        var template = new SceneObject("Orb") { Layer = GameLayers.Orbs };
        template.SetActive(false);
        template.Add<RigidBody>().IsKinematic = true;
        template.Add<ControlledTransform>().rigidbody = template.Get<RigidBody>();
        template.Add<SphereCollider>().IsTrigger = true;
        var spill = new Level().Place<OrbSpawnPingable>();
        // With this long duration, the orbs keep flying during the whole measurement.
        spill.spawnInfos = [new OrbSpawnInfo { orbTemplate = template.Add<XPOrb>(), randomRadius = 1.4f, moveDuration = 300f }];
        return spill;
    }

    private static Action Plain()
    {
        var game = new SteppedGame();
        game.Build(static () =>
        {
            for (var i = 0; i < Count; i++) new SceneObject("Thing").Add<Drifter>();
            return Level.Hero(new Vector3(0f, 0f, -30f));
        });
        game.StepFrames(6000);
        return Advance;
    }

    /// <summary>
    /// A step of 0.001 uses up little of the orbs' moveDuration of 300: a thousand measured frames
    /// take only 1 from it.
    /// </summary>
    private static void Advance() => GameLoop.Advance(0.001);

    private sealed class Drifter : Component
    {
        /// <summary>
        /// One small write to the position per frame is the whole work of a baseline object.
        /// </summary>
        protected internal override void OnFrame() => Transform.Position += new Vector3(0f, 0f, 0.001f);
    }
}

/*
 * Checks movement that the player does not steer: paths of nodes, a Bezier route, and the gestures
 * that go with speech. Stage builds the floor, the hero, the camera and a Guide, which counts
 * finished walks through its callback. The tests step the game for half a second first, then start
 * a movement and compare the hero's position, his controls or an animation layer's weight after a
 * known time.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the hero on an empty stage while other components move him.</summary>
public sealed class AutomaticMovementTests
{
    /// <summary>
    /// The rate is the number of frames per second, so the same paths are walked with coarse and
    /// with fine time steps.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Hero_who_walks_automatically_reaches_the_end_of_his_path(int rate)
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var guide = game.Build(Stage);
        game.Step(0.5);
        // The fixed seed gives the same paths in each run and at both rates.
        var random = new Random(3);
        for (var way = 0; way < 6; way++)
        {
            var path = new PlayerAutoMove.PathNode[4];
            var at = PlayerManager.Position;
            for (var i = 0; i < path.Length; i++)
            {
                var angle = random.NextSingle() * MathF.Tau;
                // Each leg is between 0.3 and 2.8 units long before the clamp, which can shorten
                // it but keeps the node at least 2 units inside the floor's edge.
                at += new Vector3(MathF.Cos(angle), 0f, MathF.Sin(angle)) * (0.3f + 2.5f * random.NextSingle());
                at = new Vector3(Math.Clamp(at.x, -8f, 8f), 0f, Math.Clamp(at.z, -5f, 5f));
                path[i] = new PlayerAutoMove.PathNode(at, Quaternion.Identity);
            }

            PlayerManager.AutoMove!.TravelPath(guide, path, callbackHandler: guide);
            var frames = 0;
            // Waits at most 12 seconds of game time, which is 360 frames at a rate of 30. Arrivals
            // equals the index of the current way until the callback raises it.
            for (; frames < 12 * rate && guide.Arrivals == way; frames++) game.StepFrames(1, 1.0 / rate);
            Assert.True(guide.Arrivals > way, $"Way {way}: he is at {PlayerManager.Position} on his way to {string.Join(", ", path)}.");
            // After the loop, at is the last node of the path. This check is needed because the
            // callback also counts walks that failed.
            Assert.InRange(Vector3.Distance(PlayerManager.Position, at), 0f, 0.3f);
        }
    }

    [Fact]
    public void Player_regains_control_when_the_heros_automatic_walk_ends()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var route = game.Build(static () =>
        {
            Stage();
            var route = new SceneObject("Route").Add<PlayerBezierRoutePingable>();
            route.Identifier = 7001;
            var line = new SceneObject("Line").Add<BezierLine>();
            line.Transform.SetParent(route.Transform);
            foreach (var (name, x, z) in ((string, float, float)[])[("1", -2f, 0f), ("2", 2f, 4f), ("3", 7f, 0f)])
                new SceneObject(name) { Transform = { Position = new Vector3(x, 0f, z),
                    Rotation = Quaternion.Euler(0f, 90f, 0f) } }.Add<BezierPoint>().Transform.SetParent(line.Transform);
            line.Initialize();
            line.Bake();
            return route;
        });
        game.Step(0.5);
        route.StartForward();
        Assert.False(PlayerManager.CanUseControls);
        game.Step(1.0);
        // A straight walk from the first point to the last would keep z at 0, so this shows that
        // he takes the curve by way of the second point.
        Assert.InRange(PlayerManager.Position.z, 0.5f, 4.5f);
        game.Step(5.0);
        Assert.InRange(Vector3.Distance(PlayerManager.Position, new Vector3(7f, 0f, 0f)), 0f, 0.3f);
        Assert.True(PlayerManager.CanUseControls);
    }

    [Fact]
    public void Hero_moves_his_head_and_hands_while_speaking()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        game.Build(Stage);
        game.Step(0.5);
        var health = PlayerManager.Health!;
        Assert.All([PlayerManager.Interact!.errorSpeech!, health.firstCoughVoice!, health.invulnVoices!],
            speech => Assert.InRange(Gesture(speech), 0.3f, 1f));
        // Voices of pain must leave the arms alone, unlike the three kinds of speech above.
        Assert.Equal(0f, Gesture(health.hurtVoices!));

        // Measures the arm layer's weight a quarter of a second into the voice, then waits until
        // it is back at 0, so that the next voice starts from rest.
        float Gesture(ControlledAudioSource voice)
        {
            voice.Play();
            game.Step(0.25);
            var most = PlayerManager.ControlledAnimator!.GetLayerWeight(PlayerManager.Talk!.armLayer);
            game.Step(3.0);
            Assert.Equal(0f, PlayerManager.ControlledAnimator.GetLayerWeight(PlayerManager.Talk.armLayer));
            return most;
        }
    }

    private static Guide Stage()
    {
        var stage = new Scenery(Palette.Meadow);
        stage.Floor("Stage", new Vector3(-10f, -1f, -7f), new Vector3(10f, 0f, 7f), stage.Palette.Ground);
        stage.Eye(Cast.Hero(), 5f);
        stage.Finish();
        var guide = new SceneObject("Guide").Add<Guide>();
        guide.Identifier = 7000;
        return guide;
    }

    private sealed class Guide : QuenbyCore.Identifiable.ErrorLessStateBehaviour, PlayerAutoMove.IPlayerAutoMoveCallbackHandler
    {
        public int Arrivals { get; private set; }

        public void AutoMoveFinished(bool success) => Arrivals++;
        /// <summary>
        /// Reads the one boolean that GetState writes, so that reader and writer stay in step
        /// although Guide has no state to keep.
        /// </summary>
        public override void SetState(QuenbyCore.State.IReader reader) => reader.ReadBoolean();
        public override void GetState(QuenbyCore.State.IWriter writer) => writer.Write(true);
    }
}

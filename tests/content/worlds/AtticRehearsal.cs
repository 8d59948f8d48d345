using System;
using Engine;
using Vimbrel.Content.W00;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class AtticRehearsal
{
    [Fact]
    public void Attic_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        // Tests all entrances except the one in the box. The hero wakes up in the box only once and never enters there again.
        new Crossings(player, SceneIdentifier.W00_L01).WalkAll(nameof(SceneEntryPoint.W00_L01_E01));
        player.ReopenAll();
    }

    [Fact]
    public void Hero_stays_in_view_while_a_photograph_flies_through_the_attic()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        for (var second = 0; second < 12; second++)
        {
            player.Wait(1.0);
            Assert.InRange(Camera.Main!.WorldToViewport(Rehearsal.Hero).x, 0.05f, 0.95f);
        }
    }

    [Fact]
    public void Knob_that_rolls_away_always_returns_within_the_heros_reach()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        var rolls = SceneObject.Find("Knob rolls")!.Get<TargetKnockbackPingable>()!;
        // The knob rolls under the door twice, because it once came back only the first time.
        foreach (var (knob, hero) in ((Vector3, Vector3)[])[(new(26f, 0.26f, 5.1f), new(25.8f, 0f, 4.1f)),
            (new(26f, 0.26f, 5.1f), new(25.8f, 0f, 4.1f)), (new(20f, 0.26f, -0.2f), new(20.8f, 0f, 0.6f)),
                (new(33f, 0.26f, 5.5f), new(32.2f, 0f, 4.7f))])
        {
            rolls.target.Position = knob;
            PlayerManager.Position = hero;
            rolls.Knockback();
            player.Wait(1.5);
            var place = Place("Knob").Position;
            Assert.True(place.x is > 20.6f and < 32.4f && place.z is > 0.4f and < 5.7f, $"From {knob}, the knob has come to {place}.");
        }
    }

    [Fact]
    public void Objective_names_the_knob_only_while_it_is_on_the_floor()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game);
        player.Begin();
        SceneObject.Find("Ruler")!.GetInChildren<TransformPingable>()!.AppearPinged(null, new PingParameter());
        var before = new Vector3(22.2f, 0f, 4.8f);
        PlayerManager.Position = before;
        player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W00_CRANK", "he is to turn a crank", 3.0);
        player.Use();
        player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W00_KNOB", "he is told where the knob belongs", 3.0);

        SceneObject.Find("Knob rolls")!.Get<TargetKnockbackPingable>()!.target.Position = new Vector3(28.8f, 0.26f, 5f);
        player.Until(static () => SceneObject.Find("Knob") is null, "the knob on the other crank", 3.0);
        Assert.Equal("OBJECTIVE_W00_CRANK", ObjectiveManager.Objective);
        // The knob stays on the crank, and the hero can't take it back by turning the first crank again.
        player.AfterFrame = static () => Assert.Null(SceneObject.Find("Knob"));
        PlayerManager.Position = before;
        player.Wait(1.5);
        Assert.Null(PlayerManager.Interact!.NearestInteractable);
    }

    [Theory]
    [InlineData("Knob hops off")]
    [InlineData("Knob comes out again")]
    public void Jumping_knob_lands_at_its_destination_when_the_hero_hits_it_in_the_air(string name)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        var (knob, jump) = (SceneObject.Find("Knob")!, SceneObject.Find(name)!.Get<TransformJumpPingable>()!);
        jump.PerformJump();
        player.Wait(jump.duration * 0.7);
        knob.Get<HitableStateBehaviour>()!.ReceiveDamage(1, null, DamageType.PlayerSword);
        player.Wait(1.0);
        Assert.Equal(0f, Vector3.Distance(jump.Transform.Position, knob.Transform.Position), 0.01f);
    }

    [Fact]
    public void Hero_raises_the_glowing_sword_when_he_takes_it()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game);
        player.Begin();
        PlayerManager.Position = new Vector3(16.9f, 2f, 5.2f);
        player.Wait(0.5);
        player.Use();
        var sword = PlayerManager.Sword!;
        player.Until(() => Glow() > 0.9f, "the sword glows", 3.0);
        Assert.Equal((true, "HandPoint"), (sword.Visible, sword.sword.Transform.Parent!.Name));
        player.Until(() => Glow() == 0f, "the glow has faded", 20.0);
        // He can sheathe the sword again.
        Assert.Null(sword.ForceSheath);

        float Glow() => sword.sword.GetInChildren<Renderer>()!.Material!.GetFloat("_GlowAmt");
    }

    [Fact]
    public void Magic_lantern_still_shows_its_slide_when_the_hero_returns_to_the_attic()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        for (var blow = 0; blow < 2; blow++) Lantern().AppearPinged(null, new PingParameter());
        player.Enter(SceneEntryPoint.W00_L01_E02);
        player.Wait(0.5);
        var (light, slides) = (Lantern().light, Lantern().slides);
        Assert.True(light.Enabled);
        Assert.Same(slides[1].texture, light.projector!.Material!.GetTexture("_ShadowTex"));

        static MagicLantern Lantern() => SceneObject.FindFirst<MagicLantern>()!;
    }

    /// <param name="look">Called at moments that are worth saving as an image. The argument is the name of the image.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");

        look("box");
        player.Go(5.4f, 5.7f);
        player.HoldUse(static () => Height("Lid") > 2.149f, "the lid is up");
        player.Go(7f, 5f);
        player.Drag(Vector3.Right, static () => Place("Book").Position.x > 12.4f, "the book lies on its square");
        player.Steer(Vector3.Right);
        player.Until(static () => Rehearsal.Hero.y > 0.9f && PlayerManager.CanWalk, "he stands on the book");
        Assert.True(PlayerMovement.GroundRay(Rehearsal.Hero, out var book) && book.Collider.Get<Substance>() is not null,
            "The hero's steps on the book are silent.");
        player.Until(static () => Rehearsal.Hero.y > 1.9f && PlayerManager.CanWalk, "he stands on the trunk");

        player.Go(16.9f, 5.2f);
        player.Use();
        player.Wait(1.5);
        look("sword");
        player.StrikeFrom(18.5f, 5.2f, Vector3.Forward, static () => Height("Cork") < 2.5f, "the cork falls");
        player.StrikeFrom(18.5f, 5.3f, Vector3.Back, static () => Height("Button") < 2.5f, "the button falls");
        player.StrikeFrom(15.9f, 3f, Vector3.Back, static () => Height("Key") < 2.5f, "the key falls");
        player.Wait(1.2);
        player.Go(19f, 1.9f);
        player.Go(25f, 1.9f);
        player.Go(25f, 3f);
        player.Go(22.3f, 3f);
        player.Go(22.2f, 4.8f);
        player.HoldUse(static () => Place("Knob").Position.x > 24f, "the knob has hopped off");
        // Wherever the knob has rolled, the hero hits it from the left.
        for (var i = 0; i < 20 && SceneObject.Find("Knob") is { Transform: var knob }; i++)
        {
            player.Walk(knob.Position + Vector3.Left, near: 0.3f);
            player.Face(knob.Position.x, knob.Position.z);
            player.Strike(pause: 1.0);
        }

        Assert.Null(SceneObject.Find("Knob"));
        player.Go(29.2f, 4.8f);
        player.HoldUse(static () => Height("Stage door") > 2.299f, "the stage door is up");
        look("door");
        player.Go(26f, 5f);
        player.Steer(Vector3.Forward);
        player.Until(static () => SceneManager.IsUnderWay, "the way into the theatre is taken");
    }

    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
    private static float Height(string name) => Place(name).Position.y;
}

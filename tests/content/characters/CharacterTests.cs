/*
 * Checks the characters from the built bundles in two ways. The first test poses five of them on a
 * stage, saves a picture and casts a ray at each. The second allocates all animated characters
 * from the pool and demands an empty log. Both launch the game without a level before they open
 * bundles, and build their scene before they step frames.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Saves an image of the built game's characters in "pictures", to be judged by eye.</summary>
public sealed class CharacterTests
{
    [Fact]
    public void Every_character_is_visible_and_can_be_hit()
    {
        using var game = new SteppedGame(new SdlWindow("Cast", new Vector2Int(1280, 720)));
        // The characters need managers, which are loaded with the game.
        WholeGame.LaunchWithoutLevel(game);
        var bundle = WholeGame.Open(game, "characters");

        // Assigned while the scene is built and kept, because the camera is switched off later and
        // must be switched on again for the picture.
        Camera eye = null!;
        (string Name, string Does, float X, float Z)[] roles =
            [("Spider", "Dance", -3.7f, -0.8f), ("Hero", "SwordSheathed", -1.9f, -0.9f), ("Boss", "Sing", 0f, 0.9f),
                ("Rat", "Targeting", 2f, -0.9f), ("Tentacle", "Idle", 3.8f, 0.4f)];
        var cast = game.Build(() =>
        {
            var stage = new Scenery(Palette.Hollow);
            stage.Floor("Stage", new Vector3(-8f, -1f, -2.6f), new Vector3(8f, 0f, 6f), stage.Palette.Ground);
            stage.Rosette(new Vector3(0f, 0f, 0.4f), 2.2f, stage.Palette.Path, stage.Palette.PathAccent);
            stage.Footlights(new Vector3(0f, 0f, -2.6f), 16f);
            stage.Light.Lamp(new Vector3(0f, 3f, -1f), 8f, Color.White, 0.6f);
            stage.Curtain(new Vector3(-7.4f, 0f, 3f), -1f, 7.4f);
            stage.Curtain(new Vector3(7.4f, 0f, 3f), 1f, 7.4f);
            eye = stage.Eye(new Vector3(0f, 1.1f, 0f), 2.9f).Get<Camera>()!;
            stage.Finish();
            return Array.ConvertAll(roles, role =>
            {
                var character = bundle.Get<SceneObject>($"Characters/{role.Name}")!.Copy();
                // The turn depends on the place in the row: the spider at x = -3.7 gets 157.8
                // degrees, the boss in the middle 180.
                character.Transform.SetPlacement(new Vector3(role.X, 0f, role.Z), Quaternion.Euler(0f, 180f + role.X * 6f, 0f));
                var animator = character.Get<Animator>()!;
                // A character without the named state keeps the one in which its animator starts.
                if (animator.HasState(0, NameHash.Of(role.Does))) animator.Play(NameHash.Of(role.Does));
                // Keeps the boss from leaping away.
                if (role.Name == "Boss") animator.SetBool(NameHash.Of("OnGround"), true);
                if (role.Name == "Boss") animator.SetInteger(NameHash.Of("LandedState"), 2);
                return character;
            });
        });
        // Gives the poses 90 frames to develop before the picture is taken.
        StepUnseen(90);
        eye.Enabled = true;
        game.StepFrames(1);
        Picture.OfScreen().Save("cast");

        foreach (var character in cast)
        {
            var at = character.Transform.Position;
            // The ray starts 3 units in front of the character at a height of 0.5 and ends 3 units
            // behind it. The first thing it meets must belong to this character, so one that
            // stands in front of another also fails the test.
            Assert.True(Physics.RayCast(at + new Vector3(0f, 0.5f, -3f), Vector3.Forward, out var hit, 6f)
                && hit.Collider.Transform.IsDescendantOf(character.Transform), $"Nothing of {character.Name} can be hit.");
        }

        // Warnings are allowed, because characters that walk report the missing navmesh.
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);

        // Runs frames without drawing, which is slow without a graphics card.
        void StepUnseen(int frames)
        {
            // The camera is switched off before each frame, so one that becomes the main camera in
            // between is caught too.
            for (; frames > 0; frames--)
            {
                Camera.Main?.Enabled = false;
                game.StepFrames(1);
            }
        }
    }

    /// <summary>
    /// All animation states to which the game code refers by name must exist. A component that waits for an unknown state logs this.
    /// </summary>
    [Fact]
    public void Game_never_waits_for_an_animation_that_does_not_exist()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        WholeGame.Open(game, "shared");
        WholeGame.Open(game, "effects");
        var animated = Array.FindAll(WholeGame.Open(game, "characters").GetAll<SceneObject>(),
            static character => character.GetInChildren<Animator>(includeInactive: true) is not null);
        // Guards against a bundle that yields few or no characters, with which the test would pass
        // without checking much.
        Assert.True(animated.Length > 10);
        game.Build(() =>
        {
            var lawn = new Scenery(Palette.Meadow);
            lawn.Floor("Lawn", new Vector3(-40f, -1f, -6f), new Vector3(40f, 0f, 6f), lawn.Palette.Ground);
            lawn.Eye(Vector3.Zero, 6f);
            lawn.Finish();
            return lawn;
        });
        for (var i = 0; i < animated.Length; i++)
        {
            // They stand 3 units apart from x = -36 on. The lawn ends at x = 40, so the 26th, at x
            // = 39, is the last with ground under it.
            var character = PoolManager.Allocate(animated[i], new Vector3(3f * i - 36f, 0f, 0f))!;
            // The lawn has no dig areas, so a rat is given one before the first frame runs.
            if (character.Get<Rat>() is { } rat) rat.areas = [new SceneObject("Dig area").Add<RatDigAreaPingable>()];
        }

        game.StepFrames(30);
        // Entries of all levels count here, unlike in the test above, and a failure prints them.
        Assert.Equal("", string.Join('\n', game.Log));
    }
}

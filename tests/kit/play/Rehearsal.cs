using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Plays as somebody would who knows the way: through a gamepad or two thumbs, and by what he sees of the hero. Places are on
/// the ground, x to the right and z away.
/// </summary>
public sealed class Rehearsal(SteppedGame game, double frame = 1.0 / 60.0, Hands? device = null)
{
    /// <summary>So near counts as there.</summary>
    private const float Near = 0.18f;

    /// <summary>Longer than the pause after a blow: by then his hands rest.</summary>
    private const double Still = 0.45;

    private const double Patience = 4.0;

    /// <summary>The level moves him, and his hands have nothing to do.</summary>
    private const PlayerState Led = PlayerState.AutoWalking | PlayerState.BezierWalking | PlayerState.Jumping | PlayerState.Sliding
        | PlayerState.Waiting;

    /// <summary>No screen is exact. Whatever is due together is decided by chance there, and would always end in the same way here.</summary>
    private const double Uneven = 0.0002;

    /// <summary>By then he holds on, and what he holds has begun to move.</summary>
    private const double Grip = 0.8;

    private readonly Hands hands = device ?? new PadHands(game.Host.FakeInput);
    private readonly System.Random chance = new(SteppedGame.Seed);
    private readonly List<Bookmark> bookmarks = [];
    private DeviceControl? tapped;
    private double tapLeft;
    private double rests;
    private double playsOn;

    /// <summary>Whoever holds on to something doesn't go back: he would stand there with a button down that nobody has pressed.</summary>
    private bool holdsOn;

    /// <summary>How well he looks when somebody attacks him.</summary>
    public Sight Sight { get; init; } = new(Care.Full);

    /// <summary>Where pictures come as they like, each lasts between so many seconds.</summary>
    public (double Shortest, double Longest)? Unsteady { get; init; }

    /// <summary>Runs a frame that lasts so many seconds; somebody may want to measure it.</summary>
    public Action<double> Frame { get; init; } = game.Host.Step;

    /// <summary>After so many seconds he saves and goes back to what he has saved, again and again, whenever his hands rest; sooner
    /// where he is led, slides or rides.</summary>
    public double GoesBackAfter { get; init; } = double.PositiveInfinity;

    /// <summary>Whether <see cref="ReopenAll"/> opens what he saves from now on.</summary>
    public bool KeepsSaves { get; set; } = true;

    /// <summary>Runs after each frame: a watcher, or somebody who takes pictures.</summary>
    public Action? AfterFrame { get; set; }

    /// <summary>He has waited for something for a while: asked every few seconds.</summary>
    public Action? WhenNothingHappens { get; init; }

    public static Vector3 Hero => PlayerManager.Position;

    /// <summary>Waits until something is true; raises an error with its name when it takes too long.</summary>
    public void Until(Func<bool> isTrue, string what, double atMost = 20.0)
    {
        var patience = Patience;
        for (var passed = 0.0; !isTrue(); passed += frame)
        {
            if (passed > patience)
            {
                patience += Patience;
                WhenNothingHappens?.Invoke();
            }

            if (passed > atMost)
                throw new TimeoutException($"After {atMost} s still not: {what}. The hero stands at {Hero}, idle: {PlayerManager.IsIdle}.");
            Step();
        }
    }

    public void Wait(double seconds)
    {
        for (var passed = 0.0; passed < seconds - frame * 0.5; passed += frame) Step();
    }

    /// <summary>Waits until the room has opened and he has walked in.</summary>
    public void Begin()
    {
        Until(static () => PlayerManager.HasInstance && PlayerManager.PlayerExists && PlayerManager.IsIdle, "the hero at the entrance");
        Wait(1.0);
    }

    /// <summary>Comes into a room by one of its doors, wherever he is.</summary>
    public void Enter(SceneEntryPoint entry)
    {
        SceneManager.LoadScene(entry, SceneManager.LoadMode.DirectTransition, doSave: true);
        Until(static () => SceneManager.IsUnderWay, "he leaves");
        Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists, $"he has come in by {entry}");
    }

    /// <summary>Is on his way out of a room: goes on from the map, and walks into the next one.</summary>
    public void Arrive()
    {
        Steer(default);
        for (var i = 0; i < 60 && SceneManager.IsUnderWay; i++)
        {
            Use();
            Wait(0.5);
        }

        Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in there");
    }

    /// <summary>Runs straight to a place.</summary>
    public void Go(float x, float z, double atMost = 20.0)
    {
        var goal = new Vector3(x, 0f, z);
        Until(() =>
        {
            var way = Flat(goal - Hero);
            var length = way.Length;
            // Near the goal he walks, or he would run past it.
            Steer(length < Near ? default : way / length * Math.Clamp(length * 1.2f, 0.45f, 1f));
            return length < Near;
        }, $"the hero at {x}, {z}", atMost);
    }

    /// <summary>Finds his way to a place, round whatever is in between; or out of the room.</summary>
    /// <param name="goal">The place.</param>
    /// <param name="near">So near counts as there.</param>
    /// <param name="atMost">Seconds.</param>
    public void Walk(Vector3 goal, float near = Near, double atMost = 40.0)
    {
        List<Vector3> corners = [];
        var looks = 0.0;
        Until(() =>
        {
            var length = Flat(goal - Hero).Length;
            var isThere = length < near || SceneManager.IsUnderWay;
            if (!isThere && (looks -= frame) <= 0.0) (corners, looks) = (Scout.Find(Hero, goal), 1.0);
            while (corners.Count > 1 && Flat(corners[0] - Hero).Length < Near) corners.RemoveAt(0);
            var next = corners.Count > 0 ? corners[0] : Guide.Towards(Hero, goal);
            Steer(isThere ? default : Flat(next - Hero).Normalized * Math.Clamp(length * 1.2f, 0.45f, 1f));
            return isThere;
        }, $"the hero at {goal}", atMost);
    }

    /// <summary>Turns to a place without leaving his own.</summary>
    public void Face(float x, float z)
    {
        for (var passed = 0.0; passed < 4.0 / 60.0 - frame * 0.5; passed += frame)
        {
            Steer(Flat(new Vector3(x, 0f, z) - Hero).Normalized * 0.5f);
            Step();
        }

        Steer(default);
        Step();
    }

    /// <summary>Pushes the stick, also from one thing to the next in a menu.</summary>
    public void Steer(Vector3 way)
    {
        if (way != default) rests = 0.0;
        hands.Steer(way);
    }

    public void Strike(int times = 1, double pause = 0.4)
    {
        for (var i = 0; i < times; i++)
        {
            Press(DeviceControl.Action3);
            Wait(pause);
        }
    }

    /// <summary>Holds a blow until the blade glows, and lets go.</summary>
    public void HoldBlow()
    {
        hands.Button(DeviceControl.Action3, isDown: true);
        Wait(2.0);
        hands.Button(DeviceControl.Action3, isDown: false);
        Wait(0.8);
    }

    /// <summary>
    /// Goes to a place, looks at something and presses until it has worked. He only comes back when somebody has driven him away.
    /// </summary>
    public void StrikeFrom(float x, float z, Vector3 towards, Func<bool> until, string what, double atMost = 60.0)
    {
        const double round = 20.0 / 60.0, looks = 4.0 / 60.0, lets = 7.5 / 60.0;
        var (isThere, blow) = (false, 0.0);
        Until(() =>
        {
            if (until()) return true;
            var way = Flat(new Vector3(x, 0f, z) - Hero);
            isThere = way.Length < (isThere ? 2f : 0.5f);
            blow = isThere ? blow + frame : 0.0;
            if (!isThere) Steer(way.Normalized);
            else Steer(blow < looks ? towards.Normalized * 0.3f : default);
            hands.Button(DeviceControl.Action3, isDown: blow % round is > looks and < lets);
            return false;
        }, what, atMost);
        hands.Button(DeviceControl.Action3, isDown: false);
        Steer(default);
    }

    /// <summary>Is beaten, and goes on from where the game last saved.</summary>
    public void Fall()
    {
        Wait(1.0);
        var isHelped = AfterFrame;
        AfterFrame = null;
        PlayerManager.Health!.Hit(100, overrideDamageTime: true);
        Until(static () => SceneManager.IsUnderWay, "the game begins anew");
        Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists && PlayerManager.CanWalk, "he stands again");
        AfterFrame = isHelped;
        Wait(0.5);
    }

    public void Dart(float x, float z)
    {
        Steer(Flat(new Vector3(x, 0f, z) - Hero).Normalized);
        Step();
        Press(DeviceControl.Action2);
        Wait(0.5);
        Steer(default);
    }

    public void Use() => Press(DeviceControl.Action1);

    /// <summary>Opens the bag, turns the wheel to one of these things, and gives it to whatever is nearest.</summary>
    public void Give(params InventoryItemType[] fits)
    {
        Press(DeviceControl.Action4);
        Wait(0.4);
        var bag = PlayerManager.Inventory!;
        var items = InventoryManager.Instance!.publicInventoryItems;
        for (var turn = 0; turn < 12 && !fits.Contains(bag.ActiveItem); turn++)
        {
            Steer(items.FindIndex(fits.Contains) < bag.ActiveItemIndex ? Vector3.Left : Vector3.Right);
            Wait(0.05);
            Steer(default);
            Wait(0.25);
        }

        Use();
    }

    /// <summary>Holds on to a thing until something is true.</summary>
    public void HoldUse(Func<bool> until, string what, double atMost = 20.0)
    {
        Hold(true);
        Until(LettingGo(until, default), what, atMost);
        Hold(false);
        Step();
    }

    /// <summary>Takes hold of a thing and moves it in a direction until something is true.</summary>
    public void Drag(Vector3 way, Func<bool> until, string what, double atMost = 20.0)
    {
        Hold(true);
        Wait(0.8);
        Steer(way);
        Until(LettingGo(until, way), what, atMost);
        Steer(default);
        Hold(false);
        Wait(0.3);
    }

    private void Hold(bool holds)
    {
        holdsOn = holds;
        hands.Button(DeviceControl.Action1, isDown: holds);
    }

    /// <summary>Half way he saves as he is, lets go for a moment, and takes hold again: whoever leaves then has let go, too.</summary>
    private Func<bool> LettingGo(Func<bool> until, Vector3 way)
    {
        var holds = KeepsSaves && GoesBackAfter < double.PositiveInfinity ? 0.0 : double.NegativeInfinity;
        return () =>
        {
            if (PlayerManager.InState(PlayerState.Interacting)) holds += frame;
            if (holds < Grip || until()) return until();
            holds = double.NegativeInfinity;
            Note(LetGo);
            hands.Button(DeviceControl.Action1, isDown: true);
            if (way != default) Wait(0.8);
            Steer(way);
            return false;
        };

        void LetGo()
        {
            hands.Button(DeviceControl.Action1, isDown: false);
            Steer(default);
        }
    }

    /// <summary>Presses a button for as long as a thumb does.</summary>
    public void Press(DeviceControl button)
    {
        hands.Button(button, isDown: true);
        Wait(0.05);
        hands.Button(button, isDown: false);
        Step();
    }

    /// <summary>The same, but the game goes on meanwhile.</summary>
    public void Tap(DeviceControl button)
    {
        if (tapped is { } held) hands.Button(held, isDown: false);
        hands.Button(button, isDown: true);
        (tapped, tapLeft) = (button, 0.05);
    }

    /// <summary>Holds a button down or lets it go, for whoever counts the frames himself.</summary>
    public void Button(DeviceControl button, bool isDown) => hands.Button(button, isDown);

    private static Vector3 Flat(Vector3 way) => way with { y = 0f };

    private void Step()
    {
        if (Unsteady is var (shortest, longest)) frame = shortest + (longest - shortest) * chance.NextDouble();
        Frame(frame + Uneven * (2.0 * chance.NextDouble() - 1.0));
        rests = tapped is null && !holdsOn ? rests + frame : 0.0;
        if (tapped is { } button && (tapLeft -= frame) < frame * 0.5)
        {
            hands.Button(button, isDown: false);
            tapped = null;
        }

        AfterFrame?.Invoke();
        playsOn += frame;
        if (rests > Still && PlayerManager.PlayerExists && !SceneManager.IsUnderWay && !TimeManager.IsPaused
            && playsOn > (IsLed ? GoesBackAfter / 3.0 : PlayerManager.IsIdle ? GoesBackAfter : double.PositiveInfinity))
        {
            playsOn = double.NegativeInfinity;
            var isLed = IsLed;
            if (KeepsSaves) Note(static () => { });
            else Save();
            SetBack(isLed);
        }
    }

    private void Note(Action whenSaved)
    {
        if (Bookmark.Take(this, whenSaved) is { } bookmark) bookmarks.Add(bookmark);
    }

    /// <summary>Goes back to each moment in which he has saved, the last one first, after a fall and on another day. Everything has to be
    /// as it was.</summary>
    public void ReopenAll()
    {
        Steer(default);
        playsOn = double.NegativeInfinity;
        var differences = new StringBuilder();
        for (var i = bookmarks.Count - 1; i >= 0; i--)
        {
            foreach (var difference in bookmarks[i].Fall(this)) differences.AppendLine($"{i + 1}. After a fall: {difference}");
            foreach (var difference in bookmarks[i].Continue(this)) differences.AppendLine($"{i + 1}. After Continue: {difference}");
        }

        bookmarks.Clear();
        if (differences.Length > 0) Assert.Fail($"Not as it was, at so many saved moments of the play:\n{differences}");
    }

    /// <summary>Opens each moment that has been saved, the last one first, to try something there.</summary>
    public IEnumerable<Action> SavedMoments
    {
        get
        {
            playsOn = double.NegativeInfinity;
            return bookmarks.AsEnumerable().Reverse().Select(bookmark => (Action)(() => bookmark.Continue(this)));
        }
    }

    private static bool IsLed => PlayerManager.State != PlayerState.None && (PlayerManager.State & ~Led) == 0
        && PlayerManager.Interact!.interactionState == PlayerInteract.InteractionState.Idle;

    /// <summary>Saves, and goes back to what he has saved.</summary>
    public void GoBack()
    {
        playsOn = double.NegativeInfinity;
        Save();
        SetBack(IsLed);
    }

    private void Save()
    {
        var isSaved = false;
        SaveManager.Instance.Save(force: true, () => isSaved = true);
        Until(() => isSaved, "the room is saved");
    }

    private void SetBack(bool isLed)
    {
        // A door may have opened meanwhile.
        if (SceneManager.SetBack(Way.LoadCheckpoint))
            Until(() => !SceneManager.IsUnderWay && (isLed || PlayerManager.CanWalk), "he goes on from there");
        playsOn = 0.0;
    }
}

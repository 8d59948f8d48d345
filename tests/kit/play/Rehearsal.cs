using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Simulates a player who knows the level: controls the hero through an input device and reacts to his position. Positions are on the
/// ground, with x to the right and z away from the camera.
/// </summary>
public sealed class Rehearsal(SteppedGame game, double frame = 1.0 / 60.0, Hands? device = null)
{
    /// <summary>Distance in metres at which a position counts as reached.</summary>
    private const float Near = 0.18f;

    /// <summary>Seconds without input after which the simulated player counts as idle. Longer than the pause after an attack.</summary>
    private const double Still = 0.45;

    private const double Patience = 4.0;

    /// <summary>States in which the level moves the hero and ignores input.</summary>
    private const PlayerState Led = PlayerState.AutoWalking | PlayerState.BezierWalking | PlayerState.Jumping | PlayerState.Sliding
        | PlayerState.Waiting;

    /// <summary>
    /// Maximum random deviation of a frame's duration in seconds, as on real screens. Without it, events due at the same time would always
    /// occur in the same order.
    /// </summary>
    private const double Uneven = 0.0002;

    /// <summary>Seconds after which the hero has taken hold of an object and started to move it.</summary>
    private const double Grip = 0.8;

    private readonly Hands hands = device ?? new PadHands(game.Host.FakeInput);
    private readonly System.Random chance = new(SteppedGame.Seed);
    private readonly List<Bookmark> bookmarks = [];
    private DeviceControl? tapped;
    private double tapLeft;
    private double rests;
    private double playsOn;
    private int readEntries = game.Log.Count;

    /// <summary>
    /// Whether the simulated player keeps the use button pressed. During this time no save is loaded, because the button would still be
    /// pressed after loading.
    /// </summary>
    private bool holdsOn;

    /// <summary>How quickly the simulated player notices attacks.</summary>
    public Sight Sight { get; init; } = new(Care.Full);

    /// <summary>Shortest and longest frame duration in seconds, for an unsteady frame rate.</summary>
    public (double Shortest, double Longest)? Unsteady { get; init; }

    /// <summary>Runs a frame with the given duration in seconds. Can be replaced, for example to measure frames.</summary>
    public Action<double> Frame { get; init; } = game.Host.Step;

    /// <summary>
    /// Interval in seconds at which the game is saved and loaded as a test, each time at the next moment without input. The interval is
    /// shorter while the level moves the hero.
    /// </summary>
    public double GoesBackAfter { get; init; } = double.PositiveInfinity;

    /// <summary>Whether saves are recorded so that <see cref="ReopenAll"/> can load them.</summary>
    public bool KeepsSaves { get; set; } = true;

    /// <summary>Called after each frame, for example to take images.</summary>
    public Action? AfterFrame { get; set; }

    /// <summary>Called every few seconds while the simulated player waits for a condition.</summary>
    public Action? WhenNothingHappens { get; init; }

    public static Vector3 Hero => PlayerManager.Position;

    /// <summary>
    /// Runs frames until a condition is true. Throws an exception with the condition's description after the given number of seconds.
    /// </summary>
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
                throw new TimeoutException(
                    $"Still waiting after {atMost} s for: {what}. The hero is at {Hero}, idle: {PlayerManager.IsIdle}.");
            Step();
        }
    }

    public void Wait(double seconds)
    {
        for (var passed = 0.0; passed < seconds - frame * 0.5; passed += frame) Step();
    }

    /// <summary>Waits until the room is open and the hero has walked in.</summary>
    public void Begin()
    {
        Until(static () => PlayerManager.HasInstance && PlayerManager.PlayerExists && PlayerManager.IsIdle, "the hero at the entrance");
        Wait(1.0);
    }

    /// <summary>Moves the hero to an entrance of any room.</summary>
    public void Enter(SceneEntryPoint entry)
    {
        SceneManager.LoadScene(entry, SceneManager.LoadMode.DirectTransition, doSave: true);
        Until(static () => SceneManager.IsUnderWay, "he leaves");
        Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists, $"he has come in by {entry}");
    }

    /// <summary>Waits until the hero has arrived in the next room, and presses the use button to leave the map.</summary>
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

    /// <summary>Runs straight to a position.</summary>
    public void Go(float x, float z, double atMost = 20.0)
    {
        var goal = new Vector3(x, 0f, z);
        Until(() =>
        {
            var way = Flat(goal - Hero);
            var length = way.Length;
            // The hero slows down near the goal, because he would run past it.
            Steer(length < Near ? default : way / length * Math.Clamp(length * 1.2f, 0.45f, 1f));
            // A dodge would carry him on.
            return length < Near && !PlayerManager.InState(PlayerState.Dodging);
        }, $"the hero at {x}, {z}", atMost);
    }

    /// <summary>Walks to a position around obstacles. Also ends when the hero leaves the room.</summary>
    /// <param name="near">Distance in metres at which the goal counts as reached.</param>
    /// <param name="atMost">Time limit in seconds.</param>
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

    /// <summary>Turns the hero to a position while he stays where he is.</summary>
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

    /// <summary>Moves the stick. In menus this also changes the selection.</summary>
    public void Steer(Vector3 way)
    {
        if (way != default) rests = 0.0;
        hands.Steer(way);
    }

    /// <summary>Releases the stick and all buttons, for example after an interruption.</summary>
    public void LetGo()
    {
        Steer(default);
        (tapped, holdsOn) = (null, false);
        for (var button = DeviceControl.Action1; button <= DeviceControl.Action4; button++) hands.Button(button, isDown: false);
    }

    public void Strike(int times = 1, double pause = 0.4)
    {
        for (var i = 0; i < times; i++)
        {
            Press(DeviceControl.Action3);
            Wait(pause);
        }
    }

    /// <summary>Holds the attack button until the attack is fully charged, and releases it.</summary>
    public void HoldBlow()
    {
        hands.Button(DeviceControl.Action3, isDown: true);
        Wait(2.0);
        hands.Button(DeviceControl.Action3, isDown: false);
        Wait(0.8);
    }

    /// <summary>
    /// Goes to a position and attacks in a direction until a condition is true. Returns there only if the hero has been driven away.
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

    /// <summary>Kills the hero, and waits until he stands at the last save.</summary>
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

    /// <summary>Opens the inventory, selects one of the given items and uses it on the nearest object.</summary>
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

    /// <summary>Holds the use button until a condition is true.</summary>
    public void HoldUse(Func<bool> until, string what, double atMost = 20.0)
    {
        Hold(true);
        Until(LettingGo(until, default), what, atMost);
        Hold(false);
        Step();
    }

    /// <summary>Takes hold of an object and moves it in a direction until a condition is true.</summary>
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

    /// <summary>
    /// Extends the condition that ends a hold. Once the held object moves, the game is also saved, and the hero lets go for a moment and
    /// takes hold again. This simulates players who quit at that moment, because quitting makes the hero let go.
    /// </summary>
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

    /// <summary>Presses a button for 0.05 s and waits for its release.</summary>
    public void Press(DeviceControl button)
    {
        hands.Button(button, isDown: true);
        Wait(0.05);
        hands.Button(button, isDown: false);
        Step();
    }

    /// <summary>Presses a button and returns immediately. It is released after 0.05 s of play.</summary>
    public void Tap(DeviceControl button)
    {
        if (tapped is { } held) hands.Button(held, isDown: false);
        hands.Button(button, isDown: true);
        (tapped, tapLeft) = (button, 0.05);
    }

    /// <summary>Presses or releases a button, for callers that control the timing themselves.</summary>
    public void Button(DeviceControl button, bool isDown) => hands.Button(button, isDown);

    private static Vector3 Flat(Vector3 way) => way with { y = 0f };

    private void Step()
    {
        if (Unsteady is var (shortest, longest)) frame = shortest + (longest - shortest) * chance.NextDouble();
        Frame(frame + Uneven * (2.0 * chance.NextDouble() - 1.0));
        FindClosedBarrier();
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

    /// <summary>
    /// Loads all recorded saves, the last one first, both like after a death and like Continue in the main menu. Fails if the room differs
    /// from the saved moment.
    /// </summary>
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
        if (differences.Length > 0) Assert.Fail($"Objects differ after loading. Each line starts with the save's number:\n{differences}");
    }

    /// <summary>Actions that load the recorded saves, the last one first, so that a test can continue from there.</summary>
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

    /// <summary>Saves the game and loads the save.</summary>
    public void GoBack()
    {
        playsOn = double.NegativeInfinity;
        Save();
        SetBack(IsLed);
    }

    /// <summary>Throws an exception if a barrier has been closed where the hero stands. The game only logs this.</summary>
    private void FindClosedBarrier()
    {
        for (; readEntries < game.Log.Count; readEntries++)
            if (game.Log[readEntries].Message.Contains("intersects the player", StringComparison.Ordinal))
                throw new InvalidOperationException($"{game.Log[readEntries++].Message} The hero is at {Hero}.");
    }

    private void Save()
    {
        var isSaved = false;
        SaveManager.Instance.Save(force: true, () => isSaved = true);
        Until(() => isSaved, "the room is saved");
    }

    private void SetBack(bool isLed)
    {
        // SetBack returns false if a scene transition has started in the meantime.
        if (SceneManager.SetBack(Way.LoadCheckpoint))
            Until(() => !SceneManager.IsUnderWay && (isLed || PlayerManager.CanWalk), "he goes on from there");
        playsOn = 0.0;
    }
}

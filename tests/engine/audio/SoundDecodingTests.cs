/*
 * Checks in which order a worker thread decodes sounds that are requested together. Piece is a
 * sound without real data that reports each range of blocks it decodes on another thread to
 * SlowWorker, which holds that thread until the test calls NextTurn again. The test can therefore
 * make new requests while a part is being decoded, and knows exactly what comes next.
 */
using System;
using System.Collections.Concurrent;
using System.Threading;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class SoundDecodingTests
{
    [Fact]
    public void Two_sounds_requested_at_the_same_time_are_decoded_in_alternating_parts()
    {
        using var game = new SteppedGame();
        game.Host.HasWorkers = true;
        using var worker = new SlowWorker();
        Piece first = new("first", worker), second = new("second", worker);

        first.Open(0);
        // Ranges count blocks and exclude the last number, so this is blocks 2 to 5. Blocks 0 and
        // 1 are left to the calling thread, whose work isn't reported.
        Assert.Equal("first 2-6", worker.NextTurn());
        second.Open(0);
        Assert.Equal("second 2-6", worker.NextTurn());
        Assert.Equal("first 6-14", worker.NextTurn());
        first.Open(500 * Piece.Length);
        // A jump to block 500 goes ahead of the second sound's next part and starts again with a
        // small part of four blocks.
        Assert.Equal("first 502-506", worker.NextTurn());
        worker.Hurry();
        // Both sounds must be finished before the worker is disposed, or a thread could still wait
        // on its semaphore.
        game.StepUntil(() => first.IsWhole && second.IsWhole);
        Assert.Equal(1, worker.MostAtOnce);
    }

    /// <summary>Blocks the worker thread after each step until the test asks for the next one.</summary>
    private sealed class SlowWorker : IDisposable
    {
        private readonly BlockingCollection<string> begun = [];
        private readonly SemaphoreSlim allowed = new(0);
        private bool isAtWork;
        private int working;

        public int MostAtOnce { get; private set; }

        public string NextTurn()
        {
            // The first call has no held step to release. Later calls let the held one end, which
            // makes room for the next.
            if (isAtWork) allowed.Release();
            isAtWork = true;
            // The time limit turns a stalled decoder into a failed comparison instead of a test
            // that hangs.
            return begun.TryTake(out var turn, TimeSpan.FromMinutes(1)) ? turn : "nothing";
        }

        public void Hurry() => allowed.Release(10_000);

        public void Work(string turn)
        {
            MostAtOnce = Math.Max(MostAtOnce, Interlocked.Increment(ref working));
            begun.Add(turn);
            allowed.Wait();
            Interlocked.Decrement(ref working);
        }

        public void Dispose()
        {
            begun.Dispose();
            allowed.Dispose();
        }
    }

    private sealed class Piece(string name, SlowWorker worker) : PackedSound(name, 1, 44_100, 1000 * Length, Length)
    {
        public const int Length = 100;

        /// <summary>
        /// Set while the test constructs the sound, so it is the test's own thread.
        /// </summary>
        private readonly int mainThread = Environment.CurrentManagedThreadId;

        public bool IsWhole { get; private set; }

        public override byte[] Write() => [];

        protected override void Decode(int first, int last)
        {
            if (Environment.CurrentManagedThreadId != mainThread) worker.Work($"{Name} {first}-{last}");
            for (var block = first; block < last; block++) Done(block, MakeRoom(block));
        }

        protected override void Close() => IsWhole = true;
    }
}

// The engine's world is one for each process, so the tests of a project take turns.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]

// Tests of one assembly can't run in parallel, because they share the engine's state.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]

// Tests of one assembly can't run in parallel, because the engine's state is shared by the whole process.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]

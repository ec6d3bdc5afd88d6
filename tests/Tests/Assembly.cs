// Worlds, settings and the stage's clock are shared by the whole process, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

// There is one world a process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

using Xunit.Sdk;
using Xunit.v3;

// The game has shared static state, so tests run one after another.
[assembly: Parallelization(Mode = ParallelMode.None)]

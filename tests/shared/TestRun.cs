using Xunit.Sdk;
using Xunit.v3;

// The game has shared static state, so tests run one after another.
[assembly: Parallelization(Mode = ParallelMode.None)]

// The order must not depend on the folder, as it does by default: what one test leaves behind would fail another on some machines
// only.
[assembly: TestCollectionOrderer(typeof(UnorderedTestCollectionOrderer))]
[assembly: TestClassOrderer(typeof(UnorderedTestClassOrderer))]
[assembly: TestMethodOrderer(typeof(UnorderedTestMethodOrderer))]
[assembly: TestCaseOrderer(typeof(UnorderedTestCaseOrderer))]

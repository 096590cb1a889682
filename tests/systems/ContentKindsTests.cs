/*
 * Loads the content with its kinds added, and on failure lists the faults found, one to a line.
 */
using engine.tests;
using flows;

namespace core.tests;

public sealed class ContentKindsTests
{
    [Fact]
    public async Task Nothing_is_wrong_in_what_authors_have_written()
    {
        using var quiet = new QuietStage();

        IReadOnlyList<string> faults = await quiet.Stage.Content.AddKinds().Load();

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}

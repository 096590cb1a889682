/*
 * Plays short scene scripts in a Rehearsal and compares where Mama ends up with the expected
 * place, direction and pose. The scripts are handed over when the Rehearsal is built, and the test
 * then begins them one after another on the same stage. That works only because each scene must
 * leave everything as it found it, which is checked after every one.
 */
using core;
using tovarine.util;

namespace journeys;

/// <summary>What authors tell people to do in a scene, they do; and however it ends, all is as it was before.</summary>
public sealed class StageTests : IDisposable
{
    private const string AtTable = "Mama 160,127 Left SitTable";

    /// <summary>What happens, and where Mama is then.</summary>
    private static readonly Dictionary<string, string> s_scenes = new()
    {
        ["~ Mama at the table"] = AtTable,
        ["~ Mama at the counter\n~ Mama walks to the table"] = AtTable,
        ["~ Mama at the counter\n~ Mama runs to the table\n~ Mama gets up\n~ Mama turns round"] = "Mama 160,127 Right Stand",
        ["~ Mama comes from Area 1 to the table"] = AtTable,
        ["~ Mama at the counter, looks right"] = "Mama 356,152 Right Stand",
        ["~ Mama at the sink\n~ eni at the table\n~ Mama walks up to eni"] = "Mama 208,127 Left Stand",
        ["~ Mama at Bu Nina\n~ Mama walks 2 steps right"] = "Mama 395,206 Left Stand",
        ["~ Mama at the table\n~ Mama leaves"] = "",
        ["~ Mama at the table\n~ everybody is gone\n~ Mama sits\n~ Mama walks to the table"] = AtTable,
    };

    private static readonly string[] s_unfinished =
    [
        "~ Mama at the counter\n~ Mama walks to the table",
    ];

    private readonly Rehearsal _stage = new([.. s_scenes.Keys, .. s_unfinished]);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void People_do_what_the_script_says()
    {
        // Copied, because Seen is read again later and has to be compared with this moment.
        string[] before = [.. _stage.Seen];
        foreach ((string scene, string expected) in s_scenes)
        {
            string[] seen = [];
            // Taken at the end of the scene, before everybody is put back; afterwards Seen shows
            // the old state again.
            RoutineInstance played = _stage.Begin(scene, atEnd: () => seen = [.. _stage.Seen]);
            _stage.Play.WaitUntil(() => played.IsComplete && !GLOBAL.App.IsInFlow);
            // The scene is part of both tuples so that a failure names it. Nobody found becomes
            // "", which is what a scene that Mama leaves expects.
            Assert.Equal((scene, expected), (scene, seen.FirstOrDefault(static one => one.StartsWith("Mama", StringComparison.Ordinal)) ?? ""));
            Assert.Equal(before, _stage.Seen);
        }
    }
}

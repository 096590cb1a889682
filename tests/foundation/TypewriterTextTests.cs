/*
 * Runs TypewriterText as a routine on a test stage and records in _events what it shows, which
 * tags it reports and when it is done. The callbacks share that one list, so their order is
 * checked too.
 */
namespace tovarine.util.tests;

public sealed class TypewriterTextTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly List<string> _events = [];

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Typewriter_shows_letters_one_by_one_and_reports_tags_in_order()
    {
        var typewriter = new TypewriterText(0.1f, tag => _events.Add($"#{tag}"));

        RoutineRunner.Run(typewriter.Type("Ya #smile#ya#?", _events.Add, text => _events.Add($"done: {text}")), "type");
        Assert.True(typewriter.IsTyping);
        // Five letters at 0.1 seconds each need about half a second, so this reaches the end as
        // well. The #? without a closing # is neither shown nor reported.
        _testStage.Play(seconds: 0.65f);

        Assert.Equal(["Y", "Ya", "Ya ", "#smile", "Ya y", "Ya ya", "done: Ya ya"], _events);
        Assert.False(typewriter.IsTyping);
    }

    [Fact]
    public void Typewriter_never_shows_incomplete_markup()
    {
        var typewriter = new TypewriterText(0.1f, tag => _events.Add($"#{tag}"));
        const string text = "<color=#C8413B>Aw<sprite=3></color>#sigh# 1 < 2";

        RoutineRunner.Run(typewriter.Type(text, _events.Add, null), "type");
        _testStage.Play(seconds: 2);

        Assert.Equal("<color=#C8413B>|<color=#C8413B>A|<color=#C8413B>Aw|<color=#C8413B>Aw<sprite=3>", string.Join('|', _events[..4]));
        Assert.Equal("#sigh", _events[5]);

        _events.Clear();
        // The text has been typed to its end by now, yet Complete still returns all of it and
        // reports the tag once more.
        Assert.Equal("<color=#C8413B>Aw<sprite=3></color> 1 < 2", typewriter.Complete(invokeCompletion: false));
        Assert.Equal(["#sigh"], _events);
    }

    [Fact]
    public void Completing_the_typewriter_returns_the_whole_text_once()
    {
        var typewriter = new TypewriterText(0.1f, tag => _events.Add($"#{tag}"));
        RoutineInstance typing = RoutineRunner.Run(typewriter.Type("a#x#b#y#c", null, text => _events.Add($"done: {text}")), "type");

        Assert.Equal("abc", typewriter.Complete(invokeCompletion: true));
        _testStage.Play(seconds: 1);

        // Complete reports the tags in order before it calls the completion callback; the second
        // of play adds nothing.
        Assert.Equal(["#x", "#y", "done: abc"], _events);
        Assert.True(typing.IsComplete);
    }

    [Fact]
    public void New_typewriter_text_ends_the_previous_one()
    {
        var typewriter = new TypewriterText(0.1f);
        RoutineRunner.Run(typewriter.Type("old", _events.Add, _events.Add), "type");
        RoutineRunner.Run(typewriter.Type("new", _events.Add, null), "type");

        _testStage.Play(seconds: 1);

        // The first text also had _events.Add for its completion, but "old" is missing: a replaced
        // text does not report that it is done.
        Assert.Equal(["o", "n", "ne", "new"], _events);
    }
}

using core;
using engine.tests;
using userInterface;

namespace save.tests;

public sealed class UserFileViewTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly List<string> _heard = [];

    public UserFileViewTests()
    {
        _hand = new Hand(_quiet);
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void A_place_shows_what_is_saved_there_and_goes_to_whoever_asked_last()
    {
        const string name = "<b>[player]";
        Save(UserFileType.Local_1, name);
        Open("first");
        Label shown = Assert.IsType<Label>(Place("Local_1").Find("fileName"));
        Assert.Equal((name, name.Length), (shown.Text, shown.LetterCount)); // letter for letter
        Assert.Equal("Empty", Assert.IsType<Label>(Place("Local_0").Find("fileName")).Text);

        _hand.Strike(Key.Escape);
        Open("second");
        _hand.Tap(Place("Local_1"));
        Assert.Equal(["second Local_1"], _heard);
    }

    [Fact]
    public void An_online_place_is_seen_as_soon_as_it_holds_a_save()
    {
        Open("first");
        Assert.False(_quiet.Has("Net_1"));
        _hand.Strike(Key.Escape);

        Save(UserFileType.Net_1, "Panen");
        Open("second");
        Assert.True(_quiet.Has("Net_1"));
        Assert.False(_quiet.Has("Paid_0"));
    }

    private Element Place(string name) => _quiet.Stage.Canvases.Find(name)!;

    private void Save(UserFileType place, string name)
    {
        Task saving = UserFileService.Save("Ayu", place, GLOBAL.UserId, new DateTime(2026, 3, 12, 20, 15, 0), name);
        _quiet.StepUntil(() => saving.IsCompleted);
    }

    private void Open(string caller)
    {
        UISystem.GetPopUp<UserFileView>().Set(place => _heard.Add($"{caller} {place}"), allowDelete: true, canUserClose: true);
        _quiet.StepUntil(() => _quiet.Has("Local_0"));
    }
}
